namespace Quorlane.Client.Dungeon;

/// <summary>The dialog that asks whether to spend keys to enter a dungeon.</summary>
public sealed class CommonDialogConfirmUnlockKey : DialogContent<CommonDialogConfirmUnlockKey.Param>
{
    /// <summary>The answer of the button that spends the keys. In the layout of this dialog, "yes" answers 1 and "no" answers 0.</summary>
    public const int GoOn = 1;

    public sealed class Param
    {
        public int NumCurrent { get; init; }
        public int NumAfter { get; init; }
    }

    /// <summary>Despite its name, shows how many keys the entry costs.</summary>
    public Label NumCurrentText { get; set; } = null!;
    public Label NumBeforeText { get; set; } = null!;
    public Label NumAfterText { get; set; } = null!;

    public static Promise<int> Open(Param param)
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO.WithUnlock();
        option.backKeyCloseType = 0;
        return Open("system/CommonDialogConfirmUnlockKey", param, Words.Of(MESSAGE_MD_COMMON.MAP_FRIEND_SELECT__DIALOG_UNLOCK_KEY_EXPEND), option);
    }

    protected override void Fill(Param param)
    {
        NumCurrentText.Text = Words.Of(MESSAGE_MD_COMMON.MAP_FRIEND_SELECT__TEXT_UNLOCK_KEY, ("num", param.NumCurrent - param.NumAfter));
        NumBeforeText.Text = $"{param.NumCurrent}";
        NumAfterText.Text = $"{param.NumAfter}";
    }
}
