using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// The party is home. The game core takes what has come of the run into the player's data, which is then saved.
public sealed partial class DungeonMain
{
    /// <summary>The run belongs to another device now, which is no error.</summary>
    const int Revoked = 1403;

    async Routine ExitDungeon(RunEnding ending)
    {
        if (ending.IsError) await BringHomeUnharmed(ending);
        else GameData.Send(ending.Result switch
        {
            DungeonResultCode.Portal => MsgV8.ExitDungeon_Portal,
            DungeonResultCode.Suspend => MsgV8.ExitDungeon_Suspend,
            DungeonResultCode.Request => MsgV8.ExitDungeon_Request,
            _ => MsgV8.ExitDungeon,
        }, 124);
        await UiaData.Instance.SaveGameDataJSONtoServer();
    }

    /// <summary>Nobody knows how the run went, so that everything is as it was before.</summary>
    static async Routine BringHomeUnharmed(RunEnding ending)
    {
        var notice = ending.Detail == Revoked
            ? MESSAGE_MD_BOOTSTRAP.TITLE_INFO__DIALOG_REVOCATION_COMPLETE : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_DUNGEON_DATA_FILE_ERROR;
        string numbers = ending.Detail == Revoked ? "" : $"({ending.Detail}:{(int)ending.Result})";
        await CommonDialog.Open(CommonDialog.Option.SYSTEM_NOTICE_CLOSE, Words.Of(notice, ("msg", numbers)));
        await UiaData.Instance.Init1();
        GameData.Instance.ExitDungeon_Emergency();
    }

    /// <summary>Tells in a few words what the run has brought.</summary>
    [Pending]
    static async Routine ShowResult(DungeonResultCode result)
    {
        var run = GameData.Read<KorvoDungeonResultViewParameter>(MsgV8.ReadDungeonResultView, 130);
        if (run.enableFlag == 0 || result == DungeonResultCode.Suspend) return;
        var outcome = result switch
        {
            DungeonResultCode.Clear => OUTCOME__CLEAR,
            DungeonResultCode.Success => OUTCOME__SUCCESS,
            DungeonResultCode.Dead or DungeonResultCode.Fail => OUTCOME__DEAD,
            _ => OUTCOME__HOME,
        };
        int things = Enumerable.Range(0, KorvoDungeonResultViewParameter.CARRY).Count(place => run.carryItemIndex[place] != 0 && run.carryItemLostMode[place] == 0);
        string dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)run.dungeonIndex).Name;
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(RESULT__DIALOG, ("outcome", Words.Of(outcome)), ("dungeon", dungeon),
            ("floor", run.floorIndex), ("things", things), ("money", run.carryVellinCount), ("score", $"{run.GetScore64bit():N0}")));
    }
}
