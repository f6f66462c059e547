using System.Text.Json.Nodes;
using Quorlane.Rules;

namespace Quorlane.BackendService.Town;

/// <summary>A simulated player, a row of content/tables/server/residents.tsv.</summary>
/// <param name="Profile">The text of the profile. "{number}" stands for the player ID.</param>
/// <param name="Level">The level when the simulated player came into the game.</param>
/// <param name="ClassLevel">How many nodes the class of the character has learnt.</param>
/// <param name="Hours">The usual time between two visits, in hours.</param>
/// <param name="Refuses">How many of a hundred friend requests the simulated player refuses. Half of these never get an answer.</param>
sealed record Resident(string Code, string Name, string Profile, string Title, int Level, string Character, int CharacterLevel, int Breaks, int Rank,
    int ClassLevel, string[] Gear, int[] GearLevels, int Hours, int Refuses)
{
    const int DaysPerLevel = 3, DaysPerGearLevel = 9, MaxLevel = 200, FirstLimit = 5;

    /// <summary>Simulated players who began with this level make progress at full speed. Those who began with a lower level are slower.</summary>
    const int FullSpeedLevel = 70;

    /// <summary>The codes of all titles. The index in the list plus 1 is the ID of a title.</summary>
    static readonly Lazy<List<string>> titles = new(() => new Sheet("titles").Lines.ConvertAll(line => line.Code));

    /// <summary>The rows of the table "growth", one for each rarity. They contain the highest level of equipment.</summary>
    static readonly Lazy<Growth[]> growth = new(() => TableReader.Read<Growth>("growth"));

    sealed record Growth(int ItemLimit);

    static readonly Lazy<Resident[]> all = new(() => TableReader.Read<Resident>("server/residents"));

    public static Resident[] All => all.Value;

    public string Device => $"resident {Code}";

    /// <summary>Returns the random number generator for a visit. For the same time, it always gives the same numbers.</summary>
    public Random RandomAt(DateTime time) => new((int)Crc32.Of($"{Code} {time:O}"));

    public TimeSpan PauseAfter(DateTime time) => TimeSpan.FromHours(Hours * (0.5 + RandomAt(time).NextDouble()));

    public int LevelAfter(int days) => Math.Min(Level + EffectiveDays(days) / DaysPerLevel, MaxLevel);

    /// <summary>Returns the number of days after which the simulated player reaches a level.</summary>
    public int DaysTo(int level)
    {
        int neededDays = Math.Max(0, level - Level) * DaysPerLevel;
        int square = Level * Level;
        // Adding "square - 1" rounds the result up.
        return (neededDays * FullSpeedLevel * FullSpeedLevel + square - 1) / square;
    }

    /// <summary>
    /// Converts days of play into days of progress. They count less for a simulated player who began with a low level.
    /// So new players always find others of their own level.
    /// </summary>
    int EffectiveDays(int days) => days * Level * Level / (FullSpeedLevel * FullSpeedLevel);

    /// <summary>Returns the data of the simulated player that other players see.</summary>
    /// <param name="id">The player ID of the simulated player.</param>
    /// <param name="words">The text of the profile.</param>
    public JsonObject PublicData(int id, string words, int days, DateTime now) => new()
    {
        ["name"] = Name, ["home_level"] = LevelAfter(days), ["data"] = ShowCharacter(days), ["profile_text"] = words.Replace("{number}", $"{id}"),
        // The level also counts as the difficulty of the hardest dungeon that the simulated player has cleared.
        ["clear_dungeon_difficulty"] = LevelAfter(days), ["last_login_date"] = new DateTimeOffset(now).ToUnixTimeSeconds(),
        // The ID of a title is its place in the list, counted from 1.
        ["title_index"] = titles.Value.IndexOf(Title) + 1,
    };

    /// <summary>Returns the simulated player's character in the form in which players lend their characters to each other.</summary>
    JsonObject ShowCharacter(int daysPlayed)
    {
        // "Breaks" are limit breaks. Each of them raises the rarity by 1, and with it the highest level.
        int rarity = GameTables.Shared.Species[Character].Rarity + Breaks;
        int highestLevel = Tuning.IntOf(dg.probability.Index.LEVEL_LIMIT_BY_RARITY_NORMAL, rarity);
        int gainedLevels = EffectiveDays(daysPlayed) / DaysPerLevel;
        int level = Math.Min(CharacterLevel + gainedLevels, highestLevel);
        // ClassLevel is the number of learnt nodes. Set one bit for each of them, beginning with bit 1.
        uint learntNodeBits = ((1u << ClassLevel) - 1) << 1;
        return new()
        {
            ["Character"] = new JsonObject { ["Code"] = Character, ["Experience"] = Being.ExperienceAt(level), ["Breaks"] = Breaks, ["Rank"] = Rank },
            ["Gear"] = new JsonArray([.. Enumerable.Range(0, Const.GameData.ItemEquipMax).Select(slot => GearAt(slot, daysPlayed))]),
            ["ClassLevels"] = learntNodeBits,
            ["Level"] = level,
        };
    }

    /// <summary>Returns the item in an equipment slot of the character; null if the slot is empty.</summary>
    /// <param name="days">The days since the simulated player began to play, in which weapons and armour gain levels.</param>
    JsonObject? GearAt(int slot, int days)
    {
        if (slot >= Gear.Length) return null;
        int highestLevel = growth.Value[GameTables.Shared.Items[Gear[slot]].Rarity - 1].ItemLimit;
        bool hasLevels = slot < GearLevels.Length;
        int level = hasLevels ? Math.Min(GearLevels[slot] + EffectiveDays(days) / DaysPerGearLevel, highestLevel) : 1;
        return new() { ["Code"] = Gear[slot], ["Level"] = level, ["Limit"] = Math.Max(FirstLimit, level) };
    }
}
