namespace Quorlane.GameCore;

/// <summary>All values of an item that the client's records can contain. Each record gets the values for which it has a field.</summary>
[CopiesTo(typeof(KorvoItemSelectMarker), typeof(KorvoItemDetailParameter), typeof(KorvoItemAttackAndDefenseParameter),
    typeof(KorvoItemAttrParameter))]
sealed partial class ItemState
{
    public int pricePlayerBuy, pricePlayerSell;
    public uint XID, index, flag, upperSkill;
    public short count, level, maxLevel, pAttackPoint, defensePoint, sAttackPoint, xDefensePoint, pAttackPurePoint, defensePurePoint, sAttackPurePoint,
        xDefensePurePoint;
    public readonly char[] name = new char[KorvoItemSelectMarker.MC], iconName = new char[KorvoItemSelectMarker.MC];
    public byte lockStatus, kind, xclass, originalTZ, awakeTZ, tz, effectiveTZ, upperLevel;
}

/// <summary>The values of an item before and after an improvement.</summary>
[CopiesTo(typeof(KorvoItemEnhanceLevelResult), typeof(KorvoItemEnhanceLevelExResult), typeof(KorvoItemEnhanceMaxLevelResult),
    typeof(KorvoItemEnhanceAwakeResult))]
sealed partial class ItemGrowth
{
    public uint itemXID, enhanceLvCost;
    public short nowItemLevel, newItemLevel, nowItemMaxLevel, newItemMaxLevel, nowPAttack, nowSAttack, nowDefense, nowXDefense, newPAttack, newSAttack,
        newDefense, newXDefense, nowPAttackPure, nowSAttackPure, nowDefensePure, nowXDefensePure, newPAttackPure, newSAttackPure, newDefensePure,
        newXDefensePure;
}
