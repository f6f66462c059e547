namespace Quorlane.Records;

/// <summary>The boost items for the coming run.</summary>
[Record(0x02ABE60E)]
public sealed partial class KorvoDungeonBoostItemParameter
{
    public const int CNT = 5;

    public readonly uint[] itemIndex = new uint[CNT];
    public uint areaIndex;
}

/// <summary>A boost item that the player owns.</summary>
[Record(0x7B9274D1)]
public sealed partial class KorvoBoostItemSet
{
    public uint effectIndex, index;
    public ushort count;
    /// <summary>Not 0 where it works in the dungeon in question.</summary>
    public byte usefulFlag;
}

/// <summary>A boost in force.</summary>
[Record(0x5DC8A607)]
public sealed partial class KorvoBoostExecuteResult
{
    public readonly uint[] banner = new uint[2];
    /// <summary>0 is everywhere.</summary>
    public uint areaIndex;
    public uint index, effectIndex;
    public short prw;
    /// <summary>Its strength in percent.</summary>
    public short parameter;

    /// <summary>Whether maps show the boost with its area. Some belong to the whole game.</summary>
    public static bool IsBoostEffectForArea(DungeonBoost.EffectIndex effect) => effect is not (
        DungeonBoost.EffectIndex.NONE or DungeonBoost.EffectIndex.BOOST_QUEST_DROP or DungeonBoost.EffectIndex.BOOST_QUEST_ITEM or
        DungeonBoost.EffectIndex.BOOST_FRIEND or DungeonBoost.EffectIndex.BOOST_MERGE_DAISEIKOU);
}
