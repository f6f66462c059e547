using Quorlane.Client.Backend;
using Quorlane.Client.Features.Analytics;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog.TUTORIAL_STEP;

namespace Quorlane.Client.Script.Api;

// Functions for lessons: they give rewards, exchange data with the server, and prepare the next screens.
public sealed partial class ScriptBind_Window
{
    const int Questions = 99;

    int tutorialInfo;

    /// <param name="n">The lesson whose gifts the player gets. 99 gives nothing, and offers a questionnaire.</param>
    public async Routine AddTutorialItem_(int n)
    {
        if (n == Questions) await OfferQuestions();
        else await LessonGifts.Give(n);
    }

    /// <summary>Gives the player his first login bonus, at the end of the tutorial. Later, the home screen gives him one each day.</summary>
    public async Routine GetLoginBonus_()
    {
        var data = UiaData.Instance;
        // Report to the server that the player has completed the tutorial.
        data.SendLaunchEvent("_tutorial_comp");
        // Run these server calls as soon as no others are running. _waitUntilUnlock waits for the lock that keeps them apart.
        await data._waitUntilUnlock(async () =>
        {
            await data.ReceiveLoginBonus();
            await data.UpdatePresentData();
        });
        GroundMain.Instance?.CurrentFrame?.Get<GroundSchoolTop>()?.SetPresentCount();
        data.SendLogTutotiralStep(LOGIN_BONUS_RECEIVED);
        // Only show the usual bonus. The player sees the bonuses of special events at the next visit to the home screen.
        if (data.CacheLoginBonusNormal?.GetTodayBonus() != null) await LoginBonus2.LoginBonusOpen(LoginBonus2.BonusType.NORMAL);
    }

    /// <param name="kind">The question to the server. Only "FirstGachaFinished" exists: whether the player has used the lottery.</param>
    public async Routine GetTutorialInfo_(string kind)
    {
        if (kind != "FirstGachaFinished") throw new ArgumentException($"Unknown kind {kind}");
        tutorialInfo = await UiaData.Instance.IsTutorialGachaFinished() ? 1 : 0;
    }

    public int GetTutorialInfoResult_() => tutorialInfo;

    /// <summary>Asks for the player's name, until the player has entered one.</summary>
    public async Routine UpdatePlayerName_()
    {
        ScreenLocker.UnlockForTutorial(UnlockDelay);
        try
        {
            // UpdatePlayerName asks the player for his name. If he cancels, ask again.
            while (UiaData.Instance.Player.Name == "") await UiaData.Instance.UpdatePlayerName().Settled();
        }
        finally { ScreenLocker.LockForTutorial(); }
        UiaData.Instance.SendLogTutotiralStep(REGISTER_PLAYER_NAME_FINISH);
    }

    public void SendKpiLog_(string msgId) => UiaData.Instance.SendLogTutotiralStep(Enum.Parse<UiaUtilPlayLog.TUTORIAL_STEP>(msgId, ignoreCase: true));

    /// <summary>Makes the next list of characters or items show the entries for the lesson first.</summary>
    public void SetTutorialFlag_() => GameData.Instance.IsTutorialFlag = true;

    /// <summary>Makes the home screen start another lesson right after this one.</summary>
    public void SetNextHintHook_() => GameData.Instance.TutorialNextHookFlag = true;

    /// <summary>Allows the game to save during the lesson. Without this call, it only saves after the end of the lesson.</summary>
    public void AllowSaveInTutorial_() => UiaData.Instance.DoNotSavePlayerData = false;

    /// <param name="n">The number of the condition. Only 0 exists: whether the player's first character has reached its maximum level.</param>
    public bool GetTutorialCondition_(int n)
    {
        if (n != 0) return false;
        GameData.Instance.UpdatePartyWarehouse(detail: false);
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
