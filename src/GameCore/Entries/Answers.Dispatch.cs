using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.GameCore;

// Answers messages about dispatches: parties that explore a dungeon by themselves, and what they bring home.
sealed partial class Answers
{
    const int NotAway = (int)Const.ResultCode.EnterDungeonError_BadUnitStatus;

    Departure DispatchOf(KorvoDeliveryDungeonParameter start) =>
        new(Player, new() { dungeonIndex = start.dungeonIndex, unitIndex = start.unitIndex, dateTime = start.dateTime }) { IsDispatch = true };

    public int ReadDeliveryDungeonRewardValue(in Message message) => DispatchOf(message.Read<KorvoDeliveryDungeonParameter>()).DispatchItemCount;

    public int DeliveryDungeon(in Message message)
    {
        // The client calls a dispatch a delivery.
        var start = message.Read<KorvoDeliveryDungeonParameter>();
        var departure = DispatchOf(start);
        var result = departure.CheckAll();
        if (result != Const.ResultCode.NoError) return (int)result;
        departure.BeginDispatch(start);
        // Write the start to the play log. The log gets its list of members from a run, so create one that is never played.
        var runForLog = departure.CreateUnplayedRun();
        Chronicle.NoteDispatch(core, start.unitIndex, runForLog, found: null);
        return 0;
    }

    /// <summary>Brings a dispatched party home at once: with everything that it has found if Argument1 is not 0, otherwise with nothing.</summary>
    public int QuitDeliveryDungeon(in Message message)
    {
        int unit = message.Argument0;
        bool bringsFinds = message.Argument1 != 0;
        if (Player.Parties.All.ElementAtOrDefault(unit) is not { Dispatch: { } dispatch } party) return NotAway;
        // The dungeon is null if this version of the game does not know it.
        var dungeon = GameTables.Shared.Dungeons.Find(party.Dungeon);
        core.Runs.LastDispatch = bringsFinds && dungeon != null ? DispatchHaul.Of(dispatch, dungeon) : null;
        if (core.Runs.LastDispatch is { } found) BringHome(found, unit);
        party.Dispatch = null;
        party.Status = Const.PartyUnitPlayingStatus.OnGround;
        return 0;
    }

    void BringHome(DispatchHaul found, int unit)
    {
        found.GiveTo(Player);
        var entry = new KorvoEnterDungeonParameter { dungeonIndex = found.Dungeon.Key(), unitIndex = (short)unit };
        // The play log gets its list of members from a run, so create one that is never played.
        var runForLog = new Departure(Player, entry).CreateUnplayedRun();
        Chronicle.NoteDispatch(core, unit, runForLog, found);
    }

    /// <summary>Replaces the area of a dispatch that is under way, and the date and time of its departure.</summary>
    public int WritePartyUnitDelivery(in Message message)
    {
        if (Player.Parties.All.ElementAtOrDefault(message.Argument0) is not { Dispatch: { } dispatch } party) return NotAway;
        var start = message.Read<KorvoWritePartyUnitDeliveryParameter>();
        party.Dispatch = dispatch with { Date = start.dateTime, Area = start.parameter0, Time = start.parameter1 };
        return 0;
    }
}
