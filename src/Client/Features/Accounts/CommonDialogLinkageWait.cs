namespace Quorlane.Client.Features.Accounts;

/// <summary>Gives the player a moment to think better of it. Nothing has happened before it is over.</summary>
public sealed class CommonDialogLinkageWait : DialogContent<float>
{
    /// <summary>Seconds.</summary>
    public const float Time = 3;

    /// <returns>0 when the time is over, 1 when the player would rather not.</returns>
    public static Promise<int> Open(string message) => Open("System/CommonDialogLinkageWait", Time, message, new() { Mode = CommonDialog.Mode.CUSTOM, backKeyCloseType = 1 });

    protected override void Fill(float time) => Run(CloseAfter(time));

    async Routine CloseAfter(float time)
    {
        await Wait.Seconds(time);
        Get<CommonDialog>()!.Close(0);
    }
}
