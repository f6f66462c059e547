namespace Quorlane.Rules;

// Arriving at floors, and what the party meets there.
public partial class Run
{
    /// <summary>Grounds that are drawn until one has a place for a shop.</summary>
    const int MaxPlans = 12;

    public bool IsLastFloor => FloorNumber >= Dungeon.Floors;
    /// <summary>The party knows where all monsters are, until it leaves the floor.</summary>
    public bool SensesMonsters { get; internal set; }

    /// <summary>Whether anybody of the party sees a cell.</summary>
    public bool Sees(Cell cell)
    {
        foreach (var member in Party.Members)
            if (member.IsAlive && Floor.Sees(member.At, cell)) return true;
        return false;
    }

    public bool Sees(Being being) => being.Side == Side.Party || SensesMonsters || Sees(being.At);

    /// <summary>Somebody of another side whom the party sees there: a foe, a shopkeeper, or who waits for rescue.</summary>
    public Being? StrangerAt(Cell cell) => Floor.BeingAt(cell) is { Side: not Side.Party } being && Sees(being) ? being : null;

    public Being? FoeAt(Cell cell) => StrangerAt(cell) is { Side: Side.Monsters } foe ? foe : null;

    internal void Enter(int number)
    {
        FloorNumber = number;
        Stage = Tables.Stages.First(stage => stage.Dungeon == Dungeon && stage.Floors.Has(number));
        Shop?.Close(this);
        SensesMonsters = false;
        Clock.EnterFloor();
        // The floor depends on nothing that happened before, so whoever comes again by a portal finds the same one.
        var chance = Dice.For(Setup.Seed, number);
        bool hasShop = chance.Chance(Stage.Shop);
        int tries = 0;
        do Floor = new(GroundMaker.Make(Dungeon.Terrain!, Tables.Parts, Stage.Columns, Stage.Lines, chance));
        while (hasShop && !Floor.Ground.HasPlaceForShop && ++tries < MaxPlans);
        Tell(new FloorEntered(number, Dungeon.Code, Dungeon.Terrain!.Code));
        new Furnisher(this, chance).Furnish(hasShop && Floor.Ground.HasPlaceForShop);
        foreach (var member in Party.Living)
        {
            member.NextTurn = Clock.Now + member.Pace;
            member.Goal = null;
        }
        LookAround();
        Chain.Follow(this, Occasion.Arrived);
        if (Floor.Beings.Find(being => being.Species.Boss) is not { } boss) return;
        Tell(new BossMet(boss.Id));
    }

    /// <summary>Tells all that is on the floor, for whoever begins to watch now.</summary>
    public IEnumerable<Event> Describe()
    {
        yield return new FloorEntered(FloorNumber, Dungeon.Code, Dungeon.Terrain!.Code);
        foreach (var being in Floor.Beings) yield return being.Appearance;
        foreach (var item in Floor.Items) yield return new ItemLay(item.Id, item.Type.Code, item.At, item.Count);
    }

    /// <summary>Whom the player guides looks around, remembers, and notices what lies there.</summary>
    internal void LookAround(Being? guided = null) => Floor.Discover((guided ?? Guided).At);

    /// <summary>A hidden trap comes to light.</summary>
    internal void Notice(Item trap)
    {
        if (trap.IsSeen) return;
        trap.IsSeen = true;
        Tell(new TrapFound(trap.Id, trap.Type.Code, trap.At));
    }

    internal void Warp(Being being, Cell to)
    {
        var from = being.At;
        Floor.Move(being, to);
        Tell(new Warped(being.Id, from, to));
        Land(being);
    }

    /// <summary>Somebody arrives at a cell, however it came there.</summary>
    internal void Land(Being being, bool treads = false)
    {
        if (!Party.Commands(being) && being != Party.Leader) return;
        LookAround(being);
        Shop?.Follow(this);
        WakeHouse(being);
        if (FindsFallenParty(being.At)) End(Outcome.Success);
        if (Ending != null || Floor.ItemAt(being.At) is not { } item) return;
        if (item.Type.Kind == ItemKind.Trap) Spring(item, being);
        else if (treads) return;
        else if (!item.Type.IsWayOut) PickUp(being, item);
        else if (being.Hindrance(Bans.Stairs) is { } hindrance) Tell(new Hindered(being.Id, hindrance.Code));
        else AskToLeave(being, item);
    }

    bool FindsFallenParty(Cell at)
    {
        foreach (var other in Floor.Beings)
            if (other.Species == Tables.FallenParty && other.At.StepsTo(at) == 1) return true;
        return false;
    }

    void WakeHouse(Being being)
    {
        if (Floor.House is not { } house || Floor.Ground.RoomAt(being.At) != house) return;
        Floor.House = null;
        Tell(new HouseWoke(house.Number));
        foreach (var monster in Floor.Beings)
            if (Floor.Ground.RoomAt(monster.At) == house) monster.Lose(Tables.Nap);
        Chain.Follow(this, Occasion.Surprised);
    }

    internal void AskToLeave(Being being, Item way) =>
        Wonder(new(way.Type.Kind == ItemKind.Portal ? Ask.Portal : Ask.Stairs, being.Id, new(Act.Leave), [Question.Yes], FloorNumber));

    internal void Spring(Item trap, Being being, bool willingly = false)
    {
        // Who knows of a trap steps over it more often than not.
        if (trap.IsSeen && !willingly && Dice.Chance(60)) return;
        Notice(trap);
        Tell(new TrapSprung(being.Id, trap.Type.Code, trap.At));
        Tally.Traps++;
        var deed = new Deed(this, trap.Type, being, being.Facing, item: trap);
        if (Dice.Chance(trap.Type.Breaks)) TakeAway(trap);
        deed.Perform();
    }

    internal void PickUp(Being being, Item item)
    {
        if (item.Type.Kind == ItemKind.Money)
        {
            TakeAway(item);
            int sum = item.Count * Setup.MoneyRate / 100;
            Party.Earn(sum);
            Tally.Money += sum;
            return;
        }
        if (item.Type.GoesHome ? !Party.SendHome(being, item) : !Bag.Add(item))
        {
            Tell(new BagWasFull(being.Id, item.Id, item.Type.Code));
            return;
        }
        TakeAway(item);
        if (item is { WasHeld: false, IsGoods: false }) Tally.Items++;
        if (!item.Type.GoesHome) Tell(new ItemTaken(being.Id, item.Id, item.Type.Code, item.Count));
        if (item.IsGoods) Shop!.Serve(this, being);
        Shop?.Follow(this);
    }
}
