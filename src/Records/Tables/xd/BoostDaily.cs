/*
 * A row is seven unsigned 32-bit fields, which are used directly and without accessors.
 */
namespace Quorlane.Records.xd.BoostDaily;

public enum Index { NONE, MAX = 5 }

[PackedRow(0x0F3FB4AA)]
public sealed partial class DataInfo
{
    public uint messageId;
    public uint dayTableIndex, dayIndex;
    public uint effectIndex, parameter, priority;
    public uint bannerText;
}
