namespace Quorlane.Rules;

// This part of the run creates monsters and items, and puts them on the floor.
public partial class Run
{
    /// <summary>With so many beings on a floor, no more monsters appear. A larger crowd would be no fun.</summary>
    const int MaxMonsters = 40;
    /// <summary>The distance in steps from a fallen boss within which the way out appears, if there is a good cell.</summary>
    const int FarFromBoss = 3;

    internal Item NewItem(ItemType type, int count = 1) => new(NewId(), type, count);

    /// <summary>Returns a new random item that fits this floor.</summary>
    /// <param name="deeper">How much to raise the lowest and the highest rarity of the item.</param>
    internal Item NewFind(int deeper = 0, Dice? dice = null)
    {
        dice ??= Dice;
        int depth = Stage.Depth + deeper;
        var type = Pick(dice, type => type.IsLoose && type.Depth <= depth && type.Depth >= deeper);
        var item = NewItem(type, type.Bunch.Roll(dice));
        if (!type.GoesHome && dice.Chance(8)) item.IsTainted = true;
        else if (!type.GoesHome && dice.Chance(5)) item.IsBlessed = true;
        return item;
    }

    /// <summary>Returns a random number of items for one bundle. Money increases with the depth of the floor.</summary>
    internal int RollBunch(ItemType type, Dice dice) => type.Bunch.Roll(dice) * (type.Kind == ItemKind.Money ? 2 + Stage.Depth : 2) / 2;

    internal Item PickTrap(Dice? dice = null) => NewItem(Pick(dice ?? Dice, type => type.Kind == ItemKind.Trap && type.Depth <= Stage.Depth));

    /// <summary>Returns a random type of item that fits. Common types are more likely.</summary>
    ItemType Pick(Dice dice, Func<ItemType, bool> fits) => dice.Pick(Tables.Items, type => fits(type) ? type.Found : 0) ?? Tables.Items.First(fits);

    internal Species? PickSpecies(Dice? dice = null) => (dice ?? Dice).Pick(Stage.Monsters, odds => odds.Weight)?.Species;

    internal void Place(Item item, Cell at)
    {
        Floor.Add(item, at);
        item.IsSeen = item.Type.Kind != ItemKind.Trap && Floor.IsKnown(at);
        AddEvent(new ItemLay(item.Id, item.Type.Code, at, item.Count));
    }

    internal void RemoveItem(Item item)
    {
        Floor.Remove(item);
        AddEvent(new ItemLeft(item.Id));
    }

    /// <summary>Returns whether an item may lie on a cell. Unpaid goods must stay in the shop, because members who step on them elsewhere would become thieves.</summary>
    internal bool MayLie(Item item, Cell at) => !item.IsGoods || Floor.Ground.RoomAt(at) == Shop?.Room;

    /// <summary>Drops an item on a free cell near a place. The item is lost in water, or if there is no free cell.</summary>
    internal void Drop(Item item, Cell near)
    {
        if (Floor.Ground[near] != Tile.Water && Floor.FindNear(near, cell => Floor.CanHoldItem(cell) && MayLie(item, cell), 3) is { } cell) Place(item, cell);
        else AddEvent(new ItemLost(item.Id, item.Type.Code));
    }

    /// <summary>The command to step over the item ahead without picking it up; null if that is not possible, for example because a being stands there.</summary>
    public Command? StepOverThing
    {
        get
        {
            var tread = new Command(Act.Tread, Facing: Actor.Facing);
            var ahead = Actor.At.Step(Actor.Facing);
            bool isThing = Floor.BeingAt(ahead) == null && Floor.ItemAt(ahead) is { IsSeen: true, Type.IsCarried: true };
            return isThing && Check(tread) == Refusal.None ? tread : null;
        }
    }

    internal Being? Spawn(Species species, int level, Cell at, Side side = Side.Monsters)
    {
        if (Floor.Beings.Count >= MaxMonsters) return null;
        var being = new Being(this, NewId(), species, side, Math.Max(1, level)) { NextTurn = Clock.Now + TurnClock.Round };
        Floor.Add(being, at);
        AddEvent(being.Appearance);
        return being;
    }

    internal void SummonNear(Cell center, Species? species, int level)
    {
        species ??= PickSpecies();
        if (species == null) return;
        if (Floor.FindNear(center, cell => Floor.Ground[cell] != Tile.Wall && Floor.Ground[cell] != Tile.Water && Floor.BeingAt(cell) == null
            && Floor.ItemAt(cell) is not { Type.IsSolid: true }, 4) is { } cell)
            Spawn(species, level > 0 ? level : Stage.Level.Roll(Dice), cell);
    }

    /// <summary>Called when a being outside the party has fallen. Gives experience to the party, and may drop an item.</summary>
    internal void RewardDefeat(Being fallen, Being? by)
    {
        if (fallen.Species.Boss) OpenWayOut(fallen);
        // A monster that blows itself up gives nothing. But it does not matter whether the party, a trap, poison or another monster has defeated it.
        if (by == fallen) return;
        Tally.CountDefeat(fallen);
        int experience = Math.Max(1, fallen.Species.Experience * (2 * fallen.Level + 5) / 7 * Setup.ExperienceRate / 100);
        foreach (var member in Party.Living.ToArray()) member.GainExperience(experience);
        if (by != null) Chain.UseSkills(this, by, Occasion.Defeated);
        // Drop nothing into water, where the item would sink before the party sees it.
        if (Floor.Ground[fallen.At] != Tile.Water && Dice.Chance(fallen.Species.DropRate) && Dice.Pick(fallen.Species.Drops, odds => odds.Weight) is { } drop)
            Drop(NewItem(drop.Item, RollBunch(drop.Item, Dice)), fallen.At);
    }

    /// <summary>Called when a boss has fallen. Creates the way out, which the boss has blocked.</summary>
    void OpenWayOut(Being boss)
    {
        Tally.Bosses++;
        if (Floor.Items.Exists(item => item.Type.IsWayOut && item.Type.Kind != ItemKind.Portal)) return;
        // Prefer a cell that members can walk around.
        var place = Floor.FindNear(boss.At, cell => Floor.CanHoldItem(cell) && Floor.IsOpenAround(cell), FarFromBoss) ?? Floor.FindNear(boss.At, Floor.CanHoldItem, Ground.MaxWidth);
        Place(NewItem(Tables.WayOut(this)), place!.Value);
    }

    /// <summary>Called when the party is defeated. Asks the player whether to call for rescue.</summary>
    internal void Defeat()
    {
        if (Setup.RescueFloor > 0) End(Outcome.Fail);
        // If no rescue is possible, ask without a choice. The question then only tells the player so.
        else AskPlayer(new(Ask.Rescue, Party.Leader.Id, new(Act.CallRescue), HasHelp ? [Question.Yes] : [], RescuesLeft));
    }

    /// <summary>Called when the player continues a run. Another party may have fallen or come home since the run was saved.</summary>
    /// <param name="stars">The highest number of stars that the player has reached in this dungeon.</param>
    public void UpdateRecords(bool isOtherWaiting, bool wasCleared, int stars)
    {
        Setup = Setup with { IsOtherWaiting = isOtherWaiting, WasCleared = wasCleared, StarsBefore = stars };
        if (Question?.Ask == Ask.Rescue) Defeat();
    }

    /// <summary>How often the party can still be rescued; -1 if there is no limit.</summary>
    public int RescuesLeft => Dungeon.Rescues < 0 ? -1 : Math.Max(0, Dungeon.Rescues - Tally.Rescues);
    /// <summary>Whether other players could rescue the party if it fell now. They rescue only one party of the player at a time.</summary>
    public bool HasHelp => RescuesLeft != 0 && !Setup.IsOtherWaiting;
}
