/*
 * A row names one monster and ends with two padding words.
 */
namespace Quorlane.Records.xd.GimmickMonster;

public enum Index { NONE, MAX = 5 }

[PackedRow(0x4669A95E)]
public sealed partial class DataInfo
{
    public uint monsterIndex;
    public readonly uint[] __pad = new uint[2];
}
