/*
 * Tests the path of a task from the caller to a native-style plugin and back. Job packs tasks into
 * aligned bytes, with BytesWriter, BytesReader and BytesPool below it; PluginBundler queues tasks
 * per plugin, sends them with the frame and hands the reported answers to the callback in the next
 * one. The first tests check the byte layout and buffers alone, and the last two run an Echo
 * plugin through the whole path and check the order of its notes.
 */
using Quorlane.Client.Framework.Native;

namespace Quorlane.Tests.Framework;

public class PluginTests : EngineTest
{
    /// <summary>
    /// A plugin that answers each task with the first byte of its arguments: at once if this is below 100, or when it is asked for results. A task with 0
    /// fails.
    /// </summary>
    sealed class Echo(Action<string> say) : Plugin
    {
        /// <summary>
        /// Tasks from 100 on wait here until PullResults, as if the plugin worked on them in the
        /// meantime.
        /// </summary>
        readonly List<byte> waiting = [];

        public override void Execute(ReadOnlySpan<byte> arguments)
        {
            byte first = arguments[0];
            say($"task {first}");
            if (first == 0) throw new FormatException("bad task");
            if (first < 100) Report([first, 1]);
            else waiting.Add(first);
        }

        public override void PullResults()
        {
            foreach (byte first in waiting) Report([first, 2, 3]);
            waiting.Clear();
        }

        public override void ChangeApplicationRunning(bool inSuspend) => say($"suspend {inSuspend}");
        public override void Terminate() => say("terminate");
    }

    /// <summary>
    /// A task has a header of 16 bytes, and its size counts header, data and padding: 17 bytes of
    /// data make 33, rounded up to 48 with 15 zeros.
    /// </summary>
    [Theory]
    [InlineData(0, 16, 0)]
    [InlineData(1, 32, 15)]
    [InlineData(16, 32, 0)]
    [InlineData(17, 48, 15)]
    public void Tasks_begin_at_multiples_of_16_bytes(int arguments, int size, int padding)
    {
        byte[] data = [.. Enumerable.Repeat((byte)0xAA, arguments)];
        var job = new Job();
        // The first byte of the header is the number of tasks, and byte 8 is the width of a
        // pointer in bits, so it depends on the process.
        byte[] header = [0, 0, 0, 0, 0, 0, 0, 0, (byte)(nint.Size * 8), 0, 0, 0, 0, 0, 0, 0];
        Assert.Equal(header, job.Finish().ToArray());

        job.StartTask(9);
        // This task is never ended. Beginning the next one discards it, so neither its bytes nor
        // its count show in the result.
        job.BytesWriter.Write("left open");
        job.WriteTask(0x01020304, data);
        var second = job.StartTask(5);
        job.BytesWriter.Write(data);
        job.EndTask(second);

        header[0] = 2;
        byte[] zeros = new byte[padding];
        byte[] bytes = [.. header, (byte)size, 0, 0, 0, 0, 0, 0, 0, 4, 3, 2, 1, 0, 0, 0, 0, .. data, .. zeros,
            (byte)size, 0, 0, 0, 0, 0, 0, 0, 5, 0, 0, 0, 0, 0, 0, 0, .. data, .. zeros];
        Assert.Equal(bytes, job.Finish().ToArray());
        // Finish can be called again without changing the bytes; only Clear empties the job.
        Assert.Equal(bytes, job.Finish().ToArray());
        job.Clear();
        header[0] = 0;
        Assert.Equal(header, job.Finish().ToArray());
    }

    [Fact]
    public void What_is_written_can_be_read()
    {
        var writer = new BytesWriter();
        writer.Write((byte)7);
        writer.Write((short)-2);
        writer.Write(-3);
        writer.Write(-4L);
        writer.Write(0.5f);
        writer.Write(0.25);
        // The slice has four UTF-16 units, the last of them half of the emoji. Each unit that is
        // not ASCII becomes one question mark, so the count stays 4.
        Assert.Equal(4, writer.WriteAscii("a門b😀"[..4]));
        writer.Prep(3);
        // Values are packed without alignment: 1 + 2 + 4 + 8 + 4 + 8 = 27, then 4 characters and 3
        // prepared bytes.
        Assert.Equal(34, writer.BufferLength);
        writer.Write("é");
        // Write puts the length before the text, counted in UTF-8 bytes: one character, but 2.
        Assert.Equal([2, 0xC3, 0xA9], writer.GetBuffer()[34..37]);

        var reader = new BytesReader([]);
        reader.ClearWith(new ArraySegment<byte>(writer.GetBuffer(), 0, 34));
        Assert.Equal((7, -2, -3, -4L, 0.5f, 0.25), (reader.ReadByte(), reader.ReadInt16(), reader.ReadInt32(), reader.ReadInt64(), reader.ReadSingle(), reader.ReadDouble()));
        Assert.Equal(("a?b?", false), (reader.GetAsciiString(4), reader.ReadBoolean()));

        reader.ClearWith([1, 2, 3]);
        byte[] room = new byte[4];
        Assert.Equal([1, 2], reader.ReadBytes(room, 1, 2).ToArray());
        Assert.Equal("範囲外のメモリアクセスが発生しました", Assert.Throws<IndexOutOfRangeException>(() => reader.ReadBytes(2)).Message);
        // The failed read did not move the position, so the last byte can still be read.
        Assert.Equal([3], reader.ReadBytes(1));
    }

    /// <summary>
    /// An array has the next power of two above the size, never the size itself: 16 gets 32, and 32
    /// gets 64. One class thus serves the sizes from half its length up to one less.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(16, 32)]
    [InlineData(17, 32)]
    [InlineData(31, 32)]
    [InlineData(32, 64)]
    public void Arrays_serve_all_sizes_of_their_class(int size, int length)
    {
        var pool = new BytesPool();
        var first = pool.Alloc(size);
        Assert.Equal((size, length), (first.Count, first.Array!.Length));
        pool.Free(first);
        // Half the length is the smallest size of the class, and it must get the freed array back.
        Assert.Same(first.Array, pool.Alloc(length / 2).Array);
        Assert.NotSame(first.Array, pool.Alloc(size).Array);
    }

    [Fact]
    public void Tasks_leave_with_the_frame_and_answers_arrive_in_the_next()
    {
        PluginBundlerDefinition.Register("Echo", new Echo(_ => Assert.Fail("The later one has taken its place.")));
        PluginBundlerDefinition.Register("Echo", new Echo(AddNote));
        nint echo = PluginBundlerDefinition.Find("Echo");
        Assert.Equal(0, PluginBundlerDefinition.Find("Nobody"));
        PluginBundlerDefinition.RegisterStartedCallback(() => AddNote("started"));
        PluginBundler.RegisterCallback(echo, data => AddNote(string.Join(',', data)));
        PluginBundler.RegisterCallback(echo, _ => Assert.Fail("The first one stays."));
        PluginBundlerDefinition.RegisterStartedCallback(() => AddNote("started"));

        foreach (byte argument in (byte[])[1, 0, 100, 2]) PluginBundler.PushTask(echo, [argument]);
        // A task for an unknown plugin vanishes without an error; the single error below belongs
        // to task 0.
        PluginBundler.PushTask(77, [1]);
        PluginBundler.ImmediateDispatch(echo, [3]);
        AddNote("|");
        Frames();
        AddNote("|");
        Frames();
        // Task 3 runs within the call, but its answer waits for the frame. A frame delivers
        // earlier answers first and then sends the queue, so 3,1 comes before task 1. Task 0
        // throws without stopping those behind it. The next frame brings the answers reported at
        // once, then that of 100, which had to be pulled.
        Assert.Equal("started started task 3 | 3,1 task 1 task 0 task 100 task 2 | 1,1 2,1 100,2,3", TakeNotes());
        Assert.Contains("bad task", Assert.Single(TakeErrors()));
        Frames();
        Assert.Equal("", TakeNotes());
    }

    [Fact]
    public void Plugins_hear_of_the_end_once()
    {
        PluginBundlerDefinition.Register("Echo", new Echo(AddNote));
        PluginBundler.Instance.PrepareDestroy(isReboot: true);
        // A reboot leaves plugins alive, so Terminate is not called.
        Assert.Equal("", TakeNotes());
        PluginBundlerDefinition.ChangeApplicationRunning(true);
        PluginBundler.Instance.PrepareDestroy(isReboot: false);
        PluginBundler.Instance.PrepareDestroy(isReboot: false);
        // Only the first real end reaches the plugin; the second call does nothing.
        Assert.Equal("suspend True terminate", TakeNotes());
    }
}
