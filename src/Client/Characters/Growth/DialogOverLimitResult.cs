namespace Quorlane.Client.Characters;

/// <summary>Tells the rarity and the highest level before and after a limit break.</summary>
public sealed class DialogOverLimitResult : Component, CommonDialog.ICustomCommonDialog
{
    sealed record Param(int BeforeLevel, int AfterLevel, int BeforeRarity, int AfterRarity);

    public Label beforeRarity_ { get; set; } = null!;
    public Label afterRariry_ { get; set; } = null!;
    public Label beforeLevel_ { get; set; } = null!;
    public Label afterLevel_ { get; set; } = null!;

    public static Promise<int> Open(int beforeLevel, int afterLevel, int beforeRarity, int afterRarity)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        (option.PrefabName, option.CustomParam) = ("System/DialogOverLimitResult", new Param(beforeLevel, afterLevel, beforeRarity, afterRarity));
        return CommonDialog.Open(option, Words.Of(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__DIALOG_CHARACTER_BREAKTHROUGH_DONE));
    }

    void CommonDialog.ICustomCommonDialog.OnOpen(CommonDialog.Option opt)
    {
        var change = (Param)opt.CustomParam!;
        (beforeRarity_.Text, afterRariry_.Text) = ($"{change.BeforeRarity}", $"{change.AfterRarity}");
        (beforeLevel_.Text, afterLevel_.Text) = ($"{change.BeforeLevel}", $"{change.AfterLevel}");
    }
}
