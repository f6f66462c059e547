namespace Quorlane.GameCore.Runs;

/// <summary>Keeps the latest lines of the game's log for the client.</summary>
sealed class LogView
{
    readonly Queue<string> lines = [];

    public void Add(string text)
    {
        foreach (string line in text.Split('\n')) lines.Enqueue(line);
        while (lines.Count > KorvoDungeonLogMessageData.LINES) lines.Dequeue();
    }

    /// <summary>Returns the lines, the newest first.</summary>
    public KorvoDungeonLogMessageData Read()
    {
        var log = new KorvoDungeonLogMessageData();
        int place = lines.Count;
        foreach (string line in lines) line.Write(log.str, --place);
        return log;
    }
}
