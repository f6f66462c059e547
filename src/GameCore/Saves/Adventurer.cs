using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

/// <summary>A character together with all that makes it strong. In this form players lend their characters to each other.</summary>
/// <param name="Gear">What it wears at its three places.</param>
/// <param name="ClassLevels">A bit for each node that its class has learnt, from the second on.</param>
sealed record Adventurer(OwnedCharacter Character, OwnedItem?[] Gear, uint ClassLevels)
{
    /// <summary>Longer texts are none of ours.</summary>
    const int MaxLetters = KorvoAdministerGuestResult.LEN;

    static readonly JsonSerializerOptions strict = new() { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    /// <summary>A guest that the game lends.</summary>
    public static Adventurer Of(xd.AdministerGuest.DataInfo guest)
    {
        var tables = MasterTables.Shared;
        var character = new OwnedCharacter
        {
            Code = tables.Of<dg.creature.DataInfo>().CodeOf(guest.creatureIndex)!, Experience = Being.ExperienceAt(guest.GetLevel()),
            Breaks = guest.GetLimitter(), Rank = guest.GetSynthRank(),
        };
        return new(character, [.. guest.equipIndex.Select(Worn)], (1u << guest.GetClassLevel()) - 1 << 1);

        // Rings have no levels.
        OwnedItem? Worn(uint item, int place) => tables.Of<dg.item.DataInfo>().CodeOf(item) is not { } code ? null
            : new() { Code = code, Level = place < ItemEquipMethod.Accessory ? Math.Max(1, guest.GetEquipLevel(place)) : 1 };
    }

    [JsonIgnore] public Species Species => GameTables.Shared.Species[Character.Code];
    /// <summary>Those who have awakened are still who they were.</summary>
    [JsonIgnore] public uint FirstSelf => MasterTables.Shared.Row<dg.creature.DataInfo>(Species.Key())!.RetrogressIndex;
    [JsonIgnore] public int Rarity => Species.Rarity + Character.Breaks;
    [JsonIgnore] public int MaxLevel => Strength.MaxLevel(Rarity);
    /// <summary>Travels along, because others look for helpers of their own level.</summary>
    public int Level => Strength.LevelAt(Character.Experience, MaxLevel);
    [JsonIgnore] public bool CanWearRings => Rarity >= Const.GameData.EquipAccessoryRarity;

    /// <summary>Its own values, and what everything else adds to them.</summary>
    [JsonIgnore] public (int[] Own, int[] Added) Values =>
        Strength.Of(Species, Level, Learnt, Gear.OfType<OwnedItem>().Select(item => (GameTables.Shared.Items[item.Code], item.Level)));

    /// <summary>As it would be with another item at its place.</summary>
    public Adventurer Trying(OwnedItem item) =>
        this with { Gear = [.. Gear.Select((worn, place) => place == Player.PlaceOf(item) ? item : worn)] };

    /// <summary>What its class has learnt; of each sort the best.</summary>
    [JsonIgnore] public IReadOnlyList<Skill> ClassSkills =>
        Species.Class is { } calling && ClassLevels != 0 ? classSkills.GetOrAdd((calling, ClassLevels), Learn) : [];

    /// <summary>Whole rosters ask for the same few.</summary>
    static readonly ConcurrentDictionary<(CharacterClass, uint), IReadOnlyList<Skill>> classSkills = [];

    static IReadOnlyList<Skill> Learn((CharacterClass Class, uint Levels) of) =>
    [
        .. from node in MasterTables.Shared.Rows<xd.ClassLevel.DataInfo>()
           where node.classIndex == of.Class.Key() && node.skillIndex != 0 && (of.Levels >> node.GetBitIndex() & 1) != 0
           let skill = MasterTables.Shared.Row<dg.skill.DataInfo>(node.skillIndex)!
           group skill by skill.ClassAbilityCategory into sort
           select GameTables.Shared.Skills[MasterTables.Shared.Of<dg.skill.DataInfo>().CodeOf(sort.Last().Index)!]
    ];

    /// <summary>What others have taught it. Each rank brings the next level.</summary>
    [JsonIgnore] public Skill? RankSkill
    {
        get
        {
            var skill = Species.RankSkill;
            for (int rank = 0; rank < Character.Rank; rank++) skill = skill?.NextLevel ?? skill;
            return skill;
        }
    }

    /// <summary>What its gear has gained by awakening.</summary>
    IEnumerable<Skill> GearSkills => Gear.Select(item => item == null ? null : GameTables.Shared.Skills.Find(item.AwakeSkill)).OfType<Skill>();

    [JsonIgnore] public IEnumerable<Skill> Learnt => ClassSkills.Append(RankSkill).OfType<Skill>().Concat(GearSkills);

    /// <summary>The skill that works while others with the same one are there.</summary>
    public IEnumerable<Skill> ResonanceWith(IEnumerable<Adventurer> party) =>
        Species.Resonance is { } skill && party.Any(other => other != this && other.Species.Resonance == skill) ? [skill] : [];

    /// <summary>Weapons belong to classes, and rings to great characters.</summary>
    public bool CanWear(OwnedItem item)
    {
        if (Player.PlaceOf(item) is not { } place || Species.Class is not { } calling) return false;
        if (place == ItemEquipMethod.Accessory) return CanWearRings;
        var tables = MasterTables.Shared;
        return place != ItemEquipMethod.RightHand || tables.Row<dg.xclass.DataInfo>(calling.Key())!.Arms
            == tables.Row<dg.item.DataInfo>(item.Code).Kind;
    }

    /// <summary>Only what others need to know, so that the text stays the same as long as the character does.</summary>
    public string Write() => JsonSerializer.Serialize(this with
    {
        Character = new() { Code = Character.Code, Experience = Character.Experience, Breaks = Character.Breaks, Rank = Character.Rank },
        Gear = Array.ConvertAll(Gear, item => item == null ? null : item with { Id = 0, IsLocked = false, IsTakenOut = false }),
    });

    /// <summary>Reads what somebody sent, who may be anybody. There is nobody in a text that no player's game could have written.</summary>
    /// <param name="id">The number that the character has here.</param>
    public static Adventurer? Read(string json, int id)
    {
        if (json.Length > MaxLetters) return null;
        try
        {
            if (JsonSerializer.Deserialize<Adventurer>(json, strict) is not { } sent || !sent.IsPossible) return null;
            return sent with
            {
                Character = sent.Character with { Id = id, HospitalUntil = 0, IsLocked = false },
                // Each place has a number of its own as well, beside those of the player's things.
                Gear = [.. sent.Gear.Select((item, place) => item == null ? null : item with { Id = id - 16 * (place + 1) })],
            };
        }
        catch (JsonException) { return null; }
    }

    bool IsPossible =>
        GameTables.Shared.Species.Find(Character.Code) is { Class: not null } && Character is { Experience: >= 0, Breaks: >= 0, Rank: >= 0 }
        && Character.Rank <= Tuning.Find(dg.probability.Index.MAX_SYNTH_RANK) && (Character.Breaks == 0 || Rarity <= Rates.BestRarity)
        && Gear.Length == Const.GameData.ItemEquipMax && Gear.Index().All(worn => worn.Item == null || CanHave(worn.Item, worn.Index));

    bool CanHave(OwnedItem item, int place) => Player.PlaceOf(item) == place && CanWear(item) && item.Count == 1
        && item.Level >= 1 && item.Level <= Rates.Of(GameTables.Shared.Items[item.Code].Rarity).ItemLimit && ItemAwakening.IsPossible(item);
}
