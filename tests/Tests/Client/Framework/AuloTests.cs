using System.Buffers.Binary;
using Quorlane.Client.Framework.Native;

namespace Quorlane.Tests.Framework;

/// <summary>Commands to the audio server, byte for byte, and the ways of its answers.</summary>
public class AuloTests : EngineTest
{
    sealed class Listener : Plugin
    {
        public List<byte[]> Heard { get; } = [];
        public override void Execute(ReadOnlySpan<byte> arguments) => Heard.Add(arguments.ToArray());

        public void Answer(int task, params int[] values)
        {
            byte[] bytes = new byte[4 + 4 * values.Length];
            Heard[task].AsSpan(0, 4).CopyTo(bytes);
            for (int i = 0; i < values.Length; i++) BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4 + 4 * i), values[i]);
            Report(bytes);
        }
    }

    readonly Listener server = new();

    public AuloTests()
    {
        _ = AuloManager.Instance;
        PluginBundlerDefinition.Register("aulo", server);
    }

    public static TheoryData<string, Action> Commands => new()
    {
        { "03000000", () => AuloFunction.StartEngine(_ => { }) },
        { "09000000 07000000 62616E6B5F7365 00", () => AuloFunction.LoadBank("bank_se", _ => { }) },
        { "0A000000 02000000 3F41 00", () => AuloFunction.UnloadBank("音A", _ => { }) },
        { "0B000000 01000000 02000000 0000C03F 42 00 5345 00", () => AuloFunction.EventPlay("B", "SE", 1.5f, (_, _) => { }) },
        { "0D000000 07000000 000080BF", () => AuloFunction.EventStop(7, -1) },
        { "14000000 02000000 0000003F 00000000", () => AuloFunction.SetChannelVolume(2, 0.5f, 0) },
        { "24000000", () => AuloFunction.SetPlayCompletedCallback((_, _) => { }) },
    };

    [Theory, MemberData(nameof(Commands))]
    public void Commands_leave_at_the_end_of_the_frame(string bytes, Action send)
    {
        send();
        send();
        Assert.Empty(server.Heard);
        Frames();
        string expected = bytes.Replace(" ", "");
        Assert.Equal([expected, expected], server.Heard.Select(task => Convert.ToHexString(task)[8..(8 + expected.Length)]));
        int first = BinaryPrimitives.ReadInt32LittleEndian(server.Heard[0]);
        Assert.Equal(first + 1, BinaryPrimitives.ReadInt32LittleEndian(server.Heard[1]));
    }

    [Fact]
    public void Answers_reach_whoever_asked_once_and_reports_whenever_they_come()
    {
        AuloFunction.SetPlayStartCallback((result, id) => Say($"start {result} {id}"));
        AuloFunction.EventPlay("B", "SE", 0, (result, id) => Say($"play {result} {id}"));
        AuloFunction.LoadBank("B", result => Say($"load {result}"));
        Frames();
        server.Answer(2, 5);
        server.Answer(1, 0, 3);
        server.Answer(1, 0, 4);
        server.Answer(0, 0, 3);
        server.Answer(0, 1, 4);
        Assert.Equal("", Said());
        Frames();
        Assert.Equal("load 5 play 0 3 start 0 3 start 1 4", Said());
    }
}
