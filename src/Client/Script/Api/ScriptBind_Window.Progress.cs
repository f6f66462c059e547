using Quorlane.Client.Backend;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog.TUTORIAL_STEP;

namespace Quorlane.Client.Script.Api;

// What lessons give to the player, ask the server, and leave for later screens.
public sealed partial class ScriptBind_Window
{
    const int Questions = 99;

    int tutorialInfoResult_;

    /// <param name="n">The lesson; 2 brings the jewels for a first draw, and 99 asks for an opinion.</param>
    public async Routine AddTutorialItem_(int n)
    {
        if (n == Questions) await OfferQuestions();
        else await LessonGifts.Give(n);
    }

    /// <summary>From the first of these lessons on, the player gets something each day.</summary>
    public async Routine GetLoginBonus_()
    {
        var data = UiaData.Instance;
        data.SendLaunchEvent("_tutorial_comp");
        await data._waitUntilUnlock(async () =>
        {
            await data.ReceiveLoginBonus();
            await data.UpdatePresentData();
        });
        GroundMain.Instance?.CurrentFrame?.Get<GroundSchoolTop>()?.SetPresentCount();
        data.SendLogTutotiralStep(LOGIN_BONUS_RECEIVED);
        // What a feast brings can wait until the player is next at home.
        if (data.CacheLoginBonusNormal?.GetTodayBonus() != null) await LoginBonus2.LoginBonusOpen(LoginBonus2.BonusType.NORMAL);
    }

    /// <param name="kind">Only "FirstGachaFinished": whether the player has drawn before.</param>
    public async Routine GetTutorialInfo_(string kind)
    {
        if (kind != "FirstGachaFinished") throw new ArgumentException($"Unknown kind {kind}");
        tutorialInfoResult_ = await UiaData.Instance.IsTutorialGachaFinished() ? 1 : 0;
    }

    public int GetTutorialInfoResult_() => tutorialInfoResult_;

    /// <summary>Asks until there is a name.</summary>
    public async Routine UpdatePlayerName_()
    {
        ScreenLocker.UnlockForTutorial(UnlockDelay);
        try
        {
            while (UiaData.Instance.Player.Name == "") await UiaData.Instance.UpdatePlayerName().Settled();
        }
        finally { ScreenLocker.LockForTutorial(); }
        UiaData.Instance.SendLogTutotiralStep(REGISTER_PLAYER_NAME_FINISH);
    }

    public void SendKpiLog_(string msgId) => UiaData.Instance.SendLogTutotiralStep(Enum.Parse<UiaUtilPlayLog.TUTORIAL_STEP>(msgId, ignoreCase: true));

    /// <summary>The next screen shows what the lesson goes on with.</summary>
    public void SetTutorialFlag_() => GameData.Instance.IsTutorialFlag = true;

    /// <summary>The next lesson follows at once.</summary>
    public void SetNextHintHook_() => GameData.Instance.TutorialNextHookFlag = true;

    /// <summary>What the player has done so far need not wait for the end of the lesson.</summary>
    public void AllowSaveInTutorial_() => UiaData.Instance.DoNotSavePlayerData = false;

    /// <param name="n">0: the player's first character has grown as far as it can.</param>
    public bool GetTutorialCondition_(int n)
    {
        if (n != 0) return false;
        GameData.Instance.UpdatePartyWarehouse(false);
        var first = GameData.Instance.GetPartyWarehouse().Where(member => member.GetUniqueId() > 0).MinBy(member => member.GetUniqueId())!;
        return first.IsMaxLevel();
    }

    public bool IsNoBrennik() => false;

    static async Routine OfferQuestions()
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.UnlockForTutorial = true;
        if (await CommonDialog.Open(option, Words.Of(MESSAGE_MD_COMMON.HOME_TOP__DIALOG_CBT_ENQUETE)) == 0)
            WebAddress.Open(SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.CBT_ENQUETE_URL) ?? "");
    }
}
