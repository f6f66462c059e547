using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using static Quorlane.Records.Const.ResultCode;

namespace Quorlane.GameCore.Journeys;

/// <summary>The departure of a party into a dungeon: checks whether the party can leave, and starts its run.</summary>
/// <param name="rescue">Null for a normal run.</param>
/// <param name="boostItems">The keys of the chosen items that bring higher rewards.</param>
sealed class Departure(
    Player player, KorvoEnterDungeonParameter request, KorvoRescueExecuteParameter? rescue = null, params IEnumerable<uint> boostItems)
{
    const string UnlockKey = "UNLOCK_KEY";

    readonly PlayerParty? party = player.Parties.All.ElementAtOrDefault(request.unitIndex);
    readonly Dungeon? dungeon = ClientKeys.DungeonOf(request.dungeonIndex);

    /// <summary>Whether the party goes on a dispatch, which takes some time and is not played.</summary>
    public bool IsDispatch { get; init; }

    /// <summary>Whether the party goes to rescue another party. It may then enter dungeons that the player has not unlocked.</summary>
    bool IsRescue => rescue != null;

    IEnumerable<int> MemberIds => party!.Members.Take(PlayerParty.MaxMembers).Where(id => id != 0);

    /// <summary>Returns the first reason against the departure. If there is none, returns a warning for the player, or NoError.</summary>
    public ResultCode CheckWithWarning()
    {
        var hindrance = Check();
        return hindrance == NoError ? FindWarning() : hindrance;
    }

    /// <summary>Returns the error that keeps a rescued party from continuing its run. If none does, returns a warning, or NoError.</summary>
    public ResultCode CheckReturn()
    {
        if (party?.Status != PartyUnitPlayingStatus.Request) return EnterDungeonError_BadUnitStatus;
        var hindrance = CheckRoom(player);
        return hindrance == NoError ? FindWarning() : hindrance;
    }

    /// <summary>Returns a warning if another party's run is paused, or another party waits for rescue.</summary>
    ResultCode FindWarning()
    {
        bool isOtherPartyResting = player.Parties.All.Any(other => other != party && other.IsResting);
        if (!isOtherPartyResting) return NoError;
        bool canLoseItems = dungeon!.BagLoss + dungeon.GearLoss > 0;
        return canLoseItems ? EnterDungeonError_AlreadyRiskDungeon : EnterDungeonError_AlreadyNoRiskDungeon;
    }

    /// <summary>Returns the first reason against the departure. The client itself checks opening times and entry terms.</summary>
    ResultCode Check()
    {
        if (dungeon == null || request.floorIndex > dungeon.Floors) return EnterDungeonError_NotOpenDungeon;
        if (party == null || party.IsAway) return EnterDungeonError_BadUnitStatus;
        // A dispatch is only possible if the dungeon's table tells how many minutes it takes.
        if (IsDispatch && dungeon.Data()!.DeliveryMinute == 0) return EnterDungeonError_NotOpenDungeon;
        if (IsDispatch && player.Parties.All.Any(other => other.Dispatch != null)) return EnterDungeonError_BadUnitStatus;
        var memberError = CheckMembers();
        if (memberError != NoError) return memberError;
        if (!IsRescue && IsLocked) return EnterDungeonError_NotOpenDungeon;
        var roomError = CheckRoom(player);
        if (roomError != NoError) return roomError;
        if (IsDispatch) return NoError;
        return player.CountOf(UnlockKey) < KeysFor(dungeon, request.dateTime) ? EnterDungeonError_LessUnlockKey : NoError;
    }

    ResultCode CheckMembers()
    {
        int[] ids = [.. MemberIds];
        if (ids.Length == 0) return EnterDungeonError_MemberAbsence;
        if (ids.Distinct().Count() < ids.Length) return EnterDungeonError_MemberDuplicate;
        var members = Array.ConvertAll(ids, player.Characters.Find);
        if (members.Any(member => member == null || GameTables.Shared.Species.Find(member.Code) == null)) return EnterDungeonError_MemberError;
        if (members.Any(member => member!.HospitalUntil != 0)) return EnterDungeonError_Hospitalization;
        bool isMemberAway = player.Parties.All.Any(other => other != party && other.IsAway && other.Members.Intersect(ids).Any());
        return isMemberAway ? EnterDungeonError_BadUnitStatus : NoError;
    }

    /// <summary>Returns an error if the player has too many characters, or too little room for what a party could bring home.</summary>
    public static ResultCode CheckRoom(Player player)
    {
        int mostItemsAfterRun = player.Stored.Count() + GameData.ItemCarryFromDungeonMax;
        if (mostItemsAfterRun > GameData.ItemWarehouseMax) return EnterDungeonError_TooManyItemWarehouse;
        return player.Characters.Count > player.RoomForCharacters ? EnterDungeonError_TooManyPartyWarehouse : NoError;
    }

    /// <summary>Returns the first reason against the departure, including opening times and entry terms.</summary>
    public ResultCode CheckAll()
    {
        var hindrance = Check();
        if (hindrance != NoError) return hindrance;
        bool isOpen = IsRescue || Openings.IsOpen(dungeon!.Data()!.AreaId, request.dateTime);
        return isOpen ? (ResultCode)Terms.Judge().resultCode : EnterDungeonError_NotOpenDungeon;
    }

    EntryTerms Terms => new(dungeon!, [.. Members], party!.Helper != null);

    /// <summary>Whether the player has not unlocked the dungeon yet.</summary>
    bool IsLocked
    {
        get
        {
            if (dungeon!.Data() is not { } row) return true;
            return Story.ConditionOf(player.Progress, row) == DungeonCondition.StatusClose || !Terms.IsOpenTo(player);
        }
    }

    /// <summary>Sends the party on a dispatch.</summary>
    public void BeginDispatch(KorvoDeliveryDungeonParameter start)
    {
        party!.Dispatch = DispatchHaul.CreateDispatch(start, dungeon!, Members);
        party.Status = PartyUnitPlayingStatus.Delivery;
        party.Dungeon = dungeon!.Code;
        party.Floor = 0;
    }

    /// <summary>Creates a run that is not played. The play log needs it to describe a dispatch.</summary>
    public Run CreateUnplayedRun() => Run.Begin(GameTables.Shared, new(dungeon!, Seed: 0) { Party = [.. Members.Select(member => MemberOf(member, Members))] });

    /// <summary>How many items the party would find on a dispatch.</summary>
    public int DispatchItemCount => dungeon == null || party == null ? 0 : DispatchHaul.CountItems(dungeon, Members);

    IEnumerable<Adventurer> Members => MemberIds.Select(player.Find).OfType<Adventurer>();

    /// <summary>Returns how many keys a party needs to enter a dungeon. Boosts can reduce the number on some days.</summary>
    public static int KeysFor(Dungeon dungeon, int date)
    {
        if (dungeon.Data() is not { UseKeyCount: > 0 } row) return 0;
        int reductionPercent = Boosts.PercentOf(row.AreaId, date, DungeonBoost.EffectIndex.BOOST_AREA_UNLOCK_KEY);
        return row.UseKeyCount * Math.Max(0, 100 - reductionPercent) / 100;
    }

    /// <summary>The boost items that the party uses up. The player keeps items that have no effect in this dungeon.</summary>
    BoostItem[] UsedBoostItems => [.. from item in BoostItem.All
                                     where boostItems.Contains(MasterTables.Shared.Key<dg.item.Index>(item.Code))
                                     where item.Helps(dungeon!, IsRescue) && player.CountOf(item.Code) > 0
                                     select item];

    /// <summary>Starts the run of the party, and takes the keys and the boost items from the player.</summary>
    /// <param name="helperOwner">The player who lends the helper.</param>
    public (Ticket Ticket, Run Run) Begin(HelperOwner helperOwner)
    {
        var usedBoostItems = UsedBoostItems;
        var rates = new GainRates(dungeon!, request.dateTime, usedBoostItems);
        TakeKeysAndBoostItems(usedBoostItems);
        var record = player.Progress.RecordOf(dungeon!.StoryCode());
        if (!IsRescue) NoteVisit(record);
        var setup = CreateSetup(rates, record);
        MarkPartyAsAway(setup);
        var ticket = CreateTicket(helperOwner, rates, record, usedBoostItems);
        return (ticket, Run.Begin(GameTables.Shared, setup));
    }

    void TakeKeysAndBoostItems(BoostItem[] usedBoostItems)
    {
        foreach (var item in usedBoostItems) player.Purse.Materials[item.Code]--;
        int keys = KeysFor(dungeon!, request.dateTime);
        if (keys > 0) player.Purse.Materials[UnlockKey] -= keys;
    }

    void MarkPartyAsAway(Setup setup)
    {
        bool isRescue = setup.RescueFloor > 0;
        party!.Status = isRescue ? PartyUnitPlayingStatus.InDungeonResq : PartyUnitPlayingStatus.InDungeonPlay;
        party.Dungeon = dungeon!.Code;
        party.Floor = setup.FirstFloor;
    }

    /// <summary>Creates the ticket, which contains what the game core must know about the run besides the dungeon rules.</summary>
    Ticket CreateTicket(HelperOwner helperOwner, GainRates rates, DungeonRecord record, BoostItem[] usedBoostItems)
    {
        const int NoRescue = -1;
        string passphrase = new(request.passPhrase);
        uint idInPlayLog = request.KPIId;
        // Notes contains numbers about the dungeon. The best score has two of them, but the first is enough for all scores.
        const int IndexOfBestScore = KorvoConst.ModifyDungeonBookStateMethod.HighScoreLow;
        int bestScore = record.Notes[IndexOfBestScore];
        string codesOfBoostItems = string.Join(' ', usedBoostItems.Select(item => item.Code));
        return new(Party: request.unitIndex, passphrase, idInPlayLog, Rescue: rescue?.signature ?? NoRescue)
        {
            HelperOwner = helperOwner, BestScore = bestScore,
            // "School" stands for the player's own experience, and "Thanks" for the points that a rescuer gets.
            Extras = new(ExperienceRate: rates[Gain.School], EventPointRate: rates[Gain.EventPoints], ThanksRate: rates[Gain.Thanks], Items: codesOfBoostItems),
        };
    }

    /// <summary>Notes that the player has been in the dungeon, and closes the portal if the party uses it.</summary>
    void NoteVisit(DungeonRecord record)
    {
        record.WasEntered = true;
        bool usesPortal = request.floorIndex == record.PortalFloor;
        if (!usesPortal) return;
        party!.PortalFloor = record.PortalFloor;
        record.PortalFloor = 0;
    }

    /// <summary>Returns everything that the dungeon rules must know to start the run.</summary>
    Setup CreateSetup(GainRates rates, DungeonRecord record)
    {
        int bagSize = BagSize(player);
        Adventurer[] allMembers = party!.Helper is { } helper ? [.. Members, helper] : [.. Members];
        // Leave out items that the player no longer has, or that this version of the game does not know.
        var packedItems = party.Bag.Select(packed => ProvisionOf(player.Items.Find(packed.Id), onlyPlayerMayUse: packed.IsKept)).OfType<Provision>();
        // The notes of a record are numbers about the dungeon. The constants of ModifyDungeonBookStateMethod are their indexes.
        int mostStarsSoFar = record.Notes[KorvoConst.ModifyDungeonBookStateMethod.StarPoint];
        // The floor where the other party waits for rescue; 0 for a normal run.
        int rescueFloor = Math.Clamp(rescue?.deadFloorIndex ?? 0, 0, dungeon!.Floors);
        return new(dungeon, request.seedValue)
        {
            FirstFloor = Math.Max(1, (int)request.floorIndex),
            RescueFloor = rescueFloor,
            RescueLeader = ClientKeys.SpeciesOf(rescue?.leaderCreatureIndex ?? 0),
            IsOtherWaiting = player.Parties.IsOtherWaiting(party),
            BagSize = bagSize,
            WasCleared = record.Clears > 0,
            StarsBefore = mostStarsSoFar,
            ExperienceRate = rates[Gain.Experience],
            MoneyRate = rates[Gain.Money],
            BossDropRate = rates[Gain.Treasure],
            Party = [.. allMembers.Select(adventurer => MemberOf(adventurer, allMembers))],
            Bag = [.. packedItems.Take(bagSize)],
        };
    }

    /// <summary>Returns how many items fit into the bag. The number grows with the player's level.</summary>
    public static int BagSize(Player player) =>
        Math.Clamp((int)PlayerLevels.At(player.Purse.Experience).ItemBagUsefulSize, 1, GameData.ItemBagMax);

    /// <summary>Returns a character as the dungeon rules need it.</summary>
    Member MemberOf(Adventurer adventurer, IEnumerable<Adventurer> allMembers)
    {
        bool isHelper = adventurer == party!.Helper;
        // The skills of the player's guild only help the player's own characters.
        IEnumerable<Skill> guildSkills = isHelper ? [] : player.Guild.Skills;
        // Leave out empty slots, and items that this version of the game does not know.
        var gear = adventurer.Gear.Select(item => ProvisionOf(item, onlyPlayerMayUse: false)).OfType<Provision>();
        return new(adventurer.Character.Id, adventurer.Species, adventurer.Level)
        {
            Experience = adventurer.Character.Experience, MaxLevel = adventurer.MaxLevel,
            Learnt = [.. adventurer.Learnt, .. adventurer.ResonanceWith(allMembers), .. guildSkills],
            Gear = [.. gear], IsHelper = isHelper, Breaks = adventurer.Character.Breaks,
        };
    }

    /// <summary>Returns an item as the run needs it; null if the player no longer has it, or if the game does not know it.</summary>
    Provision? ProvisionOf(OwnedItem? item, bool onlyPlayerMayUse)
    {
        if (item == null || GameTables.Shared.Items.Find(item.Code) is not { } type) return null;
        return new(item.Id, type, item.Count, ItemAwakening.LevelIn(dungeon!.Terrain, item), IsKept: onlyPlayerMayUse);
    }
}
