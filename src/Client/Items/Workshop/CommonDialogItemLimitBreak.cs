using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>Tells how far equipment could grow before its limit was broken, and how far it can now.</summary>
public sealed class CommonDialogItemLimitBreak : Component, CommonDialog.ICustomCommonDialog
{
    sealed record Param(int LevelBefore, int LevelAfter);

    public Label LevelBefore { get; set; } = null!;
    public Label LevelAfter { get; set; } = null!;

    public static Promise<int> Open(int levelBefore, int levelAfter)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        (option.PrefabName, option.CustomParam) = ("system/CommonDialogItemLimitBreak", new Param(levelBefore, levelAfter));
        return CommonDialog.Open(option, Words.Of(EQUIP_BREAKTHROUGH__DIALOG_COMPLETE));
    }

    void CommonDialog.ICustomCommonDialog.OnOpen(CommonDialog.Option opt)
    {
        var limits = (Param)opt.CustomParam!;
        (LevelBefore.Text, LevelAfter.Text) = ($"{limits.LevelBefore}", $"{limits.LevelAfter}");
    }
}
