using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>Shows the results of a run: first the score and the rewards, and then everything that was brought home.</summary>
public sealed partial class DungeonResultManager : Component
{
    /// <summary>The rank at which the player is asked to review the game.</summary>
    const int RankOfReview = 30;
    const float CurtainTime = 0.5f, SlideTime = 0.4f, StartX = 760, MusicFade = 1;

    readonly ResultPace pace = new();
    DungeonMain screen = null!;
    DungeonResultCode result;
    KorvoDungeonResultViewParameter run = null!;
    dg.dungeon.DataInfo dungeon = null!;
    bool waitsForNext;

    public ResultHeading Heading { get; set; } = null!;
    public SceneObject ScorePage { get; set; } = null!;
    public ResultScore Score { get; set; } = null!;
    public ResultRewards Rewards { get; set; } = null!;
    public Animator Mascot { get; set; } = null!;
    public Label MascotText { get; set; } = null!;

    /// <summary>Covers the whole screen, and takes the taps that end an animation.</summary>
    public SceneObject Tap { get; set; } = null!;

    /// <summary>The page that shows what the party has brought home.</summary>
    public SceneObject Home { get; set; } = null!;
    SceneObject PageOfFinds => Home;
    public ResultGains Gains { get; set; } = null!;
    public ResultMembers Members { get; set; } = null!;
    public ResultBag Bag { get; set; } = null!;
    public SceneObject ScoreButtons { get; set; } = null!;
    public SceneObject HomeButtons { get; set; } = null!;
    public AppButton Retry { get; set; } = null!;
    /// <summary>The button that opens all boxes at once.</summary>
    public SceneObject Skip { get; set; } = null!;

    /// <summary>Opens the results in front of the run screen.</summary>
    public static DungeonResultManager Open(DungeonMain dungeon)
    {
        var results = Layouts.Create("result/Result", dungeon.Object).Get<DungeonResultManager>()!;
        results.screen = dungeon;
        return results;
    }

    /// <param name="isPenalty">Whether the party has to go to hospital.</param>
    public async Routine StartResult(DungeonResultCode result, bool isPenalty)
    {
        this.result = result;
        run = GameData.Instance.ReadDungeonResultView();
        // Count giving up as a defeat. The party loses just as much, and the player has to see what is lost.
        bool isDefeat = result is DungeonResultCode.Dead or DungeonResultCode.Fail or DungeonResultCode.Giveup;
        bool isHomecoming = result is DungeonResultCode.Clear or DungeonResultCode.Escape or DungeonResultCode.Portal or DungeonResultCode.Success;
        Object.Active = isDefeat || isHomecoming;
        if (result == DungeonResultCode.Request && UiaData.Instance.Player.RescueRequest.IsWait) await DialogRescueRequestResult.Open();
        bool isResultAvailable = run.enableFlag != 0;
        if (!Object.Active || !isResultAvailable) return;
        // After a defeat, dialogs can still be open. They would keep the player from using the results.
        if (isDefeat) ScreenLocker.UnlockAll();
        await SequenceResult(isDefeat, isPenalty);
    }

    public void Hurry() => pace.Hurry();
    public void OnClickNextButton() => waitsForNext = false;

    public void OnClickOpenScore() => DialogScoreSheet.Open(run, dungeon);
    public void OnClickLogButton() => screen.OpenBackLogWindow();

    public void OnButtonClickShare()
    {
        if (!ScreenLocker.IsLockedOrModal) Run(SocialSharing.Share(ShareText));
    }

    /// <summary>Updates the list of items, because the player may have locked or unlocked an item in its details.</summary>
    public void RefreshItemBag()
    {
        if (HomeButtons.Active || Bag.IsSelling) Bag.RefreshItemBag();
    }

    public void OnClickRetryButton()
    {
        screen.isRetryThisDungeon = true;
        waitsForNext = false;
    }

    async Routine SequenceResult(bool isDefeat, bool isPenalty)
    {
        dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)run.dungeonIndex);
        // Only a rescue ends with Success or Fail. Other runs end with results such as Clear or Dead.
        bool isRescue = run.rescueExecFlag != 0 || result is DungeonResultCode.Success or DungeonResultCode.Fail;
        await OpenResults(isDefeat);
        if (!isRescue) await ShowScorePage();
        await ShowPageOfFinds();
        // The buttons are no longer needed. From now on, a tap anywhere ends the running animation.
        Tap.MoveToFront();
        if (Bag.IsHomeFull) await Tell(DUNGEON_RESULT__DIALOG_HOMEITEM_OVER);
        Bag.AnimateItemsAway();
        await Gains.AnimateMoneyAndExperience(pace);
        await CelebrateNewRank();
        await OfferFriendship();
        if (isPenalty) await TellAboutHospital();
        await AchievementUnlocker.UnlockCurrentProgress();
        SoundSystem.Instance.StopBgm(channel: 0, MusicFade);
    }

    async Routine OpenResults(bool isDefeat)
    {
        await Heading.ShowPicture(dungeon, showsParty: result is DungeonResultCode.Clear or DungeonResultCode.Success);
        Heading.Show(result, dungeon, run.floorIndex);
        Gains.Prepare(run);
        Members.Prepare(run);
        SoundSystem.Instance.PlayBgm(isDefeat ? "BGM_DUN_FAIL" : "BGM_DUN_CLEAR", channel: 0, fSec: 0);
        Fader.Instance.Fadein(Fader.ColorType.BLACK, CurtainTime, FadeConst.Pattern.TOP);
    }

    /// <summary>Tells the player that the party is in hospital, and whether he can go out with other characters.</summary>
    static async Routine TellAboutHospital()
    {
        bool hasHealthyCharacter = StandIns.HasHealthyCharacter();
        await Tell(hasHealthyCharacter ? DEFEAT_RESULT__DIALOG_TREATMENT : DEFEAT_RESULT__DIALOG_TREATMENT_ALL);
    }

    async Routine ShowScorePage()
    {
        var rewards = RunReward.AllOf(run);
        Score.Prepare(run, dungeon);
        Rewards.Prepare(rewards, dungeon);
        CommentOnResult();
        await SlideIn(ScorePage);
        await CountScore();
        await ShowRewards(rewards);
        await WaitForNext(ScoreButtons);
        ScorePage.Active = false;
    }

    async Routine CountScore()
    {
        bool isTower = run.babelScoreFlag != 0;
        long scoreWithoutBonuses = run.GetScoreBase64bit(), finalScore = run.GetScore64bit();
        // First count up to the score without the bonuses. In the tower, there are no bonuses.
        if (!isTower) await pace.Count(Score.Points, scoreWithoutBonuses);
        await Score.ShowRows(pace);
        if (!isTower) await Score.ShowBonuses(run.scoreBonusHit, pace);
        await pace.Count(Score.Points, finalScore);
        while (Score.AreDiamondsDropping) await Wait.NextFrame;
        if (Score.HasGoldDiamond) Say(RESULT_MASCOT__GOLD, animation: "WayOut");
        // The score is high enough for another diamond, but the player does not get it, because he has not cleared the dungeon.
        else if (Score.HasMissedDiamond) Say(RESULT_MASCOT__NOT_CLEARED, animation: "Calm");
        bool hasNewHighScore = isTower && run.highScoreFlag != 0;
        if (hasNewHighScore) await CommonDialogDeathPromenadeScore.Open(finalScore);
    }

    void CommentOnResult()
    {
        if (result == DungeonResultCode.Clear) Say(RESULT_MASCOT__CLEAR, "Find");
        else if (result == DungeonResultCode.Dead) Say(RESULT_MASCOT__FAILED, "Fallen");
        else Say(RESULT_MASCOT__HOME, "Calm");
    }

    /// <summary>Shows the rewards that the player has won, and adds the result of the run to the server's log.</summary>
    async Routine ShowRewards(RunReward[] possibleRewards)
    {
        // Log the rewards, and the items that the party has carried. Row is null if there was no reward.
        KorvoRewardParameter[] rows = [.. possibleRewards.Select(reward => reward.Row).OfType<KorvoRewardParameter>()];
        uint[] items = [.. run.carryItemIndex.Where(item => item > 0).Select(item => (uint)item)];
        UiaData.Instance.SendLogDungeonResult(rows, items);
        if (possibleRewards.Any(reward => reward.HasNewGift)) await DialogResultReward.Open(possibleRewards);
        // These flags are set for rewards that did not fit into the warehouse.
        int lostFlags = run.firstClearRewardItemLostFlag | run.everyClearRewardItemLostFlag | run.tripleStarClearRewardItemLostFlag | run.bossDropRewardItemLostFlag;
        if (lostFlags != 0) await Tell(DUNGEON_RESULT__DIALOG_HOMEITEM_OVER);
        // Mark the won rewards on the page with the score, one after the other. A tap ends the wait between them.
        await Rewards.MarkWonRewards(pace);
    }

    /// <summary>Shows the page with everything that the party has brought home.</summary>
    async Routine ShowPageOfFinds()
    {
        await SlideIn(PageOfFinds);
        Bag.Prepare(run);
        // After each sale, update the player's money on the screen.
        Bag.Sold = Gains.UpdateMoney;
        await Bag.ShowItems(pace);
        // Some items are in boxes. With the button "Skip", the player opens all boxes at once.
        Skip.Active = true;
        await Bag.OpenBoxes(pace);
        Skip.Active = false;
        await Members.ShowLevelUps(pace);
        await TellOtherGains();
        Retry.Refusal = screen.RetryRefusal;
        Bag.SellButton.Object.Active = true;
        await WaitForNext(HomeButtons);
        Bag.SellButton.Object.Active = false;
    }

    /// <summary>Tells the player about everything else that the run has brought, such as event points and new characters.</summary>
    async Routine TellOtherGains()
    {
        if (run.eventPointFlag != 0) await CommonDialogEventPoint.Open(run, GameData.Instance.GetEventIconName((world.area.Index)dungeon.AreaId));
        int rescuePoints = UiaData.Instance.CacheRescueSuccessPoint;
        if (rescuePoints > 0) await Tell(RESCUE_RESULT__DIALOG_RESCUE_POINT_GET, ("n0", rescuePoints));
        foreach (var reward in RunReward.AllOf(run))
            if (NewCharacterFrom(reward) is { } newCharacter) await DialogWelcome.Open(newCharacter);
        if (UiaData.Instance.CacheFriendDungeonDiscover is { } secretArea) await TellAboutDiscovery(secretArea);
    }

    /// <summary>Returns the character that the player got as a reward; null if there is none to welcome.</summary>
    static PartyStatus? NewCharacterFrom(RunReward reward)
    {
        if (!reward.IsNew || reward.Gift is not { creatureXID: not 0 } gift) return null;
        var character = GameData.Instance.GetPartyStatusFromUniqueId((int)gift.creatureXID);
        // Do not welcome characters that only serve to make others stronger. The player gets them again and again.
        return character?.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_NORMAL ? character : null;
    }

    /// <summary>Tells the player which secret area the party has found, and how many other players know of it now.</summary>
    static Promise<int> TellAboutDiscovery(UiaCacheFriendDungeonDiscover find)
    {
        var area = find.DiscoveredArea.Area;
        var end = find.DiscoveredArea.ExpiredAt;
        bool isShared = find.SharedPlayerList.Count > 0;
        return Tell(isShared ? DUNGEON_RESULT__FRIEND_DUNGEON_DISCOVERY_TEXT : DUNGEON_RESULT__FRIEND_DUNGEON_DISCOVERY_ALONE,
            ("dungeon0", area.Name), ("n0", find.SharedPlayerList.Count), ("mm", end.Month), ("dd", end.Day), ("hh", end.Hour), ("mn", $"{end.Minute:00}"));
    }

    async Routine CelebrateNewRank()
    {
        if (!Gains.IsPromoted || GameData.Instance.IsAgingMode()) return;
        await DialogSchoolRankUp.Open(run);
        Gains.ShowNewRank();
        await pace.WaitSeconds(CurtainTime);
        if (Gains.NewRank == RankOfReview) await ReviewRequest.RequestReview(force: false, forceUnlock: true);
    }

    /// <summary>Offers to make friends with the player who has lent the helper. Does nothing if the server does not answer.</summary>
    async Routine OfferFriendship()
    {
        var lenderId = SkUtil.GetGuestId(run);
        if (lenderId <= 0 || UiaData.Instance.CacheDungeonResultGuest?.PlayerId != lenderId) return;
        var player = UiaData.Instance.GetPlayerDataForDungeonResult(lenderId);
        await player.Settled();
        if (player.IsResolved) await FriendRequest.Offer(await player);
    }

    /// <summary>The text with which the player shares the result on social media.</summary>
    string ShareText => Words.Of(result switch
    {
        DungeonResultCode.Clear => SNS_CAPTURE_RESULT,
        DungeonResultCode.Dead or DungeonResultCode.Giveup => SNS_FAILD_RESULT,
        DungeonResultCode.Success => SNS_RESCUE_RESULT,
        DungeonResultCode.Fail => SNS_RESCUE_FAILED_RESULT,
        _ => SNS_ESCAPE_RESULT,
    }, ("dungeon0", dungeon.Name));

    async Routine SlideIn(SceneObject page)
    {
        page.Active = true;
        page.MoveXTo(0, SlideTime, Ease.OutCubic).From(StartX);
        await pace.WaitSeconds(SlideTime);
        page.FinishTweens();
    }

    async Routine WaitForNext(SceneObject buttons)
    {
        buttons.Active = true;
        waitsForNext = !GameData.Instance.IsAgingMode();
        while (waitsForNext) await Wait.NextFrame;
        buttons.Active = false;
    }

    void Say(MESSAGE_MD_DUNGEON text, string animation)
    {
        MascotText.Text = Words.GetRandomLine(new(text));
        Mascot.Play(animation);
    }

    static Promise<int> Tell(MESSAGE_MD_DUNGEON text, params KorvoXStringTag[] values) => CommonDialog.Open(CommonDialog.Option.NEWS, Words.Of(text, values));
}
