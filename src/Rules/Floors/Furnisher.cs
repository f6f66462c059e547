namespace Quorlane.Rules;

/// <summary>Places the party, the stairs, monsters and items on a new floor, as the table of floors describes it.</summary>
sealed class Furnisher(Run run, Dice dice)
{
    /// <summary>The highest number of monsters in a group.</summary>
    const int MaxPack = 3;
    /// <summary>The chance in percent that the monsters of a group are asleep.</summary>
    const int SleepRate = 40;

    readonly Floor floor = run.Floor;
    readonly Stage stage = run.Stage;
    readonly GameTables tables = run.Tables;
    /// <summary>The rooms that have no special use yet.</summary>
    List<Room> freeRooms = [.. run.Floor.Ground.Rooms];

    public void Furnish(bool hasShop)
    {
        dice.Shuffle(freeRooms);
        // Choose the room for the shop first, because there are few dead ends.
        var shopRoom = hasShop ? TakeDeadEnd() : null;
        var start = TakeLastRoom();
        PlaceParty(start);
        // Sort the rooms by their distance from the party, so that the stairs come into the farthest one.
        freeRooms = [.. freeRooms.OrderBy(room => room.Corner.StepsTo(start.Corner))];
        var end = freeRooms.Count > 0 ? TakeLastRoom() : start;
        PlaceWayOut(end);
        if (run.Setup.RescueFloor == run.FloorNumber) PlaceFallenParty();
        dice.Shuffle(freeRooms);
        if (shopRoom != null) run.Shop = Shop.Open(run, shopRoom, dice);
        FurnishSpecialRooms();
        PlaceItems();
        PlaceMonsters(start, end);
    }

    void PlaceParty(Room start)
    {
        var entry = FreeCell(start);
        foreach (var member in run.Party.Living)
        {
            var cell = floor.FindNear(entry, near => floor.CanStand(member, near) && floor.BeingAt(near) == null)!.Value;
            floor.Add(member, cell);
            run.AddEvent(member.Appearance);
        }
    }

    /// <summary>Places the way out. If the last floor has a boss, places the boss instead, and the way out only appears after his defeat.</summary>
    void PlaceWayOut(Room end)
    {
        if (stage.Boss != null && run.IsLastFloor) run.Spawn(stage.Boss, stage.Level.High, FreeCell(end));
        else run.Place(run.NewItem(tables.WayOut(run)), CellForExit(end));
    }

    /// <summary>Places the party that waits for rescue.</summary>
    void PlaceFallenParty()
    {
        var room = AnyRoom();
        freeRooms.Remove(room);
        run.Spawn(tables.FallenParty, level: 1, FreeCell(room), Side.Bystanders);
    }

    /// <summary>Makes a locked room with chests and a room full of monsters, by chance, and darkens some of the other rooms.</summary>
    void FurnishSpecialRooms()
    {
        if (dice.Chance(stage.Vault) && TakeDeadEnd() is { } vault) FillVault(vault);
        if (dice.Chance(stage.House) && freeRooms.Count > 0) FillMonsterHouse(TakeLastRoom());
        foreach (var room in freeRooms) room.IsDark = dice.Chance(stage.Dark);
        foreach (var room in freeRooms.Where(room => room.IsDark))
            if (OpenCell(room) is { } cell) run.Place(run.NewItem(tables.Gloom), cell);
    }

    void PlaceItems()
    {
        if (dice.Chance(stage.Portal)) run.Place(run.NewItem(tables.Portal), CellForExit(AnyRoom()));
        Repeat(stage.Items, () => run.Place(run.NewRandomItem(extraRarity: 0, dice), FreeCell(AnyRoom())));
        Repeat(stage.Money, () => run.Place(run.NewItem(tables.Money, run.RollAmount(tables.Money, dice)), FreeCell(AnyRoom())));
        Repeat(stage.Traps, () => run.Place(run.PickTrap(dice), FreeCell(AnyRoom())));
        Repeat(stage.Chests, () => PlaceObstacle(tables.Chests));
        Repeat(stage.Ores, () => PlaceObstacle(tables.Ores));
    }

    void Repeat(Spread count, Action place)
    {
        for (int i = count.Roll(dice); i > 0; i--) place();
    }

    void PlaceMonsters(Room start, Room end)
    {
        int monstersLeft = stage.Count.Roll(dice);
        if (run.FloorNumber == 1)
        {
            int monstersNearStart = PlaceItemAndMonsterNear(start);
            monstersLeft -= monstersNearStart;
        }
        while (monstersLeft > 0)
        {
            // If no room is left without a special use, put the monsters into the room with the way out.
            var room = dice.Pick(freeRooms.Count > 0 ? freeRooms : [end]);
            int count = Math.Min(monstersLeft, dice.Between(1, MaxPack));
            AddPack(room, count);
            monstersLeft -= count;
        }
    }

    /// <summary>Places an item in the first room, and a monster in the nearest free room. Returns 1 for this monster, or 0 if no room is free.</summary>
    int PlaceItemAndMonsterNear(Room start)
    {
        run.Place(run.NewRandomItem(extraRarity: 0, dice), FreeCell(start));
        var nearestRoom = freeRooms.MinBy(room => room.Corner.StepsTo(start.Corner));
        if (nearestRoom == null) return 0;
        AddPack(nearestRoom, count: 1);
        return 1;
    }

    /// <summary>Takes the last room off the list of free rooms. If the list is sorted by distance, this is the farthest room.</summary>
    Room TakeLastRoom()
    {
        var room = freeRooms[^1];
        freeRooms.RemoveAt(freeRooms.Count - 1);
        return room;
    }

    /// <summary>Takes a room at the end of a passage off the list of free rooms; null if there is none.</summary>
    Room? TakeDeadEnd()
    {
        var room = freeRooms.Find(floor.Ground.IsDeadEnd);
        if (room != null) freeRooms.Remove(room);
        return room;
    }

    Room AnyRoom() => dice.Pick(freeRooms.Count > 0 ? freeRooms : floor.Ground.Rooms);

    /// <summary>Closes a room with a door, and puts chests into it. A valve in another room also opens the door.</summary>
    void FillVault(Room room)
    {
        const int chests = 3;
        run.Place(run.NewItem(tables.Door), room.Thresholds[0]);
        if (tables.DoorValve is { } valve && OpenCell(AnyRoom()) is { } placeForValve) run.Place(run.NewItem(valve), placeForValve);
        for (int i = 0; i < chests; i++)
            if (OpenCell(room) is { } cell) run.Place(run.NewItem(dice.Pick(tables.Chests)), cell);
    }

    /// <summary>Fills a room with sleeping monsters, items and a trap.</summary>
    void FillMonsterHouse(Room room)
    {
        floor.MonsterHouse = room;
        Repeat(new Spread(5, 7), () => AddMonster(room, isAsleep: true));
        Repeat(new Spread(3, 5), () => run.Place(run.NewRandomItem(extraRarity: 1, dice), FreeCell(room)));
        run.Place(run.PickTrap(dice), FreeCell(room));
    }

    /// <summary>Adds a group of monsters to a room. Either all of them sleep, or none.</summary>
    void AddPack(Room room, int count)
    {
        bool areAsleep = dice.Chance(SleepRate);
        for (int i = 0; i < count; i++) AddMonster(room, areAsleep);
    }

    void AddMonster(Room room, bool isAsleep)
    {
        if (run.PickSpecies(dice) is not { } species) return;
        var monster = run.Spawn(species, stage.Level.Roll(dice), FreeCell(room));
        if (isAsleep) monster?.FallAsleep();
    }

    /// <summary>Places a random obstacle, such as a chest, in a random room.</summary>
    void PlaceObstacle(IReadOnlyList<ItemType> types)
    {
        if (OpenCell(AnyRoom()) is not { } cell) return;
        if (dice.Pick(types, type => type.Found) is { } type) run.Place(run.NewItem(type, type.Bunch.Roll(dice)), cell);
    }

    /// <summary>Returns a random free cell of a room. If the room is full, returns the nearest free cell outside.</summary>
    Cell FreeCell(Room room)
    {
        var cells = CellsOf(room).Where(IsFree).ToList();
        return cells.Count > 0 ? dice.Pick(cells) : floor.FindNear(room.Corner, IsFree, Ground.MaxWidth)!.Value;
    }

    /// <summary>Returns a random free cell of a room where an obstacle can be placed without blocking the way; null if there is none.</summary>
    Cell? OpenCell(Room room)
    {
        var cells = CellsOf(room).Where(cell => IsFree(cell) && floor.IsOpenAround(cell)).ToList();
        return cells.Count > 0 ? dice.Pick(cells) : null;
    }

    /// <summary>Returns a random free cell of a room. If possible, this is a cell where an object does not block the way.</summary>
    Cell CellForExit(Room room) => OpenCell(room) ?? FreeCell(room);

    /// <summary>Returns whether a cell is free of items and beings.</summary>
    bool IsFree(Cell cell) => floor.CanHoldItem(cell) && floor.BeingAt(cell) == null;

    /// <summary>Returns the plain floor cells of a room. Leaves out its water, walls and entrances.</summary>
    IEnumerable<Cell> CellsOf(Room room) => floor.Ground.CellsOf(room).Where(cell => floor.Ground[cell] == Tile.Room);
}
