namespace Quorlane.GameCore.Presentation;

/// <summary>The commands that wait for the client. In each step the client lends a buffer for them. Commands that do not fit are sent in the next step.</summary>
sealed class CommandQueue
{
    const int Marks = 2;

    readonly CommandStream waiting = new();

    /// <summary>The position in the stream at which each waiting command begins, in words.</summary>
    readonly List<int> starts = [];
    uint[] lent = [];

    public CommandQueue() => waiting.Open(0x10000, bWriteMode: true);

    /// <summary>
    /// Returns the stream for the next command. The caller must write the command at once: <c>MODEL__SET_POSITION.Write(commands.Next(), id, place)</c>.
    /// </summary>
    public CommandStream Next()
    {
        if (waiting.Position > waiting.End / 2)
        {
            uint[] larger = waiting.Buffer;
            Array.Resize(ref larger, larger.Length * 2);
            waiting.Open(larger, bWriteMode: true);
        }
        starts.Add(waiting.Position);
        return waiting;
    }

    public void Clear()
    {
        waiting.SetPosition(0);
        starts.Clear();
    }

    public void Lend(uint[] buffer) => lent = buffer;

    /// <summary>Fills the buffer that the client has lent with as many commands as fit. Returns the number of words written.</summary>
    public int Deliver()
    {
        if (lent.Length < Marks) return 0;
        var buffer = lent;
        lent = [];
        starts.Add(waiting.Position);
        int sent = starts.Count - 1;
        while (starts[sent] > buffer.Length - Marks) sent--;
        int end = starts[sent];
        buffer[0] = FromNativeCommand.BEGIN;
        waiting.Buffer.AsSpan(0, end).CopyTo(buffer.AsSpan(1));
        buffer[end + 1] = FromNativeCommand.END;
        Forget(sent, end);
        if (end == 0 && starts.Count > 0) DropTooLong(buffer.Length);
        return end + Marks;
    }

    void Forget(int count, int end)
    {
        waiting.Buffer.AsSpan(end..waiting.Position).CopyTo(waiting.Buffer);
        waiting.SetPosition(waiting.Position - end);
        starts.RemoveRange(0, count);
        // Remove the last entry too. It is no command, but the position where the last command ended.
        starts.RemoveAt(starts.Count - 1);
        for (int i = 0; i < starts.Count; i++) starts[i] -= end;
    }

    /// <summary>Drops the first command, because it is longer than the client's buffer and would block all others forever. Then throws an exception about it.</summary>
    void DropTooLong(int room)
    {
        int length = starts.Count > 1 ? starts[1] : waiting.Position;
        uint id = waiting.Buffer[0];
        starts.Add(waiting.Position);
        Forget(1, length);
        throw new InvalidDataException($"The command 0x{id:X8} takes {length} words, but the client has room for only {room - Marks}.");
    }
}
