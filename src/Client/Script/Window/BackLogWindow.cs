namespace Quorlane.Client.Script;

/// <summary>What has been told so far, for whoever wants to read it again.</summary>
[Pending]
public sealed class BackLogWindow : SingletonComponent<BackLogWindow>
{
    const int MostLines = 200;

    readonly Queue<string> lines = [];

    public void Add(string line)
    {
        lines.Enqueue(line);
        if (lines.Count > MostLines) lines.Dequeue();
    }

    /// <summary>The newest line comes first.</summary>
    public void Open()
    {
        string told = lines.Count == 0 ? Words.Of(MESSAGE_MD_DUNGEON.BACKLOG__EMPTY) : string.Join('\n', lines.Reverse());
        LongDialog.Open(Words.Of(MESSAGE_MD_DUNGEON.BACKLOG__TITLE) + "\n" + told);
    }
}
