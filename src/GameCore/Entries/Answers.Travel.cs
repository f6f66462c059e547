using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using DungeonNote = Quorlane.Records.KorvoConst.ModifyDungeonBookStateMethod;

namespace Quorlane.GameCore;

// Answers messages about the way to a dungeon and back.
sealed partial class Answers
{
    /// <summary>The call for rescue that the next party will answer; null if it goes on a run of its own.</summary>
    KorvoRescueExecuteParameter? rescue;
    /// <summary>The keys of the boost items that the next party will use up.</summary>
    uint[] boostItems = [];

    /// <summary>Returns a new id for the next run in the play log.</summary>
    public int ReadAndTickDungeonKPIId(in Message message)
    {
        Player.Parties.LastRun++;
        return Player.Parties.LastRun;
    }

    public int WriteNativeTimer(in Message message)
    {
        core.PlayLog.RestartTimer();
        return 0;
    }

    public int ReadNativeTimer(in Message message) => core.PlayLog.Seconds;

    /// <summary>Sets what a party takes along. The items stay in the warehouse until the party sets out.</summary>
    public int MoveItemWarehouseToPartyUnitEx(in Message message) =>
        FillBag(message.Argument0, message.ReadList<KorvoMoveItemWarehouseToPartyUnitParameter>().Select(packed => (packed!.xid, packed.nouseFlag != 0)));
    public int MoveItemWarehouseToPartyUnit(in Message message) => FillBag(message.Argument0, message.Words.Select(id => (id, IsKept: false)));

    /// <summary>Fills the bag of a party, without items that a character wears or another party carries.</summary>
    /// <param name="items">The ids of the items. If an item is kept, companions never use it on their own, but the player can.</param>
    int FillBag(int partyIndex, IEnumerable<(uint Id, bool IsKept)> items)
    {
        if (Player.Parties.All.ElementAtOrDefault(partyIndex) is not { IsAway: false } party) return InvalidIndex;
        // Leave out items that a character wears or another party carries, and items that are listed twice.
        var unavailableIds = Player.ItemsInUse.ToHashSet();
        var bag = new List<PackedItem>();
        // If an item is kept, companions never use it on their own, but the player can.
        foreach (var (id, isKept) in items)
        {
            if (Player.Items.Find((int)id) is not { } item || unavailableIds.Contains(item.Id)) continue;
            unavailableIds.Add(item.Id);
            bag.Add(new(item.Id, item.Code, isKept));
        }
        party.Bag = bag;
        return 0;
    }

    public int RestoreItemWarehouseFromPartyUnit(in Message message)
    {
        if (Player.Parties.All.ElementAtOrDefault(message.Argument0) is not { IsAway: false } party) return InvalidIndex;
        uint[] ids = message.Words;
        party.Bag.RemoveAll(packed => ids.Contains((uint)packed.Id));
        return 0;
    }

    public int ReadPartyUnitBagAll(in Message message)
    {
        var bag = Player.Parties.All.ElementAtOrDefault(message.Argument0)?.Bag ?? [];
        return message.AnswerList([.. bag.Select(packed => RecordOf<KorvoItemSelectMarker>(Player.Items.Find(packed.Id)))]);
    }

    public int IsEnterDungeon(in Message message)
    {
        bool isDispatch = message.Argument0 != 0;
        bool isRescue = message.Argument1 != 0;
        var departure = new Departure(Player, message.Read<KorvoEnterDungeonParameter>(), isRescue ? new() : null) { IsDispatch = isDispatch };
        return (int)(isDispatch ? departure.CheckAll() : departure.CheckWithWarning());
    }

    /// <summary>Checks whether a party meets the special demands of a dungeon. A party without members meets none of them.</summary>
    public int IsEnterDungeon_ByJCost(in Message message)
    {
        // Check what the dungeon demands of the party, such as a certain class. The client calls this the "J cost".
        var dungeon = ClientKeys.DungeonOf((uint)message.Argument0);
        int partyIndex = message.Argument1;
        bool hasHelper = message.Argument2 != 0;
        int[] memberIds = Player.Parties.All.ElementAtOrDefault(partyIndex)?.Members ?? [];
        var members = memberIds.Select(Player.Find).OfType<Adventurer>().ToArray();
        bool canBeChecked = dungeon != null && members.Length > 0;
        var answer = canBeChecked ? new EntryTerms(dungeon!, members, hasHelper).Judge() : FailureInAllTerms();
        message.Answer(answer);
        return answer.resultCode;
    }

    /// <summary>Returns the answer for a party without members, which meets none of the terms of a dungeon.</summary>
    static KorvoEnterDungeonResultByJCost FailureInAllTerms() => new()
    {
        resultCode = (int)ResultCode.EnterDungeonError_MemberAbsence,
        // An "NgFlag" is 1 if the party does not meet this condition of the dungeon. "tz" is the terrain, and "suketto" the helper.
        tzNgFlag = 1, sukettoNgFlag = 1, classRankNgFlag = 1, classModeNgFlag = 1,
        equipModeNgFlag = 1, equipAwakeNgFlag = 1, equipLevelNgFlag = 1, memberCountNgFlag = 1,
    };

    public int WriteRescueExecute(in Message message)
    {
        // The client sends the call for rescue that the player wants to answer. It is needed when his party sets out.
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
        var request = message.Read<KorvoEnterDungeonParameter>();
        var departure = new Departure(Player, request, rescue, boostItems);
        var result = departure.CheckAll();
        if (result == ResultCode.NoError)
        {
            // The ticket contains what the dungeon rules need not know, such as the player who lends the helper.
            var (ticket, run) = departure.Begin(helperOwner);
            core.Runs.Begin(ticket, run);
            // Write the start of the run to the play log.
            Chronicle.Of(core).Start();
        }
        // The party stays at home. The helper was only chosen for this attempt, so the party loses him.
        else if (Player.Parties.All.ElementAtOrDefault(request.unitIndex) is { IsAway: false } party) party.Helper = null;
        ForgetPreparations();
        return (int)result;
    }

    /// <summary>Forgets the call for rescue, the boost items and the helper's owner, which are only valid for one attempt.</summary>
    void ForgetPreparations()
    {
        rescue = null;
        boostItems = [];
        helperOwner = HelperOwner.Nobody;
    }

    /// <summary>Continues the paused run of a party, unless the player has too many items or characters at home by now.</summary>
    public int EnterDungeon_Suspend(in Message message)
    {
        var result = Departure.CheckRoom(Player);
        return result == ResultCode.NoError ? ContinueRun(message.Argument0) : (int)result;
    }

    /// <summary>Continues a paused run. If its file is lost, the run counts as over, and the run screen brings the party home.</summary>
    int ContinueRun(int partyIndex)
    {
        var party = Player.Parties.All.ElementAtOrDefault(partyIndex);
        bool isPaused = party?.Status is PartyUnitPlayingStatus.SuspendPlay or PartyUnitPlayingStatus.SuspendResq;
        if (!isPaused) return (int)ResultCode.EnterDungeonError_BadUnitStatus;
        int result = LoadRun(partyIndex, playLog => playLog.Resume());
        if (result != 0) return result;
        bool isOnRescue = party!.Status == PartyUnitPlayingStatus.SuspendResq;
        party.Status = isOnRescue ? PartyUnitPlayingStatus.InDungeonResq : PartyUnitPlayingStatus.InDungeonPlay;
        return 0;
    }

    public int IsEnterDungeon_Reborn(in Message message) => (int)new Departure(Player, message.Read<KorvoEnterDungeonParameter>()).CheckReturn();

    /// <summary>Called when a defeated party was rescued. The party continues its run, or comes home.</summary>
    public int EnterDungeon_Reborn(in Message message) =>
        EndWaitForRescue(message.Argument0, message.Argument1 == RebornRescueMode.Return ? Act.GoHome : Act.Revive);

    /// <summary>Called when a defeated party was not rescued. Its run is over, and the run screen brings the party home.</summary>
    public int ExitDungeon_GiveupRescue(in Message message) => EndWaitForRescue(message.Argument0, Act.GiveUp);

    /// <summary>Ends the time in which a defeated party waits for a rescue.</summary>
    /// <param name="act">What the party does now: Revive, GoHome or GiveUp.</param>
    int EndWaitForRescue(int partyIndex, Act act)
    {
        var party = Player.Parties.All.ElementAtOrDefault(partyIndex);
        bool waitsForRescue = party?.Status == PartyUnitPlayingStatus.Request;
        if (!waitsForRescue) return (int)ResultCode.EnterDungeonError_BadUnitStatus;
        // A rescued party continues its run (Act.Revive) or comes home (Act.GoHome). All others give up (Act.GiveUp).
        bool wasRescued = act is Act.Revive or Act.GoHome;
        int result = LoadRun(partyIndex, playLog =>
        {
            // First write the rescue to the play log, and then let the party act in the loaded run.
            if (wasRescued) playLog.Rescue(goesOn: act == Act.Revive);
            core.Runs.Play!.Do(new Command(act));
        });
        // Even if the run is over now, the party stays in the dungeon until the run screen brings it home.
        if (result == 0) party!.Status = PartyUnitPlayingStatus.InDungeonPlay;
        return result;
    }

    /// <summary>Loads the saved run of a party and continues it. Returns 0 even if the run is lost, because trying again would not help.</summary>
    int LoadRun(int partyIndex, Action<Chronicle> continueRun)
    {
        try
        {
            bool isRunLost = !core.Runs.Resume(GameTables.Shared, partyIndex);
            // The saved run is lost. Report no error, because the player could do nothing about it.
            if (isRunLost) return 0;
            UpdateLoadedRun(partyIndex);
            continueRun(Chronicle.Of(core));
            return 0;
        }
        catch (IOException) { return (int)ResultCode.EnterDungeonError_LocalStorageFileError; }
        catch (NotSupportedException problem)
        {
            Trouble.Tell($"Run: only a newer game can read the file of party {partyIndex}. {problem.Message}");
            return (int)ResultCode.EnterDungeonError_RunOfNewerGame;
        }
    }

    /// <summary>Tells the loaded run what has changed while it was paused. The dungeon may be cleared now, for example.</summary>
    void UpdateLoadedRun(int partyIndex)
    {
        var run = Play!.Run;
        var record = Player.Progress.RecordOf(run.Dungeon.StoryCode());
        bool isOtherWaiting = Player.Parties.IsOtherWaiting(Player.Parties.All[partyIndex]);
        run.UpdateRecords(isOtherWaiting, wasCleared: record.Clears > 0, stars: record.Notes[DungeonNote.StarPoint]);
        core.Runs.SetBestScore(record.Notes[DungeonNote.HighScoreLow]);
    }

    public int ExitDungeon(in Message message) => SettleRun(hospitalUntil: message.Argument1);
    public int ExitDungeon_Portal(in Message message) => SettleRun(hospitalUntil: 0);
    public int ExitDungeon_Request(in Message message) => SettleRun(hospitalUntil: 0);
    public int ExitDungeon_Suspend(in Message message) => SettleRun(hospitalUntil: 0);

    public int CleanupGameDataOnGround(in Message message)
    {
        RenewMissions(message.Argument0);
        RunKeeper.MarkRunsSuspended(Player);
        core.Runs.InterruptedParty = null;
        return 0;
    }

    int SettleRun(int hospitalUntil)
    {
        // Update the missions first, so that the deeds of the run count for the day on which the party comes home.
        RenewMissions();
        core.Runs.Settle(Player, hospitalUntil);
        return 0;
    }

    /// <summary>Releases up to three characters from hospital.</summary>
    public int RecoveryFromHospitalization(in Message message)
    {
        foreach (int id in new[] { message.Argument0, message.Argument1, message.Argument2 })
            if (Player.Characters.Find(id) is { } character) character.HospitalUntil = 0;
        return 0;
    }

    public int ReadCurrentPartyUnitInDungeon(in Message message)
    {
        var answer = new KorvoPartyUnitMarkerInDungeon();
        // The ticket belongs to the current run, and tells which party is in the dungeon.
        if (core.Runs.Ticket is { Party: var partyIndex }) PartyRecordOf(Player.Parties.All[partyIndex], partyIndex).CopyTo(answer);
        if (Play?.Run is { } run)
        {
            answer.dungeonIndex = run.Dungeon.Key();
            answer.rescueCount = (short)(run.CanBeRescued ? run.RescuesLeft : 0);
        }
        return message.Answer(answer);
    }

    /// <summary>Answers with what other players need to know to rescue the party; empty if it has not called for rescue.</summary>
    public int ReadRescueRequest(in Message message)
    {
        var run = Play?.Run;
        bool hasCalledForRescue = run?.Ending == Outcome.Request;
        if (!hasCalledForRescue) return message.Answer(new KorvoRescueRequestParameter());
        // The client expects the number of rescues that were left before this one. RescuesLeft is already lower by one.
        int rescuesWithThis = run!.RescuesLeft + 1;
        return message.Answer(new KorvoRescueRequestParameter
        {
            enableFlag = 1, KPIId = core.Runs.Ticket!.LogId, leaderCreatureIndex = run.Party.Leader.Species.Key(), dungeonIndex = run.Dungeon.Key(),
            startFloorIndex = (short)run.Setup.FirstFloor, deadFloorIndex = (short)run.FloorNumber, restCount = (byte)rescuesWithThis,
            bossFloorFlag = (short)(run.Floor.HasBoss ? 1 : 0),
        });
    }

    /// <summary>Answers with the points for a successful rescue, and with the id of the call for rescue. Without a successful rescue, this id is -1.</summary>
    public int ReadRescueResult(in Message message)
    {
        var run = Play?.Run;
        bool hasRescuedParty = run?.Ending == Outcome.Success;
        // "signature" is the id of the call for rescue that the party has answered. This value means that there was no call.
        const int NoCall = -1;
        if (!hasRescuedParty) return message.Answer(new KorvoRescueResultParameter { signature = NoCall });
        var ticket = core.Runs.Ticket!;
        int usualPoints = Homecoming.RescuePointsFor(run!.Dungeon, run.Setup.FirstFloor, run.FloorNumber);
        // Boosts can raise the points that a rescuer gets as thanks. The rate is in percent.
        int points = usualPoints * ticket.Extras.ThanksRate / 100;
        // "mult" is a factor for the points. It is 1, because the points already include the boosts.
        return message.Answer(new KorvoRescueResultParameter { signature = ticket.Rescue, mult = 1, point = points });
    }

    public int ReadDungeonRescuePoint(in Message message)
    {
        if (ClientKeys.DungeonOf((uint)message.Argument0) is not { } dungeon) return 0;
        return Homecoming.RescuePointsFor(dungeon, firstFloor: message.Argument1, lastFloor: message.Argument2);
    }
}
