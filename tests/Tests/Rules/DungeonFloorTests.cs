using Quorlane.Rules;

namespace Quorlane.Tests;

public class DungeonFloorTests : DungeonTest
{
    public static TheoryData<string> Dungeons => [.. Tables.Dungeons.Where(dungeon => dungeon.Info != "").Select(dungeon => dungeon.Code)];

    [Fact]
    public void The_tables_have_no_mistakes() => Assert.True(Tables.Problems.Count == 0, string.Join('\n', Tables.Problems));

    [Theory, MemberData(nameof(Dungeons))]
    public void Every_floor_is_whole(string code)
    {
        var dungeon = Tables.Dungeons[code];
        for (ulong seed = 1; seed <= 10; seed++)
            for (int number = 1; number <= dungeon.Floors; number++)
            {
                var run = Run
                    .Begin(Tables, new(dungeon, seed) { FirstFloor = number,
                    Party = [new(1, Tables.Species["minato"], 1), new(2, Tables.Species["akari"], 1)] });
                string place = $"{code} floor {number}, seed {seed}";
                var ground = run.Floor.Ground;
                Assert.True(ground.Width <= Ground.MaxWidth && ground.Height <= Ground.MaxHeight && ground.Rooms.Count >= 3, place);

                Assert.All(ground.Rooms, room => Assert.True(ground.CellsOf(room).Any(cell => ground[cell] == Tile.Room),
                    $"{place}: room {room.Number} is lost"));

                // The party must be able to reach all cells on which it can stand, if it opens the doors.
                var reached = Reach(run);
                foreach (var cell in ground.Cells().Where(cell => ground[cell] is Tile.Room or Tile.Path or Tile.Road))
                    Assert.True(reached.Contains(cell), $"{place}: nobody comes to {cell}");

                Assert.True(CountBlind(ground) < 5, $"{place}: a passage leads nowhere");

                bool hasWay = run.Floor.Items.Count(item => item.Type.Kind is ItemKind.Stairs or ItemKind.Exit) == 1, hasBoss = run.Floor.Beings
                    .Count(being => being.Species.Boss) == 1;
                Assert.True(hasWay != hasBoss, $"{place}: the way on is missing");
                Assert.True(run.Floor.Items.Select(item => item.At).Distinct().Count() == run.Floor.Items.Count,
                    $"{place}: things lie on each other");
                Assert.All(run.Floor.Beings, being => Assert.True(run.Floor.CanStand(being, being.At)
                    && run.Floor.BeingAt(being.At) == being, $"{place}: {being.Species} stands in {ground[being.At]}"));
            }
    }

    /// <summary>Returns the number of passage cells that lead nowhere. A few of them are normal where passages run side by side.</summary>
    static int CountBlind(Ground ground)
    {
        HashSet<Cell> blind = [];
        while (ground.Cells().Where(cell => ground[cell] is Tile.Path or Tile.Road && !blind.Contains(cell) && IsEnd(cell)).ToArray() is { Length: > 0 } ends) blind.UnionWith(ends);
        return blind.Count;

        bool IsEnd(Cell cell) => Directions.All.Count(way => !way.IsDiagonal() && cell.Step(way) is var next && ground[next] != Tile.Wall && !blind.Contains(next)) <= 1;
    }

    /// <summary>Returns all cells that the leader can reach. Solid objects block the way, but doors do not.</summary>
    static HashSet<Cell> Reach(Run run)
    {
        var reached = new HashSet<Cell>();
        var open = new Stack<Cell>([run.Party.Leader.At]);
        while (open.TryPop(out var cell))
        {
            if (!reached.Add(cell) || run.Floor.ItemAt(cell) is { Type.IsSolid: true, Type.Kind: not ItemKind.Door }) continue;
            foreach (var direction in Directions.All)
                if (run.Floor.Ground[cell.Step(direction)] is not (Tile.Wall or Tile.Water) && run.Floor.Ground.IsCornerFree(cell, direction))
                    open.Push(cell.Step(direction));
        }
        return reached;
    }

    [Fact]
    public void The_same_seed_makes_the_same_floor_whatever_happened_before()
    {
        var setup = new Setup(Tables.Dungeons["D11003"], 5) { Party = [new(1, Tables.Species["minato"], 30)] };
        var direct = Run.Begin(Tables, setup with { FirstFloor = 2 });
        var played = Run.Begin(Tables, setup);
        for (int i = 0; i < 20; i++) played.Do(new(Act.Wait));
        played.EnterFloor(2);
        Assert.Equal(Describe(direct), Describe(played));

        static string Describe(Run run) =>
            string.Join('\n',
            run.Floor.Items.Select(item => $"{item.Type} {item.At}")
            .Concat(run.Floor.Beings.Where(being => being.Side != Side.Party).Select(being => $"{being.Species} {being.At}")));
    }

    /// <summary>
    /// The recommended level of a dungeon must fit its monsters, or players learn to ignore it. Monsters are weaker only in the dungeon that a
    /// character enters alone and without equipment.
    /// </summary>
    [Fact]
    public void Foes_have_about_the_level_that_their_dungeon_advises()
    {
        const string BareHands = "D12006";
        const int Near = 7;
        Assert.Empty(Tables.Stages.Where(stage => stage.Dungeon!.Code != BareHands && Math.Abs(stage.Level.High - stage.Dungeon.Level) > Near).Select(stage => stage.Code));
        var friend = Tables.Species["minato"];
        var foe = Tables.Species["slime"];
        // Monsters must gain more attack per level than characters, because characters also have equipment.
        Assert.True(foe.Value(Stat.Attack, 50) * friend.Attack > friend.Value(Stat.Attack, 50) * foe.Attack);
    }

    /// <summary>When the player commands all members, the member who lights a room must see all of it. The leader may be somewhere else.</summary>
    [Fact]
    public void Whoever_lights_a_room_sees_it()
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons["D11003"], FirstFloor = 3 }, "minato", "akari");
        Do(new(Act.CommandAll));
        Do(new(Act.Wait));
        var room = Run.Floor.Ground.Rooms.First(room => Run.Floor.Ground.RoomAt(Leader.At) != room && Run.Shop?.Room != room && Run.Floor.MonsterHouse != room);
        room.IsDark = true;
        var cells = Run.Floor.Ground.CellsOf(room).Where(cell => Run.Floor.Ground[cell] == Tile.Room).ToArray();
        Run.Floor.Move(Run.Actor, cells.First(cell => Run.Floor.BeingAt(cell) == null && Run.Floor.ItemAt(cell) == null));
        Do(new(Act.Use, Carry("SCROLL_LIGHT").Id));
        Assert.All(cells, cell => Assert.True(Run.Floor.IsKnown(cell)));
    }
}
