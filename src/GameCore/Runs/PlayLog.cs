using System.Text;

namespace Quorlane.GameCore.Runs;

/// <summary>Lines about the player's runs, for the server. The client fetches some at a time.</summary>
sealed class PlayLog
{
    /// <summary>When nobody fetches them, the oldest go.</summary>
    const int MaxLines = 1000;

    readonly Queue<byte[]> lines = [];
    long start = Environment.TickCount64;

    /// <summary>Since the last run was entered.</summary>
    public int Seconds => (int)((Environment.TickCount64 - start) / 1000);

    public void RestartTimer() => start = Environment.TickCount64;

    /// <param name="mode">One of <see cref="NativeLoggerConst.Mode"/>.</param>
    public void Add(int mode, params IEnumerable<object> columns)
    {
        if (lines.Count == MaxLines) lines.Dequeue();
        var texts = columns.Prepend(Seconds).Prepend(mode).Select(column => $"{column}".Replace(',', '、').ReplaceLineEndings(" "));
        lines.Enqueue(Encoding.UTF8.GetBytes(string.Join(',', texts) + "\n"));
    }

    /// <summary>Hands over whole lines only, and tells how many bytes they take.</summary>
    public int Take(Span<byte> to, int count)
    {
        int length = 0;
        for (; count > 0 && lines.TryPeek(out byte[]? line) && line.Length <= to.Length - length; count--)
        {
            lines.Dequeue().CopyTo(to[length..]);
            length += line.Length;
        }
        return length;
    }
}
