using Quorlane.Rules;

namespace Quorlane.GameCore.Data;

/// <summary>The tables that the client reads row by row. Each column fills the field with the same name, apart from a few exceptions.</summary>
sealed partial class MasterTables
{
    static readonly Lazy<MasterTables> shared = new(() => new());

    readonly Dictionary<Type, MasterTable> byRowType = [], byKeyType = [];
    readonly Dictionary<(int Table, uint Id), string> texts = [];
    readonly Dictionary<(int Table, uint Id), string> words = [];

    public MasterTables()
    {
        var loader = new TableLoader(this);
        foreach (var source in sources)
        {
            var table = loader.CreateTable(source);
            byRowType[table.RowType] = table;
            byKeyType[table.KeyEnum] = table;
        }
        // Fill the tables only when all of them exist, because their rows refer to rows of other tables.
        foreach (var table in byRowType.Values) loader.Fill(table);
        AddBosses();
        NumberMonsters();
        UnusedColumns = [.. loader.UnusedColumns];
    }

    /// <summary>The tables that all cores share. They never change after they were loaded.</summary>
    public static MasterTables Shared => shared.Value;

    /// <summary>The names and explanations of all rows. The key contains the id of a text table, and the id of the text in it.</summary>
    public IReadOnlyDictionary<(int Table, uint Id), string> Texts => texts;
    /// <summary>Internal texts that players never see, such as the names of pictures, by text table and id.</summary>
    public IReadOnlyDictionary<(int Table, uint Id), string> Words => words;

    /// <summary>A message for each mistake in the files. A value or row that could not be read is left out.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>The columns in the files of these tables that fill no field.</summary>
    public IReadOnlyList<(string File, string Column)> UnusedColumns { get; }

    public IReadOnlyCollection<MasterTable> All => byRowType.Values;
    public MasterTable? Find(Type row) => byRowType.GetValueOrDefault(row);
    public MasterTable Of<T>() where T : IKorvo => byRowType[typeof(T)];
    /// <summary>Returns an internal text of the table with rows of type T, such as the name of a picture, by its id; empty if there is none.</summary>
    public string WordOf<T>(uint id) where T : IKorvo => words.GetValueOrDefault((Of<T>().Source.WordTable, id), "");
    public IEnumerable<T> Rows<T>() where T : IKorvo => Find(typeof(T)) is { } table ? table.KeysInOrder.Select(key => (T)table.Find(key)!) : [];
    public T? Row<T>(uint key) where T : class, IKorvo => Of<T>().Find(key) as T;

    /// <summary>Returns the row with this code. Throws an exception if there is none.</summary>
    public T Row<T>(string code) where T : class, IKorvo
    {
        if (Of<T>().KeyOf(code) is { } key) return Row<T>(key)!;
        throw new KeyNotFoundException($"No {typeof(T).Namespace} is called \"{code}\".");
    }

    /// <summary>Returns the client's key for the row with this code; 0 if there is no such row.</summary>
    public uint Key<TIndex>(string code) => Key(typeof(TIndex), code) ?? 0;

    /// <summary>Returns the key of a row by its code, or by its name in the enumeration of keys; null if there is no such row.</summary>
    public uint? Key(Type index, string code) => byKeyType.GetValueOrDefault(index)?.KeyOf(code) ?? MasterTable.FindEnumValue(index, code);

    /// <summary>Returns the name of the sound bank with a character's voice; empty if the character has none.</summary>
    public string FindVoiceBank(uint character) =>
        Row<dg.voice.set.DataInfo>(Row<dg.creature.DataInfo>(character)?.VoiceSet ?? 0)?.BankName.Text ?? "";

    /// <summary>Fills in the boss of each dungeon, and the treasures on the boss's stage.</summary>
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

    /// <summary>Gives the monsters their numbers in the picture book, from 1 on. The characters have a book of their own.</summary>
    void NumberMonsters()
    {
        ushort number = 0;
        // Leave out characters, which are the only beings with a class, and beings that give no experience.
        foreach (var monster in GameTables.Shared.Species.Where(species => species is { Class: null, Experience: > 0 }))
        {
            number++;
            Row<dg.creature.DataInfo>(monster.Code).SortId[0] = number;
        }
    }

    /// <summary>Adds an internal text, such as the name of a picture. Returns its id, which is a hash of the text.</summary>
    public uint AddWord(int table, string word)
    {
        uint id = SymbolHash.Of(word);
        if (words.TryAdd((table, id), word)) return id;
        string existing = words[(table, id)];
        if (existing.Equals(word, StringComparison.OrdinalIgnoreCase)) return id;
        throw new FormatException($"\"{word}\" has the same hash as \"{existing}\", so one of them needs another name");
    }

    /// <summary>Adds a text to a text table. Players see this text.</summary>
    public void AddText(int table, uint id, string text)
    {
        if (texts.TryAdd((table, id), text)) return;
        string existing = texts[(table, id)];
        if (existing != text) throw new FormatException($"\"{text}\" has the same number as \"{existing}\"");
    }
}
