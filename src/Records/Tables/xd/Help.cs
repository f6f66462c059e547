/*
 * Describes help entries, which form a tree because parent is a key of this same table.
 */
namespace Quorlane.Records.xd.Help;

public enum Index { NONE, MAX = 94 }

[PackedRow(0x2CC4AB34)]
public sealed partial class DataInfo
{
    [Text("name")] public uint messageId;
    /// <summary>
    /// 0x00030201 means enabled, type 2 and number 3. Bit 31 belongs to no accessor.
    /// </summary>
    public uint enableFlagAndTypeAndNumber;
    [Refers(typeof(Index))] public uint parent;
    public uint progress;
    public readonly uint[] script = new uint[10];

    [Bits(nameof(enableFlagAndTypeAndNumber), 0, 7)] public partial bool getEnableFlag();
    [Bits(nameof(enableFlagAndTypeAndNumber), 8, 15)] public partial int getType();
    [Bits(nameof(enableFlagAndTypeAndNumber), 16, 30)] public partial int getNumber();
}
