using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;
using static Quorlane.Records.NativeLoggerConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Writes the events of a run to the play log, in the columns that the server expects.</summary>
sealed class Chronicle
{
    /// <summary>Each log line has columns for this number of members, including the helper.</summary>
    const int MaxPlaces = 4;
    const int MaxBoosters = 4;

    readonly PlayLog log;
    readonly Player player;
    readonly Ticket ticket;
    readonly Run run;
    /// <summary>The species of all beings that were on the floor, by the ID of the being. Includes the fallen.</summary>
    readonly Dictionary<int, Species> species;
    /// <summary>The items that the party has or had, by ID.</summary>
    readonly Dictionary<int, Item> items = [];
    int floor, leader;

    Chronicle(PlayLog log, Player player, Ticket ticket, Run run)
    {
        this.log = log;
        this.player = player;
        this.ticket = ticket;
        this.run = run;
        floor = run.FloorNumber;
        leader = run.Party.Leader.Id;
        species = run.Floor.Beings.Concat(run.Party.Members).DistinctBy(being => being.Id).ToDictionary(being => being.Id, being => being.Species);
        NoteItems();
    }

    uint Dungeon => run.Dungeon.Key();

    /// <summary>Returns a chronicle for the run in progress, and lets it write all further events of the run to the play log.</summary>
    public static Chronicle Of(Core core)
    {
        var chronicle = new Chronicle(core.PlayLog, core.Player, core.Runs.Ticket!, core.Runs.Play!.Run);
        core.Runs.Play.Changed += chronicle.Follow;
        return chronicle;
    }

    /// <summary>Writes to the play log that a party leaves for a dispatch, or comes back from it.</summary>
    /// <param name="run">A run that was only created for its list of members. It is never played.</param>
    /// <param name="found">What the party brings home; null when it leaves.</param>
    public static void NoteDispatch(Core core, int party, Run run, DispatchHaul? found)
    {
        var chronicle = new Chronicle(core.PlayLog, core.Player, new(party), run);
        if (found == null) chronicle.Add(Mode.START_DISPATCH, [chronicle.Dungeon, .. chronicle.PartyColumns()]);
        else chronicle.Add(Mode.END_DISPATCH, [1, 0, found.Money, chronicle.Dungeon, .. chronicle.PartyColumns()]);
    }

    public void Start()
    {
        string[] boosters = ticket.Extras.Items.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var used = Enumerable.Range(0, MaxBoosters).Select<int, object>(at => at < boosters.Length ? ItemKey(boosters[at]) : 0);
        Add(Mode.START_DUNGEON, [Dungeon, run.Dungeon.Data()?.DifficultyNumber ?? 0, 0, 0, 0, .. used, .. PartyColumns()]);
    }

    public void Resume() => Add(Mode.RESUMPTION_DUNGEON, [floor, Dungeon, .. PartyColumns()]);
    public void Rescue(bool goesOn) => Add(Mode.RESCUE, [0, 0, floor, Flag(goesOn), Dungeon, .. PartyColumns()]);

    void Add(int mode, params IEnumerable<object> columns) => log.Add(mode, columns.Prepend(ticket.LogId));

    void NoteItems()
    {
        foreach (var item in run.Bag.Items.Concat(run.Party.Haul)) items[item.Id] = item;
    }

    void Follow(IReadOnlyList<Event> events)
    {
        NoteItems();
        foreach (var (index, happened) in events.Index())
            switch (happened)
            {
                case Appeared e:
                    species[e.Who] = run.Tables.Species[e.Species];
                    break;
                case FloorEntered e:
                    int floorBefore = floor;
                    floor = e.Number;
                    Add(Mode.STAGE_CHANGE, [floorBefore, floor, Dungeon, .. StateColumns()]);
                    break;
                case LeaderChanged e:
                    leader = e.Who;
                    break;
                case Fell e when run.Party.Find(e.Who) != null:
                    AddLossOfMember(memberId: e.Who, attackerId: e.By);
                    break;
                case Fell e:
                    // What happens until the next being falls, such as a dropped item, belongs to this defeat.
                    Event[] consequences = [.. events.Skip(index + 1).TakeWhile(next => next is not Fell)];
                    AddVictory(foeId: e.Who, attackerId: e.By, consequences);
                    break;
                case ItemTaken e:
                    AddFoundItem(e.Type, e.Item, e.Count);
                    break;
                case ItemSentHome e:
                    AddFoundItem(e.Type, e.Item, count: 1);
                    break;
                case ItemUsed e when run.Party.Find(e.Who) != null:
                    Add(Mode.USE_ITEM, floor, ItemKey(e.Type), KnownFlag(e.Type), TaintedFlag(e.Item), SpeciesKey(e.Who), Dungeon);
                    break;
                case TrapSprung e:
                    bool isMember = run.Party.Find(e.Who) != null;
                    Add(Mode.TRAP, floor, SpeciesKey(e.Who), ItemKey(e.Type), Flag(isMember), Dungeon);
                    break;
                case Ended e:
                    AddEnd(e.Outcome);
                    break;
            }
    }

    /// <summary>Writes to the play log that a member has fallen.</summary>
    /// <param name="attackerId">The being that has defeated the member; 0 if it was no being.</param>
    void AddLossOfMember(int memberId, int attackerId)
    {
        bool isByBeing = attackerId != 0;
        bool isLeader = memberId == leader;
        bool isPartyDefeated = run.Party.Living.All(run.Party.IsHelper);
        Add(Mode.CHARA_DEAD, SpeciesKey(memberId), Flag(isByBeing), Flag(isLeader), SpeciesKey(attackerId), floor, Flag(isPartyDefeated), Dungeon);
    }

    void AddFoundItem(string type, int itemId, int count) =>
        Add(Mode.GET_ITEM, floor, ItemKey(type), count, KnownFlag(type), TaintedFlag(itemId), Dungeon);

    /// <summary>Writes to the play log that a monster was defeated, unless it gave no experience.</summary>
    /// <param name="eventsAfter">The events after this defeat, up to the next defeat.</param>
    void AddVictory(int foeId, int attackerId, Event[] eventsAfter)
    {
        // A member can gain experience several times. Only the first gain is for this defeat.
        var experienceByMember = eventsAfter.OfType<ExperienceGained>().DistinctBy(gain => gain.Who).ToDictionary(gain => gain.Who, gain => gain.Amount);
        if (experienceByMember.Count == 0) return;
        var experiences = Enumerable.Range(0, PlayerParty.MaxMembers).Select(ExperienceAt);
        // An ItemLay event tells that an item has come to lie on the floor.
        string? droppedItem = eventsAfter.OfType<ItemLay>().FirstOrDefault()?.Type;
        uint dropKey = droppedItem == null ? 0 : ItemKey(droppedItem);
        int dropKnownFlag = droppedItem == null ? 0 : KnownFlag(droppedItem);
        int totalExperience = experienceByMember.Values.Sum();
        // The readers of the play log expect these columns in this order.
        Add(Mode.BEAT_ENEMY, [Dungeon, SpeciesKey(attackerId), SpeciesKey(foeId), totalExperience, dropKey, dropKnownFlag, floor, .. experiences]);

        int ExperienceAt(int place) => MemberAt(place) is { } member ? experienceByMember.GetValueOrDefault(member.Id) : 0;
    }

    /// <summary>Writes the end of a run to the play log. A run that is suspended or waits for a rescue can still go on, so it has no result yet.</summary>
    void AddEnd(Outcome outcome)
    {
        bool callsRescue = outcome == Outcome.Request;
        if (callsRescue || outcome is Outcome.Dead or Outcome.Fail) Add(Mode.LOSE, [floor, Flag(callsRescue), Dungeon, .. StateColumns()]);
        if (callsRescue) Add(Mode.HELP, [floor, Dungeon, .. PartyColumns()]);
        else if (outcome == Outcome.Suspend) Add(Mode.SAVE_DUNGEON, [floor, Dungeon, .. PartyColumns()]);
        else AddResult(outcome);
    }

    void AddResult(Outcome outcome)
    {
        var result = run.Result!;
        const int Unused = 0;
        int experience = result.Members.Sum(member => member.Experience - member.ExperienceBefore);
        int bonuses = result.Score.BonusesMet.Count(isMet => isMet);
        // Success means that the party has rescued another one.
        bool hasRescued = outcome == Outcome.Success;
        bool hasReachedGoal = hasRescued || outcome == Outcome.Clear;
        int rescuePoints = hasRescued ? Homecoming.RescuePointsFor(run.Dungeon, run.Setup.FirstFloor, run.FloorNumber) : 0;
        var playType = run.Dungeon.Data()?.PlayType ?? 0;
        Add(Mode.END_DUNGEON,
        [
            run.Tally.Rescues, Flag(hasReachedGoal), result.Score.Sum, Unused, bonuses,
            result.Money, experience, Dungeon, result.Score.Stars, playType, rescuePoints, .. PartyColumns(),
        ]);
    }

    /// <summary>Returns the part of a log line that describes the members, with their values and equipment.</summary>
    IEnumerable<object> PartyColumns() => DescribeParty(columnsPerMember: 21, member =>
    {
        var species = member.Species;
        var own = player.Find(member.Id);
        var data = Data.MasterTables.Shared.Row<dg.creature.DataInfo>(species.Key())!;
        return
        [
            species.Key(), species.Name, data.Xclass, own?.Rarity ?? species.Rarity, own?.Character.Breaks ?? 0, own?.Character.Rank ?? 0,
            member.Level, member.MaxHp, Being.MaxSp, .. Values(member), data.Terrain[0], data.Terrain[1], .. Gear(member),
        ];
    });

    /// <summary>Returns the part of a log line that describes the present state of the members.</summary>
    IEnumerable<object> StateColumns() => DescribeParty(columnsPerMember: 19, member =>
    [
        member.Species.Key(), member.Species.Name, member.Level, member.MaxHp, member.Hp, Being.MaxSp, member.Sp, member.Belly,
        .. Values(member), .. Gear(member), member.Statuses.Select(borne => borne.Status.Key()).FirstOrDefault(),
    ]);

    /// <summary>Returns these columns of a log line: the party's number, then those of each member, then the items in the bag.</summary>
    /// <param name="columnsPerMember">How many empty columns to write for each free place in the party.</param>
    IEnumerable<object> DescribeParty(int columnsPerMember, Func<Being, IEnumerable<object>> columnsOf)
    {
        return [ticket.Party, .. Enumerable.Range(0, MaxPlaces).SelectMany(ColumnsAt), .. run.Bag.Items.Select(item => item.Type.Key())];

        IEnumerable<object> ColumnsAt(int place) => MemberAt(place) is { } member ? columnsOf(member) : Enumerable.Repeat<object>("", columnsPerMember);
    }

    static IEnumerable<object> Values(Being member) => [member.Experience, .. Enum.GetValues<Stat>().Skip(1).Select(stat => member[stat])];

    static IEnumerable<object> Gear(Being member) =>
        [.. Enumerable.Range(0, Const.GameData.ItemEquipMax).Select(place => member.Gear.ElementAtOrDefault(place)?.Type.Key() ?? 0)];

    Being? MemberAt(int place) => run.Party.Members.ElementAtOrDefault(place);
    uint SpeciesKey(int being) => species.GetValueOrDefault(being)?.Key() ?? 0;
    uint ItemKey(string item) => run.Tables.Items[item].Key();
    int KnownFlag(string item) => Flag(run.Guises.IsIdentified(run.Tables.Items[item]));
    int TaintedFlag(int item) => Flag(items.GetValueOrDefault(item)?.IsTainted == true);
    static int Flag(bool value) => value ? 1 : 0;
}
