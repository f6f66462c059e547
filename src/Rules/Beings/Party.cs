namespace Quorlane.Rules;

/// <summary>The characters that entered the dungeon together, and what they share.</summary>
public sealed class Party
{
    /// <summary>The highest number of items that the party can send home by capsule in one run.</summary>
    public const int MaxCapsules = 150;

    /// <summary>The number of rounds in which companions stay close to the leader after a call.</summary>
    internal const int RoundsOfCall = 12;

    readonly Run run;
    readonly List<Being> members = [], helpers = [];
    readonly List<Item> haul = [];

    internal Party(Run run, Setup setup)
    {
        this.run = run;
        foreach (var member in setup.Party)
        {
            var being = new Being(run, member.Id, member.Species, Side.Party, member.Level) { Learnt = member.Learnt, MaxLevel = member.MaxLevel };
            being.Equip([.. member.Gear.Select(thing => new Item(thing.Id, thing.Type) { Level = thing.Level })], member.Experience);
            members.Add(being);
            if (member.IsHelper) helpers.Add(being);
        }
        Leader = members[0];
        Money = setup.Money;
    }

    /// <summary>All members in the order of the setup, including the fallen.</summary>
    public IReadOnlyList<Being> Members => members;
    public IEnumerable<Being> Living => members.Where(member => member.IsAlive);
    public Being Leader { get; private set; }
    /// <summary>The items that the party has sent home by capsule.</summary>
    public IReadOnlyList<Item> Haul => haul;
    public int Money { get; private set; }
    /// <summary>Whether the player commands every member except helpers. Otherwise the player only commands the leader.</summary>
    public bool AllTakeOrders { get; internal set; }
    /// <summary>The round until which companions stay close to the leader, who has called them.</summary>
    internal int CalledUntil { get; set; }

    public bool IsHelper(Being being) => helpers.Contains(being);
    /// <summary>Returns whether a member can be the leader. He must be able to act, and obey the player. Helpers cannot lead.</summary>
    public bool CanLead(Being being)
    {
        if (!being.IsAlive || IsHelper(being)) return false;
        return (being.Bans & (Bans.Lead | Bans.Act)) == 0 && !DecidesItself(being);
    }

    public Being? Find(int id) => members.Find(member => member.Id == id);

    /// <summary>Returns whether the player decides what a being does. Scared and raging members decide for themselves.</summary>
    public bool IsPlayerControlled(Being being)
    {
        if (!being.IsMember || DecidesItself(being)) return false;
        return being == Leader || (AllTakeOrders && !IsHelper(being));
    }

    static bool DecidesItself(Being being) => (being.Traits & (Traits.Scared | Traits.Raging)) != 0;

    internal void Lead(Being being)
    {
        Leader = being;
        run.AddEvent(new LeaderChanged(being.Id));
        run.LookAround();
    }

    /// <summary>Lets another member act in place of the one whose turn it is. This takes no time.</summary>
    internal void HandOverTurn(Being from, Being to)
    {
        (from.NextTurn, to.NextTurn) = (to.NextTurn, from.NextTurn);
        // Put the member first in the list. If several beings are due at the same time, the first in the list acts first.
        run.Floor.Beings.Remove(to);
        run.Floor.Beings.Insert(0, to);
    }

    internal void Pay(int sum) => Earn(-sum);

    internal void Earn(int sum)
    {
        int before = Money;
        Money = Math.Max(0, Money + sum);
        if (Money != before) run.AddEvent(new MoneyChanged(before, Money));
    }

    /// <summary>Sends an item home by capsule. Returns false if the party has no capsules left.</summary>
    internal bool SendHome(Being by, Item item)
    {
        if (haul.Count >= MaxCapsules) return false;
        haul.Add(item);
        run.AddEvent(new ItemSentHome(by.Id, item.Id, item.Type.Code));
        return true;
    }

    internal void Serialize(Snapshot snapshot)
    {
        // Save the party, or restore it if a saved run is loaded. In that case, the snapshot returns the saved values, not the given ones.
        foreach (var member in members) member.Serialize(snapshot);
        Leader = Find(snapshot.Number(Leader.Id)) ?? Leader;
        var savedHaul = snapshot.List(haul, item => Item.Serialize(snapshot, run.Tables, item));
        haul.Clear();
        haul.AddRange(savedHaul);
        Money = snapshot.Number(Money);
        AllTakeOrders = snapshot.Flag(AllTakeOrders);
        CalledUntil = snapshot.Number(CalledUntil);
    }

    /// <summary>Called when a member has fallen. If he was the leader, chooses a new one. If only helpers are left, the party is defeated.</summary>
    internal void HandleFall(Being fallen)
    {
        if (Living.All(IsHelper))
        {
            run.HandleDefeat();
            return;
        }
        if (fallen != Leader) return;
        run.Shop?.TakeBackGoods(run, fallen.At);
        // If no member can lead at the moment, any living one becomes the leader.
        Lead(members.Find(CanLead) ?? Living.First(member => !IsHelper(member)));
    }

    /// <summary>Puts a revived member back to its old position in the order of turns.</summary>
    internal void RestorePosition(Being being)
    {
        int livingMembersBefore = Living.TakeWhile(member => member != being).Count();
        run.Floor.Beings.Remove(being);
        run.Floor.Beings.Insert(livingMembersBefore, being);
    }
}
