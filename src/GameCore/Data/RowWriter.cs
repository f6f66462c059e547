using System.Globalization;
using System.Text.RegularExpressions;

namespace Quorlane.GameCore.Data;

/// <summary>
/// Puts cells into rows of master tables. What a cell may say follows from the place that it fills: a number, "yes", a date such as 2026-04-01, or
/// 04-01 for each year, a member of an enumeration, or the code of another row. "@" begins a plain word that only the game reads, with "*" for
/// the row's own code, and "#" is the row's place in the table. Names of texts take the text itself.
/// </summary>
sealed partial class RowWriter(MasterTables tables)
{
    /// <summary>What a place speaks of, told by a part of its name. The first that fits counts.</summary>
    static readonly (string Part, Type Index)[] subjects =
    [
        ("AbilityCategory", typeof(dg.xclass.ability.category.Index)), ("ThumbnailMain", typeof(dg.skill.icon.main.Index)),
        ("ThumbnailSub", typeof(dg.skill.icon.sub.Index)), ("VoiceSet", typeof(dg.voice.set.Index)),
        ("Sound", typeof(dg.sound.Index)), ("Voice", typeof(dg.sound.Index)),
        ("EnhanceLvCost", typeof(xd.ItemEnhanceLvCost.Index)), ("AwakeSkillTable", typeof(xd.ItemEnhanceAwakeSeal.Index)),
        ("ItemBreak", typeof(xd.ItemBreak.Index)), ("AwakeCost", typeof(xd.CharAwake.Index)), ("AwakeScenario", typeof(dg.dungeon.Index)),
        ("Skill", typeof(dg.skill.Index)), ("Lapis", typeof(dg.skill.Index)), ("Class", typeof(dg.xclass.Index)),
        ("Bonus", typeof(dg.dungeon.bonus.Index)), ("Evolution", typeof(dg.creature.Index)), ("Retrogress", typeof(dg.creature.Index)), ("Boss", typeof(dg.creature.Index)),
        ("Creature", typeof(dg.creature.Index)), ("Character", typeof(dg.creature.Index)),
        ("Color", typeof(dg.status.color.Index)), ("Terrain", typeof(dg.terrain.Index)), ("TZ", typeof(dg.terrain.Index)), ("Category", typeof(dg.item.category.Index)),
        ("Kind", typeof(dg.item.kind.Index)), ("Arms", typeof(dg.item.kind.Index)), ("Recipe", typeof(xd.SynthItemRecipe.Index)),
        ("Area", typeof(world.area.Index)), ("World", typeof(world.Index)), ("Dungeon", typeof(dg.dungeon.Index)), ("Parameter0", typeof(dg.dungeon.Index)),
        ("GroupIndex", typeof(xd.MissionGroup.Index)), ("Title", typeof(xd.XTitle.Index)),
        ("Item", typeof(dg.item.Index)), ("Material", typeof(dg.item.Index)), ("Equip", typeof(dg.item.Index)), ("DstIndex", typeof(dg.item.Index)),
        ("BeforeIndex", typeof(dg.item.Index)), ("AfterIndex", typeof(dg.item.Index)),
    ];

    /// <summary>A leap year, so that each day of any year is in it.</summary>
    const int AnyYear = 2020, WithoutYear = 0xFFFFFF;

    /// <summary>What a reward can be, which its data alone does not tell.</summary>
    static readonly Type[] gifts = [typeof(dg.item.Index), typeof(dg.creature.Index), typeof(xd.SynthItemRecipe.Index), typeof(xd.XTitle.Index)];

    /// <summary>Words of the rules whose members are named otherwise.</summary>
    static readonly Dictionary<string, string> synonyms = new()
    {
        ["character"] = "CREATURE", ["jewels"] = "MAGIC", ["title"] = "XTITLE", ["shooter"] = "GUNNER", ["other"] = "ETC", ["act"] = "ACTION",
        ["lead"] = "LEADER_CHANGE", ["always"] = "PASSIVE", ["struck"] = "ADDITIONAL", ["wounded"] = "COUNTER", ["defeated"] = "KILL",
        ["fallen"] = "DEAD", ["arrived"] = "FLOOR_START", ["joined"] = "DAMAGE", ["afflicted"] = "BAD_STATUS", ["dying"] = "BEFORE_DEAD",
        ["risen"] = "REVIVAL", ["setout"] = "DUNGEON_START", ["dared"] = "BOSS_FLOOR_START", ["surprised"] = "HOUSE_START", ["exit"] = "stairs", ["portal"] = "stairs",
    };

    [GeneratedRegex("(message|expla|explanation|kana|ruby|name)Id$|Message$", RegexOptions.IgnoreCase)]
    private static partial Regex TextName();

    /// <summary>A word such as "itemCount01" holds several numbers, the first in the lowest bits.</summary>
    [GeneratedRegex(@"\d{2,}$")]
    private static partial Regex SharedWord();

    [GeneratedRegex(@"^\d+-\d+$")]
    private static partial Regex Spread();

    /// <param name="places">One place, or several that each take one word of what stands between two ";".</param>
    public void Write(MasterTable table, uint key, Slot[] places, string column, string cell)
    {
        var (code, row) = (table.CodeOf(key)!, table.Find(key)!);
        if (TextName().IsMatch(places[0].Name)) WriteTexts(table, code, row, places[0], cell);
        else if (places.Length > 1)
        {
            string[] parts = cell.Split(';');
            for (int at = 0; at < parts.Length; at++)
                foreach (var (place, word) in places.Zip(Words(parts[at]))) Write(table, code, row, place, at, word);
        }
        else if (places[0].Type == typeof(sbyte) && places[0].IsArray && !int.TryParse(Words(cell)[0], out _))
            places[0].Write(row, cell == "*" ? code : cell);
        else if (places[0].IsFlags)
            foreach (string word in Words(cell)) places[0].Write(row, 0, places[0].Read(row) | Member(table, places[0], word == "yes" ? column : word));
        else if (!places[0].IsArray && SharedWord().Match(places[0].Name) is { Success: true, Length: var count })
            places[0].Write(row, 0, Words(cell).Index().Aggregate(0u, (all, part) => all | uint.Parse(part.Item) << 32 / count * part.Index));
        else
            foreach (var (at, word) in (places[0].IsArray ? Words(cell) : [cell]).Index()) Write(table, code, row, places[0], at, word);
    }

    /// <summary>"2-4" are two numbers as well.</summary>
    static string[] Words(string text) =>
        Spread().IsMatch(text) ? text.Split('-') : text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    void WriteTexts(MasterTable table, string code, IKorvo row, Slot place, string cell)
    {
        foreach (var (at, text) in (place.IsArray ? Words(cell) : [cell]).Index())
        {
            uint id = SymbolHash.Of(place.Name.Equals("messageId", StringComparison.OrdinalIgnoreCase) ? code : $"{code}_{place.Name}{at}");
            tables.AddText(table.Source.Names, id, text);
            place.Write(row, at, id);
        }
    }

    void Write(MasterTable table, string code, IKorvo row, Slot place, int at, string word)
    {
        object value = Value(table, code, place, word);
        if (place.Type.IsEnum) value = Enum.ToObject(place.Type, value);
        else if (place.Type == typeof(bool)) value = Convert.ToInt64(value) != 0;
        try
        {
            place.Write(row, at, place.Type.IsEnum ? value : Convert.ChangeType(value, place.Type));
        }
        catch (Exception mistake) when (mistake is OverflowException || mistake.InnerException is ArgumentOutOfRangeException)
        {
            throw new FormatException($"{place.Name} has no room for {word}");
        }
    }

    object Value(MasterTable table, string code, Slot place, string word)
    {
        if (place.Type == typeof(float)) return float.Parse(word, CultureInfo.InvariantCulture);
        if (long.TryParse(word.TrimEnd('%'), out long number)) return number;
        if (word == "yes") return 1;
        if (word == "#") return table.Order.IndexOf(table.KeyOf(code)!.Value) + 1;
        if (word[0] == '@' && place.Name.StartsWith("gfx", StringComparison.OrdinalIgnoreCase)) return Crc32.Of(word == "@*" ? code : word[1..]);
        if (word[0] == '@') return tables.AddWord(word[1..].Replace("*", code.ToUpperInvariant()));
        if (DateOnly.TryParseExact(word, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day)) return Date(place, day);
        if (DateOnly.TryParseExact($"{AnyYear}-{word}", "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out day))
            return Date(place, day) & WithoutYear;
        if (place.Type.IsEnum || EnumOf(table, place) != null) return Member(table, place, word);
        if (place.Name.EndsWith("Data") || place.Name == "rewardIndex")
            return gifts.Select(gift => tables.Key(gift, word)).FirstOrDefault(key => key != null) ?? throw Missing("thing", word);
        foreach (var (part, index) in subjects)
            if (place.Name.Contains(part, StringComparison.OrdinalIgnoreCase))
                return tables.Key(index, word) ?? tables.Key(index, synonyms.GetValueOrDefault(word, word)) ?? throw Missing(part, word);
        return table.KeyOf(word) ?? throw new FormatException($"{place.Name} cannot be \"{word}\"");
    }

    static int Date(Slot place, DateOnly day) =>
        ABS_UTIL.GetQelDateTime(day.ToDateTime(place.Name.Contains("End", StringComparison.OrdinalIgnoreCase) ? new(23, 59, 59) : default));

    static FormatException Missing(string what, string code) => new($"no {what} is called \"{code}\"");

    readonly Dictionary<(Type Row, string Place), Type?> enumerations = [];

    /// <summary>The enumeration that is named like the place.</summary>
    Type? EnumOf(MasterTable table, Slot place)
    {
        if (place.Type.IsEnum) return place.Type;
        if (enumerations.TryGetValue((table.Row, place.Name), out var known)) return known;
        string name = place.IsFlags ? place.Name : place.Name.Replace("Flag", "");
        return enumerations[(table.Row, place.Name)] = place.Name.StartsWith("Reward") && place.Name.EndsWith("Type") ? typeof(dg.reward.RewardType)
            : table.Row.Assembly.GetType($"{table.Row.Namespace}.{name}", throwOnError: false, ignoreCase: true) is { IsEnum: true } found ? found
            : Array.Find([.. typeof(MissionConst).GetNestedTypes(), .. typeof(DungeonBoost).GetNestedTypes()],
                type => type.IsEnum && type.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>A member by the end of its name.</summary>
    uint Member(MasterTable table, Slot place, string word)
    {
        word = synonyms.GetValueOrDefault(word, word).Replace('-', '_');
        var type = EnumOf(table, place) ?? throw new FormatException($"{place.Name} has no names");
        string? member = Array.Find(Enum.GetNames(type), name => name.Replace("_", "").Equals(word.Replace("_", ""), StringComparison.OrdinalIgnoreCase))
            ?? Array.Find(Enum.GetNames(type), name => name.EndsWith("_" + word, StringComparison.OrdinalIgnoreCase));
        return Convert.ToUInt32(Enum.Parse(type, member ?? throw Missing(type.Name, word)));
    }
}
