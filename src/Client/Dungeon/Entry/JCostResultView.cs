using static Quorlane.Records.DungeonJCostConst;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Dungeon;

/// <summary>The conditions that a dungeon has for parties, as lines of text. Each line tells whether the party meets the condition.</summary>
public sealed class JCostResultView
{
    public readonly record struct ViewData(bool Ok, XString.TagedString Message);

    readonly bool isPartyChecked;

    /// <param name="ignoreCheck">Whether to list the conditions without checking the party.</param>
    public JCostResultView(xd.DungeonJCost.DataInfo jcost, KorvoEnterDungeonResultByJCost jcostResult, bool ignoreCheck)
    {
        isPartyChecked = !ignoreCheck;
        // "JCost" stands for the conditions of a dungeon. Add lists a condition, or does nothing if its text is null.
        // A flag with "Ng" is set if the party fails the condition. "TZ" is the terrain where a character is at home.
        if (jcost.GetTZFlag() == TZFlag.True) Add(jcostResult.tzNgFlag, JCOST_CONDITION_TZ);
        Add(jcostResult.classModeNgFlag, TextForClass(jcost.GetClassMode()));
        if (jcost.GetClassRank() != 0) Add(jcostResult.classRankNgFlag, JCOST_CONDITION_CLASS_RANK, jcost.GetClassRank());
        Add(jcostResult.memberCountNgFlag, TextForMemberCount(jcost.GetMemberCount()));
        if (jcost.GetEquipAwakeFlag() == EquipAwakeFlag.True) Add(jcostResult.equipAwakeNgFlag, JCOST_CONDITION_EQUIP_AWAKE);
        var (rarityText, minRarity) = TextAndMinRarity(jcost.GetEquipMode());
        Add(jcostResult.equipModeNgFlag, rarityText, minRarity);
        var (levelText, minLevel) = TextAndMinLevel(jcost.GetEquipLevel());
        Add(jcostResult.equipLevelNgFlag, levelText, minLevel);
        // "Suketto" is the helper that another player lends.
        if (jcost.GetSukettoNGFlag() == SukettoNGFlag.True) Add(jcostResult.sukettoNgFlag, JCOST_CONDITION_SUKETTO_NG);
    }

    public List<ViewData> Result { get; } = [];

    /// <summary>Adds a condition to the list. Does nothing if the text is null, because the dungeon does not have this condition.</summary>
    void Add(byte failedFlag, MESSAGE_MD_COMMON? text, int number = 0)
    {
        if (text is not { } id) return;
        bool isMet = isPartyChecked && failedFlag == 0;
        Result.Add(new(isMet, new XString.ID(id).Get(("num", number))));
    }

    public string ToDebugString() => string.Concat(Result.Select(line => $"{(line.Ok ? 'O' : 'X')}: {line.Message}\n"));

    static MESSAGE_MD_COMMON? TextForClass(ClassMode mode) => mode switch
    {
        ClassMode.None => null,
        ClassMode.SpecialClass => JCOST_CONDITION_CLASS_MODE_SPECIAL_CLASS,
        ClassMode.Gunner => JCOST_CONDITION_CLASS_MODE_GUNNER,
        ClassMode.Zombie => JCOST_CONDITION_CLASS_MODE_ZOMBIE,
        ClassMode.Fighter => JCOST_CONDITION_CLASS_MODE_FIGHTER,
        ClassMode.BasicClass => JCOST_CONDITION_CLASS_MODE_BASIC_CLASS,
        _ => throw Unknown((int)mode),
    };

    static MESSAGE_MD_COMMON? TextForMemberCount(MemberCount count) => count switch
    {
        MemberCount.None => null,
        MemberCount.LessEqual_1 => JCOST_CONDITION_MEMBER_COUNT_LE_1,
        MemberCount.GreaterEqualThree_3 => JCOST_CONDITION_MEMBER_COUNT_GE_3,
        _ => throw Unknown((int)count),
    };

    static (MESSAGE_MD_COMMON?, int) TextAndMinRarity(EquipMode mode) => mode switch
    {
        EquipMode.None => (null, 0),
        EquipMode.Empty => (JCOST_CONDITION_EQUIP_MODE_EMPTY, 0),
        EquipMode.Weapon_GreaterEqual_Rarity3 => (JCOST_CONDITION_EQUIP_MODE_WEAPON_RARITY, 3),
        EquipMode.Weapon_GreaterEqual_Rarity4 => (JCOST_CONDITION_EQUIP_MODE_WEAPON_RARITY, 4),
        EquipMode.Weapon_GreaterEqual_Rarity5 => (JCOST_CONDITION_EQUIP_MODE_WEAPON_RARITY, 5),
        EquipMode.All_GreaterEqual_Rarity3 => (JCOST_CONDITION_EQUIP_MODE_ALL_RARITY, 3),
        EquipMode.All_GreaterEqual_Rarity4 => (JCOST_CONDITION_EQUIP_MODE_ALL_RARITY, 4),
        EquipMode.All_GreaterEqual_Rarity5 => (JCOST_CONDITION_EQUIP_MODE_ALL_RARITY, 5),
        _ => throw Unknown((int)mode),
    };

    static (MESSAGE_MD_COMMON?, int) TextAndMinLevel(EquipLevel level) => level switch
    {
        EquipLevel.None => (null, 0),
        EquipLevel.Weapon_GreaterEqual_5 => (JCOST_CONDITION_EQUIP_LEVEL_GREATER_WEAPON, 5),
        EquipLevel.Weapon_GreaterEqual_6 => (JCOST_CONDITION_EQUIP_LEVEL_GREATER_WEAPON, 6),
        EquipLevel.Weapon_GreaterEqual_20 => (JCOST_CONDITION_EQUIP_LEVEL_GREATER_WEAPON, 20),
        EquipLevel.WeaponArmor_GreaterEqual_5 => (JCOST_CONDITION_EQUIP_LEVEL_GREATER_EQUAL, 5),
        _ => throw Unknown((int)level),
    };

    static InvalidDataException Unknown(int value) => new($"Unknown value {value}");
}
