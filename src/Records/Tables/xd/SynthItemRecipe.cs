namespace Quorlane.Records.xd.SynthItemRecipe;

/// <summary>Lists of recipes tell their keys.</summary>
public enum Index;

/// <summary>How an item is made.</summary>
[PackedRow(0x1D41F5DF)]
public sealed partial class DataInfo
{
    public uint messageId, explaId;
    public uint typeAndOpenFlagAndRarity;
    /// <summary>The second is the item that is made.</summary>
    public uint itemIndex, dstIndex, srcIndex;
    public readonly uint[] materialIndex = new uint[4];
    public readonly uint[] materialCount = new uint[4];
    public uint garbageCount, vellinCount;
    public readonly uint[] skillIndex = new uint[10];
    public uint skillWeight01, skillWeight23, skillWeight45, skillWeight67, skillWeight89;
    public uint dupPrice;
}
