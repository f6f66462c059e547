namespace Quorlane.Records;

/// <summary>The boost items that the player has chosen for the next run.</summary>
[Record(0x02ABE60E)]
public sealed partial class KorvoDungeonBoostItemParameter
{
    public const int CNT = 5;

    public readonly uint[] itemIndex = new uint[CNT];
    public uint areaIndex;
}

/// <summary>A boost item that the player has.</summary>
[Record(0x7B9274D1)]
public sealed partial class KorvoBoostItemSet
{
    public uint effectIndex, index;
    public ushort count;
    /// <summary>Not 0 if the boost item works in the chosen dungeon.</summary>
    public byte usefulFlag;
}

/// <summary>A boost that works at present.</summary>
[Record(0x5DC8A607)]
public sealed partial class KorvoBoostExecuteResult
{
    public readonly uint[] banner = new uint[2];
    /// <summary>The area where the boost works; 0 if it works everywhere.</summary>
    public uint areaIndex;
    public uint index, effectIndex;
    public short prw;
    /// <summary>The strength of the boost in percent.</summary>
    public short parameter;

    /// <summary>Returns whether maps show the boost at its area. Some boosts belong to no area.</summary>
    public static bool IsBoostEffectForArea(DungeonBoost.EffectIndex effect) => effect is not (
        DungeonBoost.EffectIndex.NONE or DungeonBoost.EffectIndex.BOOST_QUEST_DROP or DungeonBoost.EffectIndex.BOOST_QUEST_ITEM or
        DungeonBoost.EffectIndex.BOOST_FRIEND or DungeonBoost.EffectIndex.BOOST_MERGE_DAISEIKOU);
}
