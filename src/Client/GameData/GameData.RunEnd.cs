using Quorlane.Client.Native;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// How a run ends, and what has come of it. The title asks about those that were interrupted.
public sealed partial class GameData
{
    const int AllRuns = 99;

    /// <summary>Where an interrupted run stands.</summary>
    public static int ReadGlobalPlayingState() => Send(MsgV8.ReadGlobalPlayingState, 258);

    /// <summary>Goes on with an interrupted run.</summary>
    /// <returns>Why it cannot be read, if so.</returns>
    public static ResultCode SetDungeonFlag_DISCON() => (ResultCode)Send(MsgV8.SetDungeonFlag_DISCON, 259);

    /// <summary>Leaves the runs that began on another device.</summary>
    public static void ExitDungeon_SwitchMobileTerminal() => Send(MsgV8.ExitDungeon_SwitchMobileTerminal, 3196);

    /// <summary>Forgets all runs.</summary>
    public static void DeleteDungeonLocalStorageFile() => Send(MsgV8.DeleteDungeonLocalStorageFile, 204, AllRuns);

    /// <summary>Ends a run at once that was interrupted and that the player does not go on with.</summary>
    public void ExitDungeon_Emergency()
    {
        int result = Send(MsgV8.ExitDungeon_Emergency, 3195);
        if (result != 0) throw new KorvoAPIException(MsgV8.ExitDungeon_Emergency, (Const.ResultCode)result, "unknown error");
        // The party is at home for everybody, or the opening would look for its run for ever.
        foreach (var unit in aPartyUnit) unit?.UpdateFromNative();
    }

    public static int ReadDungeonResultCode() => Send(MsgV8.ReadDungeonResultCode, 110);

    /// <summary>Brings the party home, or has it wait where it is.</summary>
    /// <param name="hospitalTime">When those who have fallen leave the hospital; 0 if nobody has to go there.</param>
    public int ExitDungeon(DungeonResultCode result, bool isFriendDungeonOpen, int hospitalTime) => Send(result switch
    {
        DungeonResultCode.Portal => MsgV8.ExitDungeon_Portal,
        DungeonResultCode.Suspend => MsgV8.ExitDungeon_Suspend,
        DungeonResultCode.Request => MsgV8.ExitDungeon_Request,
        _ => MsgV8.ExitDungeon,
    }, 124, isFriendDungeonOpen ? 1 : 0, hospitalTime);

    /// <summary>What others have to know who come to help.</summary>
    public KorvoRescueRequestParameter ReadRescueRequest() => Read<KorvoRescueRequestParameter>(MsgV8.ReadRescueRequest, 129);
    public KorvoRescueResultParameter ReadRescueResult() => Read<KorvoRescueResultParameter>(MsgV8.ReadRescueResult, 125);

    public KorvoDungeonResultViewParameter ReadDungeonResultView() => Read<KorvoDungeonResultViewParameter>(MsgV8.ReadDungeonResultView, 130);
    public KorvoDungeonDeathPenaltyParameter ReadDungeonDeathPenalty() => Read<KorvoDungeonDeathPenaltyParameter>(MsgV8.ReadDungeonDeathPenalty, 22000005);
}
