namespace Quorlane.Rules;

/// <summary>A shop on a floor. While the party owes something, the shopkeeper stands in the door. After a theft he attacks.</summary>
public sealed class Shop
{
    /// <summary>How many levels the shopkeeper is above the strongest monsters of the floor.</summary>
    const int KeeperStrength = 10;

    readonly Being keeper;
    readonly Cell post;
    /// <summary>The price of all goods that the party has used and not paid yet.</summary>
    int used;
    bool hasGreeted;

    internal Shop(Room room, Being keeper, Cell post, int used = 0)
    {
        Room = room;
        this.keeper = keeper;
        this.post = post;
        this.used = used;
    }

    public Room Room { get; }
    public Being Keeper => keeper;
    /// <summary>Whether the shopkeeper attacks the party because of a theft.</summary>
    public bool IsHunting => keeper.IsAlive && keeper.Side == Side.Monsters;
    public bool IsOpen => keeper.IsAlive && keeper.Side == Side.Bystanders;

    internal static Shop? Open(Run run, Room room, Dice dice)
    {
        var floor = run.Floor;
        var door = room.Thresholds[0];
        var inside = floor.Ground.CellsOf(room).Where(cell => floor.Ground[cell] == Tile.Room).ToList();
        // Place the shopkeeper two steps from the door, so that customers can pass.
        var post = inside.OrderBy(cell => cell.StepsTo(door) == 2 ? 0 : cell.StepsTo(door)).First();
        if (run.Spawn(run.Tables.Keeper, run.Stage.Level.High + KeeperStrength, post, Side.Bystanders) is not { } keeper) return null;
        foreach (var cell in inside.Where(cell => cell.StepsTo(door) > 2).OrderByDescending(cell => cell.StepsTo(door)).Take(dice.Between(6, 9)))
        {
            var goods = run.NewFind(1, dice);
            while (goods.Type.GoesHome) goods = run.NewFind(1, dice);
            goods.IsGoods = true;
            run.Place(goods, cell);
        }
        return new(room, keeper, post);
    }

    internal Shop Serialize(Snapshot snapshot, Run run) =>
        new(run.Floor.Ground.Rooms[snapshot.Number(Room.Number) - 1], run.Being(snapshot, keeper), snapshot.Cell(post), snapshot.Number(used))
    {
        hasGreeted = snapshot.Flag(hasGreeted),
    };

    /// <summary>Returns how much the party has to pay.</summary>
    public int Debt(Run run)
    {
        int debt = used;
        foreach (var item in run.Bag.Items)
            if (item.IsGoods) debt += item.Price;
        return IsOpen ? debt : 0;
    }

    /// <summary>Called when the party has moved or taken an item. The shopkeeper greets the leader when he enters, and attacks if he leaves without paying.</summary>
    internal void WatchParty(Run run)
    {
        if (!IsOpen) return;
        bool isInside = run.Floor.Ground.RoomAt(run.Party.Leader.At) == Room;
        if (Debt(run) > 0 && !isInside) TurnHostile(run);
        else if (isInside && !hasGreeted)
        {
            hasGreeted = true;
            run.AddEvent(new ShopEntered(keeper.Id));
        }
    }

    /// <summary>Returns the cell where the shopkeeper wants to stand. While the party owes something, this is the door.</summary>
    internal Cell PostFor(Run run) => Debt(run) > 0 ? Room.Thresholds[0] : post;

    /// <summary>
    /// Called when a member takes goods. The member becomes the leader, even while the player commands all members, because the shopkeeper deals with one
    /// customer only.
    /// </summary>
    internal void HandleGoodsTaken(Run run, Being customer)
    {
        if (customer != run.Party.Leader) run.Party.Lead(customer);
        run.AddEvent(new Owed(Debt(run)));
    }

    /// <summary>Called when the leader has fallen. Puts all unpaid goods back onto the floor of the shop, so that the next leader owes nothing.</summary>
    internal void TakeBackGoods(Run run, Cell at)
    {
        if (!IsOpen) return;
        foreach (var item in run.Bag.Items.Concat(run.Floor.Items.Where(item => run.Floor.Ground.RoomAt(item.At) == Room))) item.IsGoods |= item.IsUnpaid;
        ClearBill(run);
        Item[] goods = [.. run.Bag.Items.Where(item => item.IsGoods)];
        foreach (var item in goods)
            if (run.Floor.FindNear(at, cell => run.Floor.Ground[cell] == Tile.Room && run.Floor.Ground.RoomAt(cell) == Room && run.Floor.CanHoldItem(cell), Ground.MaxWidth) is { } cell)
                run.Place(run.Bag.Take(item, item.Count, run), cell);
        if (goods.Length > 0) run.AddEvent(new GoodsFell());
    }

    internal void AddToBill(Item item)
    {
        used += item.Price;
        // Do not mark stones. In the bag they join other stones, and the mark would be lost.
        item.IsUnpaid = item.Type.Kind != ItemKind.Stone;
    }

    void ClearBill(Run run)
    {
        used = 0;
        foreach (var item in run.Bag.Items.Concat(run.Floor.Items)) item.IsUnpaid = false;
    }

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

    /// <summary>Gives up all claims to unpaid goods. The party may keep what it has, and take what lies on the floor.</summary>
    void GiveUpClaims(Run run)
    {
        if (Debt(run) > 0) run.Tally.Thefts++;
        ClearBill(run);
        foreach (var item in run.Bag.Items.Concat(run.Floor.Items)) item.IsGoods = false;
    }

    /// <summary>Called when the party has left the floor, or when the shopkeeper has fallen. Counts unpaid goods as a theft.</summary>
    internal void Close(Run run)
    {
        GiveUpClaims(run);
        run.Shop = null;
    }

    /// <summary>Called after a theft or an attack. The shopkeeper becomes a foe, and a guard appears at the way out.</summary>
    internal void TurnHostile(Run run)
    {
        if (!IsOpen) return;
        GiveUpClaims(run);
        keeper.Side = Side.Monsters;
        run.AddEvent(new TheftNoticed(keeper.Id));
        foreach (var way in run.Floor.Items.Where(item => item.Type.IsWayOut).Take(1).ToArray())
            run.SummonNear(way.At, run.Tables.Guard, keeper.Level - 4);
    }
}
