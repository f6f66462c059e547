using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;

namespace Quorlane.Tests;

/// <summary>Tests where the party goes after a tap, while a finger is held, and with the buttons for single steps.</summary>
public sealed class WalkTests : PlayTest
{
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_leads_to_a_cell_but_a_drag_does_not(bool isDrawn)
    {
        Begin();
        var from = Leader.At;
        var goal = Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(from)!)
            .First(cell => cell.StepsTo(from) > 1 && Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null);
        Play.Controls.Touch(goal);
        Play.Controls.Touch(goal, isDrawn);
        Assert.False(Play.Advance(core.Options.Value));
        Play.Controls.Touch(null);
        for (int step = 0; step < 20 && Play.Advance(core.Options.Value); step++) { }
        Assert.Equal(isDrawn ? from : goal, Leader.At);
        Assert.Null(Play.CurrentWalk);
    }

    /// <summary>
    /// The message begins with the direction in which the enemy is, because it may be outside the screen. If the enemy is near, the message only says
    /// so.
    /// </summary>
    [Theory, InlineData(1, 6, "左"), InlineData(9, 3, "右"), InlineData(5, 1, "上"), InlineData(7, 9, "下"), InlineData(8, 2, "近く")]
    public void The_player_hears_where_a_foe_is(int x, int y, string where) =>
        Assert.StartsWith(where, Words.Of(Stop.Sight.ForFoeAt(new(x, y), walker: new(5, 5)).Line!.Value), StringComparison.Ordinal);

    /// <summary>The player must get the reason for the stop, even if the tap hit a friend who hides the floor.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_walk_ends_when_a_foe_comes_into_sight(bool isHidden)
    {
        Begin("minato", "akari");
        var goal = Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(Leader.At)!).Where(cell => Run.Floor.BeingAt(cell) == null).MaxBy(cell => cell.StepsTo(Leader.At));
        Play.Controls.Tap(new(goal, isHidden ? Run.Party.Members[1].Id : 0));
        Assert.True(Play.Advance(core.Options.Value));
        Run.Spawn(Tables.Species["slime"], 1, Run.Floor.Ground.Cells().First(cell => !Run.Sees(cell)))!.FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(goal, Play.CurrentWalk?.Goal);
        Meet("slime", distance: 2);
        // Forget the event of its arrival, as if the enemy had been on this floor for a long time.
        Run.TakeEvents();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Null(Play.CurrentWalk);
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE));
    }

    /// <summary>The leader must attack from a free cell. It may be a cell that the party otherwise avoids, such as one beside a plant that bites.</summary>
    [Theory, InlineData(-1), InlineData(0), InlineData(1), InlineData(-1, "snapper")]
    public void Nobody_takes_the_place_of_a_friend_who_fights(int side, string species = "slime")
    {
        Begin("minato", "akari");
        FillPools();
        var at = Run.Floor.Ground.Cells().First(cell => Directions.All.All(way => Run.Floor.Ground.Has(cell.Step(way, 2)) && Run.Floor.Ground[cell.Step(way, 2)] == Tile.Room));
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Floor.Move(Leader, at);
        Run.Floor.Move(Run.Party.Members[1], at.Step(Direction.North));
        var foe = Run.Spawn(Tables.Species[species], 1, at.Step(Direction.North, 2).Step(Direction.East, side))!;
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal((1, true), (Leader.At.StepsTo(foe.At), Leader.At != at.Step(Direction.North)));
    }

    /// <summary>The way was free when the party set out, but now the friend blocks it.</summary>
    [Fact]
    public void Whoever_goes_for_a_foe_goes_round_a_friend_who_begins_to_fight()
    {
        Begin("minato", "akari");
        FillPools();
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var room = Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!;
        Run.Warp(Leader, new(room.Corner.X, room.Middle.Y));
        var akari = Run.Party.Members[1];
        Run.Floor.Move(akari, Leader.At.Step(Direction.South));
        akari.NextTurn = int.MaxValue / 2;
        var foe = Run.Spawn(Tables.Species["kingslime"], 40, Leader.At.Step(Direction.East, 4))!;
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.North));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        for (int step = 0; step < 2; step++) Assert.True(Play.Advance(core.Options.Value));
        Run.Floor.Move(akari, Leader.At.Step(Direction.East));
        while (Play.Advance(core.Options.Value)) { }
        Assert.True(foe.Hp < foe.MaxHp);
    }

    /// <summary>In a passage that is one cell wide, only friends who can fight from farther back let the leader pass.</summary>
    [Theory, InlineData("akari", false), InlineData("haruka", true)]
    public void No_tap_on_a_foe_pushes_a_friend_out_of_the_fight(string who, bool letsPass)
    {
        Begin("minato", who);
        FillPools();
        var at = Run.Floor.Ground.Rooms[0].Corner;
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = cell.Y == at.Y && cell.X - at.X is >= 0 and < 3 ? Tile.Room : Tile.Wall;
        Run.Warp(Leader, at);
        Run.Floor.Move(Run.Party.Members[1], at.Step(Direction.East));
        var foe = Run.Spawn(Tables.Species["slime"], 9, at.Step(Direction.East, 2))!;
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.TakeNews();
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Play.Advance(core.Options.Value);
        Assert.Equal(letsPass, Leader.At != at);
        Assert.Equal(!letsPass, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FRIEND)));
    }

    /// <summary>
    /// The walk goes on if the new enemy is outside the screen. It also goes on if a friend fights an enemy that was already on the screen at the
    /// tap.
    /// </summary>
    [Theory, InlineData(8, false), InlineData(4, false), InlineData(4, true)]
    public void A_walk_goes_on_past_what_is_no_news(int distance, bool fights)
    {
        Begin("minato", "akari");
        FillPools();
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var from = Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!.Corner;
        Run.Warp(Leader, from);
        Run.Floor.Move(Run.Party.Members[1], from.Step(Direction.South));
        Run.TakeEvents();
        var there = from.Step(Direction.East, distance).Step(Direction.South, 2);
        var foe = fights ? Run.Spawn(Tables.Species["slime"], 1, there) : null;
        if (foe != null) foe.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Tap(from.Step(Direction.East, 6));
        Assert.True(Play.Advance(core.Options.Value));
        if (fights) Run.Party.Members[1].Hurt(1, foe);
        else Run.Spawn(Tables.Species["slime"], 1, there)!.FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(distance > 5 || fights, Play.CurrentWalk != null);
    }

    /// <summary>The leader is too far away to see the enemy, but the player can see it beside the friend.</summary>
    [Fact]
    public void A_walk_ends_when_a_friend_lights_up_a_foe()
    {
        Begin("minato", "akari");
        FillPools();
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var room = Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!;
        room.IsDark = true;
        Run.Warp(Leader, room.Corner);
        Run.Floor.Move(Run.Party.Members[1], room.Corner.Step(Direction.South, 3));
        Run.TakeEvents();
        Play.Controls.Tap(room.Corner.Step(Direction.East, 5));
        Assert.True(Play.Advance(core.Options.Value));
        Run.Spawn(Tables.Species["kingslime"], 40, Run.Party.Members[1].At.Step(Direction.South))!.FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Null(Play.CurrentWalk);
    }

    /// <summary>The player already knows of the enemy, so only its approach stops the party.</summary>
    [Fact]
    public void A_walk_ends_when_a_foe_comes_up_and_the_player_hears_why()
    {
        Begin("minato");
        FillPools();
        var foe = Meet("slime", distance: 4);
        Play.Do(new(Act.Face, Facing: Leader.At.DirectionTo(foe.At).Turn(1)));
        Play.TakeNews();
        Play.Controls.Tap(Leader.At.Step(Leader.At.DirectionTo(foe.At), 3));
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal(1, Leader.At.StepsTo(foe.At));
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE));
    }

    /// <summary>
    /// When the player uses another button, the party forgets where it was going. If the finger is still held, the game shows that it has no effect.
    /// </summary>
    [Theory, InlineData("ring"), InlineData("time"), InlineData("automatic play"), InlineData("the one who walks"), InlineData("ring", true)]
    public void Another_button_ends_a_walk(string button, bool isHeld = false)
    {
        Begin("minato");
        var goal = Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(Leader.At)!).MaxBy(cell => cell.StepsTo(Leader.At));
        var controls = Play.Controls;
        if (isHeld) controls.Touch(goal);
        if (isHeld) controls.CompleteLongTap();
        else controls.Tap(goal);
        Assert.True(Play.Advance(core.Options.Value));
        if (button == "ring") controls.DirectionRing = Leader.At.DirectionTo(goal).Turn(4);
        else if (button == "time") controls.IsWaitButtonHeld = true;
        else if (button == "automatic play") controls.AutoButton = 1;
        else controls.Tap(new(Leader.At.Step(Direction.North), IsOnControlledMember: true));
        Assert.Equal(button != "the one who walks", Play.Advance(core.Options.Value));
        controls.DirectionRing = null;
        controls.IsWaitButtonHeld = false;
        controls.AutoButton = 0;
        Assert.False(Play.Advance(core.Options.Value));
        Assert.Equal(isHeld, controls.IsRefused);
    }

    /// <summary>While the leader moves, the figure covers the next cell. So taps on the figure must count as taps on this cell.</summary>
    [Fact]
    public void Taps_in_quick_succession_all_count()
    {
        Begin("minato");
        FillPools();
        var way = Run.Floor.Ground.Cells().First(cell => Enumerable.Range(0, 4).All(steps => Run.Floor.Ground[cell.Step(Direction.North, steps)] == Tile.Room));
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Warp(Leader, way);
        for (int tap = 1; tap < 4; tap++)
        {
            Play.Controls.Tap(new(Leader.At.Step(Direction.North), IsOnControlledMember: true));
            Play.Advance(core.Options.Value);
            Assert.Equal(way.Step(Direction.North, tap), Leader.At);
        }
    }

    /// <summary>
    /// `place` is the plan of a passage, with the leader at @. The player taps t, and the party must come to e: the end of the passage, a branch, the
    /// cell before an item (r), or the cell from which it sees an enemy (m). A hidden trap (T) stops the party too. If the player taps a near cell, an
    /// item (R) or a place on the map (x), the party goes exactly there. If the player taps an enemy (M), the party defeats it. A chest that the player
    /// has not seen (V) stays closed.
    /// </summary>
    [Theory]
    [InlineData("----e -#### t#### -#### @####")]
    [InlineData("--e-- -#-#- t#-#- -#-#- @####")]
    [InlineData("-er-- -#### t#### -#### @####")]
    [InlineData("-e-m- -#### t#### -#### @####")]
    [InlineData("----- -#### -#### e#### @####")]
    [InlineData("----- T#### t#### -#### @####")]
    [InlineData("----- -#### R#### -#### @####")]
    [InlineData("----- -#### x#### -#### @####")]
    [InlineData("----- V#### e#### -#### @####")]
    [InlineData("----- -#### M#### e#### @####")]
    [InlineData("---e# -#### --### #-### #@###", true)]
    [InlineData("===ee ===ee ==### ==### @=###", true)]
    [InlineData("===ee ===ee ==### ==### =@###", true)]
    [InlineData("--### --### ---@# -t### --### ee### ee###", true)]
    [InlineData("###-- --e-- ##-## ##-## ##@##", true)]
    public void A_passage_leads_round_its_bends(string place, bool isHeld = false)
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var run = Play.Run;
        var floor = Play.Run.Floor;
        var rock = floor.Ground.Cells().First(corner => Plan(corner).All(spot => floor.Ground.Has(spot.At) && floor.Ground.RoomAt(spot.At) == null && !floor.IsKnown(spot.At)));
        foreach (var (mark, at) in Plan(rock)) floor.Ground[at] = mark == '#' ? Tile.Wall : place.Contains('=') ? Tile.Road : Tile.Path;
        var spots = Plan(rock).DistinctBy(spot => spot.Mark).ToDictionary(spot => spot.Mark, spot => spot.At);
        if (spots.TryGetValue('r', out var thing)) run.Place(run.NewItem(Tables.Items["STONE_PEBBLE"]), thing);
        if (spots.TryGetValue('m', out var foe)) run.Spawn(Tables.Species["slime"], 1, foe)!.FallAsleep();
        if (spots.TryGetValue('R', out var wanted)) run.Place(run.NewItem(Tables.Items["STONE_PEBBLE"]), wanted);
        if (spots.TryGetValue('V', out var chest)) run.Place(run.NewItem(Tables.Chests[0]), chest);
        if (spots.TryGetValue('T', out var trap)) run.Place(run.NewItem(Tables.Items["TRAP_SPIKE"]), trap);
        var prey = spots.TryGetValue('M', out var hunted) ? run.Spawn(Tables.Species["slime"], 1, hunted) : null;
        prey?.FallAsleep();
        run.Warp(run.Party.Leader, spots['@']);
        // Let the leader look elsewhere. That costs no turn, but the party then notices the enemies in sight, so they are not new after the tap.
        Play.Do(new(Act.Face, Facing: Direction.North));
        var ends = Plan(rock).Where(spot => "eRTx".Contains(spot.Mark)).Select(spot => spot.At).ToArray();
        Play.Controls.Tap(prey != null ? new Spot(hunted, prey.Id) : new Spot(spots.GetValueOrDefault('t', spots.GetValueOrDefault('V', ends[0])), WasTappedOnMap: spots.ContainsKey('x')));
        var finger = spots.GetValueOrDefault('t', spots['@'].Step(Direction.North, 2));
        for (int step = 0; step < 40; step++)
        {
            // The camera follows the party. So a held finger always points equally far ahead of the party.
            if (isHeld) Play.Controls.Touch(new Cell(run.Party.Leader.At.X + finger.X - spots['@'].X, run.Party.Leader.At.Y + finger.Y - spots['@'].Y));
            if (isHeld && step == 0) Play.Controls.CompleteLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Play.Controls.Touch(null);
        Assert.False(Play.Advance(core.Options.Value));
        Assert.Contains(run.Party.Leader.At, ends);
        Assert.False(Play.IsUnderway);
        Assert.NotEqual(true, prey?.IsAlive);
        Assert.Equal(spots.ContainsKey('V'), floor.ItemAt(chest) is { Type.IsSolid: true });

        // Returns the cells of the place and their marks, with rock around them.
        IEnumerable<(char Mark, Cell At)> Plan(Cell corner) =>
            $"####### {place} #######".Split(' ').SelectMany((line, y) => $"#{line}#"[..7].Select((mark, x) => (mark, new Cell(corner.X + x, corner.Y + y))));
    }

    /// <summary>
    /// A finger is held so that it points out of a room, while the camera follows the party. The party may stop only where the passage branches or
    /// ends.
    /// </summary>
    [Fact]
    public void A_finger_that_stays_leads_through_each_passage()
    {
        List<string> stuck = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(100))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var door in ground.Rooms.SelectMany(room => room.Thresholds))
            {
                LeaveAlone();
                Play.Run.Warp(leader, door);
                var way = Directions.All.First(way => !way.IsDiagonal() && ground[door.Step(way.Turn(4))] == Tile.Room);
                HashSet<Cell> passed = [];
                do
                {
                    LeaveAlone();
                    Play.Controls.Touch(leader.At.Step(way, 3));
                    if (passed.Count == 0) Play.Controls.CompleteLongTap();
                    Play.Controls.AdvanceTime(0.2f);
                }
                while (passed.Add(leader.At) && Play.Advance(core.Options.Value));
                Play.Controls.Touch(null);
                bool isThrough = passed.Any(cell => LeavesChoice(cell, door));
                bool isDeadEnd = leader.At != door && WaysFrom(leader.At) <= 1;
                if (!isThrough && !isDeadEnd) stuck.Add($"{dungeon}: from {door} to {leader.At}");
            }

            bool LeavesChoice(Cell cell, Cell door)
            {
                if (cell == door) return WaysFrom(cell) > 1;
                bool isOpenGround = ground.RoomAt(cell) != null || ground[cell] == Tile.Road;
                return isOpenGround || WaysFrom(cell) > 2;
            }

            int WaysFrom(Cell cell) => Directions.All.Count(way => !way.IsDiagonal() && ground[cell.Step(way)] is Tile.Path or Tile.Road);
            void LeaveAlone() => floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
        }
        Assert.Empty(stuck);
    }

    /// <summary>
    /// A finger is held, and always points equally far ahead of the party (t from @). The party must follow it into a passage to which it pointed,
    /// even at a sharp angle, and otherwise go along the wall. If the finger is lifted soon, it counts as a slow tap.
    /// </summary>
    [Theory]
    [InlineData("#e##### #-##### #t##### ....... ....... ......@")]
    [InlineData("####### ####t## e...... ....... ....... ......@")]
    [InlineData("####### ####### ######t .....@e")]
    [InlineData("....... ....... @t.o..e ....... .......")]
    [InlineData("....... ......e @.too.. ...oo.. .......")]
    [InlineData("..@.... ....... ....... ...t... ##e####")]
    [InlineData("..@.... ....... ....... .t..... ##e####")]
    [InlineData("######### e...c.t.@ .........")]
    [InlineData("....... ....... @..t..e ######.# ######..")]
    [InlineData("####### ####### ....... ..t.... ....... ....@..", true)]
    public void A_finger_that_stays_leads_where_it_pointed(string place, bool isSlow = false)
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 10)] }));
        var run = Play.Run;
        var ground = Play.Run.Floor.Ground;
        var leader = run.Party.Leader;
        var corner = ground.Rooms[0].Corner;
        Dictionary<char, Cell> spots = [];
        foreach (var cell in ground.Cells()) ground[cell] = Tile.Wall;
        ground.Rooms[0].Thresholds.Clear();
        foreach (var item in run.Floor.Items.ToArray()) run.Floor.Remove(item);
        run.Floor.Beings.FindAll(being => being != leader).ForEach(run.Floor.Remove);
        foreach (var (y, line) in place.Split(' ').Index())
            foreach (var (x, mark) in line.Index())
            {
                Cell at = new(corner.X + x, corner.Y + y);
                var floorTile = line.Contains('#') ? Tile.Path : Tile.Room;
                bool pointsAtRock = mark == 't' && line.Contains('#') && place.StartsWith("####");
                bool isRock = mark is '#' or 'o' || pointsAtRock;
                ground[at] = isRock ? Tile.Wall : floorTile;
                spots[mark] = at;
            }
        if (spots.TryGetValue('c', out var closed)) run.Place(run.NewItem(Tables.Items["DOOR_1"]), closed);
        run.Warp(leader, spots['@']);
        run.TakeEvents();
        var (x0, y0) = (spots['t'].X - spots['@'].X, spots['t'].Y - spots['@'].Y);
        for (int turn = 0; turn < 30; turn++)
        {
            if (!isSlow || turn == 0) Play.Controls.Touch(new Cell(leader.At.X + x0, leader.At.Y + y0));
            if (turn == 0) Play.Controls.CompleteLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
            if (isSlow) Play.Controls.Touch(null);
        }
        Assert.Equal(spots[isSlow ? 't' : 'e'], leader.At);
    }

    /// <summary>
    /// The party stops once in the next room, because the room is new and monsters may sleep there. If the finger is still held, the party goes on,
    /// but not back.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_leads_into_the_next_room_only_after_one_stop(bool isInhabited)
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var floor = Play.Run.Floor;
        var ground = Play.Run.Floor.Ground;
        var leader = Play.Run.Party.Leader;
        var door = ground.Rooms.SelectMany(room => room.Thresholds).Last();
        var way = Directions.All.First(way => !way.IsDiagonal() && ground[door.Step(way.Turn(4))] == Tile.Room);
        Play.Run.Warp(leader, door);
        List<Cell> stops = [];
        Being[] sleepers = isInhabited ? [.. ground.Rooms.Where(room => room != ground.RoomAt(door)).Select(room => Play.Run.Spawn(Tables.Species["slime"], 1, room.Middle)).OfType<Being>()] : [];
        foreach (var sleeper in sleepers) sleeper.FallAsleep();
        for (int turn = 0; turn < 120 && stops.Count < 2; turn++)
        {
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            floor.Beings.FindAll(being => being != leader && !sleepers.Contains(being)).ForEach(floor.Remove);
            Play.Controls.Touch(leader.At.Step(way, 2));
            if (turn == 0) Play.Controls.CompleteLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
            if (Play.Controls.Finger.LongTapSpot == null) continue;
            stops.Add(leader.At);
            Play.Controls.CompleteLongTap();
            for (int step = 0; step < 2; step++) Play.Advance(core.Options.Value);
            stops.Add(leader.At);
        }
        Assert.NotNull(ground.RoomAt(stops[0]));
        Assert.NotEqual(ground.RoomAt(door), ground.RoomAt(stops[0]));
        Assert.NotNull(ground.RoomAt(stops[1]));
        Assert.NotEqual(stops[0], stops[1]);
    }

    /// <summary>In a cave, a door can be in the corner between two walls. The party must take only doors in the direction of the finger.</summary>
    [Fact]
    public void A_finger_that_stays_leads_out_only_where_it_points()
    {
        List<string> astray = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(40))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var start in ground.Rooms.Select(room => room.Middle).Where(cell => ground[cell] == Tile.Room))
                foreach (var way in Directions.All.Where(way => !way.IsDiagonal()))
                {
                    Play.Run.Warp(leader, start);
                    for (int turn = 0; turn < 20 && ground[leader.At] == Tile.Room; turn++)
                    {
                        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                        Play.Controls.Touch(leader.At.Step(way, 2));
                        if (turn == 0 || Play.Controls.Finger.LongTapSpot != null) Play.Controls.CompleteLongTap();
                        Play.Advance(core.Options.Value);
                        Play.Controls.AdvanceTime(0.2f);
                    }
                    var door = leader.At;
                    var sides = new[] { leader.At.Step(way.Turn(2)), leader.At.Step(way.Turn(-2)) };
                    if (ground[door] != Tile.Room)
                    {
                        bool isOnOtherSide = ground[door.Step(way.Turn(4))] != Tile.Room;
                        bool isInCorner = ground[door.Step(way)] == Tile.Wall && sides.Any(side => ground[side] == Tile.Room);
                        if (isOnOtherSide || isInCorner) astray.Add($"{dungeon.Code} from {start} {way}: {door}");
                    }
                    Play.Halt();
                    Play.Controls.Touch(null);
                }
        }
        Assert.Empty(astray);
    }

    /// <summary>
    /// The finger points at the wall, and slightly away from the door beside the party. The party must take this door and not go along the wall.
    /// </summary>
    [Fact]
    public void A_finger_that_stays_leads_along_the_wall_past_no_door()
    {
        List<string> astray = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(40))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var room in ground.Rooms.Where(room => room.Thresholds.Count == 1))
                foreach (var (way, side) in Directions.All.Where(way => !way.IsDiagonal()).SelectMany(way => new[] { (way, way.Turn(2)), (way, way.Turn(-2)) }))
                {
                    var door = room.Thresholds[0];
                    var from = door.Step(way, -1).Step(side);
                    if (ground[from.Step(way)] != Tile.Wall || ground[from] != Tile.Room || ground[from.Step(side)] != Tile.Room) continue;
                    floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                    Play.Run.Warp(leader, from);
                    Play.Controls.Touch(from.Step(way, 2));
                    Play.Controls.CompleteLongTap();
                    Play.Controls.Touch(from.Step(way, 2).Step(side), hasMoved: true);
                    for (int turn = 0; turn < 2; turn++) Play.Advance(core.Options.Value);
                    if (leader.At != door) astray.Add($"{dungeon}: {from} to {leader.At}, not {door}");
                    Play.Controls.Touch(null);
                    Play.Halt();
                }
        }
        Assert.Empty(astray);
    }

    /// <summary>A player who holds a finger does not want to leave the floor. So the party must not step onto the way out.</summary>
    [Fact]
    public void A_finger_that_stays_leads_onto_no_way_out_behind_a_door()
    {
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(40))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var (door, way) in ground.Rooms.SelectMany(room => room.Thresholds).SelectMany(door => Directions.All.Select(way => (door, way)))
                .Where(at => !at.way.IsDiagonal() && ground[at.door.Step(at.way)] == Tile.Room && ground[at.door.Step(at.way, -1)] is Tile.Path or Tile.Road))
                foreach (int aside in new[] { -2, 0, 2 })
                {
                    foreach (var item in floor.Items.ToArray()) floor.Remove(item);
                    Play.Run.Warp(leader, door.Step(way, -1));
                    Play.Run.Place(Play.Run.NewItem(Tables.WayOut(Play.Run)), door.Step(way));
                    for (int turn = 0; turn < 12; turn++)
                    {
                        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                        Play.Controls.Touch(leader.At.Step(way, 3).Step(way.Turn(2), aside));
                        if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.CompleteLongTap();
                        Play.Advance(core.Options.Value);
                        Play.Controls.AdvanceTime(0.2f);
                        Assert.NotEqual(door.Step(way), leader.At);
                    }
                    Play.Controls.Touch(null);
                    Play.Halt();
                }
        }
    }

    /// <summary>
    /// The party must stop at the door, even if it arrives very soon. If the finger is lifted then, it was a slow tap on a cell in the room, and the
    /// party goes there.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_stops_at_a_near_door(bool isLifted)
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var floor = Play.Run.Floor;
        var ground = Play.Run.Floor.Ground;
        var leader = Play.Run.Party.Leader;
        foreach (var item in floor.Items.ToArray()) floor.Remove(item);
        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
        var (door, way) = ground.Rooms.SelectMany(room => room.Thresholds).SelectMany(door => Directions.All.Select(way => (door, way)))
            .First(at => !at.way.IsDiagonal() && ground[at.door.Step(at.way, 2)] == Tile.Room && ground[at.door.Step(at.way, -2)] == Tile.Path && ground.RoomAt(at.door.Step(at.way, -2)) == null);
        Play.Run.Warp(leader, door.Step(way, -2));
        Play.Controls.Touch(door.Step(way, 2));
        Play.Controls.CompleteLongTap();
        for (int turn = 0; turn < 3; turn++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.1f);
        }
        Assert.Equal(door, leader.At);
        if (isLifted) Play.Controls.Touch(null);
        for (int turn = 0; turn < 5; turn++) Play.Advance(core.Options.Value);
        Assert.Equal(isLifted ? door.Step(way, 2) : door, leader.At);
    }

    /// <summary>The passage may have turned, so that the finger no longer points into the room. The party must still go into the room.</summary>
    [Fact]
    public void A_finger_that_stays_in_a_door_leads_into_the_room()
    {
        List<string> astray = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(100))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var door in ground.Rooms.SelectMany(room => room.Thresholds))
            {
                var way = Directions.All.First(way => !way.IsDiagonal() && ground[door.Step(way.Turn(4))] == Tile.Room);
                Play.Run.Warp(leader, door);
                Cell? stop = null;
                bool isInside = false;
                for (int turn = 0, steps = 0; turn < 80; turn++)
                {
                    floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                    Play.Controls.Touch(leader.At.Step(way, 3));
                    if (Play.Controls.Finger.LongTapSpot != null)
                    {
                        if (turn > 0) stop ??= leader.At;
                        Play.Controls.CompleteLongTap();
                    }
                    Play.Advance(core.Options.Value);
                    Play.Controls.AdvanceTime(0.2f);
                    isInside |= stop != null && ground[leader.At] == Tile.Room;
                    if (stop == null) continue;
                    steps++;
                    if (steps < 6) continue;
                    if (!isInside) astray.Add($"{dungeon}: from {stop} to {leader.At}");
                    break;
                }
                Play.Controls.Touch(null);
            }
        }
        Assert.Empty(astray);
    }

    /// <summary>
    /// The camera is a step behind the party. So the finger soon seems to point at the party itself, which may already stand on the next door.
    /// </summary>
    [Fact]
    public void A_finger_that_points_into_a_room_leads_nobody_out_again()
    {
        List<string> astray = [];
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(100))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var (door, way) in ground.Rooms.SelectMany(room => room.Thresholds).SelectMany(door => Directions.All.Select(way => (door, way)))
                .Where(at => !at.way.IsDiagonal() && ground[at.door.Step(at.way)] == Tile.Room
                    && Enumerable.Range(1, 2).All(steps => ground[at.door.Step(at.way, -steps)] is Tile.Path or Tile.Road) && ground.RoomAt(at.door.Step(at.way, -2)) == null))
                foreach (int aside in new[] { -1, 0, 1 })
                {
                    Play.Controls.Touch(null);
                    while (Play.Advance(core.Options.Value)) { }
                    Play.Run.Warp(leader, door.Step(way, -2));
                    Play.Do(new(Act.Face, Facing: way));
                    List<Cell> trodden = [leader.At];
                    var shown = leader.At;
                    for (int frame = 0; frame < 60 && trodden.Count < 12; frame++)
                    {
                        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                        Play.Controls.Touch(shown.Step(way).Step(way.Turn(2), aside));
                        if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.CompleteLongTap();
                        Play.Advance(core.Options.Value);
                        Play.Controls.AdvanceTime(0.1f);
                        if (frame % 2 == 1) shown = leader.At;
                        if (leader.At != trodden[^1]) trodden.Add(leader.At);
                    }
                    int inside = trodden.FindIndex(cell => ground[cell] == Tile.Room);
                    // If the party has walked for longer, it has left the room by another door, which is allowed.
                    if (inside >= 0 && trodden.Count - inside is > 1 and < 5 && ground[trodden[inside + 1]] != Tile.Room) astray.Add($"{dungeon}: {string.Join(' ', trodden)}");
                }
        }
        Assert.Empty(astray);
    }

    /// <summary>
    /// The finger points at a wall, or the leader cannot walk. The game must show that the finger has no effect, even if the party has followed it
    /// before.
    /// </summary>
    [Theory, InlineData(Direction.NorthWest, ""), InlineData(Direction.SouthEast, "pinned"), InlineData(Direction.NorthWest, "", true)]
    public void A_finger_that_stays_sees_that_it_is_in_vain(Direction way, string status, bool hasLed = false)
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Corner;
        Run.Warp(Leader, corner);
        if (status != "") Leader.AddStatus(Tables.Statuses[status]);
        if (hasLed)
        {
            Run.Warp(Leader, corner.Step(Direction.East));
            Play.Controls.Touch(corner);
            Play.Controls.CompleteLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(5);
            Play.Advance(core.Options.Value);
            Play.Controls.Finger.Pause();
        }
        Play.Controls.Touch(corner.Step(way));
        Play.Controls.CompleteLongTap();
        for (int turn = 0; turn < 6; turn++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Assert.Equal((true, corner), (Play.Controls.IsRefused, Leader.At));
    }

    [Fact]
    public void A_finger_that_is_drawn_back_leads_back_also_after_a_stop()
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast);
        Run.Warp(Leader, corner);
        Run.TakeEvents();
        Play.Controls.Touch(corner.Step(Direction.East, 4));
        Play.Controls.CompleteLongTap();
        for (int step = 0; step < 2; step++) Assert.True(Play.Advance(core.Options.Value));
        Play.Controls.Finger.Pause();
        Play.Advance(core.Options.Value);
        Play.Controls.CompleteLongTap();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(corner.Step(Direction.East, 3), Leader.At);
        Play.Controls.Touch(corner, hasMoved: true);
        for (int step = 0; step < 3; step++) Play.Advance(core.Options.Value);
        Assert.Equal(corner, Leader.At);
    }

    /// <summary>A held finger only gives a direction. So the party must not pick up the goods, even if the finger points at them.</summary>
    [Fact]
    public void A_finger_that_stays_leads_over_goods_and_takes_none()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast));
        var goods = Run.NewItem(Tables.Items["STONE_PEBBLE"]);
        goods.IsGoods = true;
        Run.Place(goods, Leader.At.Step(Direction.East));
        Play.Controls.Touch(goods.At);
        Play.Controls.CompleteLongTap();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal((goods.At, goods), (Leader.At, Run.Floor.ItemAt(Leader.At)));
    }

    /// <summary>
    /// The player knows that the enemy sleeps there. The party first stops before the enemy, and goes up to it only if the finger is still held. It
    /// does not go there if another enemy is awake.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_leads_up_to_a_foe_only_after_a_stop(bool isGuarded)
    {
        Begin("minato");
        FillPools();
        var foe = Meet("slime", distance: 5);
        foe.FallAsleep();
        if (isGuarded) Run.Spawn(Tables.Species["slime"], 1, foe.At.Step(Leader.At.DirectionTo(foe.At).Turn(2)))!.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Touch(foe.At);
        Play.Controls.CompleteLongTap();
        for (int distance = 2; distance > 0; distance--)
        {
            for (int turn = 0; turn < 10; turn++)
            {
                Play.Controls.Touch(foe.At);
                Play.Advance(core.Options.Value);
            }
            Assert.Equal(isGuarded ? 3 : distance, Leader.At.StepsTo(foe.At));
            Assert.Equal(distance == 2, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE)));
            Assert.Equal(isGuarded, Play.Controls.Finger.IsHalted);
            if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.CompleteLongTap();
        }
    }

    /// <summary>
    /// The player has read which item lies there, and still holds the finger. The party must fetch the item, even if an enemy has stopped it on the
    /// way.
    /// </summary>
    [Fact]
    public void A_finger_that_stays_on_a_thing_has_it_fetched_also_after_a_stop()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast));
        Run.TakeEvents();
        var thing = Run.NewItem(Tables.Items["STONE_PEBBLE"]);
        Run.Place(thing, Leader.At.Step(Direction.East, 3));
        Play.Controls.Touch(thing.At);
        Play.Controls.Finger.WaitWhileReading();
        Play.Controls.CompleteLongTap();
        Assert.True(Play.Advance(core.Options.Value));
        Run.Spawn(Tables.Species["slime"], 1, Leader.At.Step(Direction.South, 3))!.FallAsleep();
        while (Play.Advance(core.Options.Value)) { }
        Assert.NotEqual(thing.At, Leader.At);
        Play.Controls.CompleteLongTap();
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal(thing.At, Leader.At);
    }

    /// <summary>The enemy sleeps beside the corner, and must not stop the party.</summary>
    [Fact]
    public void A_finger_that_stays_leads_round_a_corner_past_a_foe()
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Middle;
        for (int x = 0; x < 6; x++) Run.Floor.Ground[corner.Step(Direction.South).Step(Direction.West, x)] = Tile.Wall;
        Run.Warp(Leader, corner.Step(Direction.West));
        Run.Spawn(Tables.Species["slime"], 1, corner.Step(Direction.NorthEast).Step(Direction.East))!.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.North));
        Hold(Direction.SouthEast, turns: 8);
        Assert.True(Leader.At.Y > corner.Y);
    }

    /// <summary>The party would not go on, however long the finger is held. So the game must not ask the player to hold it.</summary>
    [Fact]
    public void No_finger_is_asked_to_stay_before_a_foe_who_is_awake()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!.Corner.Step(Direction.South, 2));
        Play.Do(new(Act.Face, Facing: Direction.North));
        Hold(Direction.East, turns: 1);
        Run.Spawn(Tables.Species["slime"], 1, Leader.At.Step(Direction.East, 4))!.NextTurn = int.MaxValue / 2;
        Hold(Direction.East, turns: 1);
        Assert.True(Play.Controls.Finger.IsHalted);
    }

    /// <summary>A corner still separates the party from the enemy. The party must stop before the step that would bring them together.</summary>
    [Fact]
    public void A_finger_that_stays_leads_to_no_foe_who_is_awake_behind_a_corner()
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Middle;
        for (int x = 0; x < 6; x++) Run.Floor.Ground[corner.Step(Direction.West, x)] = Tile.Wall;
        Run.Warp(Leader, corner.Step(Direction.NorthWest));
        Play.Do(new(Act.Face, Facing: Direction.North));
        Hold(Direction.East, turns: 1);
        Run.Spawn(Tables.Species["slime"], 1, corner.Step(Direction.East))!.NextTurn = int.MaxValue / 2;
        Hold(Direction.East, turns: 8);
        Assert.Equal((corner.Step(Direction.North), true), (Leader.At, Play.Controls.Finger.IsHalted));
    }

    /// <summary>Players do not hold a finger exactly straight. A small difference must not lead the party along the wall.</summary>
    [Theory, InlineData(1), InlineData(-1)]
    public void A_finger_that_stays_on_a_wall_leads_up_to_it_and_not_along_it(int aside)
    {
        Begin("minato");
        FillPools();
        var room = Run.Floor.Ground.Rooms.MaxBy(room => room.Width)!;
        Run.Warp(Leader, new(room.Middle.X, room.Corner.Y + 2));
        Run.TakeEvents();
        int column = Leader.At.X;
        Play.Do(new(Act.Face, Facing: Direction.South));
        for (int turn = 0; turn < 12; turn++)
        {
            Play.Controls.Touch(Leader.At.Step(Direction.North, 3).Step(Direction.East, aside));
            if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.CompleteLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Assert.InRange(Leader.At.X, column - 1, column + 1);
        Assert.Equal(room.Corner.Y, Leader.At.Y);
    }

    /// <summary>The trap throws the party to another place. The party must stay there, even if the tap was slow.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_leads_no_farther_than_a_trap(bool isSlow)
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.South, 2));
        Run.Place(Run.NewItem(Tables.Items["TRAP_SPRING"]), Leader.At.Step(Direction.East));
        var landing = Leader.At.Step(Direction.East, 5);
        Play.Controls.Touch(Leader.At.Step(Direction.East, 3));
        if (isSlow) Play.Controls.CompleteLongTap();
        if (isSlow) Assert.True(Play.Advance(core.Options.Value));
        Play.Controls.Touch(null);
        for (int turn = 0; turn < 5; turn++) Play.Advance(core.Options.Value);
        Assert.Equal(landing, Leader.At);
    }

    /// <summary>
    /// The trap throws the party past the place to which the finger pointed. If an enemy that is awake stands there, the party stays, and the game
    /// does not ask the player to hold the finger.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_finger_that_stays_leads_on_the_same_way_after_a_trap(bool isGuarded)
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.South, 2));
        var trap = Leader.At.Step(Direction.East);
        Run.Place(Run.NewItem(Tables.Items["TRAP_SPRING"]), trap);
        var landing = trap.Step(Direction.East, 4);
        if (isGuarded) Run.Spawn(Tables.Species["slime"], 1, landing.Step(Direction.South))!.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Direction.North));
        List<int> passed = [];
        int stops = 0;
        for (int turn = 0; turn < 8; turn++)
        {
            Hold(Direction.East, turns: 1);
            passed.Add(Leader.At.X);
            if (Play.Controls.Finger.LongTapSpot != null) stops++;
        }
        Assert.Equal(passed.Order(), passed);
        Assert.Contains(landing.X, passed);
        Assert.Equal((isGuarded, isGuarded ? 0 : 1), (Leader.At == landing, stops));
    }

    /// <summary>The camera has moved since the touch, so the finger now points behind the enemy.</summary>
    [Fact]
    public void A_finger_that_stays_leads_round_a_foe_who_stands_where_it_pointed()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Middle.Step(Direction.West, 2));
        var foe = Run.Spawn(Tables.Species["slime"], 1, Leader.At.Step(Direction.East, 2))!;
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Direction.North));
        Hold(Direction.East, turns: 6);
        Assert.Equal((true, foe.MaxHp), (Leader.At.X > foe.At.X, foe.Hp));
    }

    /// <summary>
    /// The friend attacks the enemy, and would soon be alone with it. So the party stops first, and goes on only if the finger is still held.
    /// </summary>
    [Fact]
    public void A_finger_that_stays_leads_away_from_a_fight_only_after_a_stop()
    {
        Begin("minato", "akari");
        FillPools();
        var foe = Meet("kingslime", distance: 2);
        foe.Hurt(1, null);
        foe.FallAsleep();
        var friend = Run.Party.Members[1];
        var away = foe.At.DirectionTo(Leader.At);
        Run.Floor.Move(friend, foe.At.Step(away));
        Play.Do(new(Act.Face, Facing: away));
        Play.Controls.Touch(Leader.At.Step(away, 2));
        Play.Controls.CompleteLongTap();
        for (int turn = 0; turn < 4; turn++) Play.Advance(core.Options.Value);
        Assert.Equal((true, null), (foe.Hp < foe.MaxHp, Play.CurrentWalk));
        var stop = Leader.At;
        Play.Controls.CompleteLongTap();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(stop.Step(away), Leader.At);
    }

    /// <summary>Only the first blow of a fight stops the party. After that, the player knows of the fight, and the party goes where the player taps.</summary>
    [Fact]
    public void A_tap_leads_past_a_fight_that_the_player_knows_of()
    {
        Begin("minato", "akari");
        FillPools();
        var friend = Run.Party.Members[1];
        var foe = Meet("kingslime", distance: 2);
        Run.Floor.Move(friend, foe.At.Step(foe.At.DirectionTo(Leader.At)));
        Play.Do(new(Act.Wait));
        var goal = Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(Leader.At)!).Where(cell => Run.Floor.CanHoldItem(cell) && cell.StepsTo(Leader.At) == 3).MaxBy(cell => cell.SquaredDistanceTo(foe.At));
        Play.Controls.Tap(goal);
        Play.TakeNews();
        for (int turn = 0; turn < 3; turn++) Play.Advance(core.Options.Value);
        Assert.Contains(Play.TakeNews(), told => told.Event is Wounded or Missed);
        Assert.Equal(goal, Leader.At);
    }

    [Theory, InlineData(4, true), InlineData(90, false)]
    public void Whoever_goes_for_a_foe_stops_in_danger(int wound, bool goesOn)
    {
        Begin("minato");
        var foe = Meet("slime", distance: 4);
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Assert.True(Play.Advance(core.Options.Value));
        Leader.Hurt(Leader.MaxHp * wound / 100, foe);
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(goesOn, Play.CurrentWalk != null);
    }

    /// <summary>The leader can hit an enemy two cells away, past a friend.</summary>
    [Fact]
    public void Whoever_gets_at_a_foe_from_afar_does_not_go_up_to_him()
    {
        Begin("haruka", "akari");
        var foe = Meet("slime", distance: 2);
        var at = Leader.At;
        foe.FallAsleep();
        Run.Floor.Move(Run.Party.Members[1], at.Step(at.DirectionTo(foe.At)));
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal((at, true), (Leader.At, foe.Hp < foe.MaxHp));
    }

    /// <summary>
    /// The player chooses an unknown place on the map. The party must go to the nearest known cell, although the way there first leads away from the
    /// place.
    /// </summary>
    [Fact]
    public void A_place_on_the_map_means_the_nearest_known_one()
    {
        Begin("minato");
        var at = Run.Floor.Ground.Rooms[0].Corner;
        List<Cell> way = [at];
        foreach (var (on, steps) in new[] { (Direction.East, 7), (Direction.South, 6), (Direction.West, 7) })
            for (int step = 0; step < steps; step++) way.Add(way[^1].Step(on));
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = way.Contains(cell) ? Tile.Path : Tile.Wall;
        foreach (var room in Run.Floor.Ground.Rooms) room.IsDark = true;
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Floor.Move(Leader, at);
        way.ForEach(Run.Floor.MarkKnown);
        Play.Controls.AcceptTap(new(way[^1].Step(Direction.South, 2), WasTappedOnMap: true));
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal(way[^1], Leader.At);
    }

    [Fact]
    public void Whoever_cannot_change_places_hears_why()
    {
        Begin("minato", "akari");
        FillPools();
        var friend = Run.Party.Members[1];
        Run.Floor.Move(friend, Directions.All.Select(way => Leader.At.Step(way)).First(cell => Run.Floor.CanHoldItem(cell) && (Run.Floor.BeingAt(cell) ?? friend) == friend));
        Leader.AddStatus(Tables.Statuses["pinned"]);
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.TakeNews();
        Play.Controls.Tap(friend.At);
        Play.Advance(core.Options.Value);
        Assert.Contains(Play.TakeNews(), told => told.Event is Hindered);
    }

    /// <summary>
    /// Other enemies come into sight, either before the last step or earlier. The party stops for two of them, but not for a single one that sleeps.
    /// </summary>
    [Theory, InlineData(1, 3), InlineData(2, 3), InlineData(1, 5)]
    public void Whoever_goes_for_a_foe_stops_for_a_crowd(int others, int distance)
    {
        Begin("minato");
        FillPools();
        var foe = Meet("slime", distance);
        foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        Assert.True(Play.Advance(core.Options.Value));
        foreach (var way in new[] { Direction.North, Direction.South }.Take(others)) Run.Spawn(Tables.Species["slime"], 1, foe.At.Step(way))!.FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(others == 1, Play.CurrentWalk != null);
    }

    /// <summary>
    /// The party already knows where this enemy is, and another one that is awake. The player has chosen the enemy before it was in sight.
    /// </summary>
    [Fact]
    public void Whoever_goes_for_a_foe_does_not_stop_when_he_comes_into_sight()
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var run = Play.Run;
        var floor = Play.Run.Floor;
        foreach (var item in floor.Items.ToArray()) floor.Remove(item);
        floor.Beings.FindAll(being => being.Side != Side.Party).ForEach(floor.Remove);
        var foe = run.Spawn(Tables.Species["slime"], 1, floor.Ground.Cells().First(cell => floor.Ground[cell] == Tile.Room && !run.Sees(cell)))!;
        foe.FallAsleep();
        run.Spawn(Tables.Species["slime"], 1, Directions.All.Select(way => foe.At.Step(way)).First(floor.CanHoldItem))!.NextTurn = int.MaxValue / 2;
        run.SensesMonsters = true;
        foreach (var cell in floor.Ground.Cells()) floor.MarkKnown(cell);
        Play.Controls.AcceptTap(new(foe.At, foe.Id));
        for (int step = 0; step < 100 && Play.Advance(core.Options.Value); step++) { }
        Assert.True(foe.Hp < foe.MaxHp || !foe.IsAlive);
    }

    /// <summary>The party must reach the door in the wall to which the finger points, wherever in this wall it is.</summary>
    [Fact]
    public void A_finger_that_stays_leads_through_a_room_to_the_door_on_its_side()
    {
        List<string> stuck = [];
        int tried = 0;
        foreach (var dungeon in Tables.Dungeons.Where(dungeon => dungeon.Code != "DTEST").Take(100))
        {
            core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(dungeon, 3) { Party = [new(1, Tables.Species["minato"], 50)] }));
            var floor = Play.Run.Floor;
            var ground = Play.Run.Floor.Ground;
            var leader = Play.Run.Party.Leader;
            foreach (var item in floor.Items.ToArray()) floor.Remove(item);
            foreach (var cell in ground.Cells()) floor.MarkKnown(cell);
            foreach (var room in ground.Rooms)
                foreach (var way in Directions.All.Where(way => !way.IsDiagonal()))
                {
                    var doors = room.Thresholds.Where(door => ground[door.Step(way.Turn(4))] == Tile.Room && room.Middle.DirectionTo(door).TurnsTo(way) <= 1).ToArray();
                    if (doors.Length == 0 || ground[room.Middle] != Tile.Room) continue;
                    tried++;
                    Play.Run.Warp(leader, room.Middle);
                    for (int turn = 0; turn < 40 && !doors.Contains(leader.At); turn++)
                    {
                        floor.Beings.FindAll(being => being != leader).ForEach(floor.Remove);
                        Play.Controls.Touch(leader.At.Step(way, 2));
                        if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.CompleteLongTap();
                        Play.Advance(core.Options.Value);
                        Play.Controls.AdvanceTime(0.2f);
                    }
                    if (!doors.Contains(leader.At)) stuck.Add($"{dungeon}: {way} from {room.Middle} to {leader.At}, and not to {string.Join(' ', doors)}");
                    Play.Controls.Touch(null);
                }
        }
        // Some failures are allowed, because the party does not go far round a wall that sticks out into the room.
        Assert.True(stuck.Count <= tried / 20, string.Join('\n', stuck));
    }

    /// <summary>
    /// A wall sticks out into the way along the edge of the room. The party goes round it while the ring is held. A tap on the ring is only a single
    /// step, so the party stays.
    /// </summary>
    [Theory, InlineData(0.1f, false), InlineData(0.2f, true)]
    public void The_ring_leads_round_what_juts_in_while_it_is_held(float turn, bool leadsRound)
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Corner;
        Run.Warp(Leader, corner);
        Run.Floor.Ground[corner.Step(Direction.East)] = Tile.Wall;
        Play.Controls.DirectionRing = Direction.East;
        for (int step = 0; step < 4; step++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(turn);
        }
        Assert.Equal(leadsRound, Leader.At != corner);
    }

    /// <summary>If an enemy stands behind the corner, the leader can neither go there nor strike it. The player only gets a message with the reason.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_on_the_ring_leads_round_a_corner(bool meetsFoe)
    {
        Begin("minato");
        FillPools();
        var corner = Run.Floor.Ground.Rooms[0].Corner;
        Run.Warp(Leader, corner);
        Run.Floor.Ground[corner.Step(Direction.East)] = Tile.Wall;
        if (meetsFoe) Run.Spawn(Tables.Species["slime"], 1, corner.Step(Direction.SouthEast))!.FallAsleep();
        Play.Advance(core.Options.Value);
        Play.TakeNews();
        Play.Controls.DirectionRing = Direction.SouthEast;
        Play.Advance(core.Options.Value);
        Assert.Equal(meetsFoe ? corner : corner.Step(Direction.South), Leader.At);
        Assert.Equal(meetsFoe, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_RING_CORNER)));
    }

    /// <summary>The leader cannot step onto the cell, because a bat is there over water, or a solid object. So the tap must be a blow.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tap_on_the_ring_strikes_where_one_cannot_step(bool isChest)
    {
        Begin("minato");
        FillPools();
        var at = Run.Floor.Ground.Rooms[0].Middle;
        var there = at.Step(Direction.SouthEast);
        Run.Warp(Leader, at);
        if (isChest) Run.Place(Run.NewItem(Tables.Ores[0]), there);
        else
        {
            Run.Floor.Ground[there] = Tile.Water;
            Run.Spawn(Tables.Species["bat"], 1, there)!.FallAsleep();
        }
        Run.LookAround();
        Play.Advance(core.Options.Value);
        Play.TakeNews();
        Play.Controls.DirectionRing = Direction.SouthEast;
        Play.Advance(core.Options.Value);
        Assert.Equal(at, Leader.At);
        Assert.Contains(Play.TakeNews(), told => told.Event is Acted blow && blow.Who == Leader.Id);
    }

    /// <summary>
    /// Each press of the ring is a single step, even if it comes early or the ring has led the party before. If all members take orders, the next
    /// press moves the next member.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Each_press_of_the_ring_begins_anew(bool takesOrders)
    {
        Begin("minato", "akari");
        FillPools();
        var start = Run.Floor.Ground.Rooms[0].Middle;
        Run.Warp(Leader, start);
        Run.Warp(Run.Party.Members[1], start.Step(Direction.West));
        if (takesOrders) Play.Do(new(Act.CommandAll));
        for (int press = 0; press < 2; press++)
        {
            Play.Controls.DirectionRing = Direction.East;
            Play.Controls.AdvanceTime(0.4f);
            Play.Advance(core.Options.Value);
            Play.Controls.DirectionRing = null;
            if (!takesOrders && press == 0) Run.Warp(Leader, start);
        }
        Assert.Equal(start.Step(Direction.East), Leader.At);
        Assert.Equal(start, Run.Party.Members[1].At);
    }

    /// <summary>The party must follow all bends of the passage, but must not go back to cells where it has already been.</summary>
    [Fact]
    public void The_ring_leads_along_a_passage_while_it_is_held()
    {
        Begin("minato");
        var passage = BuildRing();
        Run.Floor.Ground[passage[^1]] = Tile.Wall;
        Play.Controls.DirectionRing = Leader.At.DirectionTo(passage[1]);
        for (int step = 0; step < 20; step++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Assert.Equal(passage[^2], Leader.At);
    }

    /// <summary>The passage is two cells wide, so the cell beside the leader is as near as the next one. The leader must still go straight on.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void The_ring_leads_straight_on_along_a_wide_passage(int lane)
    {
        Begin("minato");
        foreach (var cell in Run.Floor.Ground.Cells()) Run.Floor.Ground[cell] = cell.Y is 4 or 5 ? Tile.Path : Tile.Wall;
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Floor.Move(Leader, new(10, 4 + lane));
        Play.Controls.DirectionRing = Direction.West;
        for (int step = 0; step < 5; step++)
        {
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.4f);
            Assert.Equal(4 + lane, Leader.At.Y);
        }
        Assert.True(Leader.At.X < 8);
    }

    /// <summary>The party stops beside an item for a moment, so that the player can release the ring. If the ring is still held, the party goes on.</summary>
    [Fact]
    public void The_ring_waits_a_moment_beside_a_thing()
    {
        Begin("minato");
        FillPools();
        var at = Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast);
        Run.Warp(Leader, at);
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Place(Run.NewItem(Tables.Items["STONE_PEBBLE"]), at.Step(Direction.East, 4).Step(Direction.South));
        Run.LookAround();
        Play.Controls.DirectionRing = Direction.East;
        while (Play.Advance(core.Options.Value)) Play.Controls.AdvanceTime(0.4f);
        Assert.Equal(at.Step(Direction.East, 3), Leader.At);
        Play.Controls.AdvanceTime(0.7f);
        Assert.True(Play.Advance(core.Options.Value));
    }

    /// <summary>The party knows of the item only from a scroll, and has never been there.</summary>
    [Fact]
    public void A_tap_on_a_thing_in_the_dark_leads_there()
    {
        core.Runs.Begin(new(0), Rules.Run.Begin(Tables, new(Tables.Dungeons["D11010"], 3) { Party = [new(1, Tables.Species["minato"], 30)] }));
        var run = Play.Run;
        var floor = Play.Run.Floor;
        foreach (var item in floor.Items.ToArray()) floor.Remove(item);
        var goal = floor.Ground.Cells().Last(cell => floor.Ground[cell] == Tile.Room && !floor.IsKnown(cell));
        run.Place(run.NewItem(Tables.Items["STONE_PEBBLE"]), goal);
        floor.ItemAt(goal)!.IsSeen = true;
        Play.Controls.AcceptTap(goal);
        do floor.Beings.FindAll(being => being.Side != Side.Party).ForEach(floor.Remove);
        while (Play.Advance(core.Options.Value));
        Assert.Equal(goal, run.Party.Leader.At);
    }

    /// <summary>The party has followed the finger. When the finger is moved onto the leader, it no longer gives a direction, so the party must stop.</summary>
    [Fact]
    public void A_finger_that_is_drawn_to_the_one_who_goes_stops_him()
    {
        Begin("minato");
        var ring = BuildRing();
        Run.Floor.Move(Leader, ring[4]);
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Touch(ring[6]);
        Play.Controls.CompleteLongTap();
        Play.Controls.AdvanceTime(1);
        Assert.True(Play.Advance(core.Options.Value));
        var at = Leader.At;
        for (int turn = 0; turn < 5; turn++)
        {
            Play.Controls.Touch(at, hasMoved: turn == 0);
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
        Assert.Equal(at, Leader.At);
    }

    /// <summary>The player has seen the wounds and still holds the finger. So the party must go on, although the poison hurts the leader.</summary>
    [Fact]
    public void A_finger_that_stays_leads_on_through_poison()
    {
        Begin("minato");
        var ring = BuildRing();
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Touch(ring[3]);
        Play.Controls.CompleteLongTap();
        Play.Advance(core.Options.Value);
        Leader.Hurt(Leader.MaxHp / 3, null);
        Play.Advance(core.Options.Value);
        Assert.Null(Play.CurrentWalk);
        Play.Controls.CompleteLongTap();
        var from = Leader.At;
        for (int turn = 0; turn < 3; turn++)
        {
            Leader.Hurt(1, null);
            Play.Controls.Touch(Leader.At.Step(Direction.East, 2));
            Play.Controls.AdvanceTime(0.2f);
            Assert.True(Play.Advance(core.Options.Value));
        }
        Assert.NotEqual(from, Leader.At);
    }

    /// <summary>The game asks whether to take the stairs only if the walk ends there.</summary>
    [Theory, InlineData(1), InlineData(3)]
    public void A_tap_behind_stairs_leads_over_them(int goal)
    {
        Begin("minato");
        var ring = BuildRing();
        Run.Place(Run.NewItem(Tables.Items["STAIRS_DOWN"]), ring[1]);
        Run.Floor.ItemAt(ring[1])!.IsSeen = true;
        Play.Controls.Tap(ring[goal]);
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal((ring[goal], goal == 1), (Leader.At, Run.Question?.Ask == Ask.Stairs));
    }

    /// <summary>
    /// The short way leads over unknown cells, and the known way is long. The map shows only the known way, so the party takes it only if the player
    /// taps the map.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Only_whoever_points_from_the_map_means_the_way_that_it_shows(bool isExact)
    {
        core.Runs.Begin(new(0), Enter(setup => setup with { Dungeon = Tables.Dungeons["D11010"] }, "minato"));
        var ring = BuildRing(Run.Floor.Ground.Rooms.First(room => !Run.Floor.IsKnown(room.Middle)));
        foreach (var cell in ring[5..]) Run.Floor.MarkKnown(cell);
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.AcceptTap(new(ring[5], WasTappedOnMap: isExact));
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Equal(isExact ? ring[^1] : ring[1], Leader.At);
    }

    /// <summary>Enemies block both ways to the cell. The party must not attack them, and the player gets a message with the reason.</summary>
    [Fact]
    public void A_tap_behind_a_foe_is_no_blow()
    {
        Begin("minato");
        var ring = BuildRing();
        foreach (var cell in ring) Run.Floor.MarkKnown(cell);
        Being[] foes = [.. new[] { ring[1], ring[^1] }.Select(cell => Run.Spawn(Tables.Species["slime"], 1, cell)!)];
        foreach (var foe in foes) foe.FallAsleep();
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.TakeNews();
        Play.Controls.Tap(ring[3]);
        for (int turn = 0; turn < 5; turn++) Play.Advance(core.Options.Value);
        Assert.Equal(ring[0], Leader.At);
        Assert.All(foes, foe => Assert.Equal(foe.MaxHp, foe.Hp));
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE));
    }

    /// <summary>Builds a passage in the shape of a ring, with the leader in its first cell. Returns the cells of the ring.</summary>
    List<Cell> BuildRing(Room? room = null)
    {
        var ground = Run.Floor.Ground;
        var corner = (room ?? Run.Floor.Ground.Rooms[0]).Corner;
        var ring = new[] { Direction.East, Direction.South, Direction.West, Direction.North }.SelectMany(way => Enumerable.Repeat(way, 4))
            .Aggregate(new List<Cell> { corner }, (cells, way) => [.. cells, cells[^1].Step(way)])[1..];
        foreach (var cell in ground.Cells()) ground[cell] = ring.Contains(cell) ? Tile.Path : Tile.Wall;
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        Run.Floor.Move(Leader, ring[0]);
        return ring;
    }

    /// <summary>The thief runs in a ring and is as fast as the party, so the party can never reach it.</summary>
    [Fact]
    public void Whoever_goes_for_a_thief_gives_up_in_the_end()
    {
        Begin("minato");
        var ring = BuildRing();
        var thief = Run.Spawn(Tables.Species["crow"], 10, ring[3])!;
        thief.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Tap(new Spot(thief.At, thief.Id));
        int steps = 0;
        for (; Play.Advance(core.Options.Value); steps++) Run.Floor.Move(thief, ring[(ring.IndexOf(Leader.At) + 3) % ring.Count]);
        Assert.InRange(steps, 3, 30);
        Assert.Equal((null, true), (Play.CurrentWalk, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_AWAY))));
    }

    /// <summary>
    /// The player expects blows from the enemy that the party attacks. So the party stops only when the leader has lost much life, or when another such
    /// blow would leave little of it.
    /// </summary>
    [Theory, InlineData(10, 5), InlineData(50, 10), InlineData(100, 20), InlineData(100, 5, true)]
    public void Whoever_goes_for_a_foe_stops_when_it_costs_too_much(int life, int blow, bool goesOn = false)
    {
        Begin("minato");
        var ring = BuildRing();
        var foe = Run.Spawn(Tables.Species["slime"], 1, ring[6])!;
        foe.NextTurn = int.MaxValue / 2;
        Leader.RegainLife(Leader.MaxHp * life / 100 - Leader.Hp);
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Tap(new Spot(foe.At, foe.Id));
        for (int turn = 0; turn < 3; turn++)
        {
            if (turn > 0) Leader.Hurt(Leader.MaxHp * blow / 100, foe);
            Play.Advance(core.Options.Value);
        }
        Assert.Equal(goesOn, Play.CurrentWalk != null);
    }

    /// <summary>The bat flies up to the party, strikes and flies away again. So the party would never reach it.</summary>
    [Fact]
    public void Whoever_goes_for_a_foe_stops_when_he_strikes_and_gets_away()
    {
        Begin("minato");
        var ring = BuildRing();
        var bat = Run.Spawn(Tables.Species["bat"], 1, ring[3])!;
        bat.NextTurn = int.MaxValue / 2;
        Play.Do(new(Act.Face, Facing: Direction.South));
        Play.Controls.Tap(new Spot(bat.At, bat.Id));
        int blows = 0;
        for (; blows < 10 && Play.Advance(core.Options.Value); blows++)
        {
            Run.Floor.Move(bat, ring[(ring.IndexOf(Leader.At) + 3) % ring.Count]);
            Leader.Hurt(1, bat);
        }
        Assert.InRange(blows, 1, 3);
    }

    /// <summary>The first tap leads to the cell beside the trap. If the player really wants to step onto the trap, a second tap does so.</summary>
    [Fact]
    public void A_tap_on_a_trap_leads_beside_it()
    {
        Begin("minato");
        FillPools();
        var trap = Leader.At.Step(Direction.East, Leader.At.X > Run.Floor.Ground.Width / 2 ? -3 : 3);
        Run.Place(Run.NewItem(Tables.Items["TRAP_SPIKE"]), trap);
        Run.Floor.ItemAt(trap)!.IsSeen = true;
        for (int tap = 1; tap >= 0; tap--)
        {
            Play.Controls.Tap(trap);
            while (Play.Advance(core.Options.Value)) { }
            Assert.Equal(tap, Leader.At.StepsTo(trap));
        }
    }

    /// <summary>The party must stop right before the trap, and not at a cell that is closer to the goal in a straight line.</summary>
    [Fact]
    public void A_walk_leads_up_to_the_trap_that_bars_its_way()
    {
        Begin("minato");
        FillPools();
        var from = Run.Floor.Ground.Rooms[0].Corner;
        Run.Warp(Leader, from);
        // Dig a passage along three sides of a square.
        foreach (var cell in Run.Floor.Ground.Cells())
        {
            int x = cell.X - from.X;
            int y = cell.Y - from.Y;
            bool isInSquare = x is >= 0 and <= 4 && y is >= 0 and <= 4;
            bool isOnSide = y is 0 or 4 || x == 0;
            Run.Floor.Ground[cell] = isInSquare && isOnSide ? Tile.Path : Tile.Wall;
        }
        foreach (var cell in Run.Floor.Ground.Cells().Where(cell => Run.Floor.Ground[cell] == Tile.Path)) Run.Floor.MarkKnown(cell);
        foreach (var item in Run.Floor.Items.ToArray()) Run.Floor.Remove(item);
        var trap = from.Step(Direction.South, 3);
        Run.Place(Run.NewItem(Tables.Items["TRAP_SPIKE"]), trap);
        Run.Floor.ItemAt(trap)!.IsSeen = true;
        Play.TakeNews();
        Play.Controls.Tap(from.Step(Direction.SouthEast, 4));
        while (Play.Advance(core.Options.Value)) { }
        Assert.Equal(trap.Step(Direction.North), Leader.At);
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_TRAP));
    }

    [Theory, InlineData("TRAP_SPIKE", true), InlineData("STONE_PEBBLE", false)]
    public void Whoever_is_cut_off_by_a_trap_hears_so(string thing, bool isTold)
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast, 2));
        var door = Leader.At.Step(Direction.South);
        foreach (var way in Directions.All)
            if (Leader.At.Step(way) != door) Run.Floor.Ground[Leader.At.Step(way)] = Tile.Wall;
        Run.Place(Run.NewItem(Tables.Items[thing]), door);
        Run.Floor.ItemAt(door)!.IsSeen = true;
        Play.TakeNews();
        Play.Controls.Tap(door.Step(Direction.South));
        Play.Advance(core.Options.Value);
        Assert.Equal(isTold, Play.TakeNews().Any(told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_TRAP)));
    }

    [Fact]
    public void A_ring_that_is_held_stops_for_foes_until_it_is_pressed_again()
    {
        Begin("minato");
        FillPools();
        Run.Warp(Leader, Run.Floor.Ground.Rooms[0].Corner.Step(Direction.SouthEast));
        Play.TakeNews();
        Play.Controls.DirectionRing = Direction.East;
        Assert.True(Play.Advance(core.Options.Value));
        // A tap on the ring is a single step, even if it takes 0.3 seconds.
        Play.Controls.AdvanceTime(0.3f);
        Assert.False(Play.Advance(core.Options.Value));
        Play.Controls.AdvanceTime(0.3f);
        Meet("slime", distance: 2).FallAsleep();
        Assert.True(Play.Advance(core.Options.Value));
        Assert.Contains(Play.TakeNews(), told => told.Line == Words.Of(MESSAGE_MD_DUNGEON.LOG_WALK_FOE));
        Play.Controls.DirectionRing = Direction.SouthEast;
        Assert.False(Play.Advance(core.Options.Value));
        // The next press must count, even if it is very short.
        Play.Controls.DirectionRing = null;
        Play.Controls.DirectionRing = Direction.South;
        Play.Controls.DirectionRing = null;
        Assert.True(Play.Advance(core.Options.Value));
        Assert.False(Play.Advance(core.Options.Value));
    }

    [Fact]
    public void Time_that_is_held_stops_with_the_first_blow_until_the_button_is_pressed_again()
    {
        Begin("minato");
        Meet("slime");
        // Let the leader look elsewhere. That costs no turn, but the party then notices the enemy, so it is not new any more.
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        int blows = 0;
        Play.Changed = events => blows += events.Count(happened => happened is Wounded);
        for (int press = 1; press <= 2; press++)
        {
            Play.Controls.IsWaitButtonHeld = false;
            Play.Controls.IsWaitButtonHeld = true;
            for (int turn = 0; turn < 20 && Play.Advance(core.Options.Value); turn++) Play.Controls.AdvanceTime(1);
            Assert.Equal((press, false), (blows, Play.Controls.IsWaiting));
        }
    }

    /// <summary>The enemy was already in sight, and has not struck yet. Its approach must end the waiting.</summary>
    [Fact]
    public void Time_that_is_held_stops_when_a_foe_comes_up()
    {
        Begin("minato");
        FillPools();
        var foe = Meet("slime", distance: 4);
        Play.Do(new(Act.Face, Facing: Leader.Facing.Turn(1)));
        Play.Controls.IsWaitButtonHeld = true;
        for (int turn = 0; turn < 20 && Play.Advance(core.Options.Value); turn++) Play.Controls.AdvanceTime(1);
        Assert.Equal((1, Leader.MaxHp), (foe.At.StepsTo(Leader.At), Leader.Hp));
    }

    [Fact]
    public void Whoever_gets_orders_one_by_one_takes_one_step_for_a_tap()
    {
        Begin();
        Assert.True(Play.ToggleOrdersForAll());
        Play.Controls.Tap(Run.Floor.Ground.CellsOf(Run.Floor.Ground.RoomAt(Leader.At)!).First(cell => Run.Party.Members.All(member => member.At.StepsTo(cell) > 2)));
        Assert.True(Play.Advance(core.Options.Value));
        Assert.False(Play.Advance(core.Options.Value));
        Assert.Equal(2, Run.Actor.Id);
    }

    /// <summary>Holds a finger for some turns, always in the same direction from the party. Also holds it when the party has stopped.</summary>
    void Hold(Direction way, int turns)
    {
        for (int turn = 0; turn < turns; turn++)
        {
            Play.Controls.Touch(Leader.At.Step(way, 2));
            if (Play.Controls.Finger.LongTapSpot != null) Play.Controls.CompleteLongTap();
            Play.Advance(core.Options.Value);
            Play.Controls.AdvanceTime(0.2f);
        }
    }

    void FillPools()
    {
        var ground = Run.Floor.Ground;
        foreach (var cell in ground.Cells())
            if (ground[cell] == Tile.Water) ground[cell] = Tile.Room;
    }
}
