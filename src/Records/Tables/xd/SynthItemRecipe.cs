namespace Quorlane.Records.xd.SynthItemRecipe;

/// <summary>The type for the keys of recipes. It has no members, because no code needs a certain recipe.</summary>
public enum Index;

/// <summary>A recipe for crafting an item.</summary>
[PackedRow(0x1D41F5DF)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text("info")] public uint explaId;
    public uint typeAndOpenFlagAndRarity;
    // The keys of items. Both itemIndex and dstIndex are the item that is crafted. srcIndex is not used.
    public uint itemIndex, dstIndex, srcIndex;
    [Column("materials"), Refers(typeof(dg.item.Index))] public readonly uint[] materialIndex = new uint[4];
    [Column("materials", 1)] public readonly uint[] materialCount = new uint[4];
    [Column("junk")] public uint garbageCount;
    [Column("money")] public uint vellinCount;
    [Refers(typeof(dg.skill.Index))] public readonly uint[] skillIndex = new uint[10];
    public uint skillWeight01, skillWeight23, skillWeight45, skillWeight67, skillWeight89;
    public uint dupPrice;
}
