/*
 * Checks the client side of the audio protocol against a fake server plugin that runs in the same
 * process. A call to AuloFunction becomes a numbered task, which the Listener registered as "aulo"
 * receives at the end of the frame, or at once for the immediate commands. Tests then compare the
 * bytes it kept, or send an answer back that carries the same number, which leads it to the
 * callback of that call. A test must therefore let a frame pass before it can answer a queued
 * command, and another before the callback has run and left its note.
 */
using System.Buffers.Binary;
using Quorlane.Client.Framework.Aulo;
using Quorlane.Client.Framework.Native;

namespace Quorlane.Tests.Framework;

/// <summary>Tests the commands to the audio server byte by byte, and how its answers arrive.</summary>
public class AuloTests : EngineTest
{
    /// <summary>
    /// Plays the server: it keeps what it is sent and says nothing until a test calls Answer. The
    /// arguments come as a span, which is only good during the call, so they are copied.
    /// </summary>
    sealed class Listener : Plugin
    {
        /// <summary>
        /// Holds tasks in the order of arrival, which differs from the order of the calls when an
        /// immediate command overtakes a queued one.
        /// </summary>
        public List<byte[]> Heard { get; } = [];
        public override void Execute(ReadOnlySpan<byte> arguments) => Heard.Add(arguments.ToArray());
        /// <summary>
        /// Puts the first four bytes of a heard task, its number, before the given bytes. Answer(2,
        /// "05000000") thus reports eight bytes: the number of the third task heard, then the
        /// result 5. The task must have arrived already, or the index is out of range.
        /// </summary>
        public void Answer(int task, string bytes) => Report([.. Heard[task][..4], .. Convert.FromHexString(bytes.Replace(" ", ""))]);
    }

    /// <summary>
    /// Makes the release of a command's parameter visible to the test.
    /// </summary>
    sealed record Memory(Action Disposed) : AuloParameter(0)
    {
        public override void Dispose() => Disposed();
    }

    readonly Listener server = new();

    public AuloTests()
    {
        // The manager is touched before the listener is registered. A later registration under the
        // same name replaces an earlier one, so the listener has to be the last to claim "aulo".
        _ = AuloManager.Instance;
        PluginBundlerDefinition.Register("aulo", server);
    }

    /// <summary>
    /// Pairs the expected bytes, without the task number, with the call that should produce them.
    /// Integers and floats are little-endian: the command code comes first, and 1.5f is 0000C03F.
    /// Texts are split: their lengths stand among the fixed fields, and their characters follow at
    /// the end, each text closed by a zero byte that the length leaves out. A character outside
    /// ASCII becomes 3F, a question mark, and folder paths end in exactly one slash whether given
    /// none or three. The calls are lambdas, so nothing is sent while the test data is collected.
    /// </summary>
    public static TheoryData<string, Action> Commands => new()
    {
        { "01000000 0C000000 617564696F2F63616368652F 00", () => AuloFunction.SetReadFilePath("audio/cache", null) },
        { "02000000 0C000000 617564696F2F63616368652F 00", () => AuloFunction.SetTemporaryFilePath("audio/cache///", null) },
        { "03000000", () => AuloFunction.StartEngine(null) },
        { "04000000", () => AuloFunction.StopEngine(null) },
        { "05000000 01000000 41 00", () => AuloFunction.InitProject("A", null) },
        { "06000000", () => AuloFunction.TearDownProject(null) },
        { "07000000", () => AuloFunction.CreateMixer(null) },
        { "08000000", () => AuloFunction.DestroyMixer(null) },
        { "09000000 07000000 62616E6B5F7365 00", () => AuloFunction.LoadBank("bank_se", null) },
        { "0A000000 02000000 3F41 00", () => AuloFunction.UnloadBank("音A", null) },
        { "0B000000 01000000 02000000 0000C03F 42 00 5345 00", () => AuloFunction.EventPlay("B", "SE", 1.5f, null) },
        { "0C000000 01000000 02000000 0000803F 00000040 000080BF 42 00 5345 00", () => AuloFunction.EventPlayAt("B", "SE", 1, 2, -1, null) },
        { "0D000000 07000000 000080BF", () => AuloFunction.EventStop(7, -1, null) },
        { "0E000000 07000000", () => AuloFunction.EventPause(7, null) },
        { "0F000000 07000000", () => AuloFunction.EventResume(7, null) },
        { "10000000 07000000", () => AuloFunction.EventDestroy(7, null) },
        { "11000000 07000000 0000803F 00000040 000080BF 0000003F", () => AuloFunction.SetPanning3D(7, 1, 2, -1, 0.5f, null) },
        { "12000000 00000000 00", () => AuloFunction.GetChannelWithTag("", _ => { }) },
        { "13000000 0000003F 0000803F", () => AuloFunction.SetMasterVolume(0.5f, 1, null) },
        { "14000000 02000000 0000003F 00000000", () => AuloFunction.SetChannelVolume(2, 0.5f, 0, null) },
        { "15000000 07000000", () => AuloFunction.IsEventPlaying(7, _ => { }) },
        { "16000000 01000000 41 00", () => AuloFunction.UpdateProject("A", null) },
        { "17000000", () => AuloFunction.GetMasterVolume(_ => { }) },
        { "18000000 02000000", () => AuloFunction.GetChannelVolume(2, _ => { }) },
        { "19000000 07000000 0000003F 0000803F", () => AuloFunction.SetEventVolume(7, 0.5f, 1, null) },
        { "1A000000 07000000", () => AuloFunction.GetEventVolume(7, _ => { }) },
        { "1B000000", () => AuloFunction.StopAll(null) },
        { "1C000000", () => AuloFunction.PauseAll(null) },
        { "1D000000", () => AuloFunction.ResumeAll(null) },
        { "1E000000 07000000 01000000 02000000 41 00 4242 00", () => AuloFunction.EventJumpOnMarker(7, "A", "BB", null) },
        { "1F000000 00000000", () => AuloFunction.GetCurrentMemoryUsage(_ => { }) },
        { "20000000 01000000", () => AuloFunction.SetMemoryReporting(1, null) },
        { "21000000", () => AuloFunction.IsUserMusicActive(_ => { }) },
        { "23000000", () => AuloFunction.SetPlayStartCallback(_ => { }) },
        { "24000000", () => AuloFunction.SetPlayCompletedCallback(_ => { }) },
        { "25000000", () => AuloFunction.SetMarkerFoundCallback(_ => { }) },
        { "26000000 01000000 42 00", () => AuloFunction.GetEventNames("B", _ => { }) },
        { "27000000 010203", () => AuloFunction.SetExternalAudioDataCallback([1, 2, 3], null) },
        { "29000000 80BB0000", () => AuloFunction.SetSampleRate(48000, null) },
        { "2A000000 0000000000000000", () => AuloFunction.PlayMultitrackFromEvents("B", [], [], null) },
        { "2B000000 07000000 01000000 0000003F 0000803F", () => AuloFunction.SetVolumeForMultitrackEvent(7, 1, 0.5f, 1, null) },
        { "2C000000 02000000 01000000 01000000", () => AuloFunction.EnableEffect(2, true, 1, null) },
        { "2D000000 02000000 01000000 0600000000000000 0000003F 0000803F", () => AuloFunction.SetEffectParameter(2, 1, AudioParamType.WetLevel, 0.5f, 1, null) },
        { "2E000000 02000000 01000000 41 00", () => AuloFunction.CreateEffectChainAndConnectToMixgroup(2, "A", null) },
        { "2F000000 FFFFFFFF", () => AuloFunction.PlayMediaPlayer(AudioMediaPlayerPlayType.Invalid, null) },
        { "30000000", () => AuloFunction.PauseMediaPlayer(null) },
        { "31000000", () => AuloFunction.ResumeMediaPlayer(null) },
        { "32000000", () => AuloFunction.StopMediaPlayer(null) },
        { "33000000 01000000 42 00", () => AuloFunction.StopBankEvents("B", null) },
    };

    [Theory, MemberData(nameof(Commands))]
    public void Commands_leave_at_the_end_of_the_frame(string bytes, Action send)
    {
        send();
        send();
        // Nothing may have left yet, since these commands wait in the queue for the end of the
        // frame.
        Assert.Empty(server.Heard);
        Frames();
        string expected = bytes.Replace(" ", "");
        // Eight hex digits are the four bytes of the task number, which differ from call to call
        // and are skipped. Only as many digits as expected are compared, so bytes that follow them
        // do not matter.
        Assert.Equal([expected, expected], server.Heard.Select(task => Convert.ToHexString(task)[8..(8 + expected.Length)]));
        // Two calls in a row get consecutive numbers.
        Assert.Equal(NumberOf(0) + 1, NumberOf(1));
    }

    [Fact]
    public void Some_commands_do_not_wait_for_the_others()
    {
        AuloFunction.StopAll(null);
        AuloFunction.ImmediatePauseAll();
        AuloFunction.ImmediateResumeAll();
        // This one has no immediate in its name but overtakes the queue as well.
        AuloFunction.NotifySuspend(1);
        Frames();
        // Byte 4 is the low byte of the command code. StopAll, code 27, was called first but is
        // heard last, because it alone waited for the frame.
        Assert.Equal([28, 29, 34, 27], server.Heard.Select(task => task[4]));
        // Numbers are given at the call and not at dispatch: StopAll is heard last and still has
        // the lowest, so counted from it the four are 2, 3, 4, 1.
        Assert.Equal([2, 3, 4, 1], server.Heard.Select((_, i) => NumberOf(i) - NumberOf(3) + 1));
    }

    [Fact]
    public void Answers_reach_whoever_asked_once_and_reports_whenever_they_come()
    {
        AuloFunction.SetMarkerFoundCallback(answer => AddNote($"mark {answer.EventId}{answer.markerTag}"));
        AuloFunction.EventPlay("B", "SE", 0, answer => AddNote($"play {answer.Result} {answer.EventId}"));
        AuloFunction.LoadBank("B", answer => AddNote($"load {answer.Result}"));
        AuloFunction.GetEventNames("B", answer => AddNote($"names {string.Join(',', answer.Events)}"));
        AuloFunction.IsEventPlaying(3, answer => AddNote($"plays {answer.isPlaying}"));
        AuloFunction.GetMasterVolume(answer => AddNote($"volume {answer.volume}"));
        AuloFunction.GetCurrentMemoryUsage(answer => AddNote($"too short {answer.usedBytes}"));
        Frames();
        // Indexes follow the order of the calls above: 0 is the marker callback, 1 the play, 2 the
        // bank, and so on. Answers come in another order on purpose, and the notes must follow the
        // answers.
        server.Answer(2, "05000000");
        server.Answer(1, "00000000 03000000");
        // A second answer to the same play finds nobody, as its callback is dropped after the
        // first.
        server.Answer(1, "00000000 04000000");
        // The marker callback is persistent and hears both reports. The fields are result, event
        // number, tag length and tag, here without a closing zero; a length of 0 gives an empty
        // tag.
        server.Answer(0, "00000000 03000000 01000000 41");
        server.Answer(0, "00000000 04000000 00000000");
        // A list starts with its count, here 2, and then has a length before each text.
        server.Answer(3, "00000000 02000000 01000000 41 02000000 4242");
        server.Answer(4, "00000000 01");
        server.Answer(5, "00000000 0000003F");
        // Reported answers wait for the next frame, so no callback runs inside Answer.
        Assert.Equal("", TakeNotes());
        Frames();
        Assert.Equal("load 5 play 0 3 mark 3A mark 4 names A,BB plays True volume 0.5", TakeNotes());
    }

    [Fact]
    public void What_a_command_hands_over_stays_until_the_answer()
    {
        var memory = new Memory(() => AddNote("let go"));
        // There is no callback here, yet the parameter must live until the answer, however many
        // frames that takes.
        AuloManager.PushTask<Aulo_EmptyResult>(memory, null, isPersistent: false);
        Frames(2);
        Assert.Equal("", TakeNotes());
        server.Answer(0, "00000000");
        // A repeated answer must not dispose the parameter again, so only one note is expected.
        server.Answer(0, "00000000");
        Frames();
        Assert.Equal("let go", TakeNotes());

        // Both calls fail on their arguments, the first because it names one event but gives an
        // empty second list.
        Assert.Throws<ArgumentException>(() => AuloFunction.PlayMultitrackFromEvents("B", ["SE"], [], null));
        Assert.Throws<ArgumentNullException>(() => AuloFunction.LoadBank(null!, null));
        AuloFunction.StopAll(null);
        Frames();
        // The two are the task with the memory and StopAll, which shows that the failed calls left
        // nothing in the queue.
        Assert.Equal(2, server.Heard.Count);
    }

    /// <summary>
    /// Reads the number a task was given, from its first four bytes.
    /// </summary>
    int NumberOf(int task) => BinaryPrimitives.ReadInt32LittleEndian(server.Heard[task]);
}
