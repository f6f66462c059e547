namespace Quorlane.Records.dg.skill.random;

public enum Index { NONE, MAX = 12 }

/// <summary>A group of skills. One of them is used at random. Each has a chance of its own.</summary>
[Row(0x42864FC3)]
public sealed partial class DataInfo
{
    public readonly uint[] Skill = new uint[10];
    public readonly sbyte[] Rate = new sbyte[10];
}
