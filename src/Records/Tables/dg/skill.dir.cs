/*
 * Holds three parallel ten-slot byte arrays and one box count for each row of this table.
 */
namespace Quorlane.Records.dg.skill.dir;

public enum Index { NONE, MAX = 27 }

[Row(0x88CEDFE9)]
public sealed partial class DataInfo
{
    public readonly byte[] MinShowCount = new byte[10];
    public readonly byte[] MaxShowCount = new byte[10];
    public readonly byte[] DamageRate = new byte[10];
    public byte BoxCount;
}
