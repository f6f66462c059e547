using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The part of a dialog that shows the rank of a character before and after it has risen, and the highest possible rank.</summary>
public sealed class DialogRankUpResult : DialogContent<DialogRankUpResult.Param>
{
    /// <summary>What has raised the rank: learning from other characters, or a limit break.</summary>
    public enum OPEN_TYPE { POWER_UP, OVER_LIMIT }

    public sealed record Param(int BeforeRank, int AfterRank, MESSAGE_MD_COMMON Tip);

    public Label beforeRank_ { get; set; } = null!;
    public Label afterRank_ { get; set; } = null!;
    public Label confText_ { get; set; } = null!;

    public static Promise<int> Open(int beforeRank, int afterRank, OPEN_TYPE openType)
    {
        var (text, tip) = openType == OPEN_TYPE.OVER_LIMIT
            ? (CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__DIALOG_CHARACTER_RANK_UP, CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__TEXT_TIPS)
            : (CHARCTER_SELECT_BASE_BORAD_MERGE__DIALOG_CHARACTER_RANK_UP, CHARCTER_SELECT_BASE_BORAD_MERGE__TEXT_TIPS);
        return Open("System/DialogRankUpResult", new(beforeRank, afterRank, tip), Words.Of(text), CommonDialog.Option.NEWS);
    }

    protected override void Fill(Param change)
    {
        beforeRank_.Text = $"{change.BeforeRank}";
        afterRank_.Text = $"{change.AfterRank}";
        int highestRank = GameData.Instance.GetReadProbabilityValue(dg.probability.Index.MAX_SYNTH_RANK).intValue[0];
        confText_.Text = Words.Of(change.Tip, ("n0", highestRank));
    }
}
