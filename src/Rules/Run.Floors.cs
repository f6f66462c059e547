namespace Quorlane.Rules;

// This part of the run is about entering floors, and about what the party meets there.
public partial class Run
{
    /// <summary>The number of attempts to create a floor that has a place for a shop. If all fail, the floor gets no shop.</summary>
    const int MaxAttempts = 12;
    /// <summary>The chance in percent that a known trap does not go off when a member steps on it.</summary>
    const int AvoidTrapRate = 60;

    public bool IsLastFloor => FloorNumber >= Dungeon.Floors;
    /// <summary>Whether the party knows where all monsters are, until it leaves the floor.</summary>
    public bool SensesMonsters { get; internal set; }

    /// <summary>Returns whether a living member sees a cell.</summary>
    public bool Sees(Cell cell)
    {
        foreach (var member in Party.Members)
            if (member.IsAlive && Floor.Sees(member.At, cell)) return true;
        return false;
    }

    public bool Sees(Being being) => being.Side == Side.Party || SensesMonsters || Sees(being.At);

    /// <summary>Returns the visible being on a cell, such as a monster; null if there is none or it belongs to the party.</summary>
    public Being? VisibleNonMemberAt(Cell cell) => Floor.BeingAt(cell) is { Side: not Side.Party } being && Sees(being) ? being : null;

    public Being? FoeAt(Cell cell) => VisibleNonMemberAt(cell) is { Side: Side.Monsters } foe ? foe : null;

    /// <summary>Creates a floor of the dungeon, and leads the party there.</summary>
    internal void EnterFloor(int number)
    {
        FloorNumber = number;
        Stage = Tables.Stages.First(stage => stage.Dungeon == Dungeon && stage.Floors.Has(number));
        Shop?.Close(this);
        SensesMonsters = false;
        Clock.EnterFloor();
        // Each floor has its own dice, so that it does not depend on what happened before.
        var floorDice = Dice.For(Setup.Seed, purpose: number);
        bool hasShop = BuildFloor(floorDice);
        AddEvent(new FloorEntered(number, Dungeon.Code, Dungeon.Terrain!.Code));
        new Furnisher(this, floorDice).Furnish(hasShop);
        foreach (var member in Party.Living) PrepareForFloor(member);
        LookAround();
        Chain.UseSkillsOfParty(this, Occasion.Arrived);
        if (Floor.Beings.Find(being => being.Species.Boss) is { } boss) AddEvent(new BossMet(boss.Id));
    }

    void PrepareForFloor(Being member)
    {
        member.NextTurn = Clock.Now + member.Pace;
        member.Goal = null;
    }

    /// <summary>Creates an empty floor. Returns whether it will have a shop.</summary>
    bool BuildFloor(Dice dice)
    {
        bool shouldHaveShop = dice.Chance(Stage.Shop);
        for (int attempt = 0; attempt < MaxAttempts; attempt++)
        {
            Floor = new(GroundMaker.Make(Dungeon.Terrain!, Tables.Parts, Stage.Columns, Stage.Lines, dice));
            if (!shouldHaveShop || Floor.Ground.HasPlaceForShop) break;
        }
        return shouldHaveShop && Floor.Ground.HasPlaceForShop;
    }

    /// <summary>Returns events that describe everything on the floor, for a display that begins to show a running game.</summary>
    public IEnumerable<Event> Describe()
    {
        yield return new FloorEntered(FloorNumber, Dungeon.Code, Dungeon.Terrain!.Code);
        foreach (var being in Floor.Beings) yield return being.Appearance;
        foreach (var item in Floor.Items) yield return new ItemLay(item.Id, item.Type.Code, item.At, item.Count);
    }

    /// <summary>Marks everything in a member's sight as known to the party.</summary>
    /// <param name="guided">The member who looks around; null for the one that the player moves at the moment.</param>
    internal void LookAround(Being? guided = null) => Floor.Discover((guided ?? Guided).At);

    /// <summary>Shows a hidden trap to the party.</summary>
    internal void RevealTrap(Item trap)
    {
        if (trap.IsSeen) return;
        trap.IsSeen = true;
        AddEvent(new TrapFound(trap.Id, trap.Type.Code, trap.At));
    }

    /// <summary>Moves a being directly to another cell, without steps in between.</summary>
    internal void Warp(Being being, Cell to)
    {
        var from = being.At;
        Floor.Move(being, to);
        AddEvent(new Warped(being.Id, from, to));
        HandleArrival(being);
    }

    /// <summary>Called when a being has arrived on a cell. Only the leader and controlled members use what lies there.</summary>
    /// <param name="ignoresItems">Whether the being steps onto items and stairs without using them. Traps still go off.</param>
    internal void HandleArrival(Being being, bool ignoresItems = false)
    {
        // Only the leader and members under the player's control discover the floor and use what lies on it.
        if (!Party.IsPlayerControlled(being) && being != Party.Leader) return;
        LookAround(being);
        Shop?.WatchParty(this);
        WakeMonsterHouse(being);
        // End the run if the party came to rescue another party, and has now found it.
        if (IsBesideFallenParty(being.At)) End(Outcome.Success);
        if (Ending == null && Floor.ItemAt(being.At) is { } item) HandleItemBelow(being, item, ignoresItems);
    }

    void HandleItemBelow(Being being, Item item, bool ignoresItems)
    {
        if (item.Type.Kind == ItemKind.Trap)
        {
            SpringTrap(item, being);
            return;
        }
        if (ignoresItems) return;
        if (!item.Type.IsWayOut) PickUp(being, item);
        else if (being.Hindrance(Bans.Stairs) is { } hindrance) AddEvent(new Hindered(being.Id, hindrance.Code));
        else AskToLeave(being, item);
    }

    /// <summary>Returns whether the party that waits for rescue stands beside a cell.</summary>
    bool IsBesideFallenParty(Cell cell)
    {
        foreach (var other in Floor.Beings)
            if (other.Species == Tables.FallenParty && other.At.StepsTo(cell) == 1) return true;
        return false;
    }

    /// <summary>Wakes all monsters in <see cref="Floor.MonsterHouse"/>, if the member has entered this room.</summary>
    void WakeMonsterHouse(Being member)
    {
        if (Floor.MonsterHouse is not { } house || Floor.Ground.RoomAt(member.At) != house) return;
        Floor.MonsterHouse = null;
        AddEvent(new HouseWoke(house.Number));
        foreach (var monster in Floor.Beings)
            if (Floor.Ground.RoomAt(monster.At) == house) monster.EndStatus(Tables.Nap);
        // Some skills of party members work automatically when the monsters of such a room wake up.
        Chain.UseSkillsOfParty(this, Occasion.Surprised);
    }

    internal void AskToLeave(Being being, Item wayOut)
    {
        var ask = wayOut.Type.Kind == ItemKind.Portal ? Ask.Portal : Ask.Stairs;
        AskPlayer(new(ask, being.Id, new(Act.Leave), [Question.Yes], FloorNumber));
    }

    /// <summary>Sets off the trap on the cell of a being. A trap that the party already knows often does not go off.</summary>
    /// <param name="willingly">Whether the player has chosen to set off the trap. It then always goes off.</param>
    internal void SpringTrap(Item trap, Being being, bool willingly = false)
    {
        bool canAvoid = trap.IsSeen && !willingly;
        if (canAvoid && Dice.Chance(AvoidTrapRate)) return;
        RevealTrap(trap);
        AddEvent(new TrapSprung(being.Id, trap.Type.Code, trap.At));
        Tally.TrapsSprung++;
        var deed = new Deed(this, trap.Type, being, being.Facing, item: trap);
        if (Dice.Chance(trap.Type.Breaks)) RemoveItem(trap);
        deed.Perform();
    }

    /// <summary>Picks up an item. Money goes to the party's money, equipment and materials go home, and all other items go into the bag.</summary>
    internal void PickUp(Being being, Item item)
    {
        if (item.Type.Kind == ItemKind.Money)
        {
            PickUpMoney(item);
            return;
        }
        bool isTaken = item.Type.GoesHome ? Party.SendHome(being, item) : Bag.Add(item);
        if (!isTaken)
        {
            AddEvent(new BagWasFull(being.Id, item.Id, item.Type.Code));
            return;
        }
        HandleTaken(being, item);
    }

    void HandleTaken(Being being, Item item)
    {
        RemoveItem(item);
        // Goods belong to a shop, so they are no finds.
        bool isNewFind = !item.WasHeld && !item.IsGoods;
        if (isNewFind) Tally.ItemsFound++;
        // An item that was sent home at once already has its own event, ItemSentHome.
        if (!item.Type.GoesHome) AddEvent(new ItemTaken(being.Id, item.Id, item.Type.Code, item.Count));
        if (item.IsGoods) Shop!.HandleGoodsTaken(this, being);
        Shop?.WatchParty(this);
    }

    void PickUpMoney(Item money)
    {
        RemoveItem(money);
        int sum = money.Count * Setup.MoneyRate / 100;
        Party.Earn(sum);
        Tally.MoneyFound += sum;
    }
}
