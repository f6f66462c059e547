using Quorlane.Rules;

namespace Quorlane.Tests;

public class DungeonFightTests : DungeonTest
{
    /// <summary>
    /// If attacker and target are equally strong, the damage equals the attack value. The effects and statuses change the damage to the given
    /// percentage.
    /// </summary>
    [Theory]
    [InlineData("damage 100", "", "", 100)]
    [InlineData("damage 50", "", "", 50)]
    [InlineData("damage 100", "charge", "", 200)]
    [InlineData("damage 100", "", "guard", 50)]
    [InlineData("damage 100", "", "safe", 0)]
    [InlineData("damage 100 ice", "", "", 150)]
    [InlineData("damage 100 fire", "", "", 50)]
    public void Blows_are_as_strong_as_they_should_be(string effect, string byStatus, string onStatus, int percent)
    {
        Enter();
        // A lizard is weak to ice, and a dragon resists fire. Each fights a monster of its own species.
        var by = Run.Spawn(Tables.Species[effect.EndsWith("fire") ? "rockdrake" : "lizard"], 10, Leader.At.Step(Direction.North, 2))!;
        var on = Run.Spawn(by.Species, 10, Leader.At.Step(Direction.South, 2))!;
        on.Side = Side.Party;
        if (byStatus != "") by.AddStatus(Tables.Statuses[byStatus]);
        if (onStatus != "") on.AddStatus(Tables.Statuses[onStatus]);
        var damage = (Damage)new Notation(new Dictionary<Type, Func<string, object?>>()).Read(typeof(Effect), effect)!;
        int attack = by[damage.Element == Element.Body ? Stat.Attack : Stat.Magic],
            defense = on[damage.Element == Element.Body ? Stat.Defense : Stat.Spirit];
        int expected = attack * percent / 100 * 2 * attack / (attack + defense), before = on.Hp;

        damage.ApplyTo(new Deed(Run, by.Strike, by, Direction.South) { Strength = StrikeConduct.UseCharge(by) }, on);

        // Chance changes the damage by up to a tenth, and can make the blow a critical one.
        Assert.InRange(before - on.Hp, expected * 88 / 100 - 1, expected * 165 / 100 + 1);
    }

    /// <summary>A spanner does more damage to machines, and a good sword does more damage to several kinds of monsters.</summary>
    [Theory]
    [InlineData("MECHANIC_ARMS_01_00", "golem", 150)]
    [InlineData("MECHANIC_ARMS_01_00", "wolf", 100)]
    [InlineData("FIGHTER_ARMS_03_00", "wolf", 125)]
    [InlineData("FIGHTER_ARMS_03_00", "shroom", 100)]
    public void Some_weapons_are_somebody_s_bane(string weapon, string foe, int percent)
    {
        Enter();
        Leader.Equip([Run.NewItem(Tables.Items["FIGHTER_ARMS_01_00"])], Leader.Experience);
        Assert.Equal(100, Leader.DamagePercentAgainst(Tables.Species[foe].Kin));
        Leader.Equip([Run.NewItem(Tables.Items[weapon])], Leader.Experience);
        Assert.Equal(percent, Leader.DamagePercentAgainst(Tables.Species[foe].Kin));
    }

    [Theory]
    [InlineData("seal", Act.Skill)]
    [InlineData("tied", Act.Use)]
    [InlineData("pinned", Act.Step)]
    public void Statuses_forbid(string status, Act act)
    {
        Enter();
        var rice = Carry("FOOD_RICE_1");
        Leader.ChangeSp(100);
        var command = new Command(act, act == Act.Use ? rice.Id : 0, act == Act.Use ? Leader.Id : 0, Direction.North);
        Assert.Equal(Refusal.None, Run.Check(command));
        Leader.AddStatus(Tables.Statuses[status]);
        Assert.Equal(Refusal.Forbidden, Run.Do(command));
    }

    public static TheoryData<string, Action<Being, Being>> Occasions => new()
    {
        { "morning_bell", (sen, _) => sen.AddStatus(Tables.Statuses["poison"]) },
        { "morning_bell", (sen, _) => sen.AddStatus(Tables.Statuses["slow"]) },
        { "second_wind", (sen, _) => sen.Hurt(sen.Hp, null) },
        { "encore_call", (sen, _) => sen.Hurt(sen.Hp, null) },
        { "thorn", (sen, golem) => sen.Hurt(1, golem) },
        { "follow_up", (_, golem) => golem.Heal(golem.MaxHp) },
    };

    [Theory, MemberData(nameof(Occasions))]
    public void Some_skills_wait_for_their_occasion(string skill, Action<Being, Being> occur)
    {
        Enter(setup => setup with { Party = [setup.Party[0], new(2, Tables.Species["sen"], 10) { Learnt = [Tables.Skills[skill]] }] });
        var sen = Run.Party.Members[1];
        var golem = Meet("golem");
        Run.Warp(sen, Run.Floor.FindNear(golem.At, cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value);
        Run.TakeEvents();
        // Repeat the occasion, because some skills react to it only by chance.
        for (int tries = 0; tries < 40; tries++)
        {
            occur(sen, golem);
            if (skill == "follow_up") Do(new(Act.Strike, Facing: Leader.At.DirectionTo(golem.At))).ToList().ForEach(Run.AddEvent);
            sen.Revive(100, golem.At);
        }
        Assert.Contains(Run.TakeEvents(), one => one is Acted { Who: 2 } acted && acted.Power == skill);
    }

    [Fact]
    public void Nobody_joins_in_when_the_raging_strike_a_friend()
    {
        Enter("minato", "akari", "gantetsu");
        var akari = Run.Party.Members[1];
        var raging = Run.Party.Members[2];
        foreach (var (friend, side) in new[] { (akari, Direction.East), (raging, Direction.SouthEast) }) Run.Floor.Move(friend, Leader.At.Step(side));
        raging.AddStatus(Tables.Statuses["rage"]);
        for (int blows = 0; blows < 30; blows++)
        {
            Run.Perform(raging, new(Act.Strike, Facing: raging.At.DirectionTo(Leader.At)));
            Leader.Heal(Leader.MaxHp);
        }
        Assert.All(Run.TakeEvents().OfType<Wounded>(), wound => Assert.Equal((Leader.Id, raging.Id), (wound.Who, wound.By)));
    }

    /// <summary>All possible targets are within reach, so only the status decides which one the monster attacks.</summary>
    [Fact]
    public void Foes_strike_the_decoy_first_and_the_charmed_their_friends()
    {
        Enter("gantetsu", "ririka");
        var rat = Meet("rat");
        Run.Warp(Run.Party.Members[1], Beside(rat));
        Assert.Equal(Run.Party.Members[1].At, Goal(rat));
        Leader.AddStatus(Tables.Statuses["decoy"]);
        Assert.Equal(Leader.At, Goal(rat));
        var friend = Run.Spawn(Tables.Species["rat"], 10, Beside(rat))!;
        rat.AddStatus(Tables.Statuses["charm"]);
        Assert.Equal(friend.At, Goal(rat));

        Cell Goal(Being being) => being.At.Step(Mind.Choose(Run, being).Facing!.Value);
        Cell Beside(Being being) => Run.Floor.FindNear(being.At, cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null
            && Run.Floor.Ground.AreNeighbors(being.At, cell), 1)!.Value;
    }

    [Fact]
    public void A_boss_gives_courage_with_its_first_wound()
    {
        Enter(setup => setup with { Party = [setup.Party[0] with { Learnt = [Tables.Skills["big_day"]] }] });
        var boss = Meet("kingslime");
        Assert.False(Leader.HasStatus(Tables.Statuses["attack_up"]));
        boss.Hurt(1, Leader);
        Assert.True(Leader.HasStatus(Tables.Statuses["attack_up"]));
    }

    /// <summary>
    /// `hit` lists the places where the skill hits a monster, as steps to the east and to the south. The monster at 1,0 stands in front of the one at
    /// 3,0.
    /// </summary>
    [Theory]
    [InlineData("snipe", "1,0")]
    [InlineData("acid_flask", "2,1 3,0")]
    [InlineData("wave", "1,0 3,0")]
    [InlineData("swipe", "2,1")]
    public void Skills_reach_who_stands_right(string skill, string hit)
    {
        Enter();
        foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
        var room = Run.Floor.Ground.Rooms[0];
        var middle = Run.Floor.Ground.CellsOf(room).First(cell => Run.Floor.IsLineFree(cell, cell.Step(Direction.East, 4))
            && Run.Floor.Ground[cell.Step(Direction.SouthEast)] == Tile.Room);
        Run.Floor.Move(Leader, middle);
        Cell[] places = [new(1, 0), new(3, 0), new(2, 1)];
        var foes = places
            .ToDictionary(place => $"{place}", place => Run.Spawn(Tables.Species["slime"], 10, new(middle.X + place.X, middle.Y + place.Y))!);
        var reached = new List<Being>();
        Tables.Skills[skill].Reach.FindBeings(Run.Floor, Leader, middle, Direction.East, reached);
        Assert.Equal(hit.Split(' ').Select(place => foes[place]), reached.Intersect(foes.Values).OrderBy(foe => foe.At.X));
    }

    /// <summary>
    /// The cells that are highlighted for the player must be exactly the cells where the skill hits. This includes cells beside walls and behind a
    /// chest.
    /// </summary>
    [Theory, InlineData("front 3"), InlineData("around"), InlineData("beam 4"), InlineData("shot 4"), InlineData("fan 3"), InlineData("leap"), InlineData("room")]
    public void A_reach_has_all_cells_where_somebody_is_hit(string told)
    {
        Enter();
        var reach = (Reach)new Notation(new Dictionary<Type, Func<string, object?>>()).Read(typeof(Reach), told)!;
        var ground = Run.Floor.Ground;
        var foe = Run.Spawn(Tables.Species["slime"], 1, Run.Floor.FindNear(Leader.At, cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null, 9)!.Value)!;
        var room = ground.CellsOf(ground.Rooms[0]).ToArray();
        var from = room.First(cell => Directions.All.All(way => room.Contains(cell.Step(way, 2))));
        Run.Floor.Move(Leader, from);
        ground[from.Step(Direction.East)] = Tile.Wall;
        Run.Place(Run.NewItem(Tables.Chests[0]), from.Step(Direction.West));
        List<Being> hit = [];
        foreach (var way in Directions.All)
        {
            var cells = reach.CellsFrom(Run.Floor, from, way).ToHashSet();
            foreach (var cell in room.Where(cell => ground[cell] != Tile.Wall && cell != from))
            {
                Run.Floor.Move(foe, cell);
                reach.FindBeings(Run.Floor, Leader, from, way, hit);
                Assert.Equal(hit.Contains(foe), cells.Contains(cell));
            }
        }
    }

    [Fact]
    public void Whoever_is_called_comes_at_once_but_turns_from_a_foe_only_in_danger()
    {
        Enter("minato", "akari", "haruka");
        var room = Run.Floor.Ground.CellsOf(Run.Floor.Ground.Rooms[0]).ToArray();
        var fighter = Run.Party.Members[1];
        var other = Run.Party.Members[2];
        Run.Floor.Move(Leader, room[0]);
        Run.Floor.Move(fighter, room.MaxBy(cell => cell.StepsTo(room[0])));
        Run.Floor.Move(other, room.Where(cell => Run.Floor.BeingAt(cell) == null).MaxBy(cell => cell.StepsTo(fighter.At) > 2 ? cell.StepsTo(room[0]) : 0));
        int round = Run.Clock.Rounds;
        Assert.Contains(new Called(Leader.Id, IsFighting: false), Do(new(Act.Whistle)));
        Assert.Equal(round + 1, Run.Clock.Rounds);
        Run.Floor.Move(fighter, room.MaxBy(cell => cell.StepsTo(room[0])));
        var foe = Run.Spawn(Tables.Species["slime"], 1,
            Directions.All.Select(way => fighter.At.Step(way)).First(cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null))!;
        foe.Hurt(1, null);
        foe.FallAsleep();
        var stood = fighter.At;
        int far = other.At.StepsTo(Leader.At);
        Assert.Contains(new Called(Leader.Id, IsFighting: true), Do(new(Act.Whistle)));
        Assert.Equal(round + 1, Run.Clock.Rounds);
        var events = Do(new(Act.Wait));
        Assert.True(other.At.StepsTo(Leader.At) < far);
        Assert.Equal(stood, fighter.At);
        Assert.Contains(events, one => one is Acted acted && acted.Who == fighter.Id);
        fighter.Hurt(fighter.MaxHp * 3 / 5, null);
        Do(new(Act.Wait));
        Assert.True(fighter.At.StepsTo(Leader.At) < stood.StepsTo(Leader.At));

        // The whistle costs no turn when all members get their own orders, because they would not come.
        Run.Floor.Remove(foe);
        Do(new(Act.CommandAll));
        var actor = Run.Actor;
        int now = Run.Clock.Now;
        Do(new(Act.Whistle));
        Assert.Equal((actor, now), (Run.Actor, Run.Clock.Now));
    }

    /// <summary>The leader fights in a gap in the wall. The next gap is too far away, so the friend behind the leader must wait there.</summary>
    [Theory, InlineData(3), InlineData(4)]
    public void A_friend_does_not_go_to_and_fro_behind_whoever_fills_a_gap(int next)
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11015"] }, "minato", "akari");
        foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var friend = Run.Party.Members[1];
        var gap = new Cell(30, 30);
        foreach (var cell in Run.Floor.Ground.Cells())
        {
            bool isGap = cell.X == gap.X || cell.X == gap.X + next;
            bool isInWall = cell.Y == gap.Y && !isGap;
            Run.Floor.Ground[cell] = cell.StepsTo(gap) <= 6 && !isInWall ? Tile.Room : Tile.Wall;
        }
        Run.Floor.Move(Leader, gap);
        Run.Floor.Move(friend, gap.Step(Direction.South));
        Run.Spawn(Tables.Species["kingslime"], 40, gap.Step(Direction.North))!.NextTurn = Run.Clock.Now + 1000000;
        int steps = 0;
        for (int i = 0; i < 8; i++) steps += Do(new(Act.Wait)).OfType<Moved>().Count();
        Assert.Equal(0, steps);
    }

    /// <summary>The leader stands between the friend and the monster. A friend who was called stays close to the leader and attacks from there.</summary>
    [Theory, InlineData(1, false), InlineData(1, true), InlineData(3, false)]
    public void A_friend_goes_round_the_leader_to_a_foe(int distance, bool isCalled)
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11015"] }, "minato", "akari");
        foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
        var friend = Run.Party.Members[1];
        var at = Run.Floor.Ground.Cells().First(cell => Enumerable.Range(-3, 7).Select(steps => cell.Step(Direction.SouthEast, steps)).All(
            near => Run.Floor.Ground.Has(near) && Run.Floor.Ground[near] == Tile.Room));
        Run.Floor.Move(Leader, at);
        Run.Floor.Move(friend, at.Step(Direction.NorthWest));
        var foe = Run.Spawn(Tables.Species["beetle"], 1, at.Step(Direction.SouthEast, distance))!;
        foe.NextTurn = int.MaxValue / 2;
        if (isCalled) Do(new(Act.Whistle));
        for (int i = 0; i < 6 && friend.At.StepsTo(foe.At) > 1; i++) Do(new(Act.Wait));
        Assert.Equal(1, friend.At.StepsTo(foe.At));
    }

    /// <summary>The straight line to the monster passes a corner, which blocks shots. So the shooter must first go to another cell.</summary>
    [Fact]
    public void A_shooter_looks_for_a_place_from_which_he_hits()
    {
        Enter("minato", "renard", "haruka");
        Build(Tile.Road, ["..###", "ab###", "..@..", "...f."]);
        Assert.Contains(Enumerable.Range(0, 4).SelectMany(_ => Do(new(Act.Wait))), happened => happened is Acted { Power: "spark" });
    }

    /// <summary>The leader fights beside a door. The first friend who comes through it must go on, so that the others can pass.</summary>
    [Theory, InlineData("ririka", "ririka", "ririka"), InlineData("haruka", "ririka", "sen"), InlineData("akari", "ririka", "sen")]
    public void All_come_from_a_passage_into_a_long_fight(params string[] friends)
    {
        Enter(["minato", .. friends]);
        Build(Tile.Road, ["....####", "....####", "..f@####", "....abc.", "....####", "....####"], level: 99);
        Run.Floor.Beings.First(being => being.Side == Side.Monsters).NextTurn = int.MaxValue / 2;
        for (int i = 0; i < 8; i++) Do(new(Act.Wait));
        var later = Enumerable.Range(0, 4).SelectMany(_ => Do(new(Act.Wait))).ToArray();
        Assert.Equal([2, 3, 4], later.OfType<Acted>().Select(deed => deed.Who).Distinct().Order());
        Assert.Empty(later.OfType<Moved>());
    }

    /// <summary>There is enough room behind the pillar for the friend to go round it.</summary>
    [Fact]
    public void A_friend_goes_round_a_pillar_to_the_leaders_foe()
    {
        Enter("minato", "akari", "haruka");
        Build(Tile.Room, ["........", "........", "....#...", "..ba@f..", "########"], level: 30);
        Run.Floor.Beings.First(being => being.Side == Side.Monsters).NextTurn = int.MaxValue / 2;
        Assert.Contains(Enumerable.Range(0, 9).SelectMany(_ => Do(new(Act.Wait))), happened => happened is Acted { Who: 2, Power: "strike" });
    }

    /// <summary>The friend cannot see the leader's enemy from her cell, but must still come and fight.</summary>
    [Fact]
    public void A_friend_comes_round_a_corner_to_the_leaders_foe()
    {
        Enter("minato", "akari");
        Build(Tile.Path, ["##..", "##a.", "f@..", "...."]);
        Assert.Contains(Enumerable.Range(0, 4).SelectMany(_ => Do(new(Act.Wait))), happened => happened is Acted { Who: 2, Power: "strike" });
    }

    /// <summary>
    /// The healer stands in the passage or beside the leader, where the fighter needs to go. She must make room, because she can heal and shoot from
    /// farther back.
    /// </summary>
    [Theory]
    [InlineData("##@##", "ab.f.")]
    [InlineData("#.a#", ".b@#", "..f.")]
    public void A_healer_lets_a_fighter_pass(params string[] place)
    {
        Enter("minato", "akari", "haruka");
        Build(Tile.Road, place);
        Assert.Contains(Enumerable.Range(0, 4).SelectMany(_ => Do(new(Act.Wait))), happened => happened is Acted { Who: 2, Power: "strike" });
    }

    /// <summary>The leader has passed a plant that bites everyone beside it. The friends must follow the leader and not attack the plant.</summary>
    [Theory, InlineData(false, "a....@", ".....#", "..f..."), InlineData(false, "#a...@", ".f.###", "######")]
    [InlineData(false, "......", "a.f..@", "......", "......"), InlineData(true, "......", "a.f..@", "......", "......")]
    public void Friends_leave_a_plant_alone_that_the_leader_leaves_alone(bool takeAllOrders, params string[] place)
    {
        Enter("minato", "akari");
        Build(Tile.Road, place, "snapper");
        if (takeAllOrders) Do(new(Act.CommandAll));
        var pilot = new Pilot(Run);
        while (Run.Clock.Rounds < 7) Do(Run.Actor == Leader ? new(Act.Wait) : pilot.ChooseCommand());
        var akari = Run.Party.Members[1];
        var plant = Run.Floor.Beings.First(being => being.Side == Side.Monsters);
        Assert.Equal((1, plant.MaxHp, akari.MaxHp), (akari.At.StepsTo(Leader.At), plant.Hp, akari.Hp));
    }

    /// <summary>
    /// Another friend fills the passage to the plant, or a rock hides the plant on the way round it. The friends must not walk back and forth.
    /// </summary>
    [Theory]
    [InlineData(Tile.Road, "f...ba@.", "###.###.", "###.....")]
    [InlineData(Tile.Path, "......", ".#....", ".#....", "a.f..@", "......")]
    public void Friends_do_not_go_to_and_fro_before_a_plant(Tile tile, params string[] place)
    {
        Enter(place[0].Contains('b') ? ["minato", "akari", "haruka"] : ["minato", "akari"]);
        Build(tile, place, "snapper");
        for (int i = 0; i < 12; i++) Do(new(Act.Wait));
        Assert.DoesNotContain(Enumerable.Range(0, 4).SelectMany(_ => Do(new(Act.Wait))), happened => happened is Moved);
    }

    /// <summary>The fighter stands behind the healer and has less life than she has. So the two must not change places.</summary>
    [Fact]
    public void Nobody_makes_way_for_whoever_has_less_life()
    {
        Enter("minato", "akari", "haruka");
        Build(Tile.Road, ["##@##", "ab.f."]);
        var akari = Run.Party.Members[1];
        var haruka = Run.Party.Members[2];
        akari.Hurt(akari.MaxHp * 2 / 5, null);
        var stood = haruka.At;
        Do(new(Act.Wait));
        Assert.NotEqual(stood, akari.At);
    }

    /// <summary>A step that is good from one cell must still be good from the next cell. Otherwise the friend would walk back and forth forever.</summary>
    [Theory]
    [InlineData("..##...##", ".##..a..#", "..####...", "#.b#@...#", "#..#...#.", "..###.#f.")]
    [InlineData("#..#..#..", ".....#...", "...#..ba.", ".##f.@...")]
    [InlineData("..f#..#.#", ".#..a.#..", "####.....", ".b@..#.##")]
    public void A_friend_never_goes_to_and_fro(params string[] place)
    {
        Enter("minato", "akari", "haruka");
        Build(Tile.Path, place);
        List<Cell> way = [];
        for (int i = 0; i < 8; i++)
        {
            Run.Floor.Beings.First(being => being.Side == Side.Monsters).AddStatus(Tables.Statuses["sleep"]);
            Do(new(Act.Wait));
            way.Add(Run.Party.Members[1].At);
        }
        Assert.False(way[^1] == way[^3] && way[^2] == way[^4] && way[^1] != way[^2], string.Join(" ", way));
    }

    /// <summary>Builds a small dark place. # is rock, @ is the leader, a, b and c are the other members, and f is the enemy.</summary>
    void Build(Tile tile, string[] place, string foe = "beetle", int level = 10)
    {
        var corner = Run.Floor.Ground.Rooms[0].Corner;
        foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = Tile.Wall;
        foreach (var room in Run.Floor.Ground.Rooms) room.IsDark = true;
        Dictionary<char, Cell> spots = [];
        foreach (var (y, line) in place.Index())
            foreach (var (x, mark) in line.Index())
            {
                spots[mark] = new(corner.X + x, corner.Y + y);
                if (mark != '#') Run.Floor.Ground[spots[mark]] = tile;
            }
        foreach (var (member, mark) in Run.Party.Members.Zip("@abc")) Run.Floor.Move(member, spots[mark]);
        Run.Spawn(Tables.Species[foe], level, spots['f']);
    }

    [Fact]
    public void A_friend_comes_from_the_other_end_of_a_large_floor()
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11015"] }, "minato", "akari");
        var friend = Run.Party.Members[1];
        Run.Floor.Move(friend, Run.Floor.Ground.Cells().Where(cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null).MaxBy(cell => cell.StepsTo(Leader.At)));
        for (int i = 0; i < 150 && friend.At.StepsTo(Leader.At) > 1; i++)
        {
            foreach (var monster in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(monster);
            Do(new(Act.Wait));
        }
        Assert.Equal(1, friend.At.StepsTo(Leader.At));
    }

    [Fact]
    public void Sleep_takes_turns_and_a_wound_may_end_it()
    {
        Enter();
        Leader.AddStatus(Tables.Statuses["sleep"]);
        int round = Run.Clock.Rounds;
        Do(new(Act.Wait));
        Assert.InRange(Run.Clock.Rounds - round, 3, 6);
        Leader.AddStatus(Tables.Statuses["sleep"]);
        for (int i = 0; i < 20; i++) Leader.Hurt(1, null);
        Assert.Empty(Leader.Statuses);
    }

    [Fact]
    public void Statuses_gnaw_replace_each_other_and_end()
    {
        Enter();
        var poison = Tables.Statuses["poison"];
        var venom = Tables.Statuses["venom"];
        var fuse = Tables.Statuses["fuse"];
        Leader.AddStatus(poison);
        Leader.AddStatus(venom);
        Assert.False(Leader.HasStatus(poison));
        Leader.AddStatus(poison);
        Assert.True(Leader.HasStatus(venom));
        Do(new(Act.Wait));
        Assert.Equal(Leader.MaxHp - Leader.MaxHp * 6 / 100, Leader.Hp);
        for (int i = 0; i < 10; i++) Do(new(Act.Wait));
        Assert.Empty(Leader.Statuses);

        // When a monster with a fuse explodes, it also hurts those who stand beside it.
        var bomb = Meet("golem");
        bomb.AddStatus(Tables.Statuses["pinned"]);
        bomb.AddStatus(fuse);
        int before = Leader.Hp;
        for (int i = 0; i < 4; i++) Do(new(Act.Wait));
        Assert.False(bomb.IsAlive);
        Assert.True(Leader.Hp <= before - Leader.MaxHp * 25 / 100);
    }

    [Fact]
    public void A_boss_that_rages_is_stopped_by_enough_wounds_or_lets_loose_its_fury()
    {
        Enter();
        Leader.ChangeLevel(40);
        var boss = Meet("kingslime");
        boss.Hurt(boss.MaxHp * 45 / 100, Leader);
        Assert.True(boss.BossRage!.DamageToBreak > 0);
        boss.Hurt(boss.BossRage.DamageToBreak, Leader);
        Assert.True(boss.HasStatus(Tables.BrokenDown));

        boss.Hurt(boss.Hp - boss.MaxHp / 5, null);
        Assert.True(boss.BossRage.DamageToBreak > 0);
        Run.TakeEvents();
        var happened = new List<Event>();
        for (int i = 0; i < 6 && Run.Question == null; i++) happened.AddRange(Do(new(Act.Wait)));
        Assert.Contains(happened, one => one is Acted { Power: "slime_press" });
        Assert.False(boss.IsOpenTo(Tables.Statuses["sleep"]));
    }

    /// <summary>A boss follows an attacker who hurts it from outside its room. Otherwise players could shoot it without danger.</summary>
    [Theory]
    [InlineData("rat", false, false)]
    [InlineData("kingslime", false, true)]
    [InlineData("kingslime", true, false)]
    public void A_boss_leaves_its_room_only_after_whoever_hurts_it_from_outside(string species, bool isHurt, bool stays)
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11001"] });
        Leader.ChangeLevel(40);
        var door = Run.Floor.Ground.Rooms.SelectMany(room => room.Thresholds).First(cell => Run.Floor.Ground.RoomAt(cell) is { IsDark: false });
        var room = Run.Floor.Ground.RoomAt(door)!;
        Run.Warp(Leader, door);
        var monster = Run.Spawn(Tables.Species[species], 1, Run.Floor.FindNear(door, cell => Run.Floor.Ground[cell] == Tile.Room && Run.Floor.BeingAt(cell) == null, 9)!.Value)!;
        Do(new(Act.Wait));
        Run.Warp(Leader, Run.Floor.FindNear(door, cell => Run.Floor.CanHoldItem(cell) && Run.Floor.Ground.RoomAt(cell) == null, 9)!.Value);
        if (isHurt) monster.Hurt(1, Leader);
        bool hasStayed = true;
        for (int i = 0; i < 9; i++)
        {
            Do(new(Act.Wait));
            hasStayed &= Run.Floor.Ground[monster.At] == Tile.Room;
        }
        Assert.Equal(stays, hasStayed);
        if (!monster.Species.Boss) return;
        // The party is far away now. The boss must go back into its room, so that the next visitors do not find it in the door. Water in the middle
        // must not stop it.
        foreach (var cell in Run.Floor.Ground.CellsOf(room).Where(cell => cell.StepsTo(room.Middle) <= 1)) Run.Floor.Ground[cell] = Tile.Water;
        Run.Warp(Leader, Run.Floor.Ground.Cells().Where(cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null).MaxBy(cell => cell.StepsTo(monster.At)));
        for (int i = 0; i < 30; i++) Do(new(Act.Wait));
        Assert.Equal((Tile.Room, room), (Run.Floor.Ground[monster.At], Run.Floor.Ground.RoomAt(monster.At)));
    }

    [Fact]
    public void Defeating_a_monster_brings_experience_and_its_guardianship_of_the_way_ends()
    {
        Enter(setup => setup with { FirstFloor = 2, Party = [setup.Party[0], setup.Party[1] with { MaxLevel = 10 }] }, "minato", "akari");
        var boss = Meet("kingslime");
        boss.Hurt(boss.Hp, Leader);
        Assert.Equal(1, Run.Tally.BossesDefeated);
        // A member at its level limit gains no experience. The game reports this with an amount of 0.
        Assert.Equal([Leader.Experience - Being.ExperienceAt(10), 0], Run.TakeEvents().OfType<ExperienceGained>().Select(gain => gain.Amount));
        Assert.True(Leader.Experience > Being.ExperienceAt(10));
        Assert.Contains(Run.Floor.Items, item => item.Type.Kind == ItemKind.Exit);
    }

    [Fact]
    public void Companions_heal_and_fight_as_far_as_they_are_allowed()
    {
        Enter("minato", "haruka");
        var haruka = Run.Party.Members[1];
        haruka.ChangeSp(100);
        Leader.Hurt(Leader.MaxHp * 7 / 10, null);
        int wounded = Leader.Hp;
        Do(new(Act.Allow, (int)Order.HealSkills, (int)Permission.No));
        Do(new(Act.Wait));
        Assert.InRange(Leader.Hp, wounded, wounded + 12);
        Do(new(Act.Allow, (int)Order.HealSkills, (int)Permission.Yes));
        Do(new(Act.Wait));
        Assert.True(Leader.Hp > wounded + Leader.MaxHp / 4);
    }

    [Fact]
    public void The_player_can_command_every_member_in_the_order_of_turns()
    {
        Enter("minato", "akari", "haruka");
        Do(new(Act.CommandAll));
        Assert.Equal(new[] { 1, 2, 3, 1 }, Run.Clock.Forecast(Run.Floor, 4).Select(being => being.Id));
        foreach (int id in new[] { 1, 2, 3, 1 })
        {
            Assert.Equal(id, Run.Actor.Id);
            Do(new(Act.Wait));
        }
        // A member who is twice as fast gets two turns in each round. So another member gets only two of the next eight turns.
        Run.Party.Members[2].AddStatus(Tables.Statuses["haste"]);
        Assert.Equal(2, Run.Clock.Forecast(Run.Floor, 8).Count(being => being.Id == 2));
    }

    /// <summary>An enemy stands beside the party. It must not get a turn when the player changes the leader.</summary>
    [Fact]
    public void Another_leader_costs_no_turn()
    {
        Enter("minato", "akari", "haruka");
        Meet("slime");
        Do(new(Act.Wait));
        foreach (int next in new[] { 2, 3, 1, 3 })
        {
            Assert.Equal([new LeaderChanged(next)], Do(new(Act.Lead, next)));
            Assert.Equal(next, Run.Actor.Id);
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Friends_gather_strength_only_where_a_blow_can_follow(bool isBarred)
    {
        Enter("akari", "minato");
        var akari = Run.Party.Members[0];
        var minato = Run.Party.Members[1];
        akari.ChangeSp(100);
        var ground = Run.Floor.Ground;
        var end = ground.Rooms[0].Corner;
        foreach (var cell in ground.Cells()) ground[cell] = cell.Y == end.Y && cell.X >= end.X ? Tile.Room : Tile.Wall;
        Run.Floor.Move(akari, end);
        Run.Floor.Move(minato, end.Step(Direction.East, isBarred ? 1 : 4));
        Run.Spawn(Tables.Species["slime"], 10, end.Step(Direction.East, 2));
        Assert.Equal(isBarred ? null : Act.Skill, Tactics.BestDeed(Run, akari)?.Act);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_the_player_guides_finds_out_what_there_is(bool takeAllOrders)
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11001"] }, "minato", "akari");
        if (takeAllOrders) Do(new(Act.CommandAll));
        var unknown = Run.Floor.Ground.Cells().First(cell => Run.Floor.Ground[cell] != Tile.Wall && !Run.Floor.IsKnown(cell) && Run.Floor.BeingAt(cell) == null);
        Run.Warp(Run.Party.Members[1], unknown);
        Assert.Equal(takeAllOrders, Run.Floor.IsKnown(unknown));
    }

    /// <summary>Healing hurts members who are undead, unless the skill also cures them of this status.</summary>
    [Theory, InlineData("haruka", true), InlineData("minato", false)]
    public void Zombies_are_healed_only_by_what_cures_them(string leader, bool cures)
    {
        Enter(leader, "yato", "akari");
        foreach (var member in Run.Party.Members) member.AddStatus(Tables.Statuses["undead"]);
        var friend = Run.Party.Members[1];
        friend.Hurt(friend.MaxHp * 3 / 4, null);
        int hp = friend.Hp;
        // Effects that heal by themselves must not hurt undead members.
        friend.AddStatus(Tables.Statuses["regen"]);
        new Deed(Run, Tables.Skills["class_cure_5"], Leader, Leader.Facing).Perform();
        Do(new(Act.Wait));
        Assert.InRange(friend.Hp, hp, friend.MaxHp);

        Meet("golem", 3);
        Leader.ChangeSp(Being.MaxSp);
        var choice = new Pilot(Run).ChooseCommand();
        Assert.Equal(cures, choice.Act == Act.Skill);
        if (!cures) return;
        Do(choice);
        Assert.True(friend.Hp > friend.MaxHp / 2);
    }

    /// <summary>A plant cannot run away, even in fear. A sleeping monster cannot answer a blow with a skill.</summary>
    [Theory, InlineData("snapper", "fear"), InlineData("igni", "sleep")]
    public void Nobody_does_what_nature_or_sleep_forbids(string species, string status)
    {
        Enter("minato");
        var other = Meet(species);
        var at = other.At;
        for (int i = 0; i < 30; i++)
        {
            other.AddStatus(Tables.Statuses[status]);
            Chain.UseSkills(Run, other, Occasion.Wounded, Leader);
            Run.Do(new(Act.Wait));
        }
        Assert.Equal(at, other.At);
        Assert.DoesNotContain(Run.TakeEvents(), told => told is Acted acted && acted.Who == other.Id && Tables.Skills[acted.Power].When == Occasion.Wounded);
    }

    [Fact]
    public void Who_is_not_to_go_towards_monsters_does_not_rest_beside_them()
    {
        Enter("akari");
        Do(new(Act.Allow, (int)Order.Fight, (int)Permission.No));
        Meet("wolf");
        Leader.Hurt(Leader.MaxHp * 7 / 10, null);
        Assert.Equal(Act.Strike, new Pilot(Run).ChooseCommand().Act);
    }

    [Fact]
    public void Friends_break_through_to_the_leader_where_somebody_sleeps_in_the_only_way()
    {
        Enter("minato", "akari");
        Build(Tile.Road, ["#########", "a..f....@", "#########"], "slime");
        Run.Floor.Beings.First(being => being.Side == Side.Monsters).FallAsleep();
        while (Run.Clock.Rounds < 30) Do(new(Act.Wait));
        Assert.Equal(1, Run.Party.Members[1].At.StepsTo(Leader.At));
    }

    /// <summary>A skill that gathers strength is wasted if the next blow ends the fight.</summary>
    [Theory, InlineData(100, true), InlineData(10, false)]
    public void Nobody_gathers_strength_for_the_last_blow(int percentOfLife, bool prepares)
    {
        Enter("minato", "akari", "haruka", "yato");
        var foe = Meet("wolf");
        foe.Hurt(foe.MaxHp * (100 - percentOfLife) / 100, null);
        Leader.ChangeSp(Being.MaxSp);
        Assert.Equal(prepares ? Act.Skill : Act.Strike, new Pilot(Run).ChooseCommand().Act);
    }

    [Fact]
    public void A_zombie_is_not_wounded_by_what_it_takes_from_others()
    {
        Enter("kuroe");
        var foe = Meet("sheepwolf");
        foe.AddStatus(Tables.Statuses["paralysis"]);
        Leader.AddStatus(Tables.Statuses["undead"]);
        Leader.ChangeSp(Being.MaxSp);
        Do(new(Act.Skill, 0, Facing: Leader.At.DirectionTo(foe.At)));
        Assert.True(foe.Hp < foe.MaxHp);
        Assert.Equal(Leader.MaxHp, Leader.Hp);
    }

    /// <summary>A confused member could hit friends with the great blow, and the blow does not hurt enemies with the status "safe".</summary>
    [Theory, InlineData("", "", true), InlineData("confusion", "", false), InlineData("", "safe", false)]
    public void A_great_blow_is_kept_where_it_hits_friends_or_hurts_nobody(string ofDoer, string ofFoes, bool strikes)
    {
        Enter("akari", "minato");
        Run.Warp(Run.Party.Members[1], Leader.At.Step(Direction.South));
        Being[] foes = [Meet("sheepwolf"), Meet("sheepwolf"), Meet("sheepwolf")];
        Leader.ChangeSp(Being.MaxSp);
        if (ofDoer != "") Leader.AddStatus(Tables.Statuses[ofDoer]);
        foreach (var foe in foes)
            if (ofFoes != "") foe.AddStatus(Tables.Statuses[ofFoes]);
        Assert.Equal(strikes, new Pilot(Run).ChooseCommand().Act == Act.Skill);
    }

    [Fact]
    public void What_is_kept_for_a_boss_is_kept_until_he_is_in_sight()
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11001"], FirstFloor = 3 });
        Run.Orders[Order.UseOtherItems] = Permission.ForBosses;
        Assert.False(Run.Orders.Allow(Run, Order.UseOtherItems));
        var boss = Run.Floor.Beings.Single(being => being.Species.Boss);
        Run.Floor.Move(Leader, Run.Floor.FindNear(boss.At, cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value);
        Assert.True(Run.Orders.Allow(Run, Order.UseOtherItems));
    }

    /// <summary>A crow that has stolen something escapes. A plant cannot leave its place, so the party can still get the item back.</summary>
    [Theory, InlineData("crow", true), InlineData("snapper", false)]
    public void A_thief_does_not_come_back_and_gets_away_unless_something_holds_it(string species, bool getsAway)
    {
        Enter();
        var thief = Meet(species, 3);
        thief.Loot = Run.NewItem(Tables.Items["FOOD_APPLE"]);
        thief.Goal = Leader.At;
        for (int i = 0; i < 2; i++) Do(new(Act.Wait));
        Assert.Null(thief.Goal);
        Run.Floor.Ground.RoomAt(Leader.At)!.IsDark = true;
        for (int i = 0; i < 200; i++) Do(new(Act.Wait));
        Assert.Equal(getsAway, !Run.Floor.Beings.Contains(thief));
    }
}
