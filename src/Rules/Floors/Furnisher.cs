namespace Quorlane.Rules;

/// <summary>Puts the party, the stairs, monsters and things on a new floor, as its stage says.</summary>
sealed class Furnisher(Run run, Dice dice)
{
    readonly Floor floor = run.Floor;
    readonly Stage stage = run.Stage;
    readonly GameTables tables = run.Tables;
    /// <summary>Rooms that nothing special has taken yet.</summary>
    List<Room> free = [.. run.Floor.Ground.Rooms];

    public void Furnish(bool hasShop)
    {
        dice.Shuffle(free);
        // Dead ends are few, so the shop chooses first.
        var market = hasShop ? TakeDeadEnd() : null;
        var start = Take();
        var entry = FreeCell(start);
        foreach (var member in run.Party.Living)
        {
            var cell = floor.FindNear(entry, near => floor.CanStand(member, near) && floor.BeingAt(near) == null)!.Value;
            floor.Add(member, cell);
            run.Tell(member.Appearance);
        }
        // The way on is not next to where one arrives.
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

    /// <summary>A dungeon begins with something to find, and with somebody next door.</summary>
    int Welcome(Room start)
    {
        run.Place(run.NewFind(0, dice), FreeCell(start));
        return free.MinBy(room => room.Corner.StepsTo(start.Corner)) is { } next ? AddPack(next, 1) : 0;
    }

    void Repeat(Spread count, Action place)
    {
        for (int i = count.Roll(dice); i > 0; i--) place();
    }

    /// <summary>The furthest of the free rooms.</summary>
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

    /// <summary>Monsters that are together also wake together.</summary>
    int AddPack(Room room, int count)
    {
        bool naps = dice.Chance(40);
        for (int i = 0; i < count; i++) AddMonster(room, naps);
        return count;
    }

    void AddMonster(Room room, bool naps)
    {
        if (run.PickSpecies(dice) is { } species && run.Spawn(species, stage.Level.Roll(dice), FreeCell(room)) is { } monster && naps) monster.Nap();
    }

    void PlaceSolid(IReadOnlyList<ItemType> types)
    {
        if (OpenCell(AnyRoom()) is { } cell && dice.Pick(types, type => type.Found) is { } type)
            run.Place(run.NewItem(type, type.Bunch.Roll(dice)), cell);
    }

    /// <summary>A cell where something can lie. Rooms are large enough for all that a stage brings; else it lies close to them.</summary>
    Cell FreeCell(Room room)
    {
        var cells = Cells(room).Where(cell => floor.HasRoomFor(cell) && floor.BeingAt(cell) == null).ToList();
        return cells.Count > 0 ? dice.Pick(cells)
            : floor.FindNear(room.Corner, cell => floor.HasRoomFor(cell) && floor.BeingAt(cell) == null, Ground.MaxWidth)!.Value;
    }

    /// <summary>A cell where something can stand without shutting any way.</summary>
    Cell? OpenCell(Room room)
    {
        var cells = Cells(room).Where(cell => floor.HasRoomFor(cell) && floor.BeingAt(cell) == null && floor.IsOpenAround(cell)).ToList();
        return cells.Count > 0 ? dice.Pick(cells) : null;
    }

    /// <summary>Where nobody has to go who only passes through the room.</summary>
    Cell CellBeside(Room room) => OpenCell(room) ?? FreeCell(room);

    IEnumerable<Cell> Cells(Room room) => floor.Ground.CellsOf(room).Where(cell => floor.Ground[cell] == Tile.Room);
}
