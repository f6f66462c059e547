using System.Text.Json.Nodes;
using Quorlane.Rules;

namespace Quorlane.BackendService.Town;

/// <summary>A player whom nobody plays, as content/tables/server/residents.tsv tells of them.</summary>
/// <param name="Profile">Those who like company tell their number in it.</param>
/// <param name="Level">How far they were when they came, as their character was.</param>
/// <param name="ClassLevel">How many nodes the character's class has learnt.</param>
/// <param name="Hours">They play every so many hours, more or less.</param>
/// <param name="Refuses">How many of a hundred requests. Half of those never get an answer.</param>
sealed record Resident(string Code, string Name, string Profile, string Title, int Level, string Character, int CharacterLevel, int Breaks, int Rank,
    int ClassLevel, string[] Gear, int[] GearLevels, int Hours, int Refuses)
{
    const int DaysForLevel = 3, DaysForGear = 9, MaxLevel = 200, FirstLimit = 5;

    /// <summary>Whoever came with this level plays a lot.</summary>
    const int MasterLevel = 70;

    /// <summary>Titles are known by their places.</summary>
    static readonly Lazy<List<string>> titles = new(() => new Sheet("titles").Lines.ConvertAll(line => line.Code));

    /// <summary>How far gear can ever be brought, by its rarity.</summary>
    static readonly Lazy<Growth[]> growth = new(() => TableReader.Read<Growth>("growth"));

    sealed record Growth(int ItemLimit);

    static readonly Lazy<Resident[]> all = new(() => TableReader.Read<Resident>("server/residents"));

    public static Resident[] All => all.Value;

    public string Device => $"resident {Code}";

    /// <summary>Always the same for the same moment.</summary>
    public Random ChanceAt(DateTime time) => new((int)Crc32.Of($"{Code} {time:O}"));

    public TimeSpan PauseAfter(DateTime time) => TimeSpan.FromHours(Hours * (0.5 + ChanceAt(time).NextDouble()));

    public int LevelAfter(int days) => Math.Min(Level + Practice(days) / DaysForLevel, MaxLevel);

    /// <summary>After how many days they have a level.</summary>
    public int DaysTo(int level) => (Math.Max(0, level - Level) * DaysForLevel * MasterLevel * MasterLevel + Level * Level - 1) / (Level * Level);

    /// <summary>How many days of a master's life that was. Beginners take their time, so that newcomers still find company after years.</summary>
    int Practice(int days) => days * Level * Level / (MasterLevel * MasterLevel);

    /// <summary>What others see of them.</summary>
    /// <param name="id">Their number.</param>
    /// <param name="words">What they write over their profile.</param>
    public JsonObject Show(int id, string words, int days, DateTime now) => new()
    {
        ["name"] = Name, ["home_level"] = LevelAfter(days), ["data"] = ShowCharacter(days), ["profile_text"] = words.Replace("{number}", $"{id}"),
        ["clear_dungeon_difficulty"] = LevelAfter(days), ["last_login_date"] = new DateTimeOffset(now).ToUnixTimeSeconds(),
        ["title_index"] = titles.Value.IndexOf(Title) + 1,
    };

    /// <summary>In the form in which players lend each other their characters.</summary>
    JsonObject ShowCharacter(int days)
    {
        int rarity = GameTables.Shared.Species[Character].Rarity + Breaks;
        int level = Math.Min(CharacterLevel + Practice(days) / DaysForLevel, Tuning.Find(dg.probability.Index.LEVEL_LIMIT_BY_RARITY_NORMAL, rarity));
        return new()
        {
            ["Character"] = new JsonObject { ["Code"] = Character, ["Experience"] = Being.ExperienceAt(level), ["Breaks"] = Breaks, ["Rank"] = Rank },
            ["Gear"] = new JsonArray([.. Enumerable.Range(0, Const.GameData.ItemEquipMax).Select(place => Worn(place, days))]),
            ["ClassLevels"] = (1u << ClassLevel) - 1 << 1,
            ["Level"] = level,
        };
    }

    /// <summary>Rings have no levels.</summary>
    JsonObject? Worn(int place, int days)
    {
        if (place >= Gear.Length) return null;
        int most = growth.Value[GameTables.Shared.Items[Gear[place]].Rarity - 1].ItemLimit;
        int level = place < GearLevels.Length ? Math.Min(GearLevels[place] + Practice(days) / DaysForGear, most) : 1;
        return new() { ["Code"] = Gear[place], ["Level"] = level, ["Limit"] = Math.Max(FirstLimit, level) };
    }
}
