using System.IO.Compression;
using Quorlane.Rules;

namespace Quorlane.Tests;

public class DungeonRunTests : DungeonTest
{
    /// <summary>The leader comes out of the water, where the friend cannot stand. The friend must step aside, because they cannot change places.</summary>
    [Fact]
    public void Friends_on_the_shore_make_way_for_whoever_comes_over_the_water()
    {
        Enter("nagi", "akari");
        var friend = Run.Party.Members[1];
        var shore = Run.Floor.Ground.Rooms[0].Middle;
        Run.Floor.Move(Leader, shore.Step(Direction.West));
        Run.Floor.Move(friend, shore);
        Run.Floor.Ground[Leader.At] = Tile.Water;
        Do(new(Act.Step, Facing: Direction.East));
        Assert.Equal((shore, true), (Leader.At, Run.Floor.CanStand(friend, friend.At)));
    }

    [Fact]
    public void Automatic_play_comes_out_of_the_water_also_where_friends_stand_between_pools()
    {
        Enter("nagi", "haruka", "sen", "ririka");
        var middle = Run.Floor.Ground.Rooms[0].Middle;
        foreach (var direction in Directions.All)
            if (middle.Step(direction).Y != middle.Y) Run.Floor.Ground[middle.Step(direction)] = Tile.Water;
        Run.Floor.Move(Leader, middle.Step(Direction.South));
        foreach (var (friend, step) in Run.Party.Members.Skip(1).Zip([-1, 0, 1])) Run.Floor.Move(friend, new(middle.X + step, middle.Y));
        Run.Place(Run.NewItem(Tables.Items["POTION_HEAL_1"], 1), middle);
        Run.Floor.ItemAt(middle)!.IsSeen = true;
        var pilot = new Pilot(Run);
        for (int i = 0; i < 5 && Run.Bag.Items.Count == 0; i++) Do(pilot.ChooseCommand());
        Assert.Single(Run.Bag.Items);
    }

    [Fact]
    public void Recorded_runs_go_as_they_did()
    {
        string shelf = Path.Combine(Folder(), "Runs");
        using var zip = ZipFile.OpenRead(Path.Combine(shelf, "tables.zip"));
        var tables = new GameTables(name => new StreamReader(zip.GetEntry(name)!.Open()).ReadToEnd());
        foreach (string file in Directory.GetFiles(shelf, "*.run"))
        {
            var recording = Recording.Load(tables, File.ReadAllBytes(file));
            var (run, digest) = recording.Replay(tables);
            Assert.True(digest == recording.Digest && run.Ending == Outcome.Clear,
                $"The rules have changed for {recording.Setup.Dungeon}. If that was intended, record the runs again: DungeonTrial --record");
        }
    }

    [Fact]
    public void Companions_keep_up_through_passages()
    {
        var setup = new Setup(Tables.Dungeons["D11001"],
            3) { Party = [.. new[] { "minato", "akari", "haruka" }.Select((code, at) => new Member(at + 1, Tables.Species[code], 9))] };
        var run = Run.Begin(Tables, setup);
        var pilot = new Pilot(run);
        int near = 0, far = 0;
        while (run.Ending == null)
        {
            run.Do(pilot.ChooseCommand());
            foreach (var member in run.Party.Living)
                if (member.At.StepsTo(run.Party.Leader.At) <= 5) near++;
                else far++;
        }
        Assert.True(far * 10 < near, $"They were far away in {far} of {near + far} turns.");
    }

    [Fact]
    public void Automatic_play_waits_for_friends_from_whom_a_trap_has_parted_it()
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11001"] }, "minato", "akari");
        foreach (var being in Run.Floor.Beings.Where(being => being.Side == Side.Monsters).ToArray()) Run.Floor.Remove(being);
        var pilot = new Pilot(Run);
        Do(pilot.ChooseCommand());
        var friend = Run.Party.Members[1];
        Run.Warp(Leader, Run.Floor.Ground.Cells().Where(Run.Floor.CanHoldItem).MaxBy(cell => cell.StepsTo(friend.At)));
        var place = Leader.At;
        int rounds = 0;
        for (; friend.At.StepsTo(place) > 8; rounds++) Do(pilot.ChooseCommand());
        Assert.Equal(place, Leader.At);
        Assert.True(rounds > 0);
    }

    [Fact]
    public void Automatic_play_gets_to_a_foe_behind_a_friend_also_while_all_take_orders()
    {
        Enter("minato", "akari");
        var foe = Meet("slime", 4);
        Run.Floor.Move(Run.Party.Members[1], Leader.At.Step(Leader.At.DirectionTo(foe.At)));
        Do(new(Act.CommandAll));
        var pilot = new Pilot(Run);
        for (int i = 0; i < 8; i++)
        {
            foe.AddStatus(Tables.Statuses["pinned"]);
            Do(pilot.ChooseCommand());
        }
        Assert.Equal(1, Leader.At.StepsTo(foe.At));
    }

    [Theory, InlineData("STAIRS_DOWN"), InlineData("TRAP_SLEEP")]
    public void Automatic_play_leads_friends_who_take_orders_past_what_would_happen_to_them(string what)
    {
        Enter("minato", "akari");
        var friend = Run.Party.Members[1];
        var way = Directions.All.First(way => Enumerable.Range(0, 4).All(step => Run.Floor.IsPassable(Leader, Leader.At.Step(way, step), way)));
        Run.Floor.Move(friend, Leader.At.Step(way, 4));
        Run.Place(Run.NewItem(Tables.Items[what]), Leader.At.Step(way, 2));
        Run.Floor.ItemAt(Leader.At.Step(way, 2))!.IsSeen = true;
        Do(new(Act.CommandAll));
        var pilot = new Pilot(Run);
        for (int i = 0; i < 10; i++)
        {
            Do(Run.Actor == friend ? pilot.ChooseCommand() : new(Act.Wait));
            // The friend may walk over stairs, but not over a trap.
            bool isOnThing = friend.At == Leader.At.Step(way, 2);
            Assert.Null(Run.Question);
            Assert.True(what == "STAIRS_DOWN" || !isOnThing);
        }
        Assert.Equal(1, friend.At.StepsTo(Leader.At));
    }

    [Fact]
    public void Automatic_play_goes_after_a_foe_past_stairs()
    {
        Enter();
        var foe = Meet("slime", 4);
        var stairs = Leader.At.Step(Leader.At.DirectionTo(foe.At), 2);
        Run.Place(Run.NewItem(Tables.Items["STAIRS_DOWN"]), stairs);
        Run.Floor.ItemAt(stairs)!.IsSeen = true;
        var pilot = new Pilot(Run);
        for (int i = 0; i < 8; i++)
        {
            foe.AddStatus(Tables.Statuses["pinned"]);
            Do(pilot.ChooseCommand());
            Assert.Null(Run.Question);
        }
        Assert.False(foe.IsAlive);
    }

    /// <summary>A trap has thrown the leader behind a closed door. Automatic play must open this door, even if it leaves all other things closed.</summary>
    [Fact]
    public void Automatic_play_opens_the_only_way_out()
    {
        Enter();
        var way = Directions.All.First(way => !way.IsDiagonal() && Run.Floor.CanStep(Leader, way));
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = cell == Leader.At || cell == Leader.At.Step(way) ? Tile.Path : Tile.Wall;
        foreach (var thing in Run.Floor.Items.ToArray()) Run.Floor.Remove(thing);
        Run.Place(Run.NewItem(Tables.Items["DOOR_1"]), Leader.At.Step(way));
        Do(new(Act.Allow, (int)Order.TakeItems, (int)Permission.No));
        Assert.Equal(new(Act.Strike, Facing: way), new Pilot(Run).ChooseCommand());
    }

    [Fact]
    public void Automatic_play_waits_until_its_leader_can_walk_and_for_nobody_in_a_wall()
    {
        Enter();
        Leader.AddStatus(Tables.Statuses["pinned"]);
        var pilot = new Pilot(Run);
        pilot.ChooseCommand();
        Assert.Equal(Errand.Rest, pilot.Errand);

        Enter();
        var ghost = Meet("wisp", 2);
        (pilot = new(Run)).ChooseCommand();
        Run.Floor.Ground[ghost.At] = Tile.Wall;
        Run.Floor.Move(ghost, new(1, 1));
        for (int i = 0; i < 3; i++) Do(pilot.ChooseCommand());
        Assert.NotEqual(Errand.Fight, pilot.Errand);
    }

    /// <summary>The passage forms a ring, and one cell of the direct way is still unknown. The route avoids this cell only if the other way is short.</summary>
    [Theory]
    [InlineData(2, Direction.South)]
    [InlineData(6, Direction.East)]
    public void Whoever_points_at_something_near_is_not_led_far_around(int depth, Direction way)
    {
        const int Width = 5;
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11001"] });
        var floor = Run.Floor;
        var ground = Run.Floor.Ground;
        var corner = ground.Cells().First(at => at is { X: > 0, Y: > 0 } && at.X + Width < ground.Width - 1 && at.Y + depth < ground.Height - 1
            && !floor.IsKnown(at.Step(Direction.East, 3)));
        foreach (var cell in ground.Cells())
        {
            var (x, y) = (cell.X - corner.X, cell.Y - corner.Y);
            bool isInside = x is >= 0 and <= Width && y >= 0 && y <= depth;
            bool isSide = x is 0 or Width || y == 0 || y == depth;
            ground[cell] = isInside && isSide ? Tile.Path : Tile.Wall;
            if ((x, y) != (3, 0)) floor.MarkKnown(cell);
        }
        foreach (var being in floor.Beings.ToArray())
            if (being != Leader) floor.Remove(being);
        foreach (var item in floor.Items.ToArray()) floor.Remove(item);
        floor.Move(Leader, corner);
        Assert.Equal(corner.Step(way), new Scout(Run).FindRouteToOrNear(corner.Step(Direction.East, Width), new HashSet<Cell>())?.Cells[0]);
    }

    [Fact]
    public void A_saved_run_goes_on_as_if_it_had_never_stopped()
    {
        var setup = new Setup(Tables.Dungeons["D11009"],
            3) { Party = [.. new[] { "minato", "kuroe", "haruka" }.Select((code, at) => new Member(at + 1, Tables.Species[code], 24))], Money = 500 };
        var run = Run.Begin(Tables, setup);
        var pilot = new Pilot(run);
        for (int turn = 0; run.Ending == null; turn++)
        {
            if (turn % 150 == 0)
            {
                byte[] saved = run.Save();
                var loaded = Run.Load(Tables, saved);
                Assert.Equal(saved, loaded.Save());
                // The original run and the loaded run must continue in exactly the same way.
                run.TakeEvents();
                for (int i = 0; i < 30 && run.Ending == null; i++)
                {
                    var command = pilot.ChooseCommand();
                    Assert.Equal(run.Do(command), loaded.Do(command));
                    Assert.Equal(run.TakeEvents().Select(happened => happened.ToString()),
                        loaded.TakeEvents().Select(happened => happened.ToString()));
                }
            }
            else run.Do(pilot.ChooseCommand());
        }
    }

    /// <summary>Half of this player's commands are random, with random targets and directions.</summary>
    [Fact]
    public void A_clumsy_player_breaks_nothing()
    {
        var characters = Tables.Species.Where(species => species.Class != null).ToList();
        for (ulong seed = 1; seed <= 60; seed++)
        {
            var chance = new Dice(seed);
            chance.Shuffle(characters);
            var dungeon = chance.Pick(Tables.Dungeons.Where(dungeon => dungeon.Info != "").ToList());
            var run = Run
                .Begin(Tables, new(dungeon, seed) { FirstFloor = chance.Between(1, dungeon.Floors), Money = 500,
                Party = [.. characters.Take(4).Select((species, at) => new Member(at + 1, species, dungeon.Level + 5) { IsHelper = at == 3 })] });
            var pilot = new Pilot(run);
            int round = -1;
            for (int i = 0; i < 1500 && run.Ending is null or Outcome.Request or Outcome.Suspend; i++)
            {
                bool choosesItem = run.Bag.Items.Count > 0 && chance.Chance(50);
                int what = choosesItem ? chance.Pick(run.Bag.Items).Id : chance.Roll(8);
                int to = run.Question?.Choices.FirstOrDefault() ?? chance.Roll(5);
                bool isAdvised = chance.Chance(50) && run.Ending == null;
                var command = isAdvised ? pilot.ChooseCommand()
                    : new((Act)chance.Roll(32), what, to, chance.Chance(70) ? chance.Pick(Directions.All) : null);
                if (command.Act == Act.GiveUp) continue;
                Assert.True(run.Do(command) == Refusal.None || !isAdvised, $"{dungeon} {seed}: automatic play wants {command}, which it may not.");
                run.TakeEvents();
                Assert.True(run.Clock.Rounds >= round && run.Bag.Items.Count <= run.Bag.Size
                    && run.Floor.Beings.Distinct().Count() == run.Floor.Beings.Count);
                Assert.All(run.Floor.Beings, being => Assert.True(being.IsAlive && run.Floor.BeingAt(being.At) == being));
                round = run.Clock.Rounds;
            }
        }
    }

    [Fact]
    public void Damaged_saves_are_told_apart()
    {
        byte[] saved = Enter().Save();
        Assert.True(saved.Length < 4000);
        byte[] bent = [.. saved];
        bent[bent.Length / 2] ^= 1;
        foreach (byte[] damaged in new[] { [], [1, 2, 3], bent, saved[..^9] }) Assert.Throws<InvalidDataException>(() => Run.Load(Tables, damaged));
    }

    public static TheoryData<string, Refusal> Mistakes => new()
    {
        { "Answer 1", Refusal.NoQuestion }, { "Step", Refusal.NotHere }, { "Use 99", Refusal.NoSuchThing },
        { "Throw -1 North", Refusal.NoSuchThing }, { "Skill 7", Refusal.NoSuchThing }, { "Skill -1", Refusal.NoSuchThing },
        { "Skill 0 North", Refusal.TooFewPoints }, { "Leave", Refusal.NotHere }, { "Lead 1", Refusal.NoSuchThing },
        { "Lead 5", Refusal.NoSuchThing }, { "PickUp", Refusal.NotHere }, { "Spring", Refusal.NotHere }, { "Pay", Refusal.NotHere },
        { "CallRescue", Refusal.Unknown }, { "Revive", Refusal.NotHere }, { "Allow 99 1", Refusal.NoSuchThing }, { "Keep 99", Refusal.NoSuchThing },
        { "Exchange 4", Refusal.NoSuchThing },
    };

    [Theory, MemberData(nameof(Mistakes))]
    public void What_cannot_be_done_is_refused_and_changes_nothing(string command, Refusal refusal)
    {
        Enter("minato", "akari");
        Leader.ChangeSp(-Being.MaxSp);
        Run.TakeEvents();
        byte[] before = Run.Save();
        Assert.Equal(refusal, Run.Do(Command.Read(command)));
        Assert.Equal(before, Run.Save());
        Assert.Empty(Run.TakeEvents());
    }

    [Theory, InlineData("Wait"), InlineData("Step NorthEast"), InlineData("Skill 0 3"), InlineData("Use 14 2 West"), InlineData("Answer 1")]
    public void Commands_are_written_as_they_are_read(string text) => Assert.Equal(text, Command.Read(text).ToString());
}
