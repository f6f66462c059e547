namespace Quorlane.Client.Ui.Dialogs;

/// <summary>A message of many lines, which the player can scroll.</summary>
public static class LongDialog
{
    /// <param name="message">Its first line is the title.</param>
    public static Promise<int> Open(string message)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        option.PrefabName = "System/LongDialog";
        return CommonDialog.Open(option, message);
    }
}
