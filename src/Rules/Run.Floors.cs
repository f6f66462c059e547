namespace Quorlane.Rules;

// This part of the run is about entering floors, and about what the party meets there.
public partial class Run
{
    /// <summary>How often to create the ground of a floor anew until it has a place for a shop.</summary>
    const int MaxPlans = 12;

    public bool IsLastFloor => FloorNumber >= Dungeon.Floors;
    /// <summary>Whether the party knows where all monsters are. Ends when it leaves the floor.</summary>
    public bool SensesMonsters { get; internal set; }

    /// <summary>Returns whether a living member sees a cell.</summary>
    public bool Sees(Cell cell)
    {
        foreach (var member in Party.Members)
            if (member.IsAlive && Floor.Sees(member.At, cell)) return true;
        return false;
    }

    public bool Sees(Being being) => being.Side == Side.Party || SensesMonsters || Sees(being.At);

    /// <summary>
    /// Returns a visible being on a cell if it does not belong to the party: a monster, a shopkeeper or a character who waits for rescue. Otherwise returns
    /// null.
    /// </summary>
    public Being? StrangerAt(Cell cell) => Floor.BeingAt(cell) is { Side: not Side.Party } being && Sees(being) ? being : null;

    public Being? FoeAt(Cell cell) => StrangerAt(cell) is { Side: Side.Monsters } foe ? foe : null;

    internal void Enter(int number)
    {
        FloorNumber = number;
        Stage = Tables.Stages.First(stage => stage.Dungeon == Dungeon && stage.Floors.Has(number));
        Shop?.Close(this);
        SensesMonsters = false;
        Clock.EnterFloor();
        // Use dice of their own, so that the floor depends only on the seed and the number of the floor, and not on what happened before.
        var chance = Dice.For(Setup.Seed, number);
        bool hasShop = chance.Chance(Stage.Shop);
        int tries = 0;
        do Floor = new(GroundMaker.Make(Dungeon.Terrain!, Tables.Parts, Stage.Columns, Stage.Lines, chance));
        while (hasShop && !Floor.Ground.HasPlaceForShop && ++tries < MaxPlans);
        AddEvent(new FloorEntered(number, Dungeon.Code, Dungeon.Terrain!.Code));
        new Furnisher(this, chance).Furnish(hasShop && Floor.Ground.HasPlaceForShop);
        foreach (var member in Party.Living)
        {
            member.NextTurn = Clock.Now + member.Pace;
            member.Goal = null;
        }
        LookAround();
        Chain.UseSkills(this, Occasion.Arrived);
        if (Floor.Beings.Find(being => being.Species.Boss) is not { } boss) return;
        AddEvent(new BossMet(boss.Id));
    }

    /// <summary>Returns events that describe everything on the floor, for a display that begins to show a running game.</summary>
    public IEnumerable<Event> Describe()
    {
        yield return new FloorEntered(FloorNumber, Dungeon.Code, Dungeon.Terrain!.Code);
        foreach (var being in Floor.Beings) yield return being.Appearance;
        foreach (var item in Floor.Items) yield return new ItemLay(item.Id, item.Type.Code, item.At, item.Count);
    }

    /// <summary>Marks everything as known that the member sees whom the player moves.</summary>
    /// <param name="guided">The member who looks around; null for the one whom the player moves now.</param>
    internal void LookAround(Being? guided = null) => Floor.Discover((guided ?? Guided).At);

    /// <summary>Shows a hidden trap to the party.</summary>
    internal void RevealTrap(Item trap)
    {
        if (trap.IsSeen) return;
        trap.IsSeen = true;
        AddEvent(new TrapFound(trap.Id, trap.Type.Code, trap.At));
    }

    internal void Warp(Being being, Cell to)
    {
        var from = being.At;
        Floor.Move(being, to);
        AddEvent(new Warped(being.Id, from, to));
        HandleArrival(being);
    }

    /// <summary>
    /// Called when a being has arrived on a cell, by a step or in another way. Only matters for the leader and members whom the player commands: they pick up
    /// items, set off traps and so on.
    /// </summary>
    /// <param name="treads">Whether the being steps over items and stairs without using them.</param>
    internal void HandleArrival(Being being, bool treads = false)
    {
        if (!Party.Commands(being) && being != Party.Leader) return;
        LookAround(being);
        Shop?.WatchParty(this);
        WakeHouse(being);
        if (FindsFallenParty(being.At)) End(Outcome.Success);
        if (Ending != null || Floor.ItemAt(being.At) is not { } item) return;
        if (item.Type.Kind == ItemKind.Trap) SpringTrap(item, being);
        else if (treads) return;
        else if (!item.Type.IsWayOut) PickUp(being, item);
        else if (being.Hindrance(Bans.Stairs) is { } hindrance) AddEvent(new Hindered(being.Id, hindrance.Code));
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
        AddEvent(new HouseWoke(house.Number));
        foreach (var monster in Floor.Beings)
            if (Floor.Ground.RoomAt(monster.At) == house) monster.EndStatus(Tables.Nap);
        Chain.UseSkills(this, Occasion.Surprised);
    }

    internal void AskToLeave(Being being, Item way) =>
        AskPlayer(new(way.Type.Kind == ItemKind.Portal ? Ask.Portal : Ask.Stairs, being.Id, new(Act.Leave), [Question.Yes], FloorNumber));

    internal void SpringTrap(Item trap, Being being, bool willingly = false)
    {
        // Members step over a trap that they know in most cases.
        if (trap.IsSeen && !willingly && Dice.Chance(60)) return;
        RevealTrap(trap);
        AddEvent(new TrapSprung(being.Id, trap.Type.Code, trap.At));
        Tally.Traps++;
        var deed = new Deed(this, trap.Type, being, being.Facing, item: trap);
        if (Dice.Chance(trap.Type.Breaks)) RemoveItem(trap);
        deed.Perform();
    }

    internal void PickUp(Being being, Item item)
    {
        if (item.Type.Kind == ItemKind.Money)
        {
            RemoveItem(item);
            int sum = item.Count * Setup.MoneyRate / 100;
            Party.Earn(sum);
            Tally.Money += sum;
            return;
        }
        if (item.Type.GoesHome ? !Party.SendHome(being, item) : !Bag.Add(item))
        {
            AddEvent(new BagWasFull(being.Id, item.Id, item.Type.Code));
            return;
        }
        RemoveItem(item);
        if (item is { WasHeld: false, IsGoods: false }) Tally.Items++;
        if (!item.Type.GoesHome) AddEvent(new ItemTaken(being.Id, item.Id, item.Type.Code, item.Count));
        if (item.IsGoods) Shop!.HandleGoodsTaken(this, being);
        Shop?.WatchParty(this);
    }
}
