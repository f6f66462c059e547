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

    /// <summary>Adds all scripts. Leaves out scripts and texts whose names are taken, and notes this in <see cref="Problems"/>.</summary>
    public Scripts(IEnumerable<Script> all)
    {
        foreach (var script in all)
        {
            AddScript(script);
            foreach (var (name, text) in script.Texts)
            {
                bool isNewName = texts.TryAdd((script.TextTable, SymbolHash.Of(name)), text);
                if (!isNewName) ReportMistake($"{script.Name}: the words \"{name}\" need another name.");
            }
        }
    }

    /// <summary>Adds a script and its scenes. Refuses the script if one of the names is already taken.</summary>
    void AddScript(Script script)
    {
        foreach (var scene in script.Scenes)
        {
            if (scenes.Add(scene.Symbol)) continue;
            ReportMistake($"{script.Name}: there is a scene \"{scene.Symbol}\" already.");
            return;
        }
        if (!byFile.TryAdd(script.File, script)) ReportMistake($"{script.Name}: there is a script of that name already.");
    }

    /// <summary>The scripts of the game. They are read when they are first needed, and then kept.</summary>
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
        foreach (string mistake in mistakes) scripts.ReportMistake(mistake);
        return scripts;
    }

    static Script? Read(string file, string text, List<string> mistakes)
    {
        var readScript = readers.GetValueOrDefault(Path.GetExtension(file));
        try { return readScript?.Invoke(Path.GetFileNameWithoutExtension(file), text); }
        catch (FormatException mistake)
        {
            mistakes.Add($"{file}: {mistake.Message}.");
            return null;
        }
    }

    /// <summary>Notes a mistake in a script, and writes it to the log.</summary>
    void ReportMistake(string mistake)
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
