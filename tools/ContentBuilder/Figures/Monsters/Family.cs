namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>A family of monsters with the same type of body. The rows of monsters.tsv vary its colours, its size and its extra parts.</summary>
/// <param name="rig">The name of the rig with the skeleton and the movements. Several families can share it.</param>
abstract class Family(string rig)
{
    public string Rig => rig;

    public abstract void Build(Beast beast);

    static readonly Dictionary<string, Family> all = typeof(Family).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(Family)))
        .ToDictionary(t => t.Name.ToLowerInvariant(), t => (Family)Activator.CreateInstance(t)!);

    public static Family Of(string name) =>
        all.TryGetValue(name, out var family) ? family
            : throw new FormatException($"There is no family \"{name}\". Known are {string.Join(", ", all.Keys.Order())}.");
}
