namespace Quorlane.Records.xd.ItemEnhanceMaterialTable;

public enum Index { NONE, MAX = 7 }

[PackedRow(0x56463048)]
public sealed partial class DataInfo
{
    public uint messageId, kanaId;
    public readonly uint[] itemIndex = new uint[4];
}
