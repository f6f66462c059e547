namespace Quorlane.Rules;

// This part of the run creates monsters and items, and puts them on the floor.
public partial class Run
{
    /// <summary>The highest number of beings on a floor. No more appear then, because a larger crowd would be no fun.</summary>
    const int MaxBeings = 40;
    /// <summary>The way out appears at most this many steps from a fallen boss, if one of these cells has free space around it.</summary>
    const int StepsFromBoss = 3;
    /// <summary>The chance in percent that a found item is tainted.</summary>
    const int TaintRate = 8;
    /// <summary>The chance in percent that a found item is blessed, if it is not tainted.</summary>
    const int BlessRate = 5;

    internal Item NewItem(ItemType type, int count = 1) => new(NewId(), type, count);

    /// <summary>Returns a new random item whose rarity fits this floor.</summary>
    /// <param name="extraRarity">How much to raise the lowest and the highest rarity of the item.</param>
    internal Item NewRandomItem(int extraRarity = 0, Dice? dice = null)
    {
        dice ??= Dice;
        int minRarity = extraRarity;
        // The tables call the rarity of items their "depth", because rarer items lie on deeper floors.
        int maxRarity = Stage.Depth + extraRarity;
        // Loose things are those that members can pick up, unlike traps or doors.
        var type = PickItemType(dice, type => type.CanBePickedUp && type.Depth <= maxRarity && type.Depth >= minRarity);
        int count = type.Bunch.Roll(dice);
        var item = NewItem(type, count);
        // Equipment and materials are sent home at once. Only items that stay in the bag can be tainted or blessed.
        if (type.GoesHome) return item;
        if (dice.Chance(TaintRate)) item.IsTainted = true;
        else if (dice.Chance(BlessRate)) item.IsBlessed = true;
        return item;
    }

    /// <summary>Returns how many pieces of an item lie together, by chance. For money, this is the amount.</summary>
    internal int RollAmount(ItemType type, Dice dice)
    {
        int count = type.Bunch.Roll(dice);
        return type.Kind == ItemKind.Money ? count * (2 + Stage.Depth) / 2 : count;
    }

    internal Item PickTrap(Dice? dice = null) => NewItem(PickItemType(dice ?? Dice, type => type.Kind == ItemKind.Trap && type.Depth <= Stage.Depth));

    /// <summary>Returns a random type of item that fits. Common types are more likely.</summary>
    ItemType PickItemType(Dice dice, Func<ItemType, bool> fits)
    {
        var picked = dice.Pick(Tables.Items, type => fits(type) ? type.Found : 0);
        return picked ?? Tables.Items.First(fits);
    }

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

    /// <summary>Returns whether an item may lie on a cell. Unpaid goods must stay in the shop: outside, picking them up would be a theft.</summary>
    internal bool MayLie(Item item, Cell at) => !item.IsGoods || Floor.Ground.RoomAt(at) == Shop?.Room;

    /// <summary>Drops an item on a free cell near a place. The item is lost in water, or if there is no free cell.</summary>
    internal void Drop(Item item, Cell near)
    {
        const int maxSteps = 3;
        bool sinks = Floor.Ground[near] == Tile.Water;
        var place = sinks ? null : Floor.FindNear(near, cell => Floor.CanHoldItem(cell) && MayLie(item, cell), maxSteps);
        if (place is { } freeCell) Place(item, freeCell);
        else AddEvent(new ItemLost(item.Id, item.Type.Code));
    }

    /// <summary>The command to step onto the item ahead without picking it up; null if that is not possible.</summary>
    public Command? StepOverThing
    {
        get
        {
            var tread = new Command(Act.Tread, Facing: Actor.Facing);
            var ahead = Actor.At.Step(Actor.Facing);
            bool isItemAhead = Floor.BeingAt(ahead) == null && Floor.ItemAt(ahead) is { IsSeen: true, Type.IsCarried: true };
            return isItemAhead && Check(tread) == Refusal.None ? tread : null;
        }
    }

    /// <summary>Creates a being on a cell. Returns null if the floor already has the highest number of beings.</summary>
    internal Being? Spawn(Species species, int level, Cell at, Side side = Side.Monsters)
    {
        if (Floor.Beings.Count >= MaxBeings) return null;
        var being = new Being(this, NewId(), species, side, Math.Max(1, level)) { NextTurn = Clock.Now + TurnClock.Round };
        Floor.Add(being, at);
        AddEvent(being.Appearance);
        return being;
    }

    /// <summary>Makes a monster appear near a cell, if there is a free cell.</summary>
    /// <param name="species">The species of the monster; null for a random one that lives on the floor.</param>
    /// <param name="level">The level of the monster; 0 for the usual level of the floor.</param>
    internal void SummonNear(Cell center, Species? species, int level)
    {
        const int maxSteps = 4;
        species ??= PickSpecies();
        if (species == null || Floor.FindNear(center, IsFree, maxSteps) is not { } cell) return;
        // 0 stands for the usual level of the floor.
        if (level <= 0) level = Stage.Level.Roll(Dice);
        Spawn(species, level, cell);

        bool IsFree(Cell cell)
        {
            bool isGround = Floor.Ground[cell] is not (Tile.Wall or Tile.Water) && Floor.ItemAt(cell) is not { Type.IsSolid: true };
            return isGround && Floor.BeingAt(cell) == null;
        }
    }

    /// <summary>Called when a being outside the party has fallen. Gives experience to the party, and may drop an item.</summary>
    internal void RewardDefeat(Being fallen, Being? by)
    {
        if (fallen.Species.Boss)
        {
            Tally.BossesDefeated++;
            CreateWayOut(fallen);
        }
        // Give no reward for a monster that has blown itself up. Defeats with any other cause count.
        if (by == fallen) return;
        Tally.CountDefeat(fallen);
        int experience = ExperienceFor(fallen);
        foreach (var member in Party.Living.ToArray()) member.GainExperience(experience);
        if (by != null) Chain.UseSkills(this, by, Occasion.Defeated);
        DropLootOf(fallen);
    }

    /// <summary>Returns the experience that each member gets for a defeated monster. It grows with the monster's level.</summary>
    int ExperienceFor(Being monster)
    {
        int experience = monster.Species.Experience * (2 * monster.Level + 5) / 7;
        return Math.Max(1, experience * Setup.ExperienceRate / 100);
    }

    /// <summary>Drops an item of a fallen monster, by chance.</summary>
    void DropLootOf(Being monster)
    {
        // Drop nothing into water, where the item would sink before the party sees it.
        bool wouldSink = Floor.Ground[monster.At] == Tile.Water;
        if (wouldSink || !Dice.Chance(monster.Species.DropRate)) return;
        if (Dice.Pick(monster.Species.Drops, odds => odds.Weight) is not { } drop) return;
        Drop(NewItem(drop.Item, RollAmount(drop.Item, Dice)), monster.At);
    }

    /// <summary>Called when a boss has fallen. Creates the way out, unless the fall of an earlier boss has already created it.</summary>
    void CreateWayOut(Being boss)
    {
        // Portals do not count: they lead out of the dungeon before the party has cleared it.
        bool hasWayOut = Floor.Items.Exists(item => item.Type.IsWayOut && item.Type.Kind != ItemKind.Portal);
        if (hasWayOut) return;
        // Prefer a cell that members can walk around.
        var openCell = Floor.FindNear(boss.At, cell => Floor.CanHoldItem(cell) && Floor.IsOpenAround(cell), StepsFromBoss);
        var place = openCell ?? Floor.FindNear(boss.At, Floor.CanHoldItem, Ground.MaxWidth)!.Value;
        Place(NewItem(Tables.WayOut(this)), place);
    }

    /// <summary>Called when the party is defeated. Asks the player whether to call for rescue, unless the party is a rescuer itself.</summary>
    internal void HandleDefeat()
    {
        bool isRescuer = Setup.RescueFloor > 0;
        if (isRescuer)
        {
            End(Outcome.Fail);
            return;
        }
        // The answer "no" is always possible. Without "yes", the question just tells the player that no rescue can come.
        int[] choices = CanBeRescued ? [Question.Yes] : [];
        AskPlayer(new(Ask.Rescue, Party.Leader.Id, new(Act.CallRescue), choices, RescuesLeft));
    }

    /// <summary>Updates what a saved run knows about the player. Called when he continues it, because he may have finished other runs since.</summary>
    /// <param name="isOtherWaiting">Whether another party of the player waits for rescue.</param>
    /// <param name="wasCleared">Whether the player has ever cleared this dungeon.</param>
    /// <param name="stars">The highest number of stars that the player has reached in this dungeon.</param>
    public void UpdateRecords(bool isOtherWaiting, bool wasCleared, int stars)
    {
        Setup = Setup with { IsOtherWaiting = isOtherWaiting, WasCleared = wasCleared, StarsBefore = stars };
        if (Question?.Ask == Ask.Rescue) HandleDefeat();
    }

    /// <summary>How often the party can still be rescued; -1 if there is no limit.</summary>
    public int RescuesLeft => Dungeon.Rescues < 0 ? -1 : Math.Max(0, Dungeon.Rescues - Tally.Rescues);
    /// <summary>Whether other players could rescue the party if it fell now. They rescue only one party of the player at a time.</summary>
    public bool CanBeRescued => RescuesLeft != 0 && !Setup.IsOtherWaiting;
}
