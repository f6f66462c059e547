namespace Quorlane.Rules;

/// <summary>The looks of items that the party has not identified yet, such as "red potion". Each run deals them at random.</summary>
public sealed class Guises
{
    readonly Dictionary<ItemType, Guise> unknown = [];

    internal Guises(GameTables tables, Dice dice, bool hides)
    {
        if (!hides) return;
        foreach (var looks in tables.Guises.GroupBy(guise => guise.Kind))
        {
            var left = looks.ToList();
            dice.Shuffle(left);
            foreach (var (type, guise) in tables.Items.Where(type => type.Kind == looks.Key && !type.Plain).Zip(left)) unknown[type] = guise;
        }
    }

    public bool Knows(ItemType type) => !unknown.ContainsKey(type);

    /// <summary>Returns the look of an unidentified type of item; null if the party knows the type.</summary>
    public Guise? Of(ItemType type) => unknown.GetValueOrDefault(type);

    /// <summary>Returns the name under which the party knows a type of item.</summary>
    public string NameOf(ItemType type) => Of(type)?.Name ?? type.Name;

    internal void Serialize(Snapshot snapshot, GameTables tables)
    {
        var told = snapshot.List<(ItemType Type, Guise Guise)>([.. tables.Items.Where(unknown.ContainsKey).Select(type => (type, unknown[type]))],
            looks => (snapshot.Row(tables.Items, looks.Type), snapshot.Row(tables.Guises, looks.Guise)));
        unknown.Clear();
        foreach (var (type, guise) in told) unknown[type] = guise;
    }

    public void Identify(Run run, ItemType type)
    {
        if (unknown.Remove(type, out var guise)) run.AddEvent(new Identified(type.Code, guise.Code));
    }
}
