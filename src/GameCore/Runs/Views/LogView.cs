namespace Quorlane.GameCore.Runs;

/// <summary>The latest lines of what happened.</summary>
sealed class LogView
{
    readonly Queue<string> lines = [];

    public void Add(string text)
    {
        foreach (string line in text.Split('\n')) lines.Enqueue(line);
        while (lines.Count > KorvoDungeonLogMessageData.LINES) lines.Dequeue();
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
