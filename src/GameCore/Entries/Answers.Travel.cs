using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore;

// Answers messages about the way to a dungeon and back.
sealed partial class Answers
{
    /// <summary>The call for rescue that the next party will answer; null if there is none.</summary>
    KorvoRescueExecuteParameter? rescue;
    /// <summary>The boost items that the next party will use up, by their keys.</summary>
    uint[] boostItems = [];

    public int ReadAndTickDungeonKPIId(in Message message) => ++Player.Parties.LastRun;

    public int WriteNativeTimer(in Message message)
    {
        core.PlayLog.RestartTimer();
        return 0;
    }

    public int ReadNativeTimer(in Message message) => core.PlayLog.Seconds;

    /// <summary>Sets what a party takes along. The items stay in the warehouse until the party sets out.</summary>
    public int MoveItemWarehouseToPartyUnitEx(in Message message) =>
        Pack(message.P0, message.ReadList<KorvoMoveItemWarehouseToPartyUnitParameter>().Select(packed => (packed!.xid, packed.nouseFlag != 0)));
    public int MoveItemWarehouseToPartyUnit(in Message message) => Pack(message.P0, message.Words.Select(id => (id, false)));

    int Pack(int unit, IEnumerable<(uint Id, bool IsKept)> things)
    {
        if (Player.Parties.All.ElementAtOrDefault(unit) is not { IsAway: false } party) return InvalidIndex;
        var inUse = Player.ItemsInUse;
        party.Bag = [.. from packed in things
                        let item = Player.Items.Find((int)packed.Id)
                        where item != null && inUse.Add(item.Id)
                        select new PackedItem(item.Id, item.Code, packed.IsKept)];
        return 0;
    }

    public int RestoreItemWarehouseFromPartyUnit(in Message message)
    {
        if (Player.Parties.All.ElementAtOrDefault(message.P0) is not { IsAway: false } party) return InvalidIndex;
        uint[] ids = message.Words;
        party.Bag.RemoveAll(packed => ids.Contains((uint)packed.Id));
        return 0;
    }

    public int ReadPartyUnitBagAll(in Message message) => message.AnswerList(Player.Parties.All.ElementAtOrDefault(message.P0)?.Bag
        .Select(packed => Told<KorvoItemSelectMarker>(Player.Items.Find(packed.Id))).ToArray() ?? []);

    public int IsEnterDungeon(in Message message)
    {
        var departure = new Departure(Player, message.Read<KorvoEnterDungeonParameter>(), message.P1 != 0 ? new() : null) { IsDispatch = message.P0 != 0 };
        return (int)(departure.IsDispatch ? departure.CheckAll() : departure.Judge());
    }

    /// <summary>Checks the special terms of a dungeon. A party without members fails all of them.</summary>
    public int IsEnterDungeon_ByJCost(in Message message)
    {
        var members = Player.Parties.All.ElementAtOrDefault(message.P1)?.Members.Select(Player.Find).OfType<Adventurer>().ToArray() ?? [];
        var answer = ClientKeys.DungeonOf((uint)message.P0) is { } dungeon && members.Length > 0
            ? new EntryTerms(dungeon, members, hasHelper: message.P2 != 0).Judge()
            : new()
            {
                resultCode = (int)ResultCode.EnterDungeonError_MemberAbsence, tzNgFlag = 1, sukettoNgFlag = 1, classRankNgFlag = 1, classModeNgFlag = 1,
                equipModeNgFlag = 1, equipAwakeNgFlag = 1, equipLevelNgFlag = 1, memberCountNgFlag = 1,
            };
        message.Answer(answer);
        return answer.resultCode;
    }

    public int WriteRescueExecute(in Message message)
    {
        rescue = message.Read<KorvoRescueExecuteParameter>();
        return 0;
    }

    public int WriteDungeonBoostItem(in Message message)
    {
        boostItems = message.Read<KorvoDungeonBoostItemParameter>().itemIndex;
        return 0;
    }

    public int EnterDungeon(in Message message)
    {
        var wish = message.Read<KorvoEnterDungeonParameter>();
        var departure = new Departure(Player, wish, rescue, boostItems);
        var hindrance = departure.CheckAll();
        if (hindrance == ResultCode.NoError)
        {
            var (ticket, run) = departure.Begin(lender);
            core.Runs.Begin(ticket, run);
            Chronicle.Of(core).Start();
        }
        else if (Player.Parties.All.ElementAtOrDefault(wish.unitIndex) is { IsAway: false } party) party.Helper = null;
        ForgetPreparations();
        return (int)hindrance;
    }

    /// <summary>Forgets the rescue, the boost items and the lender. They are only valid for one attempt to enter a dungeon.</summary>
    void ForgetPreparations()
    {
        rescue = null;
        boostItems = [];
        lender = Lender.Nobody;
    }

    /// <summary>Continues the run of a party that has rested. Refuses if there is no more room at home, because other parties may have filled the warehouse.</summary>
    public int EnterDungeon_Suspend(in Message message) => Departure.CheckRoom(Player) is not ResultCode.NoError and var narrowness ? (int)narrowness : GoOn(message.P0);

    /// <summary>Continues a suspended run. If its file cannot be read, the run counts as over, and the run screen brings the party home.</summary>
    int GoOn(int unit)
    {
        var party = Player.Parties.All.ElementAtOrDefault(unit);
        if (party is not { Status: PartyUnitPlayingStatus.SuspendPlay or PartyUnitPlayingStatus.SuspendResq }) return (int)ResultCode.EnterDungeonError_BadUnitStatus;
        int code = TakeUp(unit, chronicle => chronicle.Resume());
        if (code != 0) return code;
        party.Status = party.Status == PartyUnitPlayingStatus.SuspendResq ? PartyUnitPlayingStatus.InDungeonResq : PartyUnitPlayingStatus.InDungeonPlay;
        return 0;
    }

    public int IsEnterDungeon_Reborn(in Message message) => (int)new Departure(Player, message.Read<KorvoEnterDungeonParameter>()).JudgeReturn();

    /// <summary>Called when a defeated party was rescued. The party continues its run, or comes home.</summary>
    public int EnterDungeon_Reborn(in Message message) =>
        GoOnAfterDefeat(message.P0, message.P1 == RebornRescueMode.Return ? Act.GoHome : Act.Revive);

    /// <summary>Called when a defeated party was not rescued. Its run is over, and the run screen brings the party home.</summary>
    public int ExitDungeon_GiveupRescue(in Message message) => GoOnAfterDefeat(message.P0, Act.GiveUp);

    int GoOnAfterDefeat(int unit, Act act)
    {
        if (Player.Parties.All.ElementAtOrDefault(unit) is not { Status: PartyUnitPlayingStatus.Request } party) return (int)ResultCode.EnterDungeonError_BadUnitStatus;
        int code = TakeUp(unit, chronicle =>
        {
            if (act != Act.GiveUp) chronicle.Rescue(goesOn: act == Act.Revive);
            core.Runs.Play!.Do(new(act));
        });
        if (code == 0) party.Status = PartyUnitPlayingStatus.InDungeonPlay;
        return code;
    }

    /// <summary>
    /// Loads the saved run of a party, and continues it. Returns 0 also if the run is lost. Returns an error if the run cannot be read now, but perhaps later
    /// or by a newer game.
    /// </summary>
    int TakeUp(int unit, Action<Chronicle> goOn)
    {
        try
        {
            if (!core.Runs.Resume(GameTables.Shared, unit)) return 0;
            var record = Player.Progress.RecordOf(Play!.Run.Dungeon.StoryCode());
            Play.Run.Note(Player.Parties.IsOtherWaiting(Player.Parties.All[unit]), record.Clears > 0,
                record.Notes[KorvoConst.ModifyDungeonBookStateMethod.StarPoint]);
            core.Runs.NoteBest(record.Notes[KorvoConst.ModifyDungeonBookStateMethod.HighScoreLow]);
            goOn(Chronicle.Of(core));
            return 0;
        }
        catch (IOException) { return (int)ResultCode.EnterDungeonError_LocalStorageFileError; }
        catch (NotSupportedException problem)
        {
            Trouble.Tell($"Run: only a newer game can read the file of party {unit}. {problem.Message}");
            return (int)ResultCode.EnterDungeonError_RunOfNewerGame;
        }
    }

    public int ExitDungeon(in Message message) => Settle(message.P1);
    public int ExitDungeon_Portal(in Message message) => Settle(0);
    public int ExitDungeon_Request(in Message message) => Settle(0);
    public int ExitDungeon_Suspend(in Message message) => Settle(0);

    public int CleanupGameDataOnGround(in Message message)
    {
        RenewMissions(message.P0);
        RunKeeper.SuspendAll(Player);
        core.Runs.InterruptedParty = null;
        return 0;
    }

    int Settle(int hospitalUntil)
    {
        // Update the missions first, so that the deeds of the run count for the day on which the party comes home.
        RenewMissions();
        core.Runs.Settle(Player, hospitalUntil);
        return 0;
    }

    /// <summary>Releases up to three characters from hospital.</summary>
    public int RecoveryFromHospitalization(in Message message)
    {
        foreach (int id in new[] { message.P0, message.P1, message.P2 })
            if (Player.Characters.Find(id) is { } character) character.HospitalUntil = 0;
        return 0;
    }

    public int ReadCurrentPartyUnitInDungeon(in Message message)
    {
        var answer = new KorvoPartyUnitMarkerInDungeon();
        if (core.Runs.Ticket is { } ticket) Marker(Player.Parties.All[ticket.Party], ticket.Party).CopyTo(answer);
        if (Play is { Run: { } run })
        {
            answer.dungeonIndex = run.Dungeon.Key();
            answer.rescueCount = (short)(run.HasHelp ? run.RescuesLeft : 0);
        }
        return message.Answer(answer);
    }

    /// <summary>Returns what other players need to know for a rescue. The number of rescues that are left includes this one.</summary>
    public int ReadRescueRequest(in Message message) => message.Answer(Play is { Run: { Ending: Outcome.Request } run } ? new KorvoRescueRequestParameter
    {
        enableFlag = 1, KPIId = core.Runs.Ticket!.LogId, leaderCreatureIndex = run.Party.Leader.Species.Key(), dungeonIndex = run.Dungeon.Key(),
        startFloorIndex = (short)run.Setup.Floor, deadFloorIndex = (short)run.FloorNumber, restCount = (byte)(run.RescuesLeft + 1),
        bossFloorFlag = (short)(run.Floor.HasBoss ? 1 : 0),
    } : new());

    public int ReadRescueResult(in Message message) => message.Answer(Play is { Run: { Ending: Outcome.Success } run } ? new KorvoRescueResultParameter
    {
        signature = core.Runs.Ticket!.Rescue, mult = 1,
        point = Homecoming.RescuePointsFor(run.Dungeon, run.Setup.Floor, run.FloorNumber) * core.Runs.Ticket.Extras.ThanksRate / 100,
    } : new() { signature = -1 });

    public int ReadDungeonRescuePoint(in Message message) =>
        ClientKeys.DungeonOf((uint)message.P0) is { } dungeon ? Homecoming.RescuePointsFor(dungeon, message.P1, message.P2) : 0;
}
