namespace Quorlane.Records.xd.SynthItemRecipe;

/// <summary>The keys of recipes. They have no names, because the code gets them from lists.</summary>
public enum Index;

/// <summary>A recipe for crafting an item.</summary>
[PackedRow(0x1D41F5DF)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text("info")] public uint explaId;
    public uint typeAndOpenFlagAndRarity;
    // The keys of items. dstIndex is the item that is crafted.
    public uint itemIndex, dstIndex, srcIndex;
    [Column("materials"), Refers(typeof(dg.item.Index))] public readonly uint[] materialIndex = new uint[4];
    [Column("materials", 1)] public readonly uint[] materialCount = new uint[4];
    [Column("junk")] public uint garbageCount;
    [Column("money")] public uint vellinCount;
    [Refers(typeof(dg.skill.Index))] public readonly uint[] skillIndex = new uint[10];
    public uint skillWeight01, skillWeight23, skillWeight45, skillWeight67, skillWeight89;
    public uint dupPrice;
}
