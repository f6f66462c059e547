namespace Quorlane.Rules;

/// <summary>Places the party, the stairs, monsters and items on a new floor, as the table of floors describes it.</summary>
sealed class Furnisher(Run run, Dice dice)
{
    readonly Floor floor = run.Floor;
    readonly Stage stage = run.Stage;
    readonly GameTables tables = run.Tables;
    /// <summary>The rooms that have no special use yet.</summary>
    List<Room> free = [.. run.Floor.Ground.Rooms];

    public void Furnish(bool hasShop)
    {
        dice.Shuffle(free);
        // Choose the room for the shop first, because there are few dead ends.
        var market = hasShop ? TakeDeadEnd() : null;
        var start = Take();
        var entry = FreeCell(start);
        foreach (var member in run.Party.Living)
        {
            var cell = floor.FindNear(entry, near => floor.CanStand(member, near) && floor.BeingAt(near) == null)!.Value;
            floor.Add(member, cell);
            run.AddEvent(member.Appearance);
        }
        // Sort the rooms by their distance from the party, so that the stairs come into the farthest one.
        free = [.. free.OrderBy(room => room.Corner.StepsTo(start.Corner))];
        var end = free.Count > 0 ? Take() : start;
        if (stage.Boss != null && run.IsLastFloor) run.Spawn(stage.Boss, stage.Level.High, FreeCell(end));
        else run.Place(run.NewItem(tables.WayOut(run)), CellBeside(end));
        if (run.Setup.RescueFloor == run.FloorNumber)
        {
            var camp = AnyRoom();
            free.Remove(camp);
            run.Spawn(tables.FallenParty, 1, FreeCell(camp), Side.Bystanders);
        }
        dice.Shuffle(free);

        if (market is { } shop) run.Shop = Shop.Open(run, shop, dice);
        if (dice.Chance(stage.Vault) && TakeDeadEnd() is { } vault) FillVault(vault);
        if (dice.Chance(stage.House) && free.Count > 0) FillHouse(Take());
        foreach (var room in free) room.IsDark = dice.Chance(stage.Dark);
        foreach (var room in free.Where(room => room.IsDark))
            if (OpenCell(room) is { } cell) run.Place(run.NewItem(tables.Gloom), cell);

        if (dice.Chance(stage.Portal)) run.Place(run.NewItem(tables.Portal), CellBeside(AnyRoom()));
        Repeat(stage.Items, () => run.Place(run.NewFind(0, dice), FreeCell(AnyRoom())));
        Repeat(stage.Money, () => run.Place(run.NewItem(tables.Money, run.RollBunch(tables.Money, dice)), FreeCell(AnyRoom())));
        Repeat(stage.Traps, () => run.Place(run.PickTrap(dice), FreeCell(AnyRoom())));
        Repeat(stage.Chests, () => PlaceSolid(tables.Chests));
        Repeat(stage.Ores, () => PlaceSolid(tables.Ores));
        int monsters = stage.Count.Roll(dice);
        if (run.FloorNumber == 1) monsters -= Welcome(start);
        while (monsters > 0) monsters -= AddPack(dice.Pick(free.Count > 0 ? free : [end]), Math.Min(monsters, dice.Between(1, 3)));
    }

    /// <summary>Places an item and a monster near the start, because a dungeon should begin with something to do. Returns the number of monsters.</summary>
    int Welcome(Room start)
    {
        run.Place(run.NewFind(0, dice), FreeCell(start));
        return free.MinBy(room => room.Corner.StepsTo(start.Corner)) is { } next ? AddPack(next, 1) : 0;
    }

    void Repeat(Spread count, Action place)
    {
        for (int i = count.Roll(dice); i > 0; i--) place();
    }

    /// <summary>Takes the last room off the list of free rooms. After sorting, this is the farthest one.</summary>
    Room Take()
    {
        var room = free[^1];
        free.RemoveAt(free.Count - 1);
        return room;
    }

    Room? TakeDeadEnd()
    {
        var room = free.Find(floor.Ground.IsDeadEnd);
        if (room != null) free.Remove(room);
        return room;
    }

    Room AnyRoom() => dice.Pick(free.Count > 0 ? free : floor.Ground.Rooms);

    void FillVault(Room room)
    {
        run.Place(run.NewItem(tables.Door), room.Thresholds[0]);
        if (tables.DoorValve is { } valve && OpenCell(AnyRoom()) is { } place) run.Place(run.NewItem(valve), place);
        for (int i = 0; i < 3; i++)
            if (OpenCell(room) is { } cell) run.Place(run.NewItem(dice.Pick(tables.Chests)), cell);
    }

    void FillHouse(Room room)
    {
        floor.House = room;
        for (int i = dice.Between(5, 7); i > 0; i--) AddMonster(room, true);
        for (int i = dice.Between(3, 5); i > 0; i--) run.Place(run.NewFind(1, dice), FreeCell(room));
        run.Place(run.PickTrap(dice), FreeCell(room));
    }

    /// <summary>Adds a group of monsters to a room. Either all of them sleep, or none. Returns their number.</summary>
    int AddPack(Room room, int count)
    {
        bool naps = dice.Chance(40);
        for (int i = 0; i < count; i++) AddMonster(room, naps);
        return count;
    }

    void AddMonster(Room room, bool naps)
    {
        if (run.PickSpecies(dice) is { } species && run.Spawn(species, stage.Level.Roll(dice), FreeCell(room)) is { } monster && naps) monster.FallAsleep();
    }

    void PlaceSolid(IReadOnlyList<ItemType> types)
    {
        if (OpenCell(AnyRoom()) is { } cell && dice.Pick(types, type => type.Found) is { } type)
            run.Place(run.NewItem(type, type.Bunch.Roll(dice)), cell);
    }

    /// <summary>Returns a random free cell of a room. If the room is full, returns the nearest free cell outside.</summary>
    Cell FreeCell(Room room)
    {
        var cells = Cells(room).Where(cell => floor.CanHoldItem(cell) && floor.BeingAt(cell) == null).ToList();
        return cells.Count > 0 ? dice.Pick(cells)
            : floor.FindNear(room.Corner, cell => floor.CanHoldItem(cell) && floor.BeingAt(cell) == null, Ground.MaxWidth)!.Value;
    }

    /// <summary>Returns a random free cell where an obstacle blocks no way; null if there is none.</summary>
    Cell? OpenCell(Room room)
    {
        var cells = Cells(room).Where(cell => floor.CanHoldItem(cell) && floor.BeingAt(cell) == null && floor.IsOpenAround(cell)).ToList();
        return cells.Count > 0 ? dice.Pick(cells) : null;
    }

    /// <summary>Returns a cell that members need not cross on their way through the room, if there is one.</summary>
    Cell CellBeside(Room room) => OpenCell(room) ?? FreeCell(room);

    IEnumerable<Cell> Cells(Room room) => floor.Ground.CellsOf(room).Where(cell => floor.Ground[cell] == Tile.Room);
}
