using Quorlane.Client.Backend;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Shows what the last run has changed, step by step, in a list that first looks as it did before the run.
public sealed partial class GroundMapDungeonList
{
    const float SecondsToLook = 1, ScrollTime = 0.3f, SecondsBetweenSteps = 0.5f, SecondsBetweenStars = 0.12f;
    const int Restored = 100, MaxStars = 3, RowsInSight = 3, ClearedState = 0xFF;

    /// <summary>The dungeons after whose first clear the game sends the player home, because something new waits there.</summary>
    static readonly int[] JumpToHomeDungeons =
        [DungeonIndex.D11001, DungeonIndex.D11002, DungeonIndex.D11003, DungeonIndex.D11009, DungeonIndex.D11015, DungeonIndex.D11021];

    bool jumpToHome_;

    void ShowAsBeforeRun()
    {
        jumpToHome_ = false;
        // There are only changes to show if the last run has cleared its dungeon.
        bool hasChanges = MapOpenInfo.IsAvailable;
        if (!hasChanges)
        {
            MapOpenInfo.Instance = null;
            return;
        }
        var news = MapOpenInfo.Instance!;
        if (FindRow(news.LastDungeon)?.Dungeon.TotalState is { } lastDungeon) ShowAsBefore(news, lastDungeon);
        // Show the next dungeon as closed at first. Then ShowNewDungeonEffect shows the player that it opens.
        if (FindRow(news.NextDungeon)?.Dungeon.TotalState is { } nextDungeon) nextDungeon.condition = (byte)DungeonCondition.StatusClose;
    }

    void ShowAsBefore(MapOpenInfo news, KorvoDungeonTotalState lastDungeon)
    {
        const byte NotCleared = 0;
        if (!news.BeforeCleared) lastDungeon.state = NotCleared;
        if (HasStars) lastDungeon.bookStateStarPoint = (byte)news.BeforeStar;
        // Both conditions mean that the dungeon is open. StatusScenario marks the next dungeon of the story.
        lastDungeon.condition = (byte)(news.BeforeCleared ? DungeonCondition.StatusFree : DungeonCondition.StatusScenario);
    }

    /// <summary>Whether the dungeons of this area have stars. Those of the tower ("Babel") have none.</summary>
    bool HasStars => !area_.IsBabel;

    ListItem? FindRow(dg.dungeon.Index index) => items_.Find(item => item.Dungeon.DungeonIndex == index);

    async Routine ShowNewDungeonEffect()
    {
        var news = MapOpenInfo.Instance!;
        await Wait.Seconds(SecondsToLook);
        var last = FindRow(news.LastDungeon);
        var next = FindRow(news.NextDungeon);
        await BringIntoSight(Math.Max(IndexOf(last), IndexOf(next)));
        if (last != null) await ShowProgress(last, news);
        if (next != null)
        {
            await OpenNext(next, news);
            return;
        }
        // The last missing star of a dungeon can open the next difficulty of the area.
        if (HasWonLastStar(news) && area_.IsScenario) await TellHarderMode();
        if (news.LastOneOfAreaAndDifficulty && OpensSideStory(news)) await Tell(MAP_SIDE__DIALOG_UNLOCK);
    }

    /// <summary>Shows the new stars of the dungeon that the party has left, and its first clear.</summary>
    async Routine ShowProgress(ListItem last, MapOpenInfo news)
    {
        bool hasNewStars = news.BeforeStar != news.AfterStar && HasStars;
        if (hasNewStars) await ShowNewStars(last, news);
        await ShowClear(last, news);
        if (news.AfterCleared && !news.BeforeCleared) await TellNewLottery(news.LastDungeon);
    }

    /// <summary>Returns whether the last run has brought the last missing star of the dungeon.</summary>
    static bool HasWonLastStar(MapOpenInfo news) => news.BeforeStar < MaxStars && news.AfterStar >= MaxStars;

    /// <summary>Returns whether clearing the area of the last run, at the difficulty of that run, unlocks other dungeons.</summary>
    static bool OpensSideStory(MapOpenInfo news)
    {
        var difficulty = Data.GetDungeonDataInfo(news.LastDungeon).Difficulty;
        // GetJCostSummary returns which area must be cleared to open a dungeon, for all dungeons with such a condition.
        return Data.GetJCostSummary().Any(condition => condition.TargetArea == news.LastArea && condition.TargetDifficulty == difficulty);
    }

    int IndexOf(ListItem? item) => item == null ? -1 : items_.IndexOf(item);

    async Routine BringIntoSight(int index)
    {
        if (index < RowsInSight) return;
        var view = ScrollList.ScrollView;
        float scrollRange = view.Content.Rect!.Size.Y - view.ViewSize.Y;
        if (scrollRange <= 0) return;
        float endOfRow = (index + 1) * RowPitch;
        float distanceFromTop = Math.Clamp(endOfRow - view.ViewSize.Y, 0, scrollRange);
        // A scroll view is at 1 when it shows the top of the list, and at 0 when it shows the end.
        float target = 1 - distanceFromTop / scrollRange;
        view.Object.Tween(view.NormalizedPosition.Y, target, ScrollTime, y => view.NormalizedPosition = new(0, y));
        await Wait.Seconds(SecondsBetweenSteps);
    }

    async Routine ShowNewStars(ListItem item, MapOpenInfo news)
    {
        for (int i = news.BeforeStar; i < news.AfterStar; i++)
        {
            var star = item.Item?.Header.AchieveStars[i];
            if (star != null) Play("hub/DiamondOpen", star.Object);
            SoundSystem.Instance.PlaySe("SE_SYS_RESULT_SCORE_BONUS");
            star?.Sprite = IconManager.GetIcon("uiground", $"UI_PointDiamond_{(char)('A' + i)}");
            await Wait.Seconds(SecondsBetweenStars);
        }
        item.Dungeon.TotalState.bookStateStarPoint = (byte)news.AfterStar;
        // Each star also raises the percentage to which the area is restored.
        ShowRestoration();
        Fill(item);
    }

    async Routine ShowClear(ListItem item, MapOpenInfo news)
    {
        bool isFirstClear = news.AfterCleared && !news.BeforeCleared;
        bool isCompleted = news.AfterCleared && HasWonLastStar(news);
        if (isFirstClear) item.Dungeon.TotalState.state = ClearedState;
        if (!isFirstClear && !isCompleted) return;
        SoundSystem.Instance.PlaySe(isCompleted ? "SE_SYS_DUNGEON_COMPLETE" : "SE_SYS_DUNGEON_CLEAR");
        Fill(item);
        // The row is null while it is scrolled out of the list.
        if (item.Item is { } row)
        {
            row.RedrawReward();
            Play("hub/DungeonClear", row.Header.ClearMark.Object);
        }
        await Wait.Seconds(SecondsToLook);
        const int DungeonBeforeReview = DungeonIndex.D11030;
        bool asksForReview = isFirstClear && item.Dungeon.Index == DungeonBeforeReview;
        if (asksForReview) await AskForReview();
    }

    /// <summary>Asks the player to review the game. The screen lock is released while the dialog is open.</summary>
    static async Routine AskForReview() => await ReviewRequest.RequestReview(force: false, forceUnlock: true);

    async Routine OpenNext(ListItem next, MapOpenInfo news)
    {
        await ShowUnlock(next);
        // Do not tell the player too much at once: the map may have announced the area, or a lesson may wait at home.
        if (!news.IsNextAreaNew && !HintManager.Instance.HasLesson("HOME_START")) await Tell(MAP_DUNGEON_LIST__DIALOG_UNLOCK);
        if (!area_.IsEvent) await TellHarderMode();
        bool asksForReview = next.Dungeon.Index == DungeonIndex.D11010;
        if (asksForReview) await AskForReview();
        jumpToHome_ = JumpToHomeDungeons.Contains((int)news.LastDungeon) || await WantsToGoHome();
        // This list has now shown all changes of the run. Forget them, so that the map does not show them again.
        MapOpenInfo.Instance = null;
    }

    async Routine ShowUnlock(ListItem next)
    {
        if (next.Item is { } row) Play("hub/DungeonUnlock", row.Object);
        SoundSystem.Instance.PlaySe("SE_SYS_DUNGEON_OPEN");
        await Wait.Seconds(SecondsBetweenSteps);
        // StatusScenario means that the dungeon is open, and is the next one of the story.
        next.Dungeon.TotalState.condition = (byte)DungeonCondition.StatusScenario;
        Fill(next);
        // Closed means that the row does not show the details of the dungeon. The dungeon itself is open now.
        next.Item?.SetState(GroundMapDungeonListItem.ItemState.Closed);
        await Wait.Seconds(SecondsBetweenSteps);
    }

    /// <summary>Asks whether the player wants to go home if a lesson waits there, which he could miss otherwise.</summary>
    static async Routine<bool> WantsToGoHome()
    {
        const int Yes = 0;
        bool hasLessonAtHome = HintManager.Instance.HasLesson("HOME_START");
        if (!hasLessonAtHome) return false;
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.UnlockForTutorial = true;
        // The dialog opens by itself, so it ignores touches for a moment.
        option.ComesUnasked = true;
        return await CommonDialog.Open(option, Words.Of(MAP_DUNGEON_LIST__DIALOG_HOME)) == Yes;
    }

    /// <summary>Tells the player that the next difficulty of the area is open. This happens when the area is restored to 100 percent.</summary>
    async Routine TellHarderMode()
    {
        if (world.area.DataInfo.GetFukkodoByDungeons([.. items_.Select(item => item.Dungeon)]) < Restored) return;
        if (difficulty_ == 0) await Tell(MAP_MAIN__DIALOG_UNLOCK_HARD);
        else if (difficulty_ == 1) await Tell(MAP_MAIN__DIALOG_UNLOCK_VERY_HARD);
    }

    /// <summary>Tells the player about the lottery that the first clear of this dungeon has opened, if any.</summary>
    static async Routine TellNewLottery(dg.dungeon.Index dungeon)
    {
        if (!SkMasterData.Instance.GetGachaCtrl().Exists(row => row.DungeonClearRestriction == (int)dungeon)) return;
        await UiaData.Instance.LoadGachaProductList().Settled();
        if (UiaData.Instance.CachePaymentProductStoneGacha.GachaSetList.Find(set => set.GachaCtrl.DungeonClearRestriction == (int)dungeon) is { } open)
            await Tell(MAP_MAIN__DIALOG_UNLOCK_GACHA, ("name", open.GachaCtrl.BannerText ?? ""));
    }

    static Promise<int> Tell(MESSAGE_MD_COMMON text, params KorvoXStringTag[] tags)
    {
        var option = CommonDialog.Option.NEWS;
        option.UnlockForTutorial = true;
        return CommonDialog.Open(option, Words.Of(text, tags));
    }

    static void Play(string effect, SceneObject over)
    {
        var animation = Layouts.Create(effect, over)!;
        animation.Get<Animator>().WaitForFinish().Finally(animation.Destroy);
    }
}
