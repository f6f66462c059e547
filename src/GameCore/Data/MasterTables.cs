using Quorlane.Rules;

namespace Quorlane.GameCore.Data;

/// <summary>
/// The tables that the client reads row by row. Tables that the rules have too come from the same files. Values that only screens need are in further files,
/// whose rows have the same codes. A column fills the field with its name, unless an attribute of another field names the column.
/// </summary>
sealed partial class MasterTables
{
    static readonly Lazy<MasterTables> shared = new(() => new());

    readonly Dictionary<Type, MasterTable> byRow = [], byIndex = [];
    readonly Dictionary<(int Channel, uint Id), string> texts = [];
    readonly Dictionary<(int Channel, uint Id), string> words = [];

    public MasterTables()
    {
        var loader = new TableLoader(this);
        foreach (var source in sources)
        {
            var table = loader.Open(source);
            byRow[table.Row] = table;
            byIndex[table.Index] = table;
        }
        foreach (var table in byRow.Values) loader.Fill(table);
        AddBosses();
        NumberMonsters();
        Unused = [.. loader.Unused];
    }

    /// <summary>The tables that all cores share. They never change after they were loaded.</summary>
    public static MasterTables Shared => shared.Value;

    /// <summary>The names and explanations of all rows, by the table and the number of the text.</summary>
    public IReadOnlyDictionary<(int Channel, uint Id), string> Texts => texts;
    /// <summary>The plain words that rows refer to, such as the names of pictures, by the table and the number of the word.</summary>
    public IReadOnlyDictionary<(int Channel, uint Id), string> Words => words;

    /// <summary>A message for each mistake in the files. A row with a mistake still exists, but without the value that could not be read.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>The columns that fill no field.</summary>
    public IReadOnlyList<(string File, string Column)> Unused { get; }

    public IReadOnlyCollection<MasterTable> All => byRow.Values;
    public MasterTable? Find(Type row) => byRow.GetValueOrDefault(row);
    public MasterTable Of<T>() where T : IKorvo => byRow[typeof(T)];
    /// <summary>Returns the plain word with a number that a row of this table contains; empty if there is none.</summary>
    public string WordOf<T>(uint id) where T : IKorvo => words.GetValueOrDefault((Of<T>().Source.Words, id), "");
    public IEnumerable<T> Rows<T>() where T : IKorvo => byRow.TryGetValue(typeof(T), out var table) ? table.Order.Select(key => (T)table.Find(key)!) : [];
    public T? Row<T>(uint key) where T : class, IKorvo => Of<T>().Find(key) as T;

    /// <summary>Returns the row with a code. There must be such a row.</summary>
    public T Row<T>(string code) where T : class, IKorvo
    {
        if (Of<T>().KeyOf(code) is { } key) return Row<T>(key)!;
        throw new KeyNotFoundException($"No {typeof(T).Namespace} is called \"{code}\".");
    }

    /// <summary>Returns the client's key for a row; 0 if there is no such row.</summary>
    public uint Key<TIndex>(string code) => Key(typeof(TIndex), code) ?? 0;

    /// <summary>Returns the key of a row by its code, or by its name in the enumeration of keys; null if there is no such row.</summary>
    public uint? Key(Type index, string code) => byIndex.GetValueOrDefault(index)?.KeyOf(code) ?? MasterTable.Named(index, code);

    /// <summary>Returns the name of the sound bank with a character's voice; empty if the character has none.</summary>
    public string FindVoiceBank(uint character) =>
        Row<dg.voice.set.DataInfo>(Row<dg.creature.DataInfo>(character)?.VoiceSet ?? 0)?.BankName.Text ?? "";

    /// <summary>Enters the boss of the last floor and its treasures into each dungeon's row. Only the tables of the rules contain them.</summary>
    void AddBosses()
    {
        foreach (var stage in GameTables.Shared.Stages)
        {
            if (stage is not { Boss: { } boss, Dungeon: { } dungeon }) continue;
            var row = Row<dg.dungeon.DataInfo>(dungeon.Code);
            row.BossSymbol = Key<dg.creature.Index>(boss.Code);
            uint[] treasures = [.. stage.Treasures.Take(row.PlaceItem.Length).Select(Key<dg.item.Index>)];
            treasures.CopyTo(row.PlaceItem, 0);
        }
    }

    /// <summary>Numbers the monsters from 1 on for their picture book. The characters have a book of their own.</summary>
    void NumberMonsters()
    {
        ushort number = 0;
        foreach (var monster in GameTables.Shared.Species.Where(species => species is { Class: null, Experience: > 0 }))
        {
            number++;
            Row<dg.creature.DataInfo>(monster.Code).SortId[0] = number;
        }
    }

    /// <summary>Adds a plain word to a table of words. Returns its number, which is a hash of the word.</summary>
    public uint AddWord(int channel, string word)
    {
        uint id = SymbolHash.Of(word);
        if (words.TryAdd((channel, id), word)) return id;
        string existing = words[(channel, id)];
        if (existing.Equals(word, StringComparison.OrdinalIgnoreCase)) return id;
        throw new FormatException($"\"{word}\" has the same hash as \"{existing}\", so one of them needs another name");
    }

    /// <summary>Adds a text for players to a table of texts.</summary>
    public void AddText(int channel, uint id, string text)
    {
        if (texts.TryAdd((channel, id), text)) return;
        string existing = texts[(channel, id)];
        if (existing != text) throw new FormatException($"\"{text}\" has the same number as \"{existing}\"");
    }
}
