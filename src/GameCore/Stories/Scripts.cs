namespace Quorlane.GameCore.Stories;

/// <summary>All scripts of the game. They come from the files in content/stories. The help pages are one more script.</summary>
sealed class Scripts
{
    /// <summary>For each file extension, the function that turns the name and text of a file into a script.</summary>
    static readonly Dictionary<string, Func<string, string, Script>> readers = new() { [".lua"] = Script.Read, [".txt"] = Page.Read };

    readonly Dictionary<ulong, Script> byFile = [];
    readonly HashSet<string> scenes = [];
    readonly Dictionary<(int Table, uint Id), string> texts = [];

    /// <summary>The mistakes in scripts that were found, each with the name of its file or script.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>Adds all scripts. If a script has a mistake, only this one is left out, and the mistake is added to <see cref="Problems"/>.</summary>
    public Scripts(IEnumerable<Script> all)
    {
        foreach (var script in all)
        {
            if (Array.Find(script.Scenes, scene => !scenes.Add(scene.Symbol)) is { } known) Refuse($"{script.Name}: there is a scene \"{known.Symbol}\" already.");
            else if (!byFile.TryAdd(script.File, script)) Refuse($"{script.Name}: there is a script of that name already.");
            foreach (var (name, text) in script.Texts)
                if (!texts.TryAdd((script.Scenes[0].TextTable, SymbolHash.Of(name)), text)) Refuse($"{script.Name}: the words \"{name}\" need another name.");
        }
    }

    /// <summary>The scripts that all game cores of this program use.</summary>
    public static Scripts Shared { get => field ??= Read(FilesOfTheGame()); set; }

    public IReadOnlyCollection<Script> All => byFile.Values;
    public Script? Find(ulong file) => byFile.GetValueOrDefault(file);
    public bool HasScene(string symbol) => scenes.Contains(symbol);
    public string? Text(int table, uint id) => texts.GetValueOrDefault((table, id));

    /// <summary>Replaces the scripts that came with the game by those in a folder. Authors use this to see their changes at once.</summary>
    public static void Reload(string folder) => Shared = Read(Directory.EnumerateFiles(folder).Select(file => (file, File.ReadAllText(file))));

    static Scripts Read(IEnumerable<(string File, string Text)> files)
    {
        var mistakes = new List<string>();
        var scripts = new Scripts([.. files.Select(file => Read(file.File, file.Text, mistakes)).OfType<Script>(), HelpPages.Script]);
        foreach (string mistake in mistakes) scripts.Refuse(mistake);
        return scripts;
    }

    static Script? Read(string file, string text, List<string> mistakes)
    {
        try { return readers.GetValueOrDefault(Path.GetExtension(file))?.Invoke(Path.GetFileNameWithoutExtension(file), text); }
        catch (FormatException mistake)
        {
            mistakes.Add($"{file}: {mistake.Message}.");
            return null;
        }
    }

    void Refuse(string mistake)
    {
        Problems.Add(mistake);
        Trouble.Tell(mistake);
    }

    static IEnumerable<(string, string)> FilesOfTheGame()
    {
        var assembly = typeof(Scripts).Assembly;
        foreach (string file in assembly.GetManifestResourceNames().Where(name => name.StartsWith("stories/", StringComparison.Ordinal)))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            yield return (file, reader.ReadToEnd());
        }
    }
}
