using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>How the client shows an event, as a row of the table "cues" describes it.</summary>
/// <param name="Rest">Seconds to wait until the next event is shown.</param>
/// <param name="Film">A short film that covers the whole screen; null for none.</param>
/// <param name="Ride">The name of a camera movement during the event; empty for none.</param>
/// <param name="Voice">What the character says, if it belongs to the party.</param>
/// <param name="Scene">The name of a cut-scene that shows the event in place of all other parts; empty for none.</param>
sealed record Cue(string Motion, string Effect, string Sound, float Shake, float Rest, Const.DungeonAnim? Film, string Ride, Saying Voice, string Scene)
{
    /// <summary>Returns a copy of this cue. All parts that are empty here are taken from a more general cue.</summary>
    public Cue Or(Cue general) => new(
        Motion == "" ? general.Motion : Motion, Effect == "" ? general.Effect : Effect, Sound == "" ? general.Sound : Sound,
        Shake == 0 ? general.Shake : Shake, Rest == 0 ? general.Rest : Rest, Film ?? general.Film, Ride == "" ? general.Ride : Ride,
        Voice == Saying.None ? general.Voice : Voice, Scene == "" ? general.Scene : Scene);
}

/// <summary>The table "cues". Rows for special cases, such as "Wounded fire", contain only what differs from "Wounded".</summary>
static class Cues
{
    /// <summary>The first word of rows for effects that surround a character while a status lasts, such as "Bears poison".</summary>
    const string AuraPrefix = "Bears ";

    static readonly Dictionary<string, Cue> rows = TableReader.ReadByCode<Cue>("cues");
    static readonly Dictionary<string, string> auras =
        rows.Where(row => row.Key.StartsWith(AuraPrefix)).ToDictionary(row => row.Key[AuraPrefix.Length..], row => row.Value.Effect);

    public static IEnumerable<Cue> All => rows.Values;
    public static IEnumerable<string> Codes => rows.Keys;

    /// <summary>Returns how to show an event; null if it has no cue.</summary>
    /// <param name="owner">"party" for an event of a party member, "boss" for one of a boss, and empty for all others.</param>
    public static Cue? For(GameTables tables, Event gameEvent, string owner)
    {
        string name = gameEvent.GetType().Name;
        List<string> codes = [.. KindsOf(tables, gameEvent).Select(kind => $"{name} {kind}")];
        // The table can have a special cue for an event of the party or of a boss, such as "Wounded party".
        if (owner != "") codes.Add($"{name} {owner}");
        codes.Add(name);
        // A special cue contains only what differs from the general ones, so fill its empty parts from them.
        Cue[] fromSpecialToGeneral = [.. codes.Select(Find).OfType<Cue>()];
        return fromSpecialToGeneral.Length == 0 ? null : fromSpecialToGeneral.Aggregate((special, general) => special.Or(general));
    }

    public static Cue? Find(string code) => rows.GetValueOrDefault(code);

    /// <summary>Returns the name of the effect around a character while it has this status; null if there is none.</summary>
    public static string? AuraOf(string status) => auras.GetValueOrDefault(status);

    /// <summary>Returns the variants of an event that can have their own cues, such as "fire" for a wound by fire. The most special one comes first.</summary>
    static string[] KindsOf(GameTables tables, Event gameEvent) => gameEvent switch
    {
        Acted e when tables.Skills.Find(e.Power) is { } skill && !IsOrdinaryAttack(skill) => [e.Power, $"{skill.Purpose}", "skill"],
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

    /// <summary>Returns whether the skill is a plain attack: it costs nothing, always works, and the attacker uses it by choice.</summary>
    static bool IsOrdinaryAttack(Skill skill) => skill.Cost == 0 && skill.Rate >= 100 && skill.When == Occasion.Chosen;
}
