using Quorlane.Client.Features.Accounts;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Boot;

/// <summary>The title screen, with a picture, the player's id and the buttons.</summary>
public sealed class BootstrapTitle : Component
{
    const string LOCAL_PLAYER_ID = "_LOCAL_PLAYER_ID";
    const float c_fadeTime = 0.133f;
    const int c_infomationMaxNum = 99;

    /// <summary>How many seconds the blinking text "touch the screen" takes to fade out, and again to fade in.</summary>
    const float BlinkSeconds = 1.1f;
    /// <summary>The lowest opacity of the blinking text.</summary>
    const float LowestAlpha = 0.6f;

    int id;

    /// <summary>The pictures of the title. Each start shows a random one.</summary>
    public SceneObject[] TopImages { get; set; } = [];

    /// <summary>The sparks that rise from the gate.</summary>
    public SceneObject fireParticle { get; set; } = null!;

    /// <summary>Shows the player's id, which the support team asks for.</summary>
    public SceneObject IdField { get; set; } = null!;
    public SceneObject TapToStartCanvas { get; set; } = null!;

    /// <summary>The animation that plays when the title is touched.</summary>
    public SceneObject TapToStartOnAnime { get; set; } = null!;

    /// <summary>The badge with the number of unread answers from the support team.</summary>
    public SceneObject infomationBatch_ { get; set; } = null!;

    static Bootstrap Boot => (Bootstrap)BootstrapBase.Instance!;

    /// <summary>Plays the music of the title, or that of the opening until the game has downloaded its files.</summary>
    public void PlayBgm()
    {
        bool isFirst = UiaData.IsFirstDownload;
        SoundSystem.Instance.PlayBgm(isFirst ? "BGM_OPENING" : "BGM_TITLE", channel: 0, fSec: 0);
        if (!isFirst) SoundSystem.Instance.PlayEnv("ENV_SYS_TITLE_FIRE_LP", 0, 0);
    }

    /// <summary>Called when the player can touch the title, for the first time or again.</summary>
    public void ShowTouchPrompt()
    {
        TapToStartOnAnime.Active = false;
        TapToStartCanvas.FadeTo(1, c_fadeTime);
    }

    /// <summary>Shows the player's id. Until the server sends it, this is the id of the last player on this device.</summary>
    public void UpdatePlayerId()
    {
        int last = KeyValueStore.Shared.GetInt(LOCAL_PLAYER_ID);
        int current = UiaData.Instance.Player.PlayerId;
        id = current > 0 ? current : last;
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

    public void OnInquiry() => RunWithLockedButtons(() => UiaData.Instance.GetInquiryURLForTitle().Then(address => Boot.TitleWebView.Open(address)));

    public void OnClickClipBortCopy() => RunWithLockedButtons(() =>
    {
        Clipboard.Text = $"{id}";
        return BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.NOTICE_CLOSE, Words.Of(TITLE_PLAYER_ID_COPY_MESSAGE));
    });

    public void OnDeleteLocalCache() => RunWithLockedButtons(() => DeleteLocalCacheProcess(true));

    public void OnDataLinkageClick() => RunWithLockedButtons(() => Run(OpenAccountTransfer()).AsPromise());

    public void OnClickAchievementButton()
    {
        Boot.PlaySe_SE_SYS_DECIDE();
        AchievementManager.Current?.ShowAchievements();
    }

    /// <summary>Deletes the downloaded files and restarts the game, which then checks all files again.</summary>
    /// <returns>A promise that is rejected if the player declines.</returns>
    static Promise DeleteLocalCacheProcess(bool bDialog) =>
        UiaData.Instance.DeleteLocalCache(bDialog).Then(() => GameSceneManager.Instance.RestartApplication(bDungeonExited: false));

    /// <summary>Opens the screen that takes over an account. A player without an id first gets one, and must then press the button again.</summary>
    async Routine OpenAccountTransfer()
    {
        // Check whether the player has moved to another device. If so, he has no account here that could be lost.
        bool hasMovedAway = UiaData.Instance.HasMovedAway;
        bool needsFirstAccount = !hasMovedAway && UiaData.Instance.Player.PlayerId <= 0;
        if (needsFirstAccount)
        {
            // Create the player's first account. To switch to an existing account, he has to press the button again.
            await CreateAccount();
            return;
        }
        if (!hasMovedAway && !await MayReplaceAccount()) return;
        Boot.DataLinkage.Active = true;
        // Keep the title locked while the DataLinkage screen is open, because another account may replace the current one.
        await Wait.For(() => !Boot.DataLinkage.Active);

        async Routine CreateAccount()
        {
            await UiaData.Instance.CheckPlayerStatusForTitle();
            UpdatePlayerId();
        }
    }

    /// <summary>Warns the player if he could never get the present account back. Returns false if he cancels.</summary>
    static async Routine<bool> MayReplaceAccount()
    {
        await UiaData.Instance.CheckSNSLinkage();
        bool canLoseAccount = UiaData.Instance.Player.Name != "" && !UiaData.Instance.Player.HasLinkedSNS();
        if (canLoseAccount && !await IsLossAccepted()) return false;
        await UiaData.Instance.CheckPlayerStatusForBootstrap(checkSnsDataLinkage: false);
        return true;
    }

    static async Routine<bool> IsLossAccepted()
    {
        const int Yes = 0;
        return await BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.CONFIRM_YES_NO, Words.Of(BRENNIK_LINKAGE__DIALOG_DONT_LINK)) == Yes;
    }

    protected override void OnCreate()
    {
        TapToStartCanvas.Part("Text").FadeTo(LowestAlpha, BlinkSeconds, Ease.InOutSine).PingPong();
        int shown = Fate.Dice().Next(TopImages.Length);
        for (int i = 0; i < TopImages.Length; i++) TopImages[i].Active = i == shown;
    }

    protected override void OnDestroy() => Bundles.FreePictures("title");

    /// <summary>Runs an action and locks the buttons of the title until it ends.</summary>
    static void RunWithLockedButtons(Func<Promise> action)
    {
        if (!Boot.LockBootstrapButtonFlag()) return;
        Boot.PlaySe_SE_SYS_DECIDE();
        action().Finally(Boot.UnlockBootstrapButtonFlag);
    }
}
