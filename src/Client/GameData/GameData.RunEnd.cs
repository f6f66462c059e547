using Quorlane.Client.Native;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Ends runs, and returns their results. The title screen also uses these methods for runs that were interrupted.
public sealed partial class GameData
{
    const int AllRuns = 99;

    /// <summary>Returns a value that identifies the party whose run was interrupted when the game last closed; 0 if none was.</summary>
    public static int ReadGlobalPlayingState() => Send(MsgV8.ReadGlobalPlayingState, callSite: 258);

    /// <summary>Resumes the interrupted run.</summary>
    /// <returns>An error if the run's file cannot be read.</returns>
    public static ResultCode SetDungeonFlag_DISCON() => (ResultCode)Send(MsgV8.SetDungeonFlag_DISCON, callSite: 259);

    /// <summary>Ends the runs of all parties, because the account has moved here, and its runs are still on the old device.</summary>
    public static void ExitDungeon_SwitchMobileTerminal() => Send(MsgV8.ExitDungeon_SwitchMobileTerminal, callSite: 3196);

    /// <summary>Gives up the runs of all parties. The parties come home when the player's data is next loaded.</summary>
    public static void DeleteDungeonLocalStorageFile() => Send(MsgV8.DeleteDungeonLocalStorageFile, callSite: 204, AllRuns);

    /// <summary>Ends an interrupted run that the player does not continue. The party comes home at once and loses nothing.</summary>
    public void ExitDungeon_Emergency()
    {
        int result = Send(MsgV8.ExitDungeon_Emergency, callSite: 3195);
        if (result != 0) throw new KorvoAPIException(MsgV8.ExitDungeon_Emergency, (Const.ResultCode)result, "unknown error");
        // Read the parties again, because one of them has just come home.
        foreach (var unit in aPartyUnit) unit?.UpdateFromNative();
    }

    public static int ReadDungeonResultCode() => Send(MsgV8.ReadDungeonResultCode, callSite: 110);

    /// <summary>Ends the current run. The party comes home, or stays in the dungeon to continue later or to wait for rescue.</summary>
    /// <param name="hospitalTime">The time at which fallen members may leave hospital, in Unix seconds; 0 if they do not go there.</param>
    public int ExitDungeon(DungeonResultCode result, bool isFriendDungeonOpen, int hospitalTime)
    {
        // Suspend keeps the run for later, and Request leaves the fallen party in the dungeon to wait for rescue.
        var message = result switch
        {
            DungeonResultCode.Portal => MsgV8.ExitDungeon_Portal,
            DungeonResultCode.Suspend => MsgV8.ExitDungeon_Suspend,
            DungeonResultCode.Request => MsgV8.ExitDungeon_Request,
            _ => MsgV8.ExitDungeon,
        };
        // The callSite only tells the game core which code has sent the message.
        return Send(message, callSite: 124, isFriendDungeonOpen ? 1 : 0, hospitalTime);
    }

    /// <summary>Returns what other players need to know to rescue the party.</summary>
    public KorvoRescueRequestParameter ReadRescueRequest() => Read<KorvoRescueRequestParameter>(MsgV8.ReadRescueRequest, callSite: 129);
    public KorvoRescueResultParameter ReadRescueResult() => Read<KorvoRescueResultParameter>(MsgV8.ReadRescueResult, callSite: 125);

    public KorvoDungeonResultViewParameter ReadDungeonResultView() => Read<KorvoDungeonResultViewParameter>(MsgV8.ReadDungeonResultView, callSite: 130);
    public KorvoDungeonDeathPenaltyParameter ReadDungeonDeathPenalty() =>
        Read<KorvoDungeonDeathPenaltyParameter>(MsgV8.ReadDungeonDeathPenalty, callSite: 22000005);
}
