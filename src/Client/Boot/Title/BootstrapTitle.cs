using Quorlane.Client.Features.Accounts;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>The title: one of three pictures, the player's number, and the way into the game.</summary>
public sealed class BootstrapTitle : Component
{
    const string LOCAL_PLAYER_ID = "_LOCAL_PLAYER_ID";
    const float c_fadeTime = 0.133f;
    const int c_infomationMaxNum = 99;

    /// <summary>The words that invite to touch the screen breathe like this.</summary>
    const float BreathTime = 1.1f, Faint = 0.6f;

    int id;

    /// <summary>Of these pictures chance shows one.</summary>
    public SceneObject[] TopImages { get; set; } = [];

    /// <summary>Sparks that rise from the gate.</summary>
    public SceneObject fireParticle { get; set; } = null!;

    /// <summary>Shows the player's number, by which support knows them.</summary>
    public SceneObject IdField { get; set; } = null!;
    public SceneObject TapToStartCanvas { get; set; } = null!;

    /// <summary>Flares up when the title is touched.</summary>
    public SceneObject TapToStartOnAnime { get; set; } = null!;

    /// <summary>Counts answers from support that have not been read.</summary>
    public SceneObject infomationBatch_ { get; set; } = null!;

    static Bootstrap Boot => (Bootstrap)BootstrapBase.Instance!;

    /// <summary>The first start has a music of its own.</summary>
    public void PlayBgm()
    {
        bool isFirst = UiaData.IsFirstDownload;
        SoundSystem.Instance.PlayBgm(isFirst ? "BGM_OPENING" : "BGM_TITLE", 0, 0);
        if (!isFirst) SoundSystem.Instance.PlayEnv("ENV_SYS_TITLE_FIRE_LP", 0, 0);
    }

    /// <summary>The title can be touched, for the first time or again.</summary>
    public void Welcome()
    {
        TapToStartOnAnime.Active = false;
        TapToStartCanvas.FadeTo(1, c_fadeTime);
    }

    /// <summary>Shows the last player of this device until the server tells who plays.</summary>
    public void UpdatePlayerId()
    {
        int last = KeyValueStore.Shared.GetInt(LOCAL_PLAYER_ID);
        id = UiaData.Instance.Player.PlayerId is > 0 and var now ? now : last;
        IdField.Active = id > 0;
        IdField.Part<Label>("Text").Text = Words.Of(TITLE_PLAYER_ID, ("id", id));
        if (id == last) return;
        KeyValueStore.Shared.Set(LOCAL_PLAYER_ID, id);
        KeyValueStore.Shared.Save();
    }

    public void SetInfomationBatch()
    {
        int count = UiaData.Instance.InquiryCount;
        infomationBatch_.Active = count > 0;
        infomationBatch_.Part<Label>("Number").Text = UIUtility.GetBatchTextBootStrap(count, c_infomationMaxNum);
    }

    public void OnStartWithBrennik()
    {
        if (Boot.IsLockBootstrapButtonFlag()) return;
        Boot.PlaySe_SE_SYS_START();
        TapToStartCanvas.FadeTo(0, c_fadeTime);
        TapToStartOnAnime.Active = true;
        Boot.OnTitleClosed();
    }

    public void OnInquiry() => Hold(() => UiaData.Instance.GetInquiryURLForTitle().Then(address => Boot.TitleWebView.Open(address)));

    public void OnClickClipBortCopy() => Hold(() =>
    {
        Clipboard.Text = $"{id}";
        return BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.NOTICE_CLOSE, Words.Of(TITLE_PLAYER_ID_COPY_MESSAGE));
    });

    public void OnDeleteLocalCache() => Hold(() => DeleteLocalCacheProcess(true));

    public void OnDataLinkageClick() => Hold(() => Run(FindLinkage()).AsPromise());

    public void OnClickAchievementButton()
    {
        Boot.PlaySe_SE_SYS_DECIDE();
        AchievementManager.Current?.ShowAchievements();
    }

    /// <summary>Has the files of the game looked at anew, which begins with the title.</summary>
    /// <returns>Rejects when the player would rather not.</returns>
    static Promise DeleteLocalCacheProcess(bool bDialog) =>
        UiaData.Instance.DeleteLocalCache(bDialog).Then(() => GameSceneManager.Instance.RestartApplication(false));

    /// <summary>Whoever has no number yet gets one first, and touches the button again.</summary>
    async Routine FindLinkage()
    {
        // Whoever has gone elsewhere, or has not begun yet, has nothing to lose.
        if (!UiaData.Instance.HasMovedAway)
        {
            if (UiaData.Instance.Player.PlayerId <= 0)
            {
                await UiaData.Instance.CheckPlayerStatusForTitle();
                UpdatePlayerId();
                return;
            }
            await UiaData.Instance.CheckSNSLinkage();
            if (UiaData.Instance.Player.Name != "" && !UiaData.Instance.Player.HasLinkedSNS()
                && await BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.CONFIRM_YES_NO, Words.Of(BRENNIK_LINKAGE__DIALOG_DONT_LINK)) != 0) return;
            await UiaData.Instance.CheckPlayerStatusForBootstrap(false);
        }
        Boot.DataLinkage.Active = true;
        // Nobody enters the game while another player may come.
        await Wait.For(() => !Boot.DataLinkage.Active);
    }

    protected override void OnCreate()
    {
        TapToStartCanvas.Part("Text").FadeTo(Faint, BreathTime, Ease.InOutSine).PingPong();
        int shown = Fate.Dice().Next(TopImages.Length);
        for (int i = 0; i < TopImages.Length; i++) TopImages[i].Active = i == shown;
    }

    protected override void OnDestroy() => Bundles.FreePictures("title");

    /// <summary>Nothing else on the title can be touched meanwhile.</summary>
    static void Hold(Func<Promise> action)
    {
        if (!Boot.LockBootstrapButtonFlag()) return;
        Boot.PlaySe_SE_SYS_DECIDE();
        action().Finally(Boot.UnlockBootstrapButtonFlag);
    }
}
