using Quorlane.BackendService;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Somebody leaves their account with one of three places and fetches it again, finds another one taken, and has words made for another profile.</summary>
sealed class LinkageScene : ClientScene
{
    const int Yes = 0, No = 1, Explanation = 1, FirstPlace = 2, SecondPlace = 3, Passphrase = 5, Close = 0;

    public LinkageScene()
    {
        Until("the player is known", () => UiaData.Instance.Player.PlayerId > 0);
        Do("open it", SNSDataLinkage.Open);
        Answer("where to", Explanation);
        Answer("what to know before", Close);
        Answer("where to now", FirstPlace);
        Answer("there", Yes);
        Answer("on the way", No);
        Answer("called back", FirstPlace);
        Answer("there after all", Yes);
        Until("the letter has arrived", () => UiaData.Instance.Player.HasLinkedSNS());
        Answer("left there", FirstPlace);
        Answer("fetch it", Yes);
        Until("it is back", () => !UiaData.Instance.Player.HasLinkedSNS());
        Answer("nothing left", SecondPlace);
        Answer("the second", Yes);
        Until("somebody else was first", () => Dialog?.m_textMainText.Text.Contains("あずかって") == true);
        Answer("taken", Close);
        Answer("words", Passphrase);
        Until("they are there", () => Dialog?.m_textMainText.Text.Contains($"{UiaData.Instance.Player.PlayerId}-") == true);
        Answer("made", Yes);
        Check("they can be pasted", () => Clipboard.Text.StartsWith($"{UiaData.Instance.Player.PlayerId}-", StringComparison.Ordinal));
        Answer("done", Close);
        Until("the game goes on", () => !ScreenLocker.IsLockedOrModal && Scenes.FindComponent<SNSDataLinkage>() == null);
    }

    static CommonDialog? Dialog => Scenes.FindComponent<CommonDialog>();

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Controls", Canvas);
        Requests.Idle.Answer("CreatePlayer", "{}", "here/other");
        Requests.Idle.Answer("LinkWithTwitter", """{"isOverwritable":false}""", "here/other");
        UiaData.Instance.CheckPlayerStatusForTitle();
    }

    void Answer(string picture, int button)
    {
        CommonDialog? asked = null;
        Until($"{picture}: asked", () => Dialog is { } dialog && dialog != asked);
        Wait(0.6f);
        Look(picture);
        Do($"answer {button}", () => (asked = Dialog)!.Close(button));
        Until("it has gone", () => Dialog != asked);
    }
}
