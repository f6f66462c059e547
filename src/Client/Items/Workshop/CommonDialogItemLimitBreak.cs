using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The part of a dialog that shows the maximum level of an item before and after its limit was broken.</summary>
public sealed class CommonDialogItemLimitBreak : DialogContent<CommonDialogItemLimitBreak.Param>
{
    public sealed record Param(int LevelBefore, int LevelAfter);

    public Label LevelBefore { get; set; } = null!;
    public Label LevelAfter { get; set; } = null!;

    public static Promise<int> Open(int levelBefore, int levelAfter) =>
        Open("system/CommonDialogItemLimitBreak", new(levelBefore, levelAfter), Words.Of(EQUIP_BREAKTHROUGH__DIALOG_COMPLETE), CommonDialog.Option.NEWS);

    protected override void Fill(Param limits)
    {
        LevelBefore.Text = $"{limits.LevelBefore}";
        LevelAfter.Text = $"{limits.LevelAfter}";
    }
}
