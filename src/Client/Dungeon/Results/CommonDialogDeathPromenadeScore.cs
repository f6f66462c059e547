/*
 * Plays the reward sound and opens a news dialog with the score passed to Open, which Fill then
 * writes into the label.
 */
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog that tells the player about a new high score in the tower.</summary>
public sealed class CommonDialogDeathPromenadeScore : DialogContent<CommonDialogDeathPromenadeScore.Param>
{
    public sealed record Param(long Score);

    public Label Point { get; set; } = null!;

    public static Promise<int> Open(long score)
    {
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
        return Open("system/CommonDialogDeathPromenadeScore", new(score),
            Words.Of(DUNGEON_RESULT__CAPTION_BABEL_HISCORE) + "\n" + Words.Of(DUNGEON_RESULT__TEXT_BABEL_HISCORE), CommonDialog.Option.NEWS);
    }

    /// <summary>
    /// N0 groups the digits in the style of the current culture and drops decimals: 1234567 can
    /// read 1,234,567.
    /// </summary>
    protected override void Fill(Param param) => Point.Text = $"{param.Score:N0}";
}
