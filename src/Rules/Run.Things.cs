namespace Quorlane.Rules;

// Bringing monsters and things onto the floor.
public partial class Run
{
    /// <summary>Nobody is entertained by more of them.</summary>
    const int MaxMonsters = 40;
    /// <summary>Steps within which one finds what a guardian has kept.</summary>
    const int FarFromBoss = 3;

    internal Item NewItem(ItemType type, int count = 1) => new(NewId(), type, count);

    /// <summary>Something that is found on floors like this one.</summary>
    /// <param name="deeper">How much rarer than usual it may be.</param>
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

    /// <summary>How many of a kind lie there at once. Farther down there is more money.</summary>
    internal int RollBunch(ItemType type, Dice dice) => type.Bunch.Roll(dice) * (type.Kind == ItemKind.Money ? 2 + Stage.Depth : 2) / 2;

    internal Item PickTrap(Dice? dice = null) => NewItem(Pick(dice ?? Dice, type => type.Kind == ItemKind.Trap && type.Depth <= Stage.Depth));

    /// <summary>One of the things that fit, the common ones more often.</summary>
    ItemType Pick(Dice dice, Func<ItemType, bool> fits) => dice.Pick(Tables.Items, type => fits(type) ? type.Found : 0) ?? Tables.Items.First(fits);

    internal Species? PickSpecies(Dice? dice = null) => (dice ?? Dice).Pick(Stage.Monsters, odds => odds.Weight)?.Species;

    internal void Place(Item item, Cell at)
    {
        Floor.Add(item, at);
        item.IsSeen = item.Type.Kind != ItemKind.Trap && Floor.IsKnown(at);
        Tell(new ItemLay(item.Id, item.Type.Code, at, item.Count));
    }

    internal void TakeAway(Item item)
    {
        Floor.Remove(item);
        Tell(new ItemLeft(item.Id));
    }

    /// <summary>A shop's goods lie nowhere else, where whoever steps on them would be a thief.</summary>
    internal bool MayLie(Item item, Cell at) => !item.IsGoods || Floor.Ground.RoomAt(at) == Shop?.Room;

    /// <summary>Lets a thing fall where it finds room; in water and in crowds of things it is lost.</summary>
    internal void Drop(Item item, Cell near)
    {
        if (Floor.Ground[near] != Tile.Water && Floor.FindNear(near, cell => Floor.HasRoomFor(cell) && MayLie(item, cell), 3) is { } cell) Place(item, cell);
        else Tell(new ItemLost(item.Id, item.Type.Code));
    }

    /// <summary>The step onto the thing ahead that leaves it there. Nobody can do so where somebody stands on it.</summary>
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
        Tell(being.Appearance);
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

    /// <summary>What is left of a fallen monster: experience for the party and perhaps a thing.</summary>
    internal void Spoils(Being fallen, Being? by)
    {
        if (fallen.Species.Boss) OpenWayOut(fallen);
        // Traps, poison, and those who strike their own kind do the party's work too. Whoever blows itself up is nobody's prey.
        if (by == fallen) return;
        Tally.CountDefeat(fallen);
        int experience = Math.Max(1, fallen.Species.Experience * (2 * fallen.Level + 5) / 7 * Setup.ExperienceRate / 100);
        foreach (var member in Party.Living.ToArray()) member.Gain(experience);
        if (by != null) Chain.Follow(this, by, Occasion.Defeated);
        // What would sink before anybody has seen it is not missed.
        if (Floor.Ground[fallen.At] != Tile.Water && Dice.Chance(fallen.Species.DropRate) && Dice.Pick(fallen.Species.Drops, odds => odds.Weight) is { } drop)
            Drop(NewItem(drop.Item, RollBunch(drop.Item, Dice)), fallen.At);
    }

    /// <summary>The way on is shut as long as its guardian stands.</summary>
    void OpenWayOut(Being boss)
    {
        Tally.Bosses++;
        if (Floor.Items.Exists(item => item.Type.IsWayOut && item.Type.Kind != ItemKind.Portal)) return;
        // Nobody shall have to go over it, if there is such a place near.
        var place = Floor.FindNear(boss.At, cell => Floor.HasRoomFor(cell) && Floor.IsOpenAround(cell), FarFromBoss) ?? Floor.FindNear(boss.At, Floor.HasRoomFor, Ground.MaxWidth);
        Place(NewItem(Tables.WayOut(this)), place!.Value);
    }

    /// <summary>The whole party fell.</summary>
    internal void Defeat()
    {
        if (Setup.RescueFloor > 0) End(Outcome.Fail);
        // Without a choice it is only told that nobody will come.
        else Wonder(new(Ask.Rescue, Party.Leader.Id, new(Act.CallRescue), HasHelp ? [Question.Yes] : [], RescuesLeft));
    }

    /// <summary>While this party rested, another may have fallen, or come home from here.</summary>
    /// <param name="stars">The most that the player has got here.</param>
    public void Note(bool isOtherWaiting, bool wasCleared, int stars)
    {
        Setup = Setup with { IsOtherWaiting = isOtherWaiting, WasCleared = wasCleared, StarsBefore = stars };
        if (Question?.Ask == Ask.Rescue) Defeat();
    }

    /// <summary>How often somebody can still come to the party's rescue; -1 for as often as it likes.</summary>
    public int RescuesLeft => Dungeon.Rescues < 0 ? -1 : Math.Max(0, Dungeon.Rescues - Tally.Rescues);
    /// <summary>Others can come, should the party fall now. They see to one party at a time.</summary>
    public bool HasHelp => RescuesLeft != 0 && !Setup.IsOtherWaiting;
}
