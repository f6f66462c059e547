namespace Quorlane.Rules;

/// <summary>The looks of items that the party has not identified yet, such as "red potion". Each run assigns them at random.</summary>
public sealed class Guises
{
    /// <summary>The looks of the types that the party has not identified yet.</summary>
    readonly Dictionary<ItemType, Guise> unknown = [];

    /// <summary>Assigns a random look to each type of item that is unidentified at first.</summary>
    /// <param name="hidesItems">Whether items are unidentified in this dungeon.</param>
    internal Guises(GameTables tables, Dice dice, bool hidesItems)
    {
        if (!hidesItems) return;
        foreach (var guisesOfKind in tables.Guises.GroupBy(guise => guise.Kind))
        {
            var guises = guisesOfKind.ToList();
            dice.Shuffle(guises);
            // Every party knows the plain items, so they need no guise.
            var types = tables.Items.Where(type => type.Kind == guisesOfKind.Key && !type.Plain);
            foreach (var (type, guise) in types.Zip(guises)) unknown[type] = guise;
        }
    }

    public bool IsIdentified(ItemType type) => !unknown.ContainsKey(type);

    /// <summary>Returns the look of an unidentified type of item; null if the party knows the type.</summary>
    public Guise? GuiseOf(ItemType type) => unknown.GetValueOrDefault(type);

    /// <summary>Returns the name under which the party knows a type of item.</summary>
    public string NameOf(ItemType type) => GuiseOf(type)?.Name ?? type.Name;

    internal void Serialize(Snapshot snapshot, GameTables tables)
    {
        (ItemType Type, Guise Guise)[] pairs = [.. tables.Items.Where(unknown.ContainsKey).Select(type => (type, unknown[type]))];
        var savedPairs = snapshot.List(pairs, pair => (snapshot.Row(tables.Items, pair.Type), snapshot.Row(tables.Guises, pair.Guise)));
        unknown.Clear();
        foreach (var (type, guise) in savedPairs) unknown[type] = guise;
    }

    /// <summary>Lets the party know a type of item from now on.</summary>
    public void Identify(Run run, ItemType type)
    {
        if (unknown.Remove(type, out var guise)) run.AddEvent(new Identified(type.Code, guise.Code));
    }
}
