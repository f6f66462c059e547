using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;

namespace Quorlane.GameCore.Texts;

/// <summary>The texts that players read, and internal words such as file names. An id is the hash of a name.</summary>
sealed class TextTables
{
    readonly Dictionary<(int Table, uint Id), string> texts = [], words = [];

    /// <summary>The texts that all instances of the game core share. They never change after they were loaded.</summary>
    public static TextTables Shared => field ??= new();

    /// <summary>The names of all sounds.</summary>
    public IReadOnlyList<string> Sounds { get; }

    TextTables()
    {
        var assembly = typeof(TextTables).Assembly;
        foreach (string file in assembly.GetManifestResourceNames())
        {
            if (file.Split('/', '\\') is not ["texts", var folder, _]) continue;
            if (typeof(KorvoConst.MessageChannel).GetField(folder)?.GetRawConstantValue() is not int table) continue;
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            AddTexts(table, new(file, reader.ReadToEnd()));
        }
        foreach (var sound in Enum.GetValues<MESSAGE_MD_DATABASE_ASCII_SOUND>())
            words[(KorvoConst.AsciiChannel.Sound, (uint)sound)] = SoundName.Of(sound);
        Sounds = [.. words.Values];
        foreach (var (id, text) in MasterTables.Shared.Texts) texts[id] = text.Replace("\\n", "\n");
        foreach (var (id, word) in MasterTables.Shared.Words) words[id] = word;
    }

    void AddTexts(int table, Sheet sheet)
    {
        int column = Array.IndexOf(sheet.Columns, "text");
        // Store the text of each line. An empty cell is an empty text, which must not count as missing.
        foreach (var line in sheet.Lines) texts[(table, SymbolHash.Of(line.Code))] = line.Cells.ElementAtOrDefault(column)?.Replace("\\n", "\n") ?? "";
    }

    /// <summary>Returns a text. If it is missing, returns "#" and its id or, in the tables with the dialogue of scenes, "???".</summary>
    public string Text(int table, uint id)
    {
        if (id == 0) return "";
        string? text = texts.GetValueOrDefault((table, id)) ?? Scripts.Shared.Text(table, id);
        if (text != null) return text;
        bool isForScene = table is KorvoConst.MessageChannel.DramaScript or KorvoConst.MessageChannel.DramaScriptEvent or KorvoConst.MessageChannel.DramaScriptEpisode;
        return isForScene ? "???" : $"#{id}";
    }

    /// <summary>Returns an internal word that players never see, such as the name of a file; empty if it is missing.</summary>
    public string Word(int table, uint id) => words.GetValueOrDefault((table, id), "");
}
