namespace Quorlane.Client.Script.Api;

// Notices with a button.
public sealed partial class ScriptBind_Window
{
    /// <summary>Waits until the player has read something. Blanks around its lines come from how a script is written.</summary>
    public Routine CommonDialog_(int msgId) => CommonDialog_(Text(msgId));
    public async Routine CommonDialog_(string msg)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        option.UnlockForTutorial = true;
        await CommonDialog.Open(option, string.Join('\n', msg.Split('\n', StringSplitOptions.TrimEntries)));
    }
}
