/*
 * Lists the parts of a run's score, the bonus in percent and the total. Open passes on the run and
 * its dungeon, and Fill writes one line per part with the help of its static overload.
 */
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog that shows how the score of a run was calculated.</summary>
public sealed class DialogScoreSheet : DialogContent<DialogScoreSheet.Param>
{
    public sealed record Param(KorvoDungeonResultViewParameter Run, dg.dungeon.DataInfo Dungeon);

    /// <summary>
    /// The order matters: the index of a name also selects its value in scoreParameter and its line
    /// in Parts.
    /// </summary>
    static readonly MESSAGE_MD_DUNGEON[] names = [DUNGEON_RESULT__TOWER_FLOORS, DUNGEON_RESULT__TOWER_FIGHTS, DUNGEON_RESULT__TOWER_UNHARMED, DUNGEON_RESULT__SCORE_MODEST];

    /// <summary>A line for each part of the score, and a last line for the bonus.</summary>
    public SceneObject[] Parts { get; set; } = [];
    public Label Total { get; set; } = null!;

    public static Promise<int> Open(KorvoDungeonResultViewParameter run, dg.dungeon.DataInfo dungeon) =>
        Open("System/DialogScoreSheet", new(run, dungeon), Words.Of(DUNGEON_RESULT__SCORE_SHEET));

    protected override void Fill(Param param)
    {
        var (run, dungeon) = param;
        for (int i = 0; i < names.Length; i++) Fill(Parts[i], names[i], $"+{run.scoreParameter[i]:N0}");
        // Adds up the rates of the conditions that were met, matched by index. Rates of 10, 20 and
        // 30 with hits of 5, 0 and 1 give 40.
        long bonus = dungeon.BonusData.rate.Where((_, condition) => run.scoreBonusHit[condition] > 0).Sum(rate => rate);
        Fill(Parts[^1], DUNGEON_RESULT__SCORE_BONUS, $"+{bonus}%");
        Total.Text = $"{run.GetScore64bit():N0}";
    }

    static void Fill(SceneObject part, MESSAGE_MD_DUNGEON name, string value)
    {
        part.Part<Label>("Text").Text = Words.Of(name);
        part.Part<Label>("Value").Text = value;
    }
}
