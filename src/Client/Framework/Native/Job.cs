namespace Quorlane.Client.Framework.Native;

/// <summary>
/// Tasks for plug-ins, packed one after the other to be handed over at once. All parts begin at multiples of 16 bytes:
/// the header (number of tasks, 0, width of an address in bits, 0), then for each task its size, 0, the plug-in's address in 8 bytes and the arguments.
/// </summary>
public sealed class Job
{
    public const int HeaderSize = 16, TaskHeaderSize = 16;

    /// <summary>An open task.</summary>
    public readonly record struct TaskPosition(long HeaderPosition, long ArgPosition);

    /// <summary>Where the last closed task ends. One whose arguments could not be written is left out.</summary>
    long end;

    public Job() => Clear();

    /// <summary>Held by whoever writes or sends.</summary>
    public Lock Lock { get; } = new();
    public BytesWriter BytesWriter { get; } = new();
    public int TaskCount { get; private set; }

    public void Clear()
    {
        BytesWriter.Clear();
        foreach (int word in (ReadOnlySpan<int>)[0, 0, DeviceInfo.Is64BitProcess ? 64 : 32, 0]) BytesWriter.Write(word);
        TaskCount = 0;
        end = HeaderSize;
    }

    /// <summary>Begins a task. Its arguments go straight to <see cref="BytesWriter"/>, and <see cref="EndTask"/> closes it.</summary>
    public TaskPosition StartTask(nint pluginMain)
    {
        BytesWriter.Seek(end, SeekOrigin.Begin);
        BytesWriter.Write(0L);
        BytesWriter.Write((ulong)(nuint)pluginMain);
        return new(end, end + TaskHeaderSize);
    }

    public void EndTask(TaskPosition taskOffset)
    {
        BytesWriter.Prep((int)(-BytesWriter.BufferLength & 15));
        end = BytesWriter.BufferLength;
        WriteAt(taskOffset.HeaderPosition, (int)(end - taskOffset.HeaderPosition));
        TaskCount++;
    }

    public void WriteTask(nint pluginMain, byte[] pluginArgData)
    {
        var task = StartTask(pluginMain);
        BytesWriter.Write(pluginArgData);
        EndTask(task);
    }

    /// <summary>All that has been written, ready to send.</summary>
    public ArraySegment<byte> Finish()
    {
        WriteAt(0, TaskCount);
        return new(BytesWriter.GetBuffer(), 0, (int)end);
    }

    void WriteAt(long position, int value)
    {
        BytesWriter.Seek(position, SeekOrigin.Begin);
        BytesWriter.Write(value);
        BytesWriter.Seek(end, SeekOrigin.Begin);
    }
}
