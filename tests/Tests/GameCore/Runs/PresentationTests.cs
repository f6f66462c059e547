/*
 * Checks what the classes that show a run send to the client. The tests change a run, let a
 * `Cast`, `Chart`, `Scenery` or `Voices` follow it, and read the resulting commands with
 * `TakeCommands`. All of them write into the one queue of the test, and each reading empties it,
 * so a test can tell new commands from earlier ones.
 */
using Quorlane.Client.Sound;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Tests;

/// <summary>Tests the commands that show single beings and places in the client.</summary>
public sealed class PresentationTests : DungeonTest
{
    readonly CommandQueue commands = new();
    readonly ControlIds ids = new();

    /// <summary>Returns the values of all commands of the given kind since the last call.</summary>
    List<object?[]> TakeCommands(NativeCommand wanted)
    {
        // Lends the queue a buffer to write into, then reads that same buffer back as a stream.
        // The commands begin at position 1, and the length is shortened to match.
        var buffer = new uint[0x10000];
        commands.Lend(buffer);
        var stream = new CommandStream();
        stream.Open(buffer, bWriteMode: false, commands.Deliver() - 1);
        stream.SetPosition(1);
        var told = new List<object?[]>();
        while (!stream.IsAtEnd)
        {
            uint id = stream.ReadU32();
            // Reading the values is what moves the stream to the next id. So commands of other
            // kinds are read as well and then dropped, and a later call can't find them. An
            // unknown id makes `First` throw.
            object?[] values = [.. All.First(command => command.Id == id).Forms.Select(form => form.ReadAny(stream))];
            if (id == wanted.Id) told.Add(values);
        }
        return told;
    }

    [Fact]
    public void Whoever_is_put_somewhere_stops_walking()
    {
        Enter();
        var figure = new Figure(commands, 1, Leader, Looks.Of(Leader.Species), isShown: true);
        figure.Walk(Leader.At.Step(Direction.North), 1);
        figure.Put(Leader.At);
        // The third value is the name of the animation. The last command counts, because walking
        // has set one of its own before.
        Assert.Equal("wait00", TakeCommands(MODEL__SET_CURRENT_ANIMATION)[^1][2]);
    }

    [Fact]
    public void The_circle_of_the_leader_goes_to_whoever_leads()
    {
        Enter("minato", "akari");
        var cast = new Cast(commands, ids);
        foreach (int member in new[] { 0, 1 })
        {
            // The first member leads from the start, so the order is given in the second round
            // alone.
            if (Leader != Run.Party.Members[member]) Do(new(Act.Lead, Run.Party.Members[member].Id));
            cast.UpdateFigures(Run);
            int id = cast.Find(Leader.Id)!.Id;
            // Several figures may get a circle in one update, so the commands are filtered by the
            // figure's id and the last one counts.
            Assert.Equal((int)Ring.Leader, TakeCommands(MODEL__CHANGE_CIRCLE_SHADOW).Last(told => (int)told[0]! == id)[1]);
        }
    }

    [Fact]
    public void While_all_take_orders_whoever_is_due_stands_out()
    {
        Enter("minato", "akari", "haruka");
        Do(new(Act.CommandAll));
        var cast = new Cast(commands, ids);
        // Gathers who was due, to prove at the end that the three turns belonged to three
        // different members. Otherwise the test could pass with one member being due all the time.
        var due = new HashSet<Being>();
        for (int turn = 0; turn < 3; turn++)
        {
            cast.UpdateFigures(Run);
            due.Add(Run.Actor);
            Assert.All(Run.Party.Members.Select(member => (IsDue: member == Run.Actor, Figure: cast.Find(member.Id)!)), member =>
            {
                Assert.Equal(member.IsDue ? Ring.Leader : Ring.Party, member.Figure.CircleAroundFeet);
                Assert.Equal(member.IsDue ? NextTurn.Now : NextTurn.Usual, member.Figure.NextTurnSign);
            });
            // The panel must point to the same member as the circles. `is var view` fits any value
            // and merely gives it a name, so the 0 is never chosen.
            Assert.Equal((uint)Run.Actor.Id, PanelView.Of(Run) is var view ? view.XID[view.currentFaceIndex] : 0);
            // Waiting uses up the turn and passes it to the next member.
            Do(new(Act.Wait));
        }
        Assert.Equal(3, due.Count);
    }

    [Fact]
    public void A_map_that_was_put_away_stays_so_on_the_next_floor()
    {
        Enter();
        var chart = new Chart(commands) { IsShown = false };
        chart.Update(Run);
        // Drops what the first update has sent, so that the check below sees just the command that
        // `Clear` sends.
        TakeCommands(AUTO_MAP__SET_VISIBLE);
        chart.Clear();
        Assert.False((bool)Assert.Single(TakeCommands(AUTO_MAP__SET_VISIBLE))[0]!);
    }

    [Theory]
    [InlineData("charge", NextTurn.Prepared)]
    [InlineData("haste", NextTurn.Double)]
    public void Marks_warn_of_strong_turns(string status, object mark)
    {
        Enter();
        var foe = Meet("slime");
        var cast = new Cast(commands, ids);
        cast.UpdateFigures(Run);
        // A monster without a status gets no mark at all, not even an empty one.
        Assert.Empty(TakeCommands(POPUPTURNGAUGE__ATTACH_SET));
        foe.AddStatus(Tables.Statuses[status]);
        cast.UpdateFigures(Run);
        // `Assert.Single` also makes sure that the mark is sent once for the change. When the
        // status ends, a mark of 0 must follow to take it away.
        Assert.Equal([(int)mark, cast.Find(foe.Id)!.Id, false], Assert.Single(TakeCommands(POPUPTURNGAUGE__ATTACH_SET)));
        foe.EndStatus(Tables.Statuses[status]);
        cast.UpdateFigures(Run);
        Assert.Equal(0, Assert.Single(TakeCommands(POPUPTURNGAUGE__ATTACH_SET))[0]);
    }

    /// <summary>The signs must also be correct if a status has begun or ended while the player did not see the monster.</summary>
    [Fact]
    public void Signs_and_countdowns_tell_what_somebody_bears()
    {
        Enter();
        var foe = Meet("slime");
        // The status begins before there is a cast, so the figure can't learn of it from an event
        // and must look at what the being bears.
        foe.AddStatus(Tables.Statuses["fuse"]);
        var cast = new Cast(commands, ids);
        cast.UpdateFigures(Run);
        int id = cast.Find(foe.Id)!.Id;
        Assert.Equal((id, 4), ((int)Assert.Single(TakeCommands(MODEL__ADD_MANPU))[0]!, cast.Find(foe.Id)!.Countdown));
        // Nothing has changed since the last update, so this one must send no sign again. If it
        // did, the single sign expected below would be two.
        cast.UpdateFigures(Run);
        foe.EndStatus(Tables.Statuses["fuse"]);
        foe.AddStatus(Tables.Statuses["poison"]);
        cast.UpdateFigures(Run);
        var told = TakeCommands(MODEL__ADD_MANPU);
        Assert.Equal([id, Crc32.Of("poison")], Assert.Single(told));
        Assert.Null(cast.Find(foe.Id)!.Countdown);
    }

    [Fact]
    public void A_shop_has_a_floor_of_its_own()
    {
        Enter();
        var room = Run.Floor.Ground.RoomAt(Leader.At)!;
        room.Thresholds.Add(room.Corner);
        Run.Shop = Shop.Open(Run, room, Run.Dice);
        var scenery = new Scenery(commands, ids);
        scenery.CreateTerrain(Run.Dungeon, 1);
        // The parts belong to a model, whose id is known from the command that created it. They
        // are set before the update that builds the floor from them.
        scenery.SetParts((int)TakeCommands(CREATE_MODEL)[0][0]!, [("_floor1", 0)]);
        scenery.Update(Run);
        var floor = TakeCommands(NODE_RENDER_MODEL__SET_SHOP_FLOOR);
        Assert.NotEmpty(floor);
        // The second and third values are the cell. Each cell with the floor of the shop must lie
        // in its room.
        Assert.All(floor, told => Assert.Equal(room, Run.Floor.Ground.RoomAt(new((int)told[1]!, (int)told[2]!))));
    }

    /// <summary>Some terrains have fewer kinds of walls than others. All wall cells must still get a wall.</summary>
    [Theory]
    [InlineData("wall1")]
    [InlineData("wall1 wall2")]
    public void Walls_are_closed_whatever_parts_a_terrain_has(string walls)
    {
        Enter();
        var scenery = new Scenery(commands, ids);
        scenery.CreateTerrain(Run.Dungeon, 1);
        // A part's number is its position in this list, so `names[node.boneId]` below finds its
        // name again. With "wall1" alone, number 6 is the last part.
        string[] names = ["floor1", "floor2", "floor3", "floor4", "low1", "low2", .. walls.Split(' ')];
        scenery.SetParts((int)TakeCommands(CREATE_MODEL)[0][0]!, names.Select((name, number) => ("_" + name, number)));
        scenery.Update(Run);
        var built = (MapNode[])Assert.Single(TakeCommands(NODE_RENDER_MODEL__SETUP_LOCAL))[1]!;
        // Open cells must have a floor, and wall cells anything else, so the low parts are
        // accepted for walls too.
        Assert.All(built, node => Assert.Equal(Run.Floor.Ground[new(node.blockX, node.blockY)] != Tile.Wall, names[node.boneId].StartsWith("floor")));
    }

    [Theory]
    [InlineData("minato")]
    [InlineData("akari")]
    public void Whoever_speaks_has_a_voice_that_was_loaded(string name)
    {
        Enter(name);
        int creature = Looks.Of(Leader.Species).Creature;
        var voices = new Voices(new(), commands);
        voices.Load(Run);
        // Loading twice for the same party must request the bank once.
        voices.Load(Run);
        Assert.Equal(creature, Assert.Single(TakeCommands(SOUND__LOAD_BANK_FOR_CHARACTER_VOICE))[0]);
        string bank = SoundSystem.ConvertBankName((dg.creature.Index)creature);
        // The first value of `Saying` is skipped.
        foreach (var saying in Enum.GetValues<Saying>()[1..])
        {
            voices.Speak(creature, saying);
            // Repeating a saying at once must stay silent, so a single sound is expected for the
            // two calls. Time then moves on by 2, so that the next saying is heard.
            voices.Speak(creature, saying);
            Assert.StartsWith(bank, (string)Assert.Single(TakeCommands(SOUND__PLAY_SE))[0]!);
            voices.AdvanceTime(2);
        }
        voices.ReleaseAll();
        // The bank that is released must be the one from which the sounds came.
        Assert.Equal([bank], (string[])Assert.Single(TakeCommands(SOUND__ALL_CLEAR_BANK))[0]!);
    }
}
