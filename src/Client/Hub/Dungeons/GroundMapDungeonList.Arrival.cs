using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Runs when the list of dungeons has appeared: shows news of the last run, gives hints, and goes on with the story.
public sealed partial class GroundMapDungeonList
{
    const float ReadingPause = 0.5f, FadeTime = 0.15f, AfterStory = 0.3f;

    const dg.dungeon.Index tower = (dg.dungeon.Index)Const.DungeonIndex.D01200;

    public override async Routine AfterActivate(FrameOption opt)
    {
        // The screen has stopped fading. From now on, the numbers and locks of the dungeons have an opacity of their own.
        LetMarksIgnoreFade(true);
        bool hasNewsOfLastRun = MapOpenInfo.IsAvailable;
        if (hasNewsOfLastRun)
        {
            LockScreenForNews();
            await ShowNewDungeonEffect();
            if (StoryContinuesInOtherArea)
            {
                // The map shows the next area of the story, and then opens its list of dungeons. The screen stays locked until then.
                GroundMain.SetFrame("menu/MapMain", new() { ClearHistory = true });
                return;
            }
        }
        // Forget what the last run has changed on the map, and unlock the screen.
        MapOpenInfo.End();
        await GoOnAfterNews(opt);
    }

    static bool StoryContinuesInOtherArea => MapOpenInfo.Instance is { NextArea: not 0 } news && news.NextArea != news.LastArea;

    /// <summary>Gives hints, and then goes to the tower, home, or to the dungeon that the caller has requested.</summary>
    async Routine GoOnAfterNews(FrameOption opt)
    {
        // Some dungeons send the player home after their first clear, because something new waits there.
        bool goesHome = jumpToHome_;
        bool canReadHintsNow = !goesHome;
        if (canReadHintsNow) await ShowHints(opt);
        // Continue the story in the tower if a party can go there now. Otherwise, the story waits for the player's next visit.
        if (GroundOpening.StoryContinuesInTower && DungeonEntering.FindPartyFor(tower) is { } party) await EnterStoryOfTower(party);
        else if (goesHome) GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
        else await OpenRequestedDungeon(opt);
    }

    /// <summary>Shows the dungeon that the caller has requested, if any. If the area is closed, goes back instead.</summary>
    async Routine OpenRequestedDungeon(FrameOption opt)
    {
        // Reset this flag first. If the story has not opened the dungeon yet, SendBack sets it again.
        Data.closed_dungeon_scenario_ = false;
        if (ReasonToLeave() is { } reason) await SendBack(reason);
        else if (items_.Find(item => item.Dungeon.Index == ChosenIn(opt)) is { } chosen) await ShowConditionsOnce(chosen.Dungeon);
        // The story's tower is not in this list, so continue a suspended run there immediately.
        else if (ChosenIn(opt) == (uint)tower && Data.IsSuspendDungeon(tower) != 0) DungeonEntering.EnterDungeonWithResume(tower);
    }

    /// <summary>Gives hints that suit the situation, for example after a party was defeated.</summary>
    static async Routine ShowHints(FrameOption opt)
    {
        var hints = HintManager.Instance;
        await hints.CheckAndExecuteDialogFromTrigger("WORLD_MAP_INFOMATION_START");
        if (UiaData.Instance.Player.RescueRequest is { IsWait: true } call && ChosenIn(opt) == (uint)call.Place) await hints.CheckAndExecuteDialogFromTrigger("PARTY_FALLEN");
        if (Data.GetHospitalizationPartyStatus().Count > 0) await hints.CheckAndExecuteDialogFromTrigger("PARTY_IN_HOSPITAL");
    }

    static void LockScreenForNews()
    {
        if (MapOpenInfo.Instance!.ScreenLocked) return;
        MapOpenInfo.Instance.ScreenLocked = true;
        ScreenLocker.Lock2();
    }

    static async Routine EnterStoryOfTower(int party)
    {
        var save = UiaData.Instance.SaveGameDataJSONtoServer();
        await save.Settled();
        var option = new DungeonEntering.EnterDungeonOption { NoSound = true, NoBoostDialog = true, IsStory = true };
        if (save.IsResolved) DungeonEntering.EnterDungeon(tower, party, helper: null, rescueId: -1, usePortal: false, option);
        await Wait.Seconds(AfterStory);
    }

    /// <summary>Returns whether a run is suspended in the dungeon. The player can continue this run even if the dungeon is closed now.</summary>
    static bool IsSuspended(dg.dungeon.DataInfo dungeon) => Data.IsSuspendDungeon(dungeon.DungeonIndex) != 0;

    /// <summary>Returns the message for a player who must leave, because the area is closed; null if the player can stay.</summary>
    MESSAGE_MD_COMMON? ReasonToLeave()
    {
        if (items_.Exists(item => IsSuspended(item.Dungeon)) || area_.IsOpenFor(difficulty_)) return null;
        if (!area_.IsEvent) return MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED_SENARIO;
        bool isAutomaticTest = Data.IsAgingMode();
        if (isAutomaticTest) return null;
        bool hasWeekdays = area_.Cycle != 0;
        return hasWeekdays ? MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED_WEEKEND : MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED;
    }

    async Routine SendBack(MESSAGE_MD_COMMON reason)
    {
        if (Fader.Instance.IsFadeouted(FadeConst.Pattern.TOP))
        {
            Fader.Instance.Fadein(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
            await Fader.Instance.WaitAll();
        }
        bool isStory = reason == MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED_SENARIO;
        var option = isStory ? CommonDialog.Option.NOTICE_CLOSE : CommonDialog.Option.NOTICE_YES;
        // Unasked means that the dialog opens by itself, so it ignores touches for a moment.
        await CommonDialog.Open(option.Unasked(), Words.Of(reason));
        // Remember whether the player was sent back because the story has not opened the dungeon yet.
        Data.closed_dungeon_scenario_ = isStory;
        GroundMain.LeaveScreen();
    }

    /// <summary>Shows the conditions for entering a dungeon, unless the player has seen them. If the dungeon is closed, returns to the last screen.</summary>
    async Routine ShowConditionsOnce(dg.dungeon.DataInfo dungeon)
    {
        bool canContinueRun = IsSuspended(dungeon);
        if (canContinueRun) return;
        // A link can lead to the details of a closed dungeon.
        if (dungeon.GetDungeonCondition(area_) == Const.DungeonCondition.StatusClose)
        {
            await SendBack(MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED_SENARIO);
            return;
        }
        if (!HasUnreadConditions(dungeon)) return;
        await PromiseFactory.StartDelay(ReadingPause).WithScreenLock();
        SoundSystem.Instance.PlaySe("SE_SYS_HINT");
        SaveThatConditionsWereRead(dungeon);
        // List the conditions without checking whether the party fulfils them, because the player has not chosen its helper yet.
        await JcostConditionDialog.Open(new() { Dungeon = dungeon, IgnoreGuest = true });
    }

    static bool HasUnreadConditions(dg.dungeon.DataInfo dungeon)
    {
        // "JCost" stands for the conditions for entering a dungeon.
        bool hasConditions = Data.ReadDungeonJCostDataInfo(dungeon.DungeonIndex).HasCondition;
        bool wereRead = dungeon.TotalState.bookStateViewDialogFlag != 0;
        return hasConditions && !wereRead;
    }

    static void SaveThatConditionsWereRead(dg.dungeon.DataInfo dungeon)
    {
        dungeon.TotalState.bookStateViewDialogFlag = 1;
        const int ConditionsReadField = 9;
        // Tell the game core, too, that the conditions were read. "method" is the number of the field that changes.
        Data.ModifyDungeonBookState(dungeon.DungeonIndex, val: 1, method: ConditionsReadField);
    }
}
