using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

/// <summary>A character with everything that makes it strong. Players lend their characters to each other in this form.</summary>
/// <param name="Gear">The worn items: weapon, armour and ring, with null for an empty place.</param>
/// <param name="ClassLevels">A bit for each node that the character's class has learnt. Bit 0 is unused.</param>
sealed record Adventurer(OwnedCharacter Character, OwnedItem?[] Gear, uint ClassLevels)
{
    /// <summary>The maximum length of a character's JSON text. A longer text cannot come from this game.</summary>
    const int MaxLetters = KorvoAdministerGuestResult.LEN;

    /// <summary>The ids of a borrowed character's items count down from the character's id in steps of this number.</summary>
    const int GearIdDistance = 16;

    static readonly JsonSerializerOptions strict = new() { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    /// <summary>Returns a guest, which is a character that the game itself lends to players.</summary>
    public static Adventurer Of(xd.AdministerGuest.DataInfo guest)
    {
        var character = new OwnedCharacter
        {
            Code = MasterTables.Shared.Of<dg.creature.DataInfo>().CodeOf(guest.creatureIndex)!, Experience = Being.ExperienceAt(guest.GetLevel()),
            // The table calls the number of limit breaks "limitter".
            Breaks = guest.GetLimitter(), Rank = guest.GetSynthRank(),
        };
        // Set a bit for each learnt node. A guest with class level 3 has learnt the nodes 1 to 3. Bit 0 is unused, because the first node has the number 1.
        uint classLevels = ((1u << guest.GetClassLevel()) - 1) << 1;
        return new(character, [.. guest.equipIndex.Select((itemType, place) => GearOf(guest, itemType, place))], classLevels);
    }

    /// <summary>Creates the item that the guest wears in this place; null if the place is empty.</summary>
    static OwnedItem? GearOf(xd.AdministerGuest.DataInfo guest, uint itemType, int place)
    {
        string? code = MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(itemType);
        if (code == null) return null;
        // Rings have no levels.
        bool hasLevels = place < ItemEquipMethod.Accessory;
        return new() { Code = code, Level = hasLevels ? Math.Max(1, guest.GetEquipLevel(place)) : 1 };
    }

    [JsonIgnore] public Species Species => GameTables.Shared.Species[Character.Code];
    /// <summary>The key of the character's first form, which all its awakened forms share.</summary>
    [JsonIgnore] public uint FirstForm => MasterTables.Shared.Row<dg.creature.DataInfo>(Species.Key())!.RetrogressIndex;
    [JsonIgnore] public int Rarity => Species.Rarity + Character.Breaks;
    [JsonIgnore] public int MaxLevel => Strength.MaxLevel(Rarity);
    /// <summary>The character's level. It is part of the JSON text, because players search for helpers of their own level.</summary>
    public int Level => Strength.LevelAt(Character.Experience, MaxLevel);
    [JsonIgnore] public bool CanWearRings => Rarity >= Const.GameData.EquipAccessoryRarity;

    /// <summary>The character's own attributes, such as attack and defence, and what skills and equipment add to each of them.</summary>
    [JsonIgnore] public (int[] Own, int[] Added) Values =>
        Strength.Of(Species, Level, Learnt, Gear.OfType<OwnedItem>().Select(item => (GameTables.Shared.Items[item.Code], item.Level)));

    /// <summary>Returns the character as it would be if it wore this item.</summary>
    public Adventurer Wearing(OwnedItem item) =>
        this with { Gear = [.. Gear.Select((worn, place) => place == Player.PlaceOf(item) ? item : worn)] };

    /// <summary>The skills that the character's class has learnt. Of several in the same category, only the last one counts.</summary>
    [JsonIgnore] public IReadOnlyList<Skill> ClassSkills =>
        Species.Class != null && ClassLevels != 0 ? classSkills.GetOrAdd((Species.Class, ClassLevels), FindClassSkills) : [];

    /// <summary>The results of <see cref="FindClassSkills"/>, which long lists of characters need again and again.</summary>
    static readonly ConcurrentDictionary<(CharacterClass, uint), IReadOnlyList<Skill>> classSkills = [];

    static IReadOnlyList<Skill> FindClassSkills((CharacterClass Class, uint Levels) learner) =>
    [
        .. from node in MasterTables.Shared.Rows<xd.ClassLevel.DataInfo>()
           let hasLearntNode = (learner.Levels >> node.GetBitIndex() & 1) != 0
           where node.classIndex == learner.Class.Key() && node.skillIndex != 0 && hasLearntNode
           let skill = MasterTables.Shared.Row<dg.skill.DataInfo>(node.skillIndex)!
           group skill by skill.ClassAbilityCategory into skillsOfCategory
           select GameTables.Shared.Skills[MasterTables.Shared.Of<dg.skill.DataInfo>().CodeOf(skillsOfCategory.Last().Index)!]
    ];

    /// <summary>The skill that grows by fusion with copies of the character. Null if the species has none.</summary>
    [JsonIgnore] public Skill? RankSkill
    {
        get
        {
            var skill = Species.RankSkill;
            for (int rank = 0; rank < Character.Rank; rank++) skill = skill?.NextLevel ?? skill;
            return skill;
        }
    }

    /// <summary>The skills that the worn items have gained by awakening.</summary>
    IEnumerable<Skill> GearSkills => Gear.Select(item => item == null ? null : GameTables.Shared.Skills.Find(item.AwakeSkill)).OfType<Skill>();

    [JsonIgnore] public IEnumerable<Skill> Learnt => ClassSkills.Append(RankSkill).OfType<Skill>().Concat(GearSkills);

    /// <summary>Returns the character's resonance skill if another member of the party has the same one.</summary>
    public IEnumerable<Skill> ResonanceWith(IEnumerable<Adventurer> party) =>
        Species.Resonance is { } skill && party.Any(other => other != this && other.Species.Resonance == skill) ? [skill] : [];

    /// <summary>Returns whether the character can wear an item. Each class has one kind of weapon.</summary>
    public bool CanWear(OwnedItem item)
    {
        if (Player.PlaceOf(item) is not { } place || Species.Class is not { } characterClass) return false;
        if (place == ItemEquipMethod.Accessory) return CanWearRings;
        bool isWeapon = place == ItemEquipMethod.RightHand;
        if (!isWeapon) return true;
        var tables = MasterTables.Shared;
        uint weaponOfClass = tables.Row<dg.xclass.DataInfo>(characterClass.Key())!.Arms;
        return weaponOfClass == tables.Row<dg.item.DataInfo>(item.Code).Kind;
    }

    /// <summary>Returns the character as a JSON text for other players. Leaves out what only matters to the owner, such as ids and locks.</summary>
    public string Write() => JsonSerializer.Serialize(this with
    {
        Character = new() { Code = Character.Code, Experience = Character.Experience, Breaks = Character.Breaks, Rank = Character.Rank },
        Gear = Array.ConvertAll(Gear, item => item == null ? null : item with { Id = 0, IsLocked = false, IsTakenOut = false }),
    });

    /// <summary>Reads a character that another player has sent. Returns null if no game could have written the text.</summary>
    /// <param name="id">The id that the character gets in this game.</param>
    public static Adventurer? Read(string json, int id)
    {
        if (json.Length > MaxLetters) return null;
        try
        {
            var sent = JsonSerializer.Deserialize<Adventurer>(json, strict);
            if (sent == null || !sent.IsPossible) return null;
            return sent with
            {
                Character = sent.Character with { Id = id, HospitalUntil = 0, IsLocked = false },
                Gear = [.. sent.Gear.Select((item, place) => item == null ? null : item with { Id = GearId(place) })],
            };
        }
        catch (JsonException) { return null; }

        // The ids of helpers are very high numbers. Their items get ids a little below, which no item of the player has.
        int GearId(int place) => id - GearIdDistance * (place + 1);
    }

    /// <summary>Whether a player could really own this character. Data from other players may be forged.</summary>
    bool IsPossible
    {
        get
        {
            if (GameTables.Shared.Species.Find(Character.Code)?.Class == null) return false;
            if (Character.Experience < 0 || Character.Breaks < 0 || Character.Rank < 0) return false;
            if (Character.Rank > Tuning.IntOf(dg.probability.Index.MAX_SYNTH_RANK)) return false;
            if (Character.Breaks > 0 && Rarity > Rates.BestRarity) return false;
            if (Gear.Length != Const.GameData.ItemEquipMax) return false;
            return Gear.Index().All(worn => worn.Item == null || IsPossibleGear(worn.Item, worn.Index));
        }
    }

    bool IsPossibleGear(OwnedItem item, int place)
    {
        if (Player.PlaceOf(item) != place || !CanWear(item) || item.Count != 1) return false;
        int highestLevel = Rates.Of(GameTables.Shared.Items[item.Code].Rarity).ItemLimit;
        return item.Level >= 1 && item.Level <= highestLevel && ItemAwakening.IsPossible(item);
    }
}
