namespace Quorlane.Records;

/// <summary>An item in the warehouse, in a bag, or worn by a character.</summary>
[Record(0x01FB42E5)]
public sealed partial class KorvoItemSelectMarker
{
    public const int MC = 20;

    public int pricePlayerBuy, pricePlayerSell;
    public uint upperSkill, index, xid;
    public short sAttackPoint, defensePoint, xDefensePoint, pAttackPurePoint, defensePurePoint, sAttackPurePoint, xDefensePurePoint, maxLevel, level,
        count;
    public readonly char[] name = new char[MC];
    public short pAttackPoint;
    public readonly char[] iconName = new char[MC];
    public byte awakeTZ, originalTZ, upperLevel, lockStatus, kind, xclass;
}

[Record(0x38FB5506)]
public sealed partial class KorvoItemAttrParameter
{
    public const int NS = 20;

    public int pricePlayerBuy, pricePlayerSell;
    public uint flag, XID, index, upperSkill;
    public short count, maxLevel;
    public readonly char[] name = new char[NS];
    public short level;
    public byte lockStatus, tz, xclass, kind, upperLevel;
}

[Record(0x14252808)]
public sealed partial class KorvoItemDetailParameter
{
    public const int NS = 20;

    public uint index, flag, upperSkill;
    public short level, count, maxLevel, pAttackPoint, defensePoint, sAttackPoint, xDefensePoint, pAttackPurePoint, defensePurePoint,
        sAttackPurePoint;
    public readonly char[] name = new char[NS];
    public short xDefensePurePoint;
    public byte upperLevel, lockStatus, originalTZ, awakeTZ, effectiveTZ, kind, xclass;
}

[Record(0x55BE3742)]
public sealed partial class KorvoItemAttackAndDefenseParameter
{
    public uint index;
    public short pAttackPoint, defensePoint, sAttackPoint, xDefensePoint, pAttackPurePoint, defensePurePoint, sAttackPurePoint, xDefensePurePoint;
}

/// <summary>The most used values of an item's row in the master table.</summary>
[Record(0x1AB8DE25)]
public sealed partial class KorvoItemDataInfoLite
{
    public readonly uint[] skills = new uint[3];
    /// <summary>The skills that belong to the item.</summary>
    public readonly uint[] lapis = new uint[4];
    public uint flags;
    /// <summary>The number of points that the player gets for breaking the item.</summary>
    public uint garbageCount;
    public uint itemBreakIndex, gfxSymbol, gfxEquipSymbol, gfxShieldSymbol, gfxIconSymbol, thumbnailId, noticeWebTarget, messageId, iconNameId,
        normalAttackSkill, index;
    /// <summary>Numbers for sorting. The first one is for lists, and the last one is also the item's number in the picture book.</summary>
    public readonly ushort[] sortId = new ushort[4];
    public ushort sortIdForName;
    public byte levelEnable, kind, craftRank, attribute, rarity, gender, terrain, levelUpIndex, homeItemKind;
}

[Record(0x33D9B226)]
public sealed partial class KorvoItemGraphicsValue
{
    public const int LL = 50;

    public readonly char[] stListIconFileName = new char[LL];
    public readonly char[] stOnePictureName = new char[LL];
}

/// <summary>A request to the game core for the values that an item would have at a certain level.</summary>
[Record(0x214CF2A9)]
public sealed partial class KorvoItemProductParameter
{
    public uint itemUpperSkill, itemIndex;
    public byte itemLevel, dungeonTZ, itemTZ;
}

[Record(0x772DC8C6)]
public sealed partial class KorvoItemProductResult
{
    public short pAttack, sAttack, defense, xDefense, pAttackPure, sAttackPure, defensePure, xDefensePure;
}

[Record(0x21A368EC)]
public sealed partial class KorvoModifyItemAttrParameter
{
    public uint upperSkill;
    public short count, maxLevel, level;
    public byte upperLevel, tz;
}
