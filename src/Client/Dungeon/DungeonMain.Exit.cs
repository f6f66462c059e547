using Quorlane.Client.Debug;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// The end of a run. The game core adds the results to the player's data, which is then saved.
public sealed partial class DungeonMain
{
    DungeonResultManager? results_;

    /// <summary>Whether the run is part of the story's opening. The opening itself decides which screen comes after the run.</summary>
    bool isStoryOpening;

    /// <summary>Whether the party has to go to hospital.</summary>
    [NotAuthored] public bool IsPenalty { get; private set; }

    /// <summary>Whether the player can enter the same dungeon again from the results.</summary>
    public bool IsRetryEnable => RetryRefusal == null;
    [NotAuthored] public string? RetryRefusal { get; private set; }

    async Routine ExitDungeon(RunEnding ending)
    {
        int hospitalLeaveTime = DecideHospitalLeaveTime(ending);
        IsPenalty = hospitalLeaveTime > 0;
        int coreError = 0;
        if (ending.IsError) await BringHomeUnharmed(ending);
        else coreError = GameData.Instance.ExitDungeon(ending.Result, UiaData.Instance.IsFriendDungeonOpen, hospitalLeaveTime);
        await SaveResults(ending, coreError, hospitalLeaveTime);
    }

    /// <summary>Saves the results of a run on the server. If a rescue request cannot be saved, the player may try again.</summary>
    async Routine SaveResults(RunEnding ending, int coreError, int hospitalLeaveTime)
    {
        var data = GameData.Instance;
        // A defeated party can ask other players for a rescue. Only then is there a request to read.
        var rescueRequest = ending.Result == DungeonResultCode.Request ? data.ReadRescueRequest() : null;
        var resultOfRescue = data.ReadRescueResult();
        var resultOfRun = data.ReadDungeonResultView();
        while (!IsReturningToTitle)
        {
            var save = UiaData.Instance.SaveGameDataJSONtoServerForDungeonExit(
                coreError, ending.Result, rescueRequest, resultOfRescue, resultOfRun, hospitalLeaveTime, ending.IsError);
            await save.Settled();
            bool hasSaved = save.IsResolved;
            // Only save again if a rescue request is not on the server, because other players must see it now. All else can wait for the next save.
            bool isRequestUnsaved = !hasSaved && rescueRequest != null && !IsRescueRequestSaved;
            if (!isRequestUnsaved || IsReturningToTitle) return;
            bool triesAgain = await AskToRequestAgain();
            if (!triesAgain) return;
        }
    }

    /// <summary>Whether the game is leaving the run to go back to the title.</summary>
    bool IsReturningToTitle => IsDungeonRestartTitleRequest;

    /// <summary>Whether the rescue request is saved, so that other players can see it.</summary>
    static bool IsRescueRequestSaved => UiaData.Instance.Player.RescueRequest.IsWait;

    static async Routine<bool> AskToRequestAgain()
    {
        const int Yes = 0;
        return await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO.Unasked(), Words.Of(DEFEAT_RESULT__RESCUE_REQUEST_FAILED)) == Yes;
    }

    /// <summary>Returns whether the story itself sends the party into this dungeon. The story then goes on at home, even after a defeat.</summary>
    static bool IsSentByStory(dg.dungeon.Index dungeon) => (int)dungeon == DungeonIndex.D01200;

    /// <summary>Returns whether a defeat costs nothing, because of the story or because the player is still learning.</summary>
    static bool IsHarmless(dg.dungeon.Index dungeon) => IsSentByStory(dungeon) || GameOption.Instance.IsInOpening;

    /// <summary>Decides whether the members go to hospital. Call this only once, because it can delete an old rescue request.</summary>
    /// <returns>When they may leave hospital, as a Unix time; 0 if they do not have to go there.</returns>
    static int DecideHospitalLeaveTime(RunEnding ending)
    {
        bool isPunishedDefeat = ending.IsPunished && ending.IsDefeat;
        if (!isPunishedDefeat || IsHarmless(Dungeon)) return 0;
        // No character goes to hospital if this penalty is turned off, or in automatic tests of the balance.
        if (!UiaData.Instance.UseDefeatPenalty || AutoPlay.Param.Type == AutoPlay.AutoPlayType.Balance) return 0;
        return UiaData.Instance.TakeLeaveHospitalUnixTime(Dungeon);
    }

    /// <summary>The dungeon of the run, as the game core knows it. The screen does not know the dungeon if the run was over before the screen opened.</summary>
    static dg.dungeon.Index Dungeon => (dg.dungeon.Index)GameData.Instance.ReadCurrentPartyUnitInDungeon().dungeonIndex;

    /// <summary>Brings the party home from a run without a result, and loads the player's data as it was last saved.</summary>
    static async Routine BringHomeUnharmed(RunEnding ending)
    {
        await TellWhyRunHasNoResult(ending);
        var reload = UiaData.Instance.LoadPlayerDataForDungeonExit();
        await reload.Settled();
        // ExitDungeon_Emergency brings the party home without a loss.
        if (reload.IsResolved) GameData.Instance.ExitDungeon_Emergency();
        else GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
    }

    static async Routine TellWhyRunHasNoResult(RunEnding ending)
    {
        // Either the player has revoked the run on the title screen, or an error has ended it.
        bool wasRevokedByPlayer = ending.Detail == RunRevoked;
        var notice = wasRevokedByPlayer
            ? MESSAGE_MD_BOOTSTRAP.TITLE_INFO__DIALOG_REVOCATION_COMPLETE
            : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_DUNGEON_DATA_FILE_ERROR;
        string errorNumbers = wasRevokedByPlayer ? "" : $"({ending.Detail}:{(int)ending.Result})";
        // The dialog opens by itself, and not because of a tap. With Unasked, it ignores touches for a moment.
        await CommonDialog.Open(CommonDialog.Option.SYSTEM_NOTICE_CLOSE.Unasked(), Words.Of(notice, ("msg", errorNumbers)));
    }

    /// <summary>Chooses the screen that opens after the run.</summary>
    void ChooseNextScreen(dg.dungeon.Index dungeon, DungeonResultCode result)
    {
        if (dungeon == 0 || isStoryOpening) return;
        var row = GameData.Instance.GetDungeonDataInfo(dg.dungeon.DataInfo.NormalizeDungeonIndex(dungeon));
        GameData.Instance.SetInitialFrame(ScreenInsteadOfMap(dungeon, row, result) ?? MapAfterRun(row, result));
    }

    /// <summary>Returns the path of the screen that opens after the run instead of the map; null for the map.</summary>
    string? ScreenInsteadOfMap(dg.dungeon.Index dungeon, dg.dungeon.DataInfo row, DungeonResultCode result)
    {
        if (isRetryThisDungeon) return ScreenForRetry(row, result);
        bool wasRescue = GameData.Instance.viewData_.rescueFloor > 0;
        if (wasRescue) return "/menu/MapRescueList?SceneChange=true";
        // If the area has closed or could only be entered once, open the list of event areas.
        if (!AreaOf(row).IsReachable) return "/menu/MapEventArea?SceneChange=true";
        // If the rescue request was not saved, open the home screen, which tells the player what happens to the party.
        bool isRequestUnsaved = result == DungeonResultCode.Request && !IsRescueRequestSaved;
        bool opensHomeScreen = IsSentByStory(dungeon) || isRequestUnsaved;
        return opensHomeScreen ? "/menu/SchoolTop" : null;
    }

    static string ScreenForRetry(dg.dungeon.DataInfo row, DungeonResultCode result)
    {
        // A party that has just left by a portal goes on from the floor of this portal. Other runs begin on the first floor.
        bool hasLeftByPortal = result == DungeonResultCode.Portal;
        bool usesPortal = hasLeftByPortal && row.TotalState.portalOpenFloor > 1;
        return $"/menu/MapFriendSelect?SceneChange=true&Dungeon={row.Index}&UsePortal={(usesPortal ? 1 : 0)}";
    }

    /// <summary>Returns the path of the screen that lists the dungeon of the run. Also tells the map the result, so that it can show what is new.</summary>
    static string MapAfterRun(dg.dungeon.DataInfo row, DungeonResultCode result)
    {
        // The map later shows the player what the run has changed.
        if (MapOpenInfo.Instance is { } map)
        {
            map.AfterCleared = row.IsCleared();
            map.AfterStar = row.TotalState.bookStateStarPoint;
            map.NowClear = result == DungeonResultCode.Clear;
        }
        string dungeonList = $"/menu/MapDungeonList?SceneChange=true&Area={row.AreaId}&Difficulty={row.DifficultyNumber}";
        // After a rescue request, select the dungeon, because the player can see there how to help the party.
        return result == DungeonResultCode.Request ? $"{dungeonList}&Dungeon={row.Index}" : dungeonList;
    }

    static world.area.DataInfo AreaOf(dg.dungeon.DataInfo dungeon) => GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);

    /// <summary>Returns why the player cannot enter the same dungeon again from the results; null if that is possible.</summary>
    MESSAGE_MD_DUNGEON? ReasonNotToRetry(dg.dungeon.Index dungeon, DungeonResultCode result)
    {
        bool hasDungeon = dungeon != 0;
        if (!hasDungeon || isStoryOpening) return DUNGEON_RESULT__RETRY_LATER;
        // Only a rescue ends with Success or Fail. Other runs end with results such as Clear or Dead.
        bool isRescueOver = result is DungeonResultCode.Success or DungeonResultCode.Fail;
        bool isRescue = isRescueOver || GameData.Instance.viewData_.rescueFloor > 0;
        if (isRescue) return DUNGEON_RESULT__RETRY_RESCUE;
        var row = GameData.Instance.GetDungeonDataInfo(dungeon);
        if (!AreaOf(row).IsReachable) return DUNGEON_RESULT__RETRY_CLOSED;
        if (UiaData.Instance.GetEnteringRestrictionStatus(dungeon) == SkConst.EDungeonRestrictionState.UNAVAILABLE) return DUNGEON_RESULT__RETRY_CLOSED;
        // If the map or the story has something new, the player should go home first and see it.
        return ShouldGoHomeFirst(row, result) ? DUNGEON_RESULT__RETRY_LATER : null;
    }

    /// <summary>Returns whether the player should go home after the run, because the map or the story has something new.</summary>
    static bool ShouldGoHomeFirst(dg.dungeon.DataInfo row, DungeonResultCode result)
    {
        bool isNormal = row.Difficulty == dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL;
        bool wasClearedForFirstTime = result == DungeonResultCode.Clear && isNormal && MapOpenInfo.Instance is { BeforeCleared: false };
        if (wasClearedForFirstTime) return true;
        // ReadBabelDramaEnable returns this value after the main story, until the player has been in the tower ("Babel").
        const int IsCalledToTower = 1;
        return GameData.Instance.ReadBabelDramaEnable() == IsCalledToTower;
    }

    /// <summary>Shows the results, after the run is over and saved. An error is only logged, so that the player comes home in any case.</summary>
    async Routine ShowResult(DungeonResultCode result, dg.dungeon.Index dungeon)
    {
        RetryRefusal = ReasonNotToRetry(dungeon, result) is { } reason ? Words.Of(reason) : null;
        results_ = DungeonResultManager.Open(this);
        try { await results_.StartResult(result, IsPenalty); }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("The results of the run cannot be shown", error); }
    }
}
