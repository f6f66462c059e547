using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The screen with settings, help, web pages, the player's account, and the way back to the title.</summary>
public sealed class GroundOtherTop : FrameBase
{
    const int c_infomationMaxNum = 99;

    static UiaData Data => UiaData.Instance;

    /// <summary>The badge with the number of unread answers from the support team.</summary>
    public SceneObject infomationBatch_ { get; set; } = null!;

    // Buttons that open web pages in the browser. Each button is hidden while the server provides no address for its page.
    public SceneObject WebsiteButton { get; set; } = null!;
    public SceneObject TwitterButton { get; set; } = null!;
    public SceneObject WikiButton { get; set; } = null!;
    public SceneObject MirrativButton { get; set; } = null!;

    protected override bool TakesLinks => true;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(OTHER_TOP__CAPTION).Get();
        opt.Subcaption = new XString.ID(OTHER_TOP__CAPTION_SECOND).Get();
        opt.OtherButton = false;
        opt.Particle = FrameParticleType.Ash;
        opt.InfoButtonEntry = "talkhelp_option";
        // Keep the current music.
        opt.BGM = "MAINTAIN";
        // This badge shows how many replies to the player's inquiries are unread.
        infomationBatch_.Active = Data.InquiryCount > 0;
        UIUtility.FindRecursive<Label>(infomationBatch_, "Number")!.Text = UIUtility.GetBatchText(Data.InquiryCount, c_infomationMaxNum);
        ShowIfThere(WebsiteButton, Data.GetOfficialWebSiteURL());
        ShowIfThere(TwitterButton, Data.GetOfficialTwitterURL());
        ShowIfThere(WikiButton, Data.GetOfficialWikiURL());
        MirrativButton.Active = DialogMirrativ.IsThere;
    }

    public void OnClickConfig() => GameConfig.Open(GameConfig.Mode.MODE_GAME, null);
    public void OnClickPartyConfig() => GameConfig.Open(GameConfig.Mode.MODE_PARTY, null);
    public void OnClickHelp() => DialogHelpMenu.Open("");

    // The next six methods open web pages inside the game. The website buttons open the browser instead.
    public void OnClickSupport() => OpenWebView(Data.GetInquiryURL());
    public void OnClickOpinion() => OpenWebView(Data.GetOpinionURL());
    public void OnClickTerms() => OpenWebView(Data.GetRiyouKiyakuURL(withLock: true));
    public void OnClickPolicy() => OpenWebView(Data.GetPrivacyPolicyURL());
    public void OnClickCredit() => OpenWebView(Data.GetStaffCreditURL());
    public void OnClickCopyRight() => OpenWebView(Data.GetUseOfLegendURL());

    public void OnClickWebsite() => OpenBrowser(Data.GetOfficialWebSiteURL());
    public void OnClickTwitter() => OpenBrowser(Data.GetOfficialTwitterURL());
    public void OnClickWiki() => OpenBrowser(Data.GetOfficialWikiURL());

    public void OnMirrativButtonClick() => DialogMirrativ.Open();

    public void OnClickDataTakeOver() => SNSDataLinkage.Open();
    public void OnClickAchievement() => AchievementManager.Current?.ShowAchievements();

    public void OnClickGotoTitle() => CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(OTHER_TOP__DIALOG_GO_TO_TITLE)).Done(answer =>
    {
        // Do not run this as a routine of this screen, because the routine would stop when the screen closes.
        if (answer == 0) GoToTitle().AsPromise();
    });

    /// <summary>Saves the player's data and returns to the title, which loads everything from the server again.</summary>
    static async Routine GoToTitle()
    {
        await UiaData.Instance.SaveFinishedChanges();
        ScreenLocker.Lock();
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, 0.5f, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAllForSceneChange();
        ScreenLocker.Unlock();
        // Return to the title. False means that a run can still be in progress, which then has to end first.
        GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
    }

    static void OpenWebView(Promise<string> url) => url.Done(address => DialogWebView.Open(address), _ => { });
    static void OpenBrowser(Promise<string> url) => url.Done(address => WebAddress.Open(address), _ => { });

    static void ShowIfThere(SceneObject button, Promise<string> url)
    {
        button.Active = false;
        url.Done(address => button.Active = address != "", _ => { });
    }
}
