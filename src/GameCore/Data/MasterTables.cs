using Quorlane.Rules;

namespace Quorlane.GameCore.Data;

/// <summary>
/// The tables that the client reads row by row. They come from the files that the rules read as well, so that everything is written once. What only
/// screens need stands in files beside them, whose rows have the same codes. A column fills the field of its name.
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
            byRow[table.Row] = byIndex[table.Index] = table;
        }
        foreach (var table in byRow.Values) loader.Fill(table);
        TellBosses();
        NumberMonsters();
        Unused = [.. loader.Unused];
    }

    /// <summary>Nobody changes them, so that all cores can share them.</summary>
    public static MasterTables Shared => shared.Value;

    /// <summary>The names and explanations of all rows, by the tables and numbers that the client asks for.</summary>
    public IReadOnlyDictionary<(int Channel, uint Id), string> Texts => texts;
    /// <summary>The plain words that rows speak of.</summary>
    public IReadOnlyDictionary<(int Channel, uint Id), string> Words => words;

    /// <summary>One clear line for each mistake. The row stays, without what could not be read.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>Columns that fill nothing here.</summary>
    public IReadOnlyList<(string File, string Column)> Unused { get; }

    public IReadOnlyCollection<MasterTable> All => byRow.Values;
    public MasterTable? Find(Type row) => byRow.GetValueOrDefault(row);
    public MasterTable Of<T>() where T : IKorvo => byRow[typeof(T)];
    /// <summary>The plain word that a row of the table speaks of.</summary>
    public string WordOf<T>(uint id) where T : IKorvo => words.GetValueOrDefault((Of<T>().Source.Words, id), "");
    public IEnumerable<T> Rows<T>() where T : IKorvo => byRow.TryGetValue(typeof(T), out var table) ? table.Order.Select(key => (T)table.Find(key)!) : [];
    public T? Row<T>(uint key) where T : class, IKorvo => Of<T>().Find(key) as T;

    /// <summary>The row of a code that has to exist.</summary>
    public T Row<T>(string code) where T : class, IKorvo => Of<T>().KeyOf(code) is { } key ? Row<T>(key)!
        : throw new KeyNotFoundException($"No {typeof(T).Namespace} is called \"{code}\".");

    /// <summary>The key of a row as the client has it, 0 for none.</summary>
    public uint Key<TIndex>(string code) => Key(typeof(TIndex), code) ?? 0;

    /// <summary>The key of a row, by its code or the name that the game itself has for it.</summary>
    public uint? Key(Type index, string code) => byIndex.GetValueOrDefault(index)?.KeyOf(code) ?? MasterTable.Named(index, code);

    /// <summary>The bank with a character's voice; empty for whoever has none.</summary>
    public string FindVoiceBank(uint character) =>
        Row<dg.voice.set.DataInfo>(Row<dg.creature.DataInfo>(character)?.VoiceSet ?? 0)?.BankName.Text ?? "";

    /// <summary>The rules know who waits on the last floor, and what there is to win from it.</summary>
    void TellBosses()
    {
        foreach (var stage in GameTables.Shared.Stages)
            if (stage is { Boss: { } boss, Dungeon: { } place })
            {
                var row = Row<dg.dungeon.DataInfo>(place.Code);
                row.BossSymbol = Key<dg.creature.Index>(boss.Code);
                stage.Treasures.Take(row.PlaceItem.Length).Select(Key<dg.item.Index>).ToArray().CopyTo(row.PlaceItem, 0);
            }
    }

    /// <summary>Their picture book counts from 1 on, like that of characters.</summary>
    void NumberMonsters()
    {
        ushort number = 0;
        foreach (var monster in GameTables.Shared.Species.Where(species => species is { Class: null, Experience: > 0 }))
            Row<dg.creature.DataInfo>(monster.Code).SortId[0] = ++number;
    }

    public uint AddWord(int channel, string word)
    {
        uint id = SymbolHash.Of(word);
        if (!words.TryAdd((channel, id), word) && !words[(channel, id)].Equals(word, StringComparison.OrdinalIgnoreCase))
            throw new FormatException($"\"{word}\" has the same hash as \"{words[(channel, id)]}\", so one of them needs another name");
        return id;
    }

    public void AddText(int channel, uint id, string text)
    {
        if (!texts.TryAdd((channel, id), text) && texts[(channel, id)] != text)
            throw new FormatException($"\"{text}\" has the same number as \"{texts[(channel, id)]}\"");
    }
}
