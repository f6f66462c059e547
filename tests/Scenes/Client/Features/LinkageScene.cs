/*
 * Walks through the dialogs for linking an account: a link made and removed, one refused because
 * another account holds it, and a passphrase copied to the clipboard. Each Answer waits for a
 * dialog, takes a picture, closes it with the number of a button, and waits until it has gone. The
 * numbers decide which dialog comes next, so the order of the answers has to match the flow of the
 * game.
 */
using Quorlane.BackendService;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>
/// Links an account with one of three services, and removes the link again. Another account already uses the second service. Then creates the words
/// that move the account to another profile.
/// </summary>
sealed class LinkageScene : GameScene
{
    /// <summary>
    /// Numbers of buttons, counted separately in each dialog. That is why 0 is both Yes and Close,
    /// and 1 is both No and Explanation.
    /// </summary>
    const int Yes = 0, No = 1, Explanation = 1, FirstPlace = 2, SecondPlace = 3, Passphrase = 5, Close = 0;

    public LinkageScene()
    {
        Do("read all news", News.Read);
        // Both requests carry the same other identity, so the second links the account that the
        // first creates. This occupies the second service before the player tries it.
        Do("somebody else has left an account at the second place", () =>
        {
            Requests.Idle.Answer("CreatePlayer", "{}", "here/other");
            Requests.Idle.Answer("LinkWithTwitter", """{"isOverwritable":false}""", "here/other");
        });
        Do("go to what is not play", () => GroundMain.SetFrame("menu/OtherTop"));
        Until("it is there", () => GroundMain.Instance?.CurrentFrame?.Name == "OtherTop" && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
        Tap("OtherTop/Card/List/Account/TakeOver");
        Answer("where to", Explanation);
        Answer("what to know before", Close);
        Answer("where to now", FirstPlace);
        Answer("there", Yes);
        // Saying No here must not link anything; the choice of services comes back, and the same
        // way is taken again.
        Answer("on the way", No);
        Answer("called back", FirstPlace);
        Answer("there after all", Yes);
        Until("the letter has arrived", () => UiaData.Instance.Player.HasLinkedSNS());
        Answer("left there", FirstPlace);
        Answer("fetch it", Yes);
        Until("it is back", () => !UiaData.Instance.Player.HasLinkedSNS());
        Answer("nothing left", SecondPlace);
        Answer("the second", Yes);
        Until("somebody else was first", () => Dialog?.m_textMainText?.Text.Contains("あずかって") == true);
        Answer("taken", Close);
        Answer("words", Passphrase);
        // The passphrase starts with the player's id and a hyphen, such as "12-" for player 12.
        // The same beginning is later expected on the clipboard.
        Until("they are there", () => Dialog?.m_textMainText?.Text.Contains($"{UiaData.Instance.Player.PlayerId}-") == true);
        Answer("made", Yes);
        Check("they can be pasted", () => Clipboard.Text.StartsWith($"{UiaData.Instance.Player.PlayerId}-", StringComparison.Ordinal));
        Answer("done", Close);
        Until("the game goes on", () => !ScreenLocker.IsLockedOrModal && Scenes.FindComponent<SNSDataLinkage>() == null);
    }

    /// <summary>The open dialog; null if there is none. Skips the hidden `CommonDialog` that opens the others.</summary>
    static CommonDialog? Dialog => Scenes.AllObjects().Select(at => at.Get<CommonDialog>()).FirstOrDefault(dialog => dialog is { m_objectCtrl: not null });

    void Answer(string picture, int button)
    {
        CommonDialog? asked = null;
        Until($"{picture}: asked", () => Dialog is { } dialog && dialog != asked);
        Wait(0.6f);
        Look(picture);
        Do($"answer {button}", () => (asked = Dialog)!.Close(button));
        // Compares with the dialog just answered and does not wait for none at all, because the
        // next dialog may already have taken its place.
        Until("it has gone", () => Dialog != asked);
    }
}
