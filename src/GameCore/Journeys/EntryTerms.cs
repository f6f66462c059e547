using System.Numerics;
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;
using static Quorlane.Records.DungeonJCostConst;

namespace Quorlane.GameCore.Journeys;

/// <summary>Compares a party with the terms on which a dungeon admits parties. All members must meet the terms. Helpers are not checked.</summary>
sealed class EntryTerms(Dungeon dungeon, IReadOnlyList<Adventurer> members, bool hasHelper)
{
    const int Weapon = KorvoConst.ItemEquipMethod.RightHand, Armor = KorvoConst.ItemEquipMethod.LeftHand;

    readonly xd.DungeonJCost.DataInfo terms = MasterTables.Shared.Row<xd.DungeonJCost.DataInfo>(dungeon.Key()) ?? new();

    public KorvoEnterDungeonResultByJCost Judge()
    {
        int rank = members.Min(member => BitOperations.PopCount(member.ClassLevels));
        var answer = new KorvoEnterDungeonResultByJCost
        {
            tzCheckData = (int)terms.GetTZFlag(),
            tzNgFlag = Fails(terms.GetTZFlag() == TZFlag.False || members.All(member => member.Species.Home == dungeon.Terrain)),
            sukettoNGCheckData = (int)terms.GetSukettoNGFlag(), sukettoNgFlag = Fails(terms.GetSukettoNGFlag() == SukettoNGFlag.False || !hasHelper),
            classRankCheckData = terms.GetClassRank(), classRankValue = rank, classRankNgFlag = Fails(rank >= terms.GetClassRank()),
            classModeCheckData = (int)terms.GetClassMode(), classModeValue = members.Count(HasRightClass),
            classModeNgFlag = Fails(members.All(HasRightClass)),
            equipModeCheckData = (int)terms.GetEquipMode(), equipModeValue = Least(RarityOf, Weapon), equipModeNgFlag = Fails(HasRightGear),
            equipAwakeCheckData = (int)terms.GetEquipAwakeFlag(),
            equipAwakeNgFlag = Fails(terms.GetEquipAwakeFlag() == EquipAwakeFlag.False || Least(item => item.AwakeTerrain == "" ? 0 : 1, Weapon) > 0),
            equipLevelCheckData = (int)terms.GetEquipLevel(), equipLevelValue = Least(LevelOf, Weapon), equipLevelNgFlag = Fails(HasRightLevel),
            memberCountCheckData = (int)terms.GetMemberCount(), memberCountValue = members.Count, memberCountNgFlag = Fails(HasRightSize),
        };
        answer.resultCode = (int)(CountFailures(answer) > 0 ? ResultCode.EnterDungeonError_NoEnterByJCost : ResultCode.NoError);
        return answer;
    }

    /// <summary>Whether the dungeon has terms for the equipment of the members.</summary>
    public bool AsksForGear => (terms.GetEquipMode(), terms.GetEquipAwakeFlag(), terms.GetEquipLevel()) != default;

    /// <summary>The number of terms that the party does not meet.</summary>
    public int Failures => CountFailures(Judge());

    static int CountFailures(KorvoEnterDungeonResultByJCost answer) =>
        answer.tzNgFlag + answer.sukettoNgFlag + answer.classRankNgFlag + answer.classModeNgFlag
        + answer.equipModeNgFlag + answer.equipAwakeNgFlag + answer.equipLevelNgFlag + answer.memberCountNgFlag;

    /// <summary>Returns whether the player may enter the dungeon. Some dungeons only open when the player has cleared all dungeons of an area.</summary>
    public bool IsOpenTo(Player player) => terms.areaIndex == 0 || MasterTables.Shared.Rows<dg.dungeon.DataInfo>()
        .Where(other => other.AreaId == terms.areaIndex && other.Difficulty == terms.GetDifficulty())
        .All(player.Progress.HasCleared);

    static byte Fails(bool complies) => (byte)(complies ? 0 : 1);

    bool HasRightClass(Adventurer member) => terms.GetClassMode() switch
    {
        ClassMode.None => true,
        ClassMode.BasicClass => member.Species.Class!.Basic,
        ClassMode.SpecialClass => !member.Species.Class!.Basic,
        var one => member.Species.Class!.Code.Equals($"{one}", StringComparison.OrdinalIgnoreCase),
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
        EquipMode.Weapon_GreaterEqual_Rarity3 => Least(RarityOf, Weapon) >= 3,
        EquipMode.Weapon_GreaterEqual_Rarity4 => Least(RarityOf, Weapon) >= 4,
        EquipMode.Weapon_GreaterEqual_Rarity5 => Least(RarityOf, Weapon) >= 5,
        EquipMode.All_GreaterEqual_Rarity3 => Least(RarityOf, Weapon, Armor) >= 3,
        EquipMode.All_GreaterEqual_Rarity4 => Least(RarityOf, Weapon, Armor) >= 4,
        EquipMode.All_GreaterEqual_Rarity5 => Least(RarityOf, Weapon, Armor) >= 5,
        _ => true,
    };

    bool HasRightLevel => terms.GetEquipLevel() switch
    {
        EquipLevel.WeaponArmor_GreaterEqual_5 => Least(LevelOf, Weapon, Armor) >= 5,
        EquipLevel.Weapon_GreaterEqual_5 => Least(LevelOf, Weapon) >= 5,
        EquipLevel.Weapon_GreaterEqual_6 => Least(LevelOf, Weapon) >= 6,
        EquipLevel.Weapon_GreaterEqual_20 => Least(LevelOf, Weapon) >= 20,
        _ => true,
    };

    /// <summary>Returns the lowest value of the items that the party wears in the given places. An empty place counts as 0.</summary>
    int Least(Func<OwnedItem, int> worth, params int[] places) =>
        members.Min(member => places.Min(place => member.Gear[place] is { } item ? worth(item) : 0));

    static int RarityOf(OwnedItem item) => GameTables.Shared.Items.Find(item.Code)?.Rarity ?? 0;
    static int LevelOf(OwnedItem item) => item.Level;
}
