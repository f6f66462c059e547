/*
 * Locks the screen as a wait for the server does, shows an error during the wait, and then shows
 * further messages without a lock. Ask opens a message, taps its button and compares the number in
 * answer, which the next message replaces. Lock and Unlock have to stay paired around the first
 * message, because the checks between them depend on it.
 */
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows what the player sees while the game waits for the server, and when the server reports an error.</summary>
sealed class ServerScene : ClientScene
{
    Promise<int> answer = new();

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Controls", Canvas);
    }

    public ServerScene()
    {
        Do("wait for the server", () => UiaData.Instance.Lock());
        Check("nothing can be touched", () => ScreenLocker.IsModaled);
        Wait(1);
        Look("a long wait");
        Ask("no answer", () => UiaData.Instance.DialogNotice(new SkError(BrennikErrorId.NETWORK_ERROR)), "OkButton", 0);
        // Closing the message must not end the wait that began before it. Only the Unlock in the
        // next step gives the screen free.
        Check("the game waits again", () => ScreenLocker.IsModaled);
        Do("go on", () => UiaData.Instance.Unlock());
        Check("everything can be touched", () => !ScreenLocker.IsModaled);

        // The same error as before, but now no wait lies behind it.
        Ask("no connection", () => UiaData.Instance.DialogNotice(new SkError(BrennikErrorId.NETWORK_ERROR)), "OkButton", 0);
        Ask("no room", () => UiaData.Instance.DialogNotice(new SkError(BrennikErrorId.INTERNAL_SERVER_ERROR)), "OkButton", 0);
        Ask("an unknown error", () => UiaData.Instance.DialogNotice(new SkError(BrennikErrorId.UNKNOWN)), "OkButton", 0);
        Ask("a good copy", () => UiaData.Instance.DialogNotice(MESSAGE_MD_COMMON.SAVE_FROM_COPY), "OkButton", 0);
    }

    /// <summary>
    /// Runs as one round: open, wait, picture, tap, compare. The promise is made inside the step,
    /// so the message opens when its turn comes and not while the list of steps is built.
    /// </summary>
    void Ask(string what, Func<Promise<int>> ask, string button, int number)
    {
        Do($"tell of {what}", () => answer = ask());
        Wait(0.5f);
        Look(what);
        Tap(button);
        Until($"the answer is {number}", () => answer.IsSettled && answer.Value == number);
    }
}
