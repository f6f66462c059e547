/*
 * Puts up to four items under one name. Each element of itemIndex is an item's key.
 */
namespace Quorlane.Records.xd.ItemEnhanceMaterialTable;

public enum Index { NONE, MAX = 7 }

[PackedRow(0x56463048)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    [Text] public uint kanaId;
    [Column("materials"), Refers(typeof(dg.item.Index))] public readonly uint[] itemIndex = new uint[4];
}
