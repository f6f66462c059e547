using System.Numerics;
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using static Quorlane.Records.DungeonJCostConst;

namespace Quorlane.GameCore.Journeys;

/// <summary>Compares a party with the terms on which a dungeon admits parties. All members except helpers must meet them.</summary>
sealed class EntryTerms(Dungeon dungeon, IReadOnlyList<Adventurer> members, bool hasHelper)
{
    const int Weapon = KorvoConst.ItemEquipMethod.RightHand, Armor = KorvoConst.ItemEquipMethod.LeftHand;

    readonly xd.DungeonJCost.DataInfo terms = MasterTables.Shared.Row<xd.DungeonJCost.DataInfo>(dungeon.Key()) ?? new();

    /// <summary>Returns for each term what the dungeon demands, what the party has, and whether the party fails.</summary>
    public KorvoEnterDungeonResultByJCost Judge()
    {
        // The class rank is the number of steps in the skill tree that a member has learnt. Each has a bit in ClassLevels.
        int lowestClassRank = members.Min(member => BitOperations.PopCount(member.ClassLevels));
        // "CheckData" is what the dungeon demands, "Value" is what the party has, and "NgFlag" is 1 if the party fails.
        var answer = new KorvoEnterDungeonResultByJCost
        {
            // "tz" means the terrain: whether all members must be at home in the terrain of the dungeon.
            tzCheckData = (int)terms.GetTZFlag(),
            tzNgFlag = FlagUnless(terms.GetTZFlag() == TZFlag.False || members.All(member => member.Species.Home == dungeon.Terrain)),

            // Whether the dungeon forbids helpers. "Suketto" means helper, and "NG" means not allowed.
            sukettoNGCheckData = (int)terms.GetSukettoNGFlag(),
            sukettoNgFlag = FlagUnless(terms.GetSukettoNGFlag() == SukettoNGFlag.False || !hasHelper),

            // The class rank that each member must have.
            classRankCheckData = terms.GetClassRank(),
            classRankValue = lowestClassRank,
            classRankNgFlag = FlagUnless(lowestClassRank >= terms.GetClassRank()),

            // The classes that the dungeon allows. classModeValue is the number of members who have one of them.
            classModeCheckData = (int)terms.GetClassMode(),
            classModeValue = members.Count(HasRightClass),
            classModeNgFlag = FlagUnless(members.All(HasRightClass)),

            // The equipment that the dungeon demands, such as weapons with at least three stars, or none at all.
            equipModeCheckData = (int)terms.GetEquipMode(),
            equipModeValue = LowestOf(RarityOf, Weapon),
            equipModeNgFlag = FlagUnless(HasRightGear),

            // Whether the weapon of each member must be awakened.
            equipAwakeCheckData = (int)terms.GetEquipAwakeFlag(),
            equipAwakeNgFlag = FlagUnless(terms.GetEquipAwakeFlag() == EquipAwakeFlag.False || AreAllWeaponsAwake),

            // The lowest level that the dungeon allows for the equipment, such as level 5 for weapons.
            equipLevelCheckData = (int)terms.GetEquipLevel(),
            equipLevelValue = LowestOf(LevelOf, Weapon),
            equipLevelNgFlag = FlagUnless(HasRightLevel),

            // How many members the dungeon allows, such as three or more.
            memberCountCheckData = (int)terms.GetMemberCount(),
            memberCountValue = members.Count,
            memberCountNgFlag = FlagUnless(HasRightSize),
        };
        answer.resultCode = (int)(CountFailures(answer) > 0 ? ResultCode.EnterDungeonError_NoEnterByJCost : ResultCode.NoError);
        return answer;
    }

    bool AreAllWeaponsAwake => LowestOf(item => item.AwakeTerrain == "" ? 0 : 1, Weapon) > 0;

    /// <summary>Whether the dungeon has terms for the equipment of the members.</summary>
    public bool AsksForGear => (terms.GetEquipMode(), terms.GetEquipAwakeFlag(), terms.GetEquipLevel()) != default;

    /// <summary>The number of terms that the party does not meet.</summary>
    public int Failures => CountFailures(Judge());

    static int CountFailures(KorvoEnterDungeonResultByJCost answer) =>
        answer.tzNgFlag + answer.sukettoNgFlag + answer.classRankNgFlag + answer.classModeNgFlag
        + answer.equipModeNgFlag + answer.equipAwakeNgFlag + answer.equipLevelNgFlag + answer.memberCountNgFlag;

    /// <summary>Returns whether the player may enter. Some dungeons only open when all dungeons of an area are cleared.</summary>
    public bool IsOpenTo(Player player) => terms.areaIndex == 0 || MasterTables.Shared.Rows<dg.dungeon.DataInfo>()
        .Where(other => other.AreaId == terms.areaIndex && other.Difficulty == terms.GetDifficulty())
        .All(player.Progress.HasCleared);

    /// <summary>Returns the flag of a term in the client's format: 0 if the party meets the term, 1 if it fails.</summary>
    static byte FlagUnless(bool isMet) => (byte)(isMet ? 0 : 1);

    bool HasRightClass(Adventurer member) => terms.GetClassMode() switch
    {
        ClassMode.None => true,
        ClassMode.BasicClass => member.Species.Class!.Basic,
        ClassMode.SpecialClass => !member.Species.Class!.Basic,
        var wantedClass => member.Species.Class!.Code.Equals($"{wantedClass}", StringComparison.OrdinalIgnoreCase),
    };

    bool HasRightSize => terms.GetMemberCount() switch
    {
        MemberCount.LessEqual_1 => members.Count <= 1,
        MemberCount.GreaterEqualThree_3 => members.Count >= 3,
        _ => true,
    };

    bool HasRightGear => terms.GetEquipMode() switch
    {
        EquipMode.Empty => members.All(member => member.Gear.All(item => item == null)),
        EquipMode.Weapon_GreaterEqual_Rarity3 => LowestOf(RarityOf, Weapon) >= 3,
        EquipMode.Weapon_GreaterEqual_Rarity4 => LowestOf(RarityOf, Weapon) >= 4,
        EquipMode.Weapon_GreaterEqual_Rarity5 => LowestOf(RarityOf, Weapon) >= 5,
        EquipMode.All_GreaterEqual_Rarity3 => LowestOf(RarityOf, Weapon, Armor) >= 3,
        EquipMode.All_GreaterEqual_Rarity4 => LowestOf(RarityOf, Weapon, Armor) >= 4,
        EquipMode.All_GreaterEqual_Rarity5 => LowestOf(RarityOf, Weapon, Armor) >= 5,
        _ => true,
    };

    bool HasRightLevel => terms.GetEquipLevel() switch
    {
        EquipLevel.WeaponArmor_GreaterEqual_5 => LowestOf(LevelOf, Weapon, Armor) >= 5,
        EquipLevel.Weapon_GreaterEqual_5 => LowestOf(LevelOf, Weapon) >= 5,
        EquipLevel.Weapon_GreaterEqual_6 => LowestOf(LevelOf, Weapon) >= 6,
        EquipLevel.Weapon_GreaterEqual_20 => LowestOf(LevelOf, Weapon) >= 20,
        _ => true,
    };

    /// <summary>Returns the lowest value among the items that the members wear in the given slots. An empty slot counts as 0.</summary>
    int LowestOf(Func<OwnedItem, int> valueOf, params int[] slots) =>
        members.Min(member => slots.Min(slot => member.Gear[slot] is { } item ? valueOf(item) : 0));

    static int RarityOf(OwnedItem item) => GameTables.Shared.Items.Find(item.Code)?.Rarity ?? 0;
    static int LevelOf(OwnedItem item) => item.Level;
}
