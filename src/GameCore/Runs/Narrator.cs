using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>Writes the lines of the game's log.</summary>
public sealed class Narrator(Run run)
{
    /// <summary>The names of all beings that were on the floor, by ID. Includes the fallen.</summary>
    readonly Dictionary<int, string> names = run.Floor.Beings.Concat(run.Party.Members).DistinctBy(being => being.Id)
        .ToDictionary(being => being.Id, being => NameOf(run.Party, being));

    /// <summary>The names of items before they were identified, by type code. Events from before the identification are told with these names.</summary>
    readonly Dictionary<string, string> namesBefore = [];

    /// <summary>Returns each event with its log line; null for events that need none.</summary>
    public IEnumerable<(Event Event, string? Line)> Tell(IReadOnlyList<Event> events)
    {
        foreach (var known in events.OfType<Identified>()) namesBefore[known.Type] = run.Tables.Guises[known.Guise].Name;
        return events.Select(happened => (happened, Tell(happened)));
    }

    /// <summary>Returns the log line for an event; null for the many events that need none.</summary>
    public string? Tell(Event happened)
    {
        switch (happened)
        {
            case Appeared e:
                names[e.Who] = run.Party.Find(e.Who) is { } member ? NameOf(run.Party, member) : run.Tables.Species[e.Species].Name;
                return null;
            case FloorEntered e:
                return Words.Of(LOG_FLOOR, ("dungeon", run.Dungeon.Name), N(e.Number)) + (e.Number == run.Setup.FirstFloor ? "\n" + run.Dungeon.Info : "");
            case Acted e when run.Tables.Skills.Find(e.Power) is { Cost: > 0 } or { When: not Occasion.Chosen } or { Rate: < 100 }:
                return Words.Of(LOG_SKILL, Who(e.Who), ("skill", run.Tables.Skills[e.Power].Name));
            case Missed e: return Words.Of(LOG_MISSED, Who(e.Who), By(e.By));
            case Wounded e:
                return Words.Of(e.By == 0 ? LOG_WOUNDED : e.Critical ? LOG_WOUNDED_HARD : LOG_WOUNDED_BY, Who(e.Who), By(e.By), N(e.Amount), ("hp", e.Hp));
            case Healed { BitByBit: false } e: return Words.Of(LOG_HEALED, Who(e.Who), N(e.Amount));
            case BellyChanged { Before: > Being.Hunger, After: > 0 and <= Being.Hunger } e: return Words.Of(LOG_HUNGRY, Who(e.Who));
            case BellyChanged { After: 0 } e: return Words.Of(LOG_STARVING, Who(e.Who));
            case StatusBegan e when Status(e.Status).Begins is { Length: > 0 } begins: return Name(e.Who) + begins;
            case StatusEnded e when Status(e.Status).Ends is { Length: > 0 } ends: return Name(e.Who) + ends;
            case Hindered e: return Name(e.Who) + Status(e.Status).Hinders;
            case Resisted e: return Words.Of(LOG_RESISTED, Who(e.Who), ("status", Status(e.Status).Name));
            case Withstood e: return Words.Of(LOG_WITHSTOOD, Who(e.Who));
            case CountedDown e: return Words.Of(LOG_COUNTDOWN, Who(e.Who), N(e.Turns));
            case Fell e: return Words.Of(LOG_FELL, Who(e.Who));
            case Revived e: return Words.Of(LOG_REVIVED, Who(e.Who));
            case LevelChanged e: return Words.Of(LOG_LEVEL, Who(e.Who), N(e.After));
            case Called e: return Words.Of(e.IsFighting ? LOG_CALLED_FIGHTERS : LOG_CALLED, Who(e.Who));
            case LeaderChanged e: return Words.Of(LOG_LEADS, Who(e.Who));
            case Warped e: return Words.Of(LOG_WARPED, Who(e.Who));
            case Vanished e: return Words.Of(LOG_VANISHED, Who(e.Who));
            case Pushed e: return Words.Of(LOG_PUSHED, Who(e.Who));
            case ItemTaken e: return Words.Of(e.Count > 1 ? LOG_ITEMS_TAKEN : LOG_ITEM_TAKEN, Item(e.Type), N(e.Count));
            case ItemSentHome e: return Words.Of(LOG_ITEM_SENT_HOME, Item(e.Type));
            case MoneyChanged e: return Words.Of(e.After > e.Before ? LOG_MONEY_WON : LOG_MONEY_SPENT, N(Math.Abs(e.After - e.Before)));
            case BagWasFull e: return Words.Of(LOG_BAG_FULL, Item(e.Type));
            case ItemUsed e: return Words.Of(run.Tables.Items[e.Type].IsMeal ? LOG_ITEM_EATEN : LOG_ITEM_USED, Who(e.Who), Item(e.Type));
            case ItemThrown e: return Words.Of(LOG_ITEM_THROWN, Who(e.Who), Item(e.Type));
            case ItemLaidDown e: return Words.Of(LOG_ITEM_LAID_DOWN, Item(e.Type));
            case ItemLost e: return Words.Of(LOG_ITEM_LOST, Item(e.Type));
            case Identified e:
                namesBefore.Remove(e.Type);
                return Words.Of(LOG_ITEM_KNOWN, ("guise", run.Tables.Guises[e.Guise].Name), ("item", run.Tables.Items[e.Type].Name));
            case ItemStolen e: return Words.Of(LOG_ITEM_STOLEN, Who(e.Who), Item(e.Type));
            case ItemChanged e: return Words.Of(LOG_ITEM_CHANGED, Item(e.Type));
            case TrapSprung e: return Words.Of(LOG_TRAP, Who(e.Who), Item(e.Type));
            case TrapsLaid e: return Words.Of(LOG_TRAPS_LAID, N(e.Count));
            case TrapsCleared e: return Words.Of(e.Count > 0 ? LOG_TRAPS_CLEARED : LOG_TRAPS_NONE, N(e.Count));
            case Opened e:
                return Words.Of(IsTrapped(e.Type) ? LOG_OPENED_TRAP : run.Tables.Items[e.Type].Kind == ItemKind.Ore ? LOG_BROKEN : LOG_OPENED, Item(e.Type));
            case RoomLit: return Words.Of(LOG_ROOM_LIT);
            case ShopEntered e: return Words.Of(LOG_SHOP_ENTERED, Who(e.Keeper));
            case Owed e: return Words.Of(LOG_SHOP_OWED, N(e.Sum));
            case GoodsFell: return Words.Of(LOG_SHOP_DROPPED);
            case TheftNoticed e: return Words.Of(LOG_SHOP_ROBBED, Who(e.Keeper));
            case Sold e: return Words.Of(LOG_SHOP_SOLD, Item(e.Type), N(e.Price));
            case HouseWoke: return Words.Of(LOG_MONSTER_HOUSE);
            case BossMet e: return Words.Of(LOG_BOSS, Who(e.Who));
            case Seethed { Phase: BossRagePhase.Began } e: return Words.Of(LOG_SEETHES, Who(e.Who), N(e.Turns), ("gauge", e.Gauge));
            case Seethed { Phase: BossRagePhase.Burst } e: return Words.Of(LOG_BURSTS, Who(e.Who));
            case GroundShook e: return Words.Of(LOG_GROUND_SHAKES, N(e.Left));
            case Ended e: return Words.Of(LOG_ENDED, ("outcome", Words.Of(Wording(e.Outcome))));
            default: return null;
        }
    }

    /// <summary>Returns the name of a being. If the helper has the same name as another member, marks him as the helper.</summary>
    static string NameOf(Party party, Being being) =>
        party.IsHelper(being) && party.Members.Any(other => other != being && other.Species.Name == being.Species.Name)
            ? Words.Of(LOG_HELPER, ("who", being.Species.Name)) : being.Species.Name;

    string Name(int being) => names.GetValueOrDefault(being, "？");
    Status Status(string code) => run.Tables.Statuses[code];
    bool IsTrapped(string type) => run.Tables.Items[type].Effects.Any(effect => effect is Harm);

    // These methods return the values for the placeholders in the texts.
    KorvoXStringTag Who(int being) => ("who", Name(being));
    KorvoXStringTag By(int being) => ("by", Name(being));
    KorvoXStringTag Item(string type) => ("item", namesBefore.GetValueOrDefault(type) ?? run.Guises.NameOf(run.Tables.Items[type]));
    static KorvoXStringTag N(int number) => ("n", number);

    static MESSAGE_MD_DUNGEON Wording(Outcome outcome) => outcome switch
    {
        Outcome.Clear => OUTCOME__CLEAR,
        Outcome.Escape => OUTCOME__ESCAPE,
        Outcome.Portal => OUTCOME__PORTAL,
        Outcome.Suspend => OUTCOME__SUSPEND,
        Outcome.Request => OUTCOME__REQUEST,
        Outcome.Success => OUTCOME__SUCCESS,
        Outcome.Fail => OUTCOME__FAIL,
        Outcome.GiveUp => OUTCOME__GIVE_UP,
        _ => OUTCOME__DEAD,
    };
}
