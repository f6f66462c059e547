using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Client.Shell.GameSceneManager;

namespace Quorlane.Client.Boot;

// The last step: the player enters the school, or continues the dungeon run that was interrupted.
public sealed partial class Bootstrap
{
    /// <summary>The name of a setting. It is 1 if the account was moved here from another device, and its unfinished runs must still be ended.</summary>
    public const string SNS_DATA_LINKAGE_DUNGEON_RESET = nameof(SNS_DATA_LINKAGE_DUNGEON_RESET);

    const float FadeSeconds = 0.5f;

    // If the playing state of the game core lies in this range, a run was interrupted.
    const int FirstInterruptedState = 16, LastInterruptedState = 47;

    bool startClicked_, canRemindOfLinkage = true;

    /// <summary>The screen that links the account with another service, or takes an account over from there. It opens when the object is activated.</summary>
    public SceneObject DataLinkage { get; set; } = null!;

    public SceneObject StartPanel { get; set; } = null!;
    public SceneObject ResumePanel { get; set; } = null!;
    public Label RevocationText { get; set; } = null!;

    static bool HasInterruptedRun => GameData.ReadGlobalPlayingState() is >= FirstInterruptedState and <= LastInterruptedState;

    static bool HasAccountFromOtherDevice => KeyValueStore.Shared.GetInt(SNS_DATA_LINKAGE_DUNGEON_RESET) == 1;

    public static void SaveDungeonResetFlag(bool reset)
    {
        KeyValueStore.Shared.Set(SNS_DATA_LINKAGE_DUNGEON_RESET, reset ? 1 : 0);
        KeyValueStore.Shared.Save();
    }

    /// <summary>Called when the player chooses to begin at the school. This ends an interrupted run, so the player must confirm it.</summary>
    public void OnGameStartClick()
    {
        if (startClicked_) return;
        // Despite its name, IsLinkagePopupRestricted returns whether it is time to remind the player.
        bool isReminderDue = UiaData.Instance.Player.IsLinkagePopupRestricted();
        UiaData.Instance.ResetPushNotification();
        if (isReminderDue && canRemindOfLinkage) Run(RemindOfLinkage());
        else StartGameAtSchool();
    }

    public void OnResumeStartClick() => Start(isResume: true);

    /// <summary>Gives up all interrupted runs, if the player agrees, and enters the game. Meant for players who cannot continue their run.</summary>
    public void OnDeleteDungeonLocalStorageFile()
    {
        if (startClicked_) return;
        startClicked_ = true;
        UiaData.Instance.DeleteDungeonLocalStorageFile().Done(() => EnterGame(isResume: true), _ => startClicked_ = false);
    }

    /// <summary>Enters the game at the school. If there is an interrupted run, first asks the player whether to give it up.</summary>
    void StartGameAtSchool()
    {
        if (HasInterruptedRun) Run(ConfirmEndOfRun());
        else Start(isResume: false);
    }

    /// <summary>Reminds the player to link the account with another service. The player sees this at most once per start of the game.</summary>
    async Routine RemindOfLinkage()
    {
        canRemindOfLinkage = false;
        switch (await DialogTakeOverInfo.Open())
        {
            case DialogTakeOverInfo.TakeOver:
                PlaySe_SE_SYS_DECIDE();
                // Open the screen where the player can link the account.
                DataLinkage.Active = true;
                break;
            case DialogTakeOverInfo.Later:
                // Save the date of this reminder. Then start the game at the school, which the player had chosen before the reminder.
                UiaData.Instance.Player.UpdateLastConfirmDate();
                StartGameAtSchool();
                break;
        }
    }

    async Routine ConfirmEndOfRun()
    {
        startClicked_ = true;
        const int Yes = 0;
        int answer = await BootstrapCommonDialog.Open(BootstrapCommonDialog.Option.REVERSE_CONFIRM_NO_YES, Words.Of(MESSAGE_MD_BOOTSTRAP.BEGIN_ANEW__DIALOG));
        startClicked_ = false;
        if (answer == Yes) Start(isResume: false);
    }

    void Start(bool isResume)
    {
        if (startClicked_) return;
        startClicked_ = true;
        EnterGame(isResume);
    }

    void EnterGame(bool isResume)
    {
        SoundSystem.Instance.StopEnv(0, FadeSeconds);
        SoundSystem.Instance.StopBgm(channel: 0, FadeSeconds);
        PlaySe_SE_SYS_DECIDE();
        if (TipsPanel.Object.Active) TipsPanel.Close();
        Run(FadeOutAndEnter(isResume));
    }

    async Routine FadeOutAndEnter(bool isResume)
    {
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, FadeSeconds, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
        Fader.Instance.RequestEnableLoading(true);
        Instance = null;
        if (isResume) ResumeRun();
        else BeginAtSchool();
        Object.Destroy();
    }

    static void ResumeRun()
    {
        UiaData.Instance.GoHomeNextIfNewDay();
        // Let the game core continue the interrupted run.
        var result = GameData.SetDungeonFlag_DISCON();
        if (result == Const.ResultCode.NoError) GameSceneManager.Instance.ExecuteChangeMainScene(MainSceneType.DUNGEON);
        else UiaData.Instance.ToBootstrap(Words.Of(GameData.ReasonOf(result)));
    }

    static void BeginAtSchool()
    {
        try
        {
            // The player does not continue the interrupted run, so bring the party home without a loss.
            if (HasInterruptedRun) GameData.Instance.ExitDungeon_Emergency();
            GameSceneManager.Instance.ExecuteChangeMainScene(FirstScene);
        }
        catch (Exception error)
        {
            UiaData.Instance.ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", error.Message));
        }
    }

    static async Routine EndRunsOfOtherDevice()
    {
        var request = UiaData.Instance.Player.RescueRequest;
        if (!request.IsNone) request.Cancel(resetHospitalization: true);
        // Despite its name, this method ends the runs of all parties.
        GameData.ExitDungeon_SwitchMobileTerminal();
        await UiaData.Instance.SaveGameDataJSONtoServer();
        SaveDungeonResetFlag(false);
    }
}
