namespace Quorlane.GameCore.Presentation;

/// <summary>
/// Keeps what the client shall show until it lends its buffer. What does not fit in there comes with the next step, in the same order.
/// </summary>
sealed class CommandQueue
{
    const int Marks = 2;

    readonly CommandStream waiting = new();

    /// <summary>Where each of the waiting commands begins, and last where the next one will.</summary>
    readonly List<int> starts = [];
    uint[] lent = [];

    public CommandQueue() => waiting.Open(0x10000, bWriteMode: true);

    /// <summary>Where the next command goes: <c>MODEL__SET_POSITION.Write(commands.Next(), id, place)</c>.</summary>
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

    /// <summary>Fills the lent buffer, and gives the number of words in there.</summary>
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
        // The last one only told where the words ended.
        starts.RemoveAt(starts.Count - 1);
        for (int i = 0; i < starts.Count; i++) starts[i] -= end;
    }

    /// <summary>It would keep all others waiting for ever.</summary>
    void DropTooLong(int room)
    {
        int length = starts.Count > 1 ? starts[1] : waiting.Position;
        uint id = waiting.Buffer[0];
        starts.Add(waiting.Position);
        Forget(1, length);
        throw new InvalidDataException($"The command 0x{id:X8} takes {length} words, but the client has room for only {room - Marks}.");
    }
}
