using Quorlane.Client.Debug;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// The party is home. The game core takes what has come of the run into the player's data, which is then saved.
public sealed partial class DungeonMain
{
    DungeonResultManager? results_;

    /// <summary>The run belongs to the opening of the story, which also knows how it goes on.</summary>
    bool isOpening;

    /// <summary>The party has gone to hospital.</summary>
    [NotAuthored] public bool IsPenalty { get; private set; }

    /// <summary>The results offer to go into the same dungeon again, or else say why not.</summary>
    public bool IsRetryEnable => RetryRefusal == null;
    [NotAuthored] public string? RetryRefusal { get; private set; }

    async Routine ExitDungeon(RunEnding ending)
    {
        var data = GameData.Instance;
        var server = UiaData.Instance;
        int hospital = HospitalTime(ending);
        IsPenalty = hospital > 0;
        int? answer = ending.IsError ? await BringHomeUnharmed(ending) : data.ExitDungeon(ending.Result, server.IsFriendDungeonOpen, hospital);
        var request = ending.Result == DungeonResultCode.Request ? data.ReadRescueRequest() : null;
        var rescue = data.ReadRescueResult();
        var run = data.ReadDungeonResultView();
        while (!IsDungeonRestartTitleRequest)
        {
            var save = server.SaveGameDataJSONtoServerForDungeonExit(answer, ending.Result, request, rescue, run, hospital, ending.IsError);
            await save.Settled();
            // What else cannot be saved now goes with the next save.
            if (save.IsResolved || request == null || HasCalled || IsDungeonRestartTitleRequest || !await CallsAgain()) return;
        }
    }

    /// <summary>Others know that the party waits for them.</summary>
    static bool HasCalled => UiaData.Instance.Player.RescueRequest.IsWait;

    static async Routine<bool> CallsAgain() =>
        await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO.Unasked(), Words.Of(MESSAGE_MD_DUNGEON.DEFEAT_RESULT__RESCUE_REQUEST_FAILED)) == 0;

    /// <summary>The story has called the party there. It goes on at home, whatever came of the run.</summary>
    static bool IsCall(dg.dungeon.Index dungeon) => (int)dungeon == DungeonIndex.D01200;

    /// <summary>Defeats cost nothing there. In the opening, nobody is punished for what they are still to learn.</summary>
    static bool IsHarmless(dg.dungeon.Index dungeon) => IsCall(dungeon) || GameOption.Instance.IsInOpening;

    /// <returns>0 when nobody has to go to hospital.</returns>
    static int HospitalTime(RunEnding ending) =>
        ending is { IsPunished: true, IsDefeat: true } && !IsHarmless(Dungeon)
        && UiaData.Instance.UseDefeatPenalty && AutoPlay.Param.Type != AutoPlay.AutoPlayType.Balance
            ? UiaData.Instance.TakeLeaveHospitalUnixTime(Dungeon) : 0;

    /// <summary>The run itself knows its dungeon. The screen does not, when the run was over before it opened.</summary>
    static dg.dungeon.Index Dungeon => (dg.dungeon.Index)GameData.Instance.ReadCurrentPartyUnitInDungeon().dungeonIndex;

    /// <summary>Nobody knows how the run went, so that everything is as it was before.</summary>
    static async Routine<int?> BringHomeUnharmed(RunEnding ending)
    {
        var notice = ending.Detail == RunRevoked
            ? MESSAGE_MD_BOOTSTRAP.TITLE_INFO__DIALOG_REVOCATION_COMPLETE : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_DUNGEON_DATA_FILE_ERROR;
        string numbers = ending.Detail == RunRevoked ? "" : $"({ending.Detail}:{(int)ending.Result})";
        await CommonDialog.Open(CommonDialog.Option.SYSTEM_NOTICE_CLOSE.Unasked(), Words.Of(notice, ("msg", numbers)));
        var reload = UiaData.Instance.LoadPlayerDataForDungeonExit();
        await reload.Settled();
        if (reload.IsResolved) GameData.Instance.ExitDungeon_Emergency();
        else GameSceneManager.Instance.RestartApplication(false);
        return 0;
    }

    /// <summary>The map shows what the run has opened, and the player where to go on.</summary>
    void ChooseNextScreen(dg.dungeon.Index dungeon, DungeonResultCode result)
    {
        if (dungeon == 0 || isOpening) return;
        var row = GameData.Instance.GetDungeonDataInfo(dg.dungeon.DataInfo.NormalizeDungeonIndex(dungeon));
        string next = $"/menu/MapDungeonList?SceneChange=true&Area={row.AreaId}&Difficulty={row.DifficultyNumber}";
        // There the player sees what can be done for the party.
        if (result == DungeonResultCode.Request) next += $"&Dungeon={row.Index}";
        // Whoever has just come by a portal goes on there. An older one is for those who ask for it.
        if (isRetryThisDungeon) next = $"/menu/MapFriendSelect?SceneChange=true&Dungeon={row.Index}&UsePortal={(result == DungeonResultCode.Portal && row.TotalState.portalOpenFloor >= 2 ? 1 : 0)}";
        else if (GameData.Instance.viewData_.rescueFloor > 0) next = "/menu/MapRescueList?SceneChange=true";
        // Some ways are found only once, and others have closed since the party went.
        else if (!AreaOf(row).IsReachable) next = "/menu/MapEventArea?SceneChange=true";
        // At home somebody sees to a party that nobody has heard.
        else if (IsCall(dungeon) || result == DungeonResultCode.Request && !HasCalled) next = "/menu/SchoolTop";
        else if (MapOpenInfo.Instance is { } map)
        {
            map.AfterCleared = row.IsCleared();
            map.AfterStar = row.TotalState.bookStateStarPoint;
            map.NowClear = result == DungeonResultCode.Clear;
        }
        GameData.Instance.SetInitialFrame(next);
    }

    static world.area.DataInfo AreaOf(dg.dungeon.DataInfo dungeon) => GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);

    MESSAGE_MD_DUNGEON? ReasonNotToRetry(dg.dungeon.Index dungeon, DungeonResultCode result)
    {
        if (dungeon == 0 || isOpening) return DUNGEON_RESULT__RETRY_LATER;
        if (result is DungeonResultCode.Success or DungeonResultCode.Fail || GameData.Instance.viewData_.rescueFloor > 0) return DUNGEON_RESULT__RETRY_RESCUE;
        var row = GameData.Instance.GetDungeonDataInfo(dungeon);
        if (!AreaOf(row).IsReachable || UiaData.Instance.GetEnteringRestrictionStatus(dungeon) == SkConst.EDungeonRestrictionState.UNAVAILABLE)
            return DUNGEON_RESULT__RETRY_CLOSED;
        bool isNormal = row.Difficulty == dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL;
        // The map has something to show first.
        bool hasNews = result == DungeonResultCode.Clear && isNormal && MapOpenInfo.Instance is { BeforeCleared: false };
        return hasNews || GameData.Instance.ReadBabelDramaEnable() == 1 ? DUNGEON_RESULT__RETRY_LATER : null;
    }

    /// <summary>The run is over and saved. Whatever may go wrong with its show, the player comes home.</summary>
    async Routine ShowResult(DungeonResultCode result, dg.dungeon.Index dungeon)
    {
        RetryRefusal = ReasonNotToRetry(dungeon, result) is { } reason ? Words.Of(reason) : null;
        results_ = DungeonResultManager.Open(this);
        try { await results_.StartResult(result, IsPenalty); }
        catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("The results of the run cannot be shown", error); }
    }
}
