using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Tests;

public sealed class FigureMotionTests : DungeonTest
{
    readonly CommandQueue commands = new();

    /// <summary>The last values of a command for each control.</summary>
    Dictionary<int, object?> Last(NativeCommand wanted, int value)
    {
        var buffer = new uint[0x10000];
        commands.Lend(buffer);
        var stream = new CommandStream();
        stream.Open(buffer, bWriteMode: false, commands.Deliver() - 1);
        stream.SetPosition(1);
        var last = new Dictionary<int, object?>();
        while (!stream.IsAtEnd)
        {
            uint id = stream.ReadU32();
            object?[] values = [.. All.First(command => command.Id == id).Forms.Select(form => form.ReadAny(stream))];
            if (id == wanted.Id) last[(int)values[0]!] = values[value];
        }
        return last;
    }

    [Fact]
    public void Whoever_is_put_somewhere_stops_walking()
    {
        var leader = Enter(setup => setup, "minato").Party.Leader;
        var figure = new Figure(commands, 1, leader, isShown: true);
        figure.Walk(leader.At.Step(Direction.North), 1);
        figure.Put(leader.At);
        Assert.Equal("wait00", Last(MODEL__SET_CURRENT_ANIMATION, 2)[1]);
    }

    [Fact]
    public void The_circle_of_the_leader_goes_to_whoever_leads()
    {
        var run = Enter(setup => setup, "minato", "akari");
        var cast = new Cast(commands, new());
        foreach (int leader in new[] { 0, 1 })
        {
            if (leader != 0) run.Do(new(Act.Lead, run.Party.Members[leader].Id));
            Assert.Equal(run.Party.Members[leader], run.Party.Leader);
            cast.Follow(run);
            Assert.Equal((int)Ring.Leader, Last(MODEL__CHANGE_CIRCLE_SHADOW, 1)[cast.Find(run.Party.Leader.Id)!.Id]);
        }
    }
}
