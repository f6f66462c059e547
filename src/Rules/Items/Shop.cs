namespace Quorlane.Rules;

/// <summary>A shop on a floor. The shopkeeper stands in the door while the party owes something.</summary>
public sealed class Shop
{
    /// <summary>How many levels the shopkeeper is above the strongest monsters of the floor.</summary>
    const int LevelsAboveMonsters = 10;
    /// <summary>How many levels the guard who comes after a theft is below the shopkeeper.</summary>
    const int LevelsBelowKeeper = 4;

    readonly Being keeper;
    readonly Cell post;
    /// <summary>The price of all goods that the party has used and not paid yet.</summary>
    int priceOfUsedGoods;
    bool hasGreeted;

    internal Shop(Room room, Being keeper, Cell post, int priceOfUsedGoods = 0)
    {
        Room = room;
        this.keeper = keeper;
        this.post = post;
        this.priceOfUsedGoods = priceOfUsedGoods;
    }

    public Room Room { get; }
    public Being Keeper => keeper;
    /// <summary>Whether the shopkeeper attacks the party because of a theft.</summary>
    public bool IsHunting => keeper.IsAlive && keeper.Side == Side.Monsters;
    public bool IsOpen => keeper.IsAlive && keeper.Side == Side.Bystanders;

    /// <summary>Opens a shop in a room, with a shopkeeper and goods. Returns null if the floor already has the highest number of beings.</summary>
    internal static Shop? Open(Run run, Room room, Dice dice)
    {
        const int stepsFromDoor = 2;
        var floor = run.Floor;
        var door = room.Thresholds[0];
        var cells = floor.Ground.CellsOf(room).Where(cell => floor.Ground[cell] == Tile.Room).ToList();
        // Place the shopkeeper two steps from the door, so that customers can pass.
        var post = cells.OrderByDescending(cell => cell.StepsTo(door) == stepsFromDoor).ThenBy(cell => cell.StepsTo(door)).First();
        if (run.Spawn(run.Tables.Keeper, run.Stage.Level.High + LevelsAboveMonsters, post, Side.Bystanders) is not { } keeper) return null;
        // Put the goods as far from the door as possible.
        var cellsForGoods = cells.Where(cell => cell.StepsTo(door) > stepsFromDoor).OrderByDescending(cell => cell.StepsTo(door));
        int goodsCount = dice.Between(6, 9);
        foreach (var cell in cellsForGoods.Take(goodsCount)) PlaceGoods(run, cell, dice);
        return new(room, keeper, post);
    }

    static void PlaceGoods(Run run, Cell cell, Dice dice)
    {
        var goods = run.NewRandomItem(extraRarity: 1, dice);
        // Shops do not sell items that would be sent home at once.
        while (goods.Type.GoesHome) goods = run.NewRandomItem(extraRarity: 1, dice);
        goods.IsGoods = true;
        run.Place(goods, cell);
    }

    internal Shop Serialize(Snapshot snapshot, Run run) =>
        new(run.Floor.Ground.Rooms[snapshot.Number(Room.Number) - 1], run.SerializeReference(snapshot, keeper), snapshot.Cell(post),
            snapshot.Number(priceOfUsedGoods))
    {
        hasGreeted = snapshot.Flag(hasGreeted),
    };

    /// <summary>Returns how much the party has to pay.</summary>
    public int Debt(Run run)
    {
        if (!IsOpen) return 0;
        int debt = priceOfUsedGoods;
        foreach (var item in run.Bag.Items)
            if (item.IsGoods) debt += item.Price;
        return debt;
    }

    /// <summary>Called when the party has moved or taken an item. Greets the leader once, and attacks after a theft.</summary>
    internal void WatchParty(Run run)
    {
        if (!IsOpen) return;
        bool isInside = run.Floor.Ground.RoomAt(run.Party.Leader.At) == Room;
        bool isTheft = !isInside && Debt(run) > 0;
        if (isTheft) TurnHostile(run);
        if (!isInside || hasGreeted) return;
        hasGreeted = true;
        run.AddEvent(new ShopEntered(keeper.Id));
    }

    /// <summary>Returns the cell where the shopkeeper wants to stand. While the party owes something, this is the door.</summary>
    internal Cell PostFor(Run run) => Debt(run) > 0 ? Room.Thresholds[0] : post;

    /// <summary>Called when a member takes goods. Makes this member the leader, because the shopkeeper only watches the leader.</summary>
    internal void HandleGoodsTaken(Run run, Being customer)
    {
        if (customer != run.Party.Leader) run.Party.Lead(customer);
        run.AddEvent(new Owed(Debt(run)));
    }

    /// <summary>Called when the leader has fallen. Puts unpaid goods back, so that the next leader owes nothing.</summary>
    internal void TakeBackGoods(Run run, Cell near)
    {
        if (!IsOpen) return;
        var itemsInShop = run.Floor.Items.Where(item => run.Floor.Ground.RoomAt(item.At) == Room);
        // Goods that were used without paying but still exist, such as wands, become goods of the shop again.
        foreach (var item in run.Bag.Items.Concat(itemsInShop))
            if (item.IsUnpaid) item.IsGoods = true;
        ClearBill(run);
        Item[] goods = [.. run.Bag.Items.Where(item => item.IsGoods)];
        foreach (var item in goods)
            if (run.Floor.FindNear(near, cell => CanHoldGoods(run.Floor, cell), Ground.MaxWidth) is { } cell)
                run.Place(run.Bag.Take(item, item.Count, run), cell);
        if (goods.Length > 0) run.AddEvent(new GoodsFell());
    }

    /// <summary>Returns whether an item can lie on a cell, and the cell is inside the shop, but not in its door.</summary>
    bool CanHoldGoods(Floor floor, Cell cell) => floor.Ground[cell] == Tile.Room && floor.Ground.RoomAt(cell) == Room && floor.CanHoldItem(cell);

    /// <summary>Adds the price of a used item to the party's debt.</summary>
    internal void AddToBill(Item item)
    {
        priceOfUsedGoods += item.Price;
        // Do not mark stones. In the bag they join other stones, and the mark would be lost.
        item.IsUnpaid = item.Type.Kind != ItemKind.Stone;
    }

    /// <summary>Cancels the debt for goods that are already used.</summary>
    void ClearBill(Run run)
    {
        priceOfUsedGoods = 0;
        foreach (var item in run.Bag.Items.Concat(run.Floor.Items)) item.IsUnpaid = false;
    }

    /// <summary>Pays everything that the party owes. The goods in the bag then belong to the party.</summary>
    internal void SettleDebt(Run run)
    {
        int debt = Debt(run);
        run.Party.Pay(debt);
        ClearBill(run);
        run.AddEvent(new Paid(debt));
        foreach (var item in run.Bag.Items.Where(item => item.IsGoods))
        {
            item.IsGoods = false;
            run.AddEvent(new Bought(item.Id, item.Type.Code, item.Count, item.Price));
        }
    }

    /// <summary>Ends the shop's ownership of all goods, both in the bag and on the floor. Counts a theft if the party owes something.</summary>
    void LeaveGoodsToParty(Run run)
    {
        if (Debt(run) > 0) run.Tally.Thefts++;
        ClearBill(run);
        foreach (var item in run.Bag.Items.Concat(run.Floor.Items)) item.IsGoods = false;
    }

    /// <summary>Closes the shop, for example when the party leaves the floor. Leaving with a debt counts as a theft.</summary>
    internal void Close(Run run)
    {
        LeaveGoodsToParty(run);
        run.Shop = null;
    }

    /// <summary>Called after a theft or an attack on the shopkeeper, who now becomes a foe. A guard appears at the way out.</summary>
    internal void TurnHostile(Run run)
    {
        if (!IsOpen) return;
        LeaveGoodsToParty(run);
        keeper.Side = Side.Monsters;
        run.AddEvent(new TheftNoticed(keeper.Id));
        // Place a guard at the way out. Stairs and other ways out are stored as items of the floor.
        var wayOut = run.Floor.Items.Find(item => item.Type.IsWayOut);
        if (wayOut != null) run.SummonNear(wayOut.At, run.Tables.Guard, keeper.Level - LevelsBelowKeeper);
    }
}
