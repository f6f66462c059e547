namespace Quorlane.Records.dg.skill.random;

public enum Index { NONE, MAX = 12 }

/// <summary>Skills of which one happens, each at its own rate.</summary>
[Row(0x42864FC3)]
public sealed partial class DataInfo
{
    public readonly uint[] Skill = new uint[10];
    public readonly sbyte[] Rate = new sbyte[10];
}
