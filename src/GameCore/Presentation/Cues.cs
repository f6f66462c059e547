using System.Globalization;
using Quorlane.GameCore.Data;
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
    static readonly Dictionary<string, Cue> rows =
        new Sheet("cues").Lines.ToDictionary(line => line.Code, line => Read([.. line.Cells, "", "", "", "", "", "", ""]),
            StringComparer.OrdinalIgnoreCase);

    public static IEnumerable<Cue> All => rows.Values;

    /// <summary>None for what nobody needs to notice.</summary>
    public static Cue? For(Event happened, bool isPartys) => happened is Acted { Power: var power } && rows.TryGetValue(power, out var own)
        ? own : (isPartys ? Find(happened.GetType().Name + " party") : null) ?? Find(happened.GetType().Name);

    public static Cue? Find(string code) => rows.GetValueOrDefault(code);

    static Cue Read(string[] cells) => new(cells[1], cells[2], cells[3], Number(cells[4]), Number(cells[5]),
        cells[6] == "" ? null : Enum.Parse<Const.DungeonAnim>(cells[6]), cells[7] == "" ? Saying.None : Enum.Parse<Saying>(cells[7]));
    static float Number(string cell) => cell == "" ? 0 : float.Parse(cell, CultureInfo.InvariantCulture);
}
