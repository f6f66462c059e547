namespace Quorlane.Client.Ui.Dialogs;

/// <summary>A dialog for a message of many lines, which the player can scroll.</summary>
public static class LongDialog
{
    /// <param name="message">The text of the dialog. Its first line is the title.</param>
    public static Promise<int> Open(string message)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        option.PrefabName = "System/LongDialog";
        return CommonDialog.Open(option, message);
    }
}
