namespace Quorlane.ContentBuilder.Figures.Monsters;

/// <summary>A kind of body that rows vary by colours, size and parts.</summary>
/// <param name="rig">The skeleton and movements it shares with others.</param>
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
