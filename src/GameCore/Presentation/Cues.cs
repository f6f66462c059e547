using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>How something is shown that happens to somebody.</summary>
/// <param name="Rest">Seconds until the next thing happens.</param>
/// <param name="Film">Runs over the whole picture.</param>
/// <param name="Ride">What the camera does meanwhile.</param>
/// <param name="Voice">What one of the party says.</param>
/// <param name="Scene">A cut-scene that shows all of it instead.</param>
sealed record Cue(string Motion, string Effect, string Sound, float Shake, float Rest, Const.DungeonAnim? Film, string Ride, Saying Voice, string Scene)
{
    /// <summary>Leaves to a more general cue what it does not say itself.</summary>
    public Cue Or(Cue general) => new(
        Motion == "" ? general.Motion : Motion, Effect == "" ? general.Effect : Effect, Sound == "" ? general.Sound : Sound,
        Shake == 0 ? general.Shake : Shake, Rest == 0 ? general.Rest : Rest, Film ?? general.Film, Ride == "" ? general.Ride : Ride,
        Voice == Saying.None ? general.Voice : Voice, Scene == "" ? general.Scene : Scene);
}

/// <summary>
/// The table of cues. An event has a row by its name, and rows for its kinds, which say only what is different: "Wounded fire", "StatusBegan sleep",
/// "Wounded party" for the party's own.
/// </summary>
static class Cues
{
    const string Bearing = "Bears ";

    static readonly Dictionary<string, Cue> rows = TableReader.ReadByCode<Cue>("cues");
    static readonly Dictionary<string, string> auras = rows.Where(row => row.Key.StartsWith(Bearing)).ToDictionary(row => row.Key[Bearing.Length..], row => row.Value.Effect);

    public static IEnumerable<Cue> All => rows.Values;
    public static IEnumerable<string> Codes => rows.Keys;

    /// <summary>None for what nobody needs to notice.</summary>
    /// <param name="whose">"party" and "boss" have rows of their own.</param>
    public static Cue? For(GameTables tables, Event happened, string whose)
    {
        string name = happened.GetType().Name;
        Cue? cue = null;
        foreach (string kind in KindsOf(tables, happened)) Take(Find($"{name} {kind}"));
        if (whose != "") Take(Find($"{name} {whose}"));
        Take(Find(name));
        return cue;

        void Take(Cue? row) => cue = row == null ? cue : cue?.Or(row) ?? row;
    }

    public static Cue? Find(string code) => rows.GetValueOrDefault(code);

    /// <summary>What lies around somebody as long as a status lasts.</summary>
    public static string? AuraOf(string status) => auras.GetValueOrDefault(status);

    /// <summary>The special ones first.</summary>
    static string[] KindsOf(GameTables tables, Event happened) => happened switch
    {
        Acted e when tables.Skills.Find(e.Power) is { } skill && (skill.Cost > 0 || skill.Rate < 100 || skill.When != Occasion.Chosen) => [e.Power, $"{skill.Purpose}", "skill"],
        Wounded { Amount: 0 } => ["nothing"],
        Wounded { Critical: true } e => ["critical", $"{e.Element}"],
        Wounded e => [$"{e.Element}"],
        Healed { BitByBit: false } => ["well"],
        SpChanged e when e.After - e.Before >= OverheadSigns.ManySp => ["much"],
        StatusBegan e => [e.Status, $"{tables.Statuses[e.Status].Sort}"],
        ItemUsed e => [e.Type, $"{tables.Items[e.Type].Kind}"],
        TrapSprung e => [e.Type],
        Ended e => [$"{e.Outcome}"],
        _ => [],
    };
}
