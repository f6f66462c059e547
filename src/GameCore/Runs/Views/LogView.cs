namespace Quorlane.GameCore.Runs;

/// <summary>The latest lines of what happened.</summary>
sealed class LogView
{
    readonly Queue<string> lines = [];
    readonly List<string> news = [];

    public void Add(string line)
    {
        news.Add(line);
        lines.Enqueue(line);
        if (lines.Count > KorvoDungeonLogMessageData.LINES) lines.Dequeue();
    }

    /// <summary>The lines that were added since the last time.</summary>
    public IReadOnlyList<string> TakeNews()
    {
        var taken = news.ToArray();
        news.Clear();
        return taken;
    }

    /// <summary>The newest line comes first.</summary>
    public KorvoDungeonLogMessageData Read()
    {
        var log = new KorvoDungeonLogMessageData();
        int place = lines.Count;
        foreach (string line in lines) line.Write(log.str, --place);
        return log;
    }
}
