namespace Quorlane.Client.Dungeon;

/// <summary>The dialog with the rules of the tower. The player can turn it off.</summary>
public sealed class CommonDialogBabelRule : Component, CommonDialog.ICustomCommonDialog
{
    internal const string Key = "CommonDialogBabelRule.IsShowAtEnterDungeon";

    public SceneObject CheckMark { get; set; } = null!;

    /// <param name="confirm">Whether the dialog also asks if the player wants to enter.</param>
    /// <param name="unlock">Whether the caller has locked the screen, so that the dialog must unlock it while it is open.</param>
    public static Promise<int> Open(bool confirm, bool unlock)
    {
        var option = confirm ? CommonDialog.Option.CONFIRM_YES_NO : CommonDialog.Option.NOTICE_CLOSE;
        option.PrefabName = "system/CommonDialogBabelRule";
        option.Unlock = unlock;
        string rules = Words.Of(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_BABEL);
        return CommonDialog.Open(option, confirm ? $"{rules}\n\n{Words.Of(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_BABEL_ENTER)}" : rules);
    }

    public static bool IsShowAtEnterDungeon() => KeyValueStore.Shared.GetInt(Key) == 0;

    public void OnOpen(CommonDialog.Option option) => ShowMark();

    public void OnCheckBoxChange()
    {
        KeyValueStore.Shared.Set(Key, IsShowAtEnterDungeon() ? 1 : 0);
        ShowMark();
    }

    void ShowMark() => CheckMark.Active = !IsShowAtEnterDungeon();
}
