using System.Text;

namespace Quorlane.GameCore.Runs;

/// <summary>Keeps log lines about the player's runs until the client fetches them for the server.</summary>
sealed class PlayLog
{
    /// <summary>If there are more lines than this, the oldest ones are dropped.</summary>
    const int MaxLines = 1000;

    readonly Queue<byte[]> lines = [];
    long start = Environment.TickCount64;

    /// <summary>Seconds since the present run was entered.</summary>
    public int Seconds => (int)((Environment.TickCount64 - start) / 1000);

    public void RestartTimer() => start = Environment.TickCount64;

    /// <summary>Adds a line with the kind of event, the seconds since the run was entered, and the columns.</summary>
    /// <param name="mode">One of <see cref="NativeLoggerConst.Mode"/>.</param>
    public void Add(int mode, params IEnumerable<object> columns)
    {
        if (lines.Count == MaxLines) lines.Dequeue();
        var texts = columns.Prepend(Seconds).Prepend(mode).Select(column => $"{column}".Replace(',', '、').ReplaceLineEndings(" "));
        lines.Enqueue(Encoding.UTF8.GetBytes(string.Join(',', texts) + "\n"));
    }

    /// <summary>Moves the oldest lines to a buffer, as many whole lines as fit. Returns the number of bytes.</summary>
    public int Take(Span<byte> buffer, int maxLines)
    {
        int writtenBytes = 0;
        for (int taken = 0; taken < maxLines; taken++)
        {
            bool fits = lines.TryPeek(out byte[]? line) && line.Length <= buffer.Length - writtenBytes;
            if (!fits) break;
            lines.Dequeue().CopyTo(buffer[writtenBytes..]);
            writtenBytes += line!.Length;
        }
        return writtenBytes;
    }
}
