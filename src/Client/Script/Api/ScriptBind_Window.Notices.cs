namespace Quorlane.Client.Script.Api;

// Functions that show a message in a dialog with a button.
public sealed partial class ScriptBind_Window
{
    /// <summary>Shows a message until the player closes it. Removes the spaces that come from the indentation in the script.</summary>
    public Routine CommonDialog_(int msgId) => CommonDialog_(Text(msgId));
    public async Routine CommonDialog_(string msg)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        option.UnlockForTutorial = true;
        await CommonDialog.Open(option, string.Join('\n', msg.Split('\n', StringSplitOptions.TrimEntries)));
    }
}
