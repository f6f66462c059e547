using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

/// <summary>How something is shown that happens to somebody.</summary>
/// <param name="Rest">Seconds until the next thing happens.</param>
/// <param name="Film">Runs over the whole picture.</param>
/// <param name="Voice">What one of the party says.</param>
sealed record Cue(string Motion, string Effect, string Sound, float Shake, float Rest, Const.DungeonAnim? Film, Saying Voice);

/// <summary>
/// The table of cues. An event has a row by its name, one for the party's own beside it, and single skills and items can have rows of theirs.
/// </summary>
static class Cues
{
    static readonly Dictionary<string, Cue> rows = TableReader.ReadByCode<Cue>("cues");

    public static IEnumerable<Cue> All => rows.Values;

    /// <summary>None for what nobody needs to notice.</summary>
    public static Cue? For(Event happened, bool isPartys) => happened is Acted { Power: var power } && rows.TryGetValue(power, out var own)
        ? own : (isPartys ? Find(happened.GetType().Name + " party") : null) ?? Find(happened.GetType().Name);

    public static Cue? Find(string code) => rows.GetValueOrDefault(code);
}
