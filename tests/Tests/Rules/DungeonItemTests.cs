using Quorlane.Rules;

namespace Quorlane.Tests;

public class DungeonItemTests : DungeonTest
{
    [Fact]
    public void Hunger_comes_slowly_starving_hurts_and_food_helps()
    {
        Enter();
        for (int i = 0; i < 160; i++) Do(new(Act.Wait));
        Assert.Equal(90, Leader.Belly);
        Leader.Feed(-90);
        for (int i = 0; i < 60; i++) Do(new(Act.Wait));
        Assert.Equal(0, Leader.Hp);
        Assert.Equal(Ask.Rescue, Run.Question?.Ask ?? Ask.Rescue);

        Enter();
        Leader.Feed(-80);
        var rice = Carry("FOOD_RICE_1");
        Do(new(Act.Use, rice.Id, Leader.Id));
        Assert.Equal(70, Leader.Belly);
        Assert.Empty(Run.Bag.Items);

        // Automatic play must feed a hungry member with spoiled food if there is no other food.
        Leader.Feed(-60);
        var stale = Carry("FOOD_RICE_1");
        stale.IsTainted = true;
        Assert.Equal(new(Act.Use, stale.Id, Leader.Id), new Pilot(Run).ChooseCommand());
    }

    [Fact]
    public void Nobody_is_left_lying_beside_medicine_that_is_tainted()
    {
        Enter("minato", "akari");
        var akari = Run.Party.Members[1];
        akari.Hurt(akari.Hp, null);
        var stale = Carry("POTION_RESURRECTION");
        stale.IsTainted = true;
        Assert.Equal(new(Act.Use, stale.Id, akari.Id), new Pilot(Run).ChooseCommand());
        Assert.Equal(new(Act.Use, Carry("POTION_RESURRECTION").Id, akari.Id), new Pilot(Run).ChooseCommand());
    }

    [Fact]
    public void A_potion_asks_for_whom_it_is_and_can_be_thrown()
    {
        Enter("minato", "akari");
        var potion = Carry("POTION_HEAL_1");
        var other = Carry("POTION_HEAL_1");
        var venom = Carry("POTION_POISON");
        var akari = Run.Party.Members[1];
        akari.Hurt(50, null);
        int wounded = akari.Hp;
        Run.TakeEvents();

        Do(new(Act.Use, potion.Id));
        Assert.Equal((Ask.Friend, 2), (Run.Question!.Ask, Run.Question.Choices.Count));
        Assert.Equal(Refusal.QuestionFirst, Run.Do(new(Act.Wait)));
        Assert.Equal(Refusal.NoSuchAnswer, Run.Do(new(Act.Answer, 77)));
        Do(new(Act.Answer, Question.No));
        Assert.Equal(3, Run.Bag.Items.Count);
        Do(new(Act.Use, other.Id));
        Do(new(Act.Answer, akari.Id));
        Assert.InRange(akari.Hp, wounded + 40, akari.MaxHp);

        // When the player gives food to another member, this member eats it.
        Assert.Equal(akari.Id, Do(new(Act.Use, Carry("FOOD_RICE_1").Id, akari.Id)).OfType<ItemUsed>().Single().Who);

        var wolf = Meet("wolf", 2);
        Do(new(Act.Throw, venom.Id, Facing: Leader.At.DirectionTo(wolf.At)));
        Assert.Single(Run.Bag.Items);
        Assert.True(wolf.HasStatus(Tables.Statuses["venom"]) || Run.Floor.Items.Any(item => item.Type == venom.Type));
    }

    /// <summary>Rage makes a member stronger, so no member needs a remedy for it. The remedy would be wasted.</summary>
    [Theory, InlineData("poison", false), InlineData("rage", true)]
    public void A_remedy_that_nobody_needs_is_not_spent_unasked(string status, bool isVain)
    {
        Enter("haruka", "akari");
        Run.Party.Members[1].AddStatus(Tables.Statuses[status]);
        int chorus = Leader.ChosenSkills.ToList().FindIndex(skill => skill.Code == "chorus");
        foreach (var command in (Command[])[new(Act.Use, Carry("POTION_CURE_1").Id), new(Act.Skill, chorus)]) Assert.Equal(isVain, new Aiming(Run).CuresNobody(command));
    }

    [Theory, InlineData("SCROLL_MAP"), InlineData("SCROLL_LIGHT"), InlineData("SCROLL_GATHER")]
    public void No_scroll_is_read_again_unasked(string scroll)
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11001"] }, "minato", "akari");
        Run.Warp(Run.Party.Members[1], Run.Floor.Ground.Cells().First(cell => Run.Floor.CanHoldItem(cell) && !Run.Floor.IsKnown(cell) && Run.Floor.BeingAt(cell) == null));
        foreach (bool changesNothing in (bool[])[false, true])
        {
            var reads = new Command(Act.Use, Carry(scroll).Id);
            Assert.Equal(changesNothing, new Aiming(Run).ChangesNothing(reads));
            Do(reads);
        }
    }

    [Fact]
    public void Unknown_things_are_found_out_by_use_or_by_a_scroll()
    {
        var dungeon = Tables.Dungeons["D11003"];
        Enter(setup => setup with { Dungeon = dungeon });
        foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
        var scroll = Carry("SCROLL_IDENTIFY");
        var haste = Carry("POTION_HASTE");
        var swap = Carry("WAND_SWAP");
        Assert.NotEqual(haste.Type.Name, Run.Guises.NameOf(haste.Type));
        Do(new(Act.Use, haste.Id, Leader.Id));
        Assert.Equal(haste.Type.Name, Run.Guises.NameOf(haste.Type));
        Do(new(Act.Use, scroll.Id));
        Assert.Equal(Ask.Item, Run.Question!.Ask);
        Assert.Contains(Do(new(Act.Answer, swap.Id)), one => one is Identified { Type: "WAND_SWAP" });
        Assert.True(Run.Guises.IsIdentified(Tables.Items["SCROLL_ESCAPE"]));
    }

    /// <summary>The player cannot choose a fallen member as the target of an unknown potion. So the potion must find this member by itself.</summary>
    [Fact]
    public void An_unknown_potion_that_revives_helps_a_fallen_friend()
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11003"] }, "minato", "akari");
        foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
        var friend = Run.Party.Members[1];
        friend.Hurt(friend.Hp, null);
        var potion = Carry("POTION_RESURRECTION");
        Assert.False(Run.Guises.IsIdentified(potion.Type));
        Assert.Contains(Do(new(Act.Use, potion.Id, Leader.Id)), one => one is Revived revived && revived.Who == friend.Id);
    }

    /// <summary>The monster is a ghost inside a wall. No other being may take its place, because the wall would hide that being.</summary>
    [Theory, InlineData("WAND_SWAP"), InlineData("WAND_CHANGE")]
    public void Nobody_else_comes_to_stand_in_a_wall(string wand)
    {
        Enter();
        var ghost = Meet("wisp");
        Run.Floor.Ground[ghost.At] = Tile.Wall;
        Assert.Contains(new Withstood(ghost.Id), Do(new(Act.Use, Carry(wand).Id, Facing: Leader.At.DirectionTo(ghost.At))));
    }

    [Fact]
    public void A_map_shows_the_way_on_and_leaves_things_to_be_found()
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11001"] });
        var hidden = Run.Floor.Items.Where(item => !item.IsSeen && item.Type.Kind != ItemKind.Trap).ToList();
        Do(new(Act.Use, Carry("SCROLL_MAP").Id));
        Assert.True(hidden.Single(item => item.Type.IsWayOut).IsSeen);
        var things = hidden.FindAll(item => !item.Type.IsWayOut);
        Assert.True(things.Count > 0 && things.TrueForAll(thing => !thing.IsSeen));
        Run.Warp(Leader, Run.Floor.FindNear(things[0].At, cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value);
        Assert.True(things[0].IsSeen);
    }

    Shop OpenShop()
    {
        var room = Run.Floor.Ground.Rooms[0];
        room.Thresholds.Add(room.Corner);
        return Run.Shop = Shop.Open(Run, room, Run.Dice)!;
    }

    Item PutGoods()
    {
        var goods = Run.NewItem(Tables.Items["POTION_HEAL_1"]);
        goods.IsGoods = true;
        return Put(goods);
    }

    /// <summary>Stones are stacked. So a full bag can take more stones if it already contains some.</summary>
    [Theory, InlineData("STONE_PEBBLE", true), InlineData("SCROLL_MAP", false)]
    public void A_full_bag_takes_up_only_stones_that_it_has(string last, bool takes)
    {
        Enter();
        while (Run.Bag.Items.Count < Run.Bag.Size - 1) Run.Bag.Add(Run.NewItem(Tables.Items["SCROLL_MAP"]));
        Run.Bag.Add(Run.NewItem(Tables.Items[last]));
        Put(Run.NewItem(Tables.Items["STONE_PEBBLE"]));
        Assert.Equal(takes ? Refusal.None : Refusal.NoPlace, Run.Check(new(Act.PickUp)));
    }

    [Fact]
    public void One_stone_is_thrown_from_a_bundle_underfoot()
    {
        Enter();
        var pebbles = Put(Run.NewItem(Tables.Items["STONE_PEBBLE"], 8));
        Run.Floor.Move(Leader, pebbles.At);
        Do(new(Act.Throw, pebbles.Id));
        Assert.Equal((7, pebbles), (pebbles.Count, Run.Floor.ItemAt(Leader.At)));
    }

    /// <summary>A party that is far too strong for the floor can defeat the shopkeeper with one blow. Then nothing costs money any more.</summary>
    [Fact]
    public void Without_its_keeper_a_shop_is_none()
    {
        Enter();
        var shop = OpenShop();
        Run.PickUp(Leader, PutGoods());
        var left = PutGoods();
        shop.Keeper.Hurt(9999, Leader);
        Run.PickUp(Leader, left);
        Assert.All(Run.Bag.Items.Concat(Run.Floor.Items), item => Assert.False(item.IsGoods));
        byte[] saved = Run.Save();
        Assert.Equal(saved, Run.Load(Tables, saved).Save());
    }

    [Theory, InlineData("POTION_HEAL_1"), InlineData("WAND_PUSH")]
    public void Whoever_uses_goods_has_to_pay_them_also_if_they_last(string what)
    {
        Enter();
        var shop = OpenShop();
        var goods = Carry(what);
        goods.IsGoods = true;
        Do(new(Act.Use, goods.Id, Leader.Id));
        Assert.Equal((goods.Price, false), (shop.Debt(Run), goods.IsGoods));
    }

    /// <summary>Unpaid goods must fall inside the shop. If they lay in front of its door, picking them up again would be theft.</summary>
    [Fact]
    public void What_a_fallen_customer_has_not_paid_stays_in_the_shop()
    {
        Enter("minato", "akari");
        var room = OpenShop().Room;
        Run.Floor.Ground[room.Corner.Step(Direction.NorthWest)] = Tile.Path;
        Run.Warp(Leader, room.Corner);
        for (int i = 0; i < 3; i++) Run.PickUp(Leader, PutGoods());
        var wand = Carry("WAND_PUSH");
        wand.IsGoods = true;
        Do(new(Act.Use, wand.Id));
        Leader.Hurt(Leader.Hp, null);
        Assert.Empty(Run.Bag.Items);
        Assert.True(wand.IsGoods);
        Assert.All(Run.Floor.Items.Where(item => item.IsGoods), item => Assert.Equal(room, Run.Floor.Ground.RoomAt(item.At)));
    }

    [Fact]
    public void Automatic_play_settles_with_the_shop_before_it_goes_after_a_foe()
    {
        Enter(setup => setup with { Money = 100 });
        OpenShop();
        Run.PickUp(Leader, PutGoods());
        Meet("slime", 4);
        var pilot = new Pilot(Run);
        pilot.ChooseCommand();
        Assert.Equal(Errand.Shop, pilot.Errand);
    }

    /// <summary>The shopkeeper stands in the door and cannot go back to her place, because the party stands in her way. She must let the friend pass.</summary>
    [Fact]
    public void A_keeper_in_the_only_door_lets_friends_out()
    {
        Enter("minato", "akari");
        var keeper = OpenShop().Keeper;
        var friend = Run.Party.Members[1];
        var door = Run.Floor.Ground.Rooms[0].Corner.Step(Direction.East, 2);
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = cell.Y == door.Y && cell.StepsTo(door) <= 2 ? Tile.Path : Tile.Wall;
        foreach (var (being, steps) in new[] { (Leader, 2), (keeper, 0), (friend, -1) }) Run.Floor.Move(being, door.Step(Direction.East, steps));
        for (int turn = 0; turn < 4; turn++) Do(new(Act.Wait));
        Assert.Equal(1, friend.At.StepsTo(Leader.At));
    }

    /// <summary>The shopkeeper does not move. So the friend must not wait for her to make way, but take the longer way round.</summary>
    [Fact]
    public void Friends_come_round_the_keeper()
    {
        Enter("minato", "akari");
        var keeper = OpenShop().Keeper;
        var friend = Run.Party.Members[1];
        var corner = Run.Floor.Ground.Rooms[0].Corner;
        // Dig a passage in the shape of a ring. The shopkeeper stands on the shorter way.
        foreach (var cell in Run.Floor.Ground.Cells())
            Run.Floor.Ground[cell] = cell.StepsTo(corner.Step(Direction.SouthEast, 2)) == 2 ? Tile.Path : Tile.Wall;
        foreach (var (being, steps) in new[] { (Leader, 0), (keeper, 2), (friend, 4) }) Run.Floor.Move(being, corner.Step(Direction.East, steps));
        for (int turn = 0; turn < 15; turn++) Do(new(Act.Wait));
        Assert.Equal(1, friend.At.StepsTo(Leader.At));
    }

    [Theory]
    [InlineData(1000, false)]
    [InlineData(0, true)]
    public void Shops_are_paid_or_robbed(int money, bool robs)
    {
        Enter(setup => setup with { Money = money });
        var shop = OpenShop();
        var room = shop.Room;
        var goods = PutGoods();
        Run.PickUp(Leader, goods);
        Assert.Equal(60, shop.Debt(Run));
        Assert.Equal(Refusal.Owing, Run.Check(new(Act.CommandAll)));
        Run.TakeEvents();
        if (robs)
        {
            Assert.NotEqual(Refusal.None, Run.Do(new(Act.Pay)));
            // Make the shop another room, so that the leader is outside and has not paid.
            room.Thresholds.Clear();
            Run.Shop = new(new Room(9, new(0, 0), 1, 1), shop.Keeper, shop.Keeper.At);
            Run.HandleArrival(Leader);
            Assert.Equal(Side.Monsters, shop.Keeper.Side);
            Assert.False(goods.IsGoods);
            return;
        }
        Run.Warp(Leader, Run.Floor.FindNear(shop.Keeper.At, cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value);
        Do(new(Act.Pay));
        Assert.Equal((Ask.Pay, 60), (Run.Question!.Ask, Run.Question.Number));
        Assert.Contains(new Bought(goods.Id, "POTION_HEAL_1", 1, 60), Do(new(Act.Answer, Question.Yes)));
        Assert.Equal((940, 0, false), (Run.Party.Money, shop.Debt(Run), goods.IsGoods));

        var pebbles = Carry("STONE_PEBBLE", 4);
        Do(new(Act.LayDown, pebbles.Id));
        Do(new(Act.Answer, Question.Yes));
        Assert.Equal(950, Run.Party.Money);
    }

    /// <summary>The leader stands next to the shopkeeper, on a cell where another item already lies. So the goods must be put down elsewhere.</summary>
    [Fact]
    public void Automatic_play_lays_back_what_it_cannot_pay()
    {
        Enter();
        foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
        var shop = OpenShop();
        for (int things = 0; things < 2; things++) Run.PickUp(Leader, PutGoods());
        var door = Run.Floor.Ground.Rooms[0].Corner;
        Run.Floor.Move(shop.Keeper, door);
        Run.Floor.Move(Leader, door.Step(Direction.SouthEast));
        PutGoods();
        var pilot = new Pilot(Run);
        for (int turn = 0; turn < 40 && shop.Debt(Run) > 0; turn++) Do(pilot.ChooseCommand());
        Assert.Equal((0, true), (shop.Debt(Run), shop.IsOpen));
    }

    /// <summary>Food must stay in the bag or be taken along, even if the player prefers other items. Otherwise the party could starve later.</summary>
    [Theory]
    [InlineData(Favour.Materials, "STONE_PEBBLE")]
    [InlineData(Favour.Supplies, "POTION_HEAL_1")]
    [InlineData(Favour.Value, "SCROLL_ESCAPE")]
    [InlineData(Favour.Materials, "FOOD_APPLE", "FOOD_APPLE")]
    [InlineData(Favour.Value, "FOOD_APPLE", "FOOD_APPLE")]
    public void A_full_bag_is_filled_with_better_things(Favour favour, string kept, params string[] food)
    {
        Enter(setup => setup with { BagSize = 1 });
        foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
        Carry("STONE_PEBBLE");
        foreach (string found in food.Concat(["POTION_HEAL_1", "SCROLL_ESCAPE"])) Put(Run.NewItem(Tables.Items[found])).IsSeen = true;
        Do(new(Act.Prefer, (int)favour));
        var pilot = new Pilot(Run);
        for (int i = 0; i < 40 && Run.FloorNumber == 1; i++) Do(pilot.ChooseCommand());
        Assert.Equal(kept, Run.Bag.Items.Single().Type.Code);
    }

    [Fact]
    public void Potions_are_at_hand_in_a_bag_that_is_in_order()
    {
        Enter();
        foreach (string type in new[] { "POTION_HEAL_1", "FOOD_RICE_1", "STONE_PEBBLE", "POTION_HEAL_1", "SCROLL_ESCAPE" }) Carry(type);
        Do(new(Act.Sort));
        Assert.Equal(["FOOD_RICE_1", "STONE_PEBBLE", "SCROLL_ESCAPE", "POTION_HEAL_1", "POTION_HEAL_1"], Run.Bag.Items.Select(item => item.Type.Code));
    }

    [Theory]
    [InlineData("POTION_HEAL_1", 55, false)]
    [InlineData("POTION_HEAL_1", 75, true)]
    [InlineData("POTION_HEAL_1", 75, false, false)]
    [InlineData("FOOD_APPLE", 55, false)]
    [InlineData("FOOD_APPLE", 75, true)]
    public void Friends_take_medicine_unasked_only_for_whoever_would_fall(string what, int woundInPercent, bool isTaken, bool isFighting = true)
    {
        Enter("minato", "akari");
        if (isFighting) Run.Spawn(Tables.Species["kingslime"], 40, Leader.At.Step(Directions.All.First(way => Run.Floor.CanStep(Leader, way))))!.FallAsleep();
        Run.Guises.Identify(Run, Carry(what).Type);
        Leader.Hurt(Leader.MaxHp * woundInPercent / 100, null);
        Do(new(Act.Wait));
        Assert.Equal(isTaken, Run.Bag.Items.Count == 0);
    }

    /// <summary>In a long fight, friends drink a potion for skill points even if they could attack instead.</summary>
    [Theory]
    [InlineData("kingslime", 0, true)]
    [InlineData("kingslime", 50, false)]
    [InlineData("slime", 0, false)]
    public void Friends_drink_for_their_skills_only_in_a_long_fight(string foe, int points, bool isDrunk)
    {
        Enter("minato", "akari");
        Meet(foe).FallAsleep();
        Run.Guises.Identify(Run, Carry("POTION_SP_1").Type);
        var akari = Run.Party.Members[1];
        akari.ChangeSp(points - akari.Sp);
        Do(new(Act.Wait));
        Assert.Equal(isDrunk, Run.Bag.Items.Count == 0);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Friends_give_food_to_the_hungry_and_not_to_whoever_is_only_hurt(bool hasFallen)
    {
        Enter("minato", "akari", "nagi");
        Run.Guises.Identify(Run, Carry("FOOD_APPLE").Type);
        Leader.Hurt(Leader.MaxHp * 55 / 100, null);
        var hungry = Run.Party.Members[2];
        hungry.Feed(-85);
        if (hasFallen) hungry.Hurt(hungry.Hp, null);
        Run.TakeEvents();
        Assert.Equal(hasFallen ? [] : [hungry.Id], Do(new(Act.Wait)).OfType<BellyChanged>().Select(fed => fed.Who));
        Assert.Equal(hasFallen, Run.Bag.Items.Count == 1);
    }

    Item Put(Item item)
    {
        Run.Place(item, Run.Floor.FindNear(Leader.At, Run.Floor.CanHoldItem)!.Value);
        return item;
    }

    [Fact]
    public void A_valve_opens_doors_from_afar_and_a_spring_flings_forward()
    {
        Enter();
        var floor = Run.Floor;
        var start = Leader.At;
        int Free(Direction way) => Enumerable.Range(0, 4).TakeWhile(step => floor.IsPassable(Leader, start.Step(way, step), way)).Count();
        var way = Directions.All.MaxBy(Free);
        var door = Run.NewItem(Tables.Items["DOOR_1"], 2);
        var valve = Run.NewItem(Tables.Items["VALVE_DOOR"]);
        Run.Place(door, floor.FindNear(start, cell => cell.StepsTo(start) > 1 && floor.CanHoldItem(cell))!.Value);
        Run.Place(valve, start.Step(way));
        Assert.Equal(["VALVE_DOOR", "DOOR_1"], Do(new(Act.Strike, Facing: way)).OfType<Opened>().Select(opened => opened.Type));
        Assert.DoesNotContain(door, floor.Items);

        Run.SpringTrap(Run.NewItem(Tables.Items["TRAP_SPRING"]), Leader, willingly: true);
        Assert.Equal(start.Step(way, Free(way)), Leader.At);
    }
}
