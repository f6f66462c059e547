namespace Quorlane.Client.Features.Accounts;

/// <summary>The dialog that waits a few seconds before the account is linked with another service. Until then the player can cancel.</summary>
public sealed class CommonDialogLinkageWait : DialogContent<float>
{
    /// <summary>How long the dialog waits, in seconds.</summary>
    public const float Time = 3;

    /// <returns>0 when the time is over, 1 when the player has cancelled.</returns>
    public static Promise<int> Open(string message) => Open("System/CommonDialogLinkageWait", Time, message, new() { Mode = CommonDialog.Mode.CUSTOM, backKeyCloseType = 1 });

    protected override void Fill(float time) => Run(CloseAfter(time));

    async Routine CloseAfter(float time)
    {
        await Wait.Seconds(time);
        Get<CommonDialog>()!.Close(0);
    }
}
