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
        var data = GameData.Instance;
        var server = UiaData.Instance;
        int hospitalLeaveTime = DecideHospitalLeaveTime(ending);
        IsPenalty = hospitalLeaveTime > 0;
        // The error code of the game core; 0 if there was no error, or if the core was not asked because the run had already ended with an error.
        int coreResult = 0;
        if (ending.IsError) await BringHomeUnharmed(ending);
        else coreResult = data.ExitDungeon(ending.Result, server.IsFriendDungeonOpen, hospitalLeaveTime);
        var request = ending.Result == DungeonResultCode.Request ? data.ReadRescueRequest() : null;
        var rescue = data.ReadRescueResult();
        var run = data.ReadDungeonResultView();
        // Try to save the results. If that fails, the player may be able to try again, unless the game has to go back to the title.
        while (!IsDungeonRestartTitleRequest)
        {
            var save = server.SaveGameDataJSONtoServerForDungeonExit(coreResult, ending.Result, request, rescue, run, hospitalLeaveTime, ending.IsError);
            await save.Settled();
            // Only try again if a rescue request was not saved, because other players must see it now. The next save takes care of everything else.
            bool isRequestUnsaved = !save.IsResolved && request != null && !IsRescueRequestSaved;
            bool triesAgain = isRequestUnsaved && !IsDungeonRestartTitleRequest && await AskToRequestAgain();
            if (!triesAgain) return;
        }
    }

    /// <summary>Whether the rescue request is saved, so that other players can see it.</summary>
    static bool IsRescueRequestSaved => UiaData.Instance.Player.RescueRequest.IsWait;

    static async Routine<bool> AskToRequestAgain() =>
        await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO.Unasked(), Words.Of(MESSAGE_MD_DUNGEON.DEFEAT_RESULT__RESCUE_REQUEST_FAILED)) == 0;

    /// <summary>
    /// Returns whether this is the dungeon into which the story sends the party. The story then continues at home, even after a defeat.
    /// </summary>
    static bool IsSentByStory(dg.dungeon.Index dungeon) => (int)dungeon == DungeonIndex.D01200;

    /// <summary>
    /// Returns whether a defeat costs nothing in this dungeon. That is so if the story has sent the party there, and in the opening, while the player is
    /// still learning.
    /// </summary>
    static bool IsHarmless(dg.dungeon.Index dungeon) => IsSentByStory(dungeon) || GameOption.Instance.IsInOpening;

    /// <summary>Decides whether the members go to hospital. This can also delete an old rescue request, so it must be called only once.</summary>
    /// <returns>When the members may leave hospital, as a Unix time; 0 if they do not have to go there.</returns>
    static int DecideHospitalLeaveTime(RunEnding ending)
    {
        bool isPunishedDefeat = ending.IsPunished && ending.IsDefeat;
        if (!isPunishedDefeat || IsHarmless(Dungeon)) return 0;
        // No character goes to hospital if this penalty is turned off, or in automatic tests of the balance.
        if (!UiaData.Instance.UseDefeatPenalty || AutoPlay.Param.Type == AutoPlay.AutoPlayType.Balance) return 0;
        return UiaData.Instance.TakeLeaveHospitalUnixTime(Dungeon);
    }

    /// <summary>
    /// The dungeon of the run. Asks the game core, because the screen does not know the dungeon if the run was over before the screen opened.
    /// </summary>
    static dg.dungeon.Index Dungeon => (dg.dungeon.Index)GameData.Instance.ReadCurrentPartyUnitInDungeon().dungeonIndex;

    /// <summary>
    /// Ends a run that has no result, for example because its file cannot be read. The party comes home, and the player's data is loaded as it was last saved.
    /// </summary>
    static async Routine BringHomeUnharmed(RunEnding ending)
    {
        // The player can revoke an interrupted run on the title screen. Otherwise, an error has ended the run.
        bool wasRevokedByPlayer = ending.Detail == RunRevoked;
        var notice = wasRevokedByPlayer
            ? MESSAGE_MD_BOOTSTRAP.TITLE_INFO__DIALOG_REVOCATION_COMPLETE
            : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_DUNGEON_DATA_FILE_ERROR;
        string errorNumbers = wasRevokedByPlayer ? "" : $"({ending.Detail}:{(int)ending.Result})";
        // The dialog opens by itself, and not because of a tap. With Unasked, it ignores touches for a moment.
        await CommonDialog.Open(CommonDialog.Option.SYSTEM_NOTICE_CLOSE.Unasked(), Words.Of(notice, ("msg", errorNumbers)));
        var reload = UiaData.Instance.LoadPlayerDataForDungeonExit();
        await reload.Settled();
        // ExitDungeon_Emergency brings the party home without a loss. If the data could not be loaded, go back to the title instead.
        if (reload.IsResolved) GameData.Instance.ExitDungeon_Emergency();
        else GameSceneManager.Instance.RestartApplication(bDungeonExited: false);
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
        if (isRetryThisDungeon)
        {
            // If the party has just left by a portal, it goes on from the floor of this portal. Without a portal, runs begin on the first floor.
            bool hasLeftByPortal = result == DungeonResultCode.Portal;
            bool usesPortal = hasLeftByPortal && row.TotalState.portalOpenFloor > 1;
            return $"/menu/MapFriendSelect?SceneChange=true&Dungeon={row.Index}&UsePortal={(usesPortal ? 1 : 0)}";
        }
        bool wasRescue = GameData.Instance.viewData_.rescueFloor > 0;
        if (wasRescue) return "/menu/MapRescueList?SceneChange=true";
        // If the area has closed or could only be entered once, open the list of event areas.
        if (!AreaOf(row).IsReachable) return "/menu/MapEventArea?SceneChange=true";
        // Open the home screen if the story continues there. Also open it if a rescue request was not saved, because the player learns there what happens to
        // the party.
        bool isRequestUnsaved = result == DungeonResultCode.Request && !IsRescueRequestSaved;
        bool opensHomeScreen = IsSentByStory(dungeon) || isRequestUnsaved;
        return opensHomeScreen ? "/menu/SchoolTop" : null;
    }

    /// <summary>
    /// Returns the path of the dungeon list that contains the dungeon of the run. Also saves what the run has changed, so that the map can show the changes.
    /// </summary>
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
        if (dungeon == 0 || isStoryOpening) return DUNGEON_RESULT__RETRY_LATER;
        // Only a party that rescues another one ends its run with Success or Fail. Other runs end with results such as Clear or Dead.
        bool isRescueOver = result is DungeonResultCode.Success or DungeonResultCode.Fail;
        bool isRescue = isRescueOver || GameData.Instance.viewData_.rescueFloor > 0;
        if (isRescue) return DUNGEON_RESULT__RETRY_RESCUE;
        var row = GameData.Instance.GetDungeonDataInfo(dungeon);
        if (!AreaOf(row).IsReachable) return DUNGEON_RESULT__RETRY_CLOSED;
        if (UiaData.Instance.GetEnteringRestrictionStatus(dungeon) == SkConst.EDungeonRestrictionState.UNAVAILABLE) return DUNGEON_RESULT__RETRY_CLOSED;
        bool isNormal = row.Difficulty == dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL;
        // BeforeCleared says whether the player had already cleared the dungeon before this run.
        bool isFirstClear = result == DungeonResultCode.Clear && isNormal && MapOpenInfo.Instance is { BeforeCleared: false };
        // Do not offer a retry after the first clear, so that the player sees on the map what he has unlocked.
        if (isFirstClear) return DUNGEON_RESULT__RETRY_LATER;
        // After the main story, the game core returns this value until the player has been in the tower ("Babel"). Until then, do not let him repeat a dungeon
        // from the results, because the story continues.
        const int IsCalled = 1;
        bool isCalledToTower = GameData.Instance.ReadBabelDramaEnable() == IsCalled;
        return isCalledToTower ? DUNGEON_RESULT__RETRY_LATER : null;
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
