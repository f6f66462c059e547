namespace Quorlane.Client.Framework.Native;

/// <summary>
/// A buffer with tasks for plug-ins, which are sent together. It begins with a header of 16 bytes.
/// <para>Header: int number of tasks, int 0, int size of a pointer in bits, int 0.</para>
/// <para>Each task: int size of the task, int 0, long pointer of the plug-in, arguments, and zeros up to the next multiple of 16 bytes.</para>
/// </summary>
public sealed class Job
{
    public const int HeaderSize = 16, TaskHeaderSize = 16;

    /// <summary>The positions in the buffer where the header and the arguments of a task begin.</summary>
    public readonly record struct TaskPosition(long HeaderPosition, long ArgPosition);

    /// <summary>The position after the last complete task. An incomplete one is overwritten by the next.</summary>
    long end;

    public Job() => Clear();

    /// <summary>The lock that a thread must hold while it writes tasks or sends them.</summary>
    public Lock Lock { get; } = new();
    public BytesWriter BytesWriter { get; } = new();
    public int TaskCount { get; private set; }

    public void Clear()
    {
        BytesWriter.Clear();
        int pointerBits = DeviceInfo.Is64BitProcess ? 64 : 32;
        // Write the header. Its first value is the number of tasks, which Finish updates.
        foreach (int value in (ReadOnlySpan<int>)[0, 0, pointerBits, 0]) BytesWriter.Write(value);
        TaskCount = 0;
        end = HeaderSize;
    }

    /// <summary>Begins a task. The caller then writes the arguments to <see cref="BytesWriter"/> and calls <see cref="EndTask"/>.</summary>
    public TaskPosition StartTask(nint pluginMain)
    {
        BytesWriter.Seek(end, SeekOrigin.Begin);
        // Leave room for the size of the task, which EndTask writes.
        BytesWriter.Write(0L);
        BytesWriter.Write((ulong)(nuint)pluginMain);
        return new(end, end + TaskHeaderSize);
    }

    public void EndTask(TaskPosition taskOffset)
    {
        // Add zeros up to the next multiple of 16 bytes.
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

    /// <summary>Completes the header. Returns the bytes of the header and of all complete tasks, ready to be sent.</summary>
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
