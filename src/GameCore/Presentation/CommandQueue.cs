namespace Quorlane.GameCore.Presentation;

/// <summary>The commands that wait for the client. Those that do not fit into its buffer are sent in the next frame.</summary>
sealed class CommandQueue
{
    /// <summary>The words in the client's buffer that belong to no command: a mark at the beginning, and one at the end.</summary>
    const int MarkWords = 2;

    readonly CommandStream pendingCommands = new();

    /// <summary>The position of each waiting command in the stream, in words of 32 bits.</summary>
    readonly List<int> starts = [];
    uint[] lentBuffer = [];

    public CommandQueue() => pendingCommands.Open(0x10000, bWriteMode: true);

    /// <summary>Returns the stream for the next command, which the caller must write at once.</summary>
    public CommandStream Next()
    {
        // Double the buffer in time, so that there is always enough room for the next command.
        bool isHalfFull = pendingCommands.Position > pendingCommands.End / 2;
        if (isHalfFull)
        {
            uint[] largerBuffer = pendingCommands.Buffer;
            Array.Resize(ref largerBuffer, largerBuffer.Length * 2);
            // Replace the buffer by the larger one. Open keeps the position, so the next command still follows the earlier ones.
            pendingCommands.Open(largerBuffer, bWriteMode: true);
        }
        starts.Add(pendingCommands.Position);
        return pendingCommands;
    }

    public void Clear()
    {
        pendingCommands.SetPosition(0);
        starts.Clear();
    }

    public void Lend(uint[] buffer) => lentBuffer = buffer;

    /// <summary>Fills the buffer that the client has lent with as many commands as fit. Returns how many words the buffer now contains.</summary>
    public int Deliver()
    {
        // The buffer needs room for the marks at its beginning and its end.
        if (lentBuffer.Length < MarkWords) return 0;
        var buffer = lentBuffer;
        lentBuffer = [];
        int room = buffer.Length - MarkWords;
        int commandCount = CountThatFit(room);
        int wordCount = StartOf(commandCount);
        buffer[0] = FromNativeCommand.BEGIN;
        pendingCommands.Buffer.AsSpan(0, wordCount).CopyTo(buffer.AsSpan(1));
        buffer[wordCount + 1] = FromNativeCommand.END;
        RemoveFirst(commandCount);
        bool isFirstTooLong = commandCount == 0 && starts.Count > 0;
        if (isFirstTooLong) DropTooLong(room);
        return wordCount + MarkWords;
    }

    /// <summary>Returns where the command with this index begins. For the index after the last command, returns where the last command ends.</summary>
    int StartOf(int command) => command < starts.Count ? starts[command] : pendingCommands.Position;

    /// <summary>Returns how many commands, from the first one on, fit into this many words.</summary>
    int CountThatFit(int room)
    {
        int count = starts.Count;
        while (StartOf(count) > room) count--;
        return count;
    }

    void RemoveFirst(int commandCount)
    {
        int wordCount = StartOf(commandCount);
        pendingCommands.Buffer.AsSpan(wordCount..pendingCommands.Position).CopyTo(pendingCommands.Buffer);
        pendingCommands.SetPosition(pendingCommands.Position - wordCount);
        starts.RemoveRange(0, commandCount);
        for (int i = 0; i < starts.Count; i++) starts[i] -= wordCount;
    }

    /// <summary>Drops the first command and throws. It is longer than the client's buffer, and would block all others.</summary>
    void DropTooLong(int room)
    {
        int length = StartOf(1);
        uint id = pendingCommands.Buffer[0];
        RemoveFirst(1);
        throw new InvalidDataException($"The command 0x{id:X8} takes {length} words, but the client has room for only {room}.");
    }
}
