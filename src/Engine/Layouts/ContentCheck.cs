namespace Quorlane.Engine;

/// <summary>Reads all packed content at once, so that its authors hear of every mistake before a player does.</summary>
public static class ContentCheck
{
    /// <param name="prepare">Does what the game does before it reads its first layout.</param>
    /// <returns>What the engine and the game reported meanwhile, most of it with file and line.</returns>
    public static IReadOnlyList<string> Run(Action prepare)
    {
        var problems = new List<string>();
        void Hear(LogLevel level, string text) { if (level != LogLevel.Info) problems.Add(text); }
        Log.Written += Hear;
        try
        {
            Bundles.UnloadAll();
            prepare();
            foreach (string name in Bundles.Available.ToArray()) ReadAll(Bundles.Load(name));
        }
        finally { Log.Written -= Hear; }
        return problems;
    }

    static void ReadAll(Bundle bundle)
    {
        foreach (var (name, kind) in bundle.Contents.ToArray()) bundle.Find(name, kind);
    }
}
