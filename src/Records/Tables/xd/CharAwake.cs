namespace Quorlane.Records.xd.CharAwake;

public enum Index { NONE, MAX = 65 }

/// <summary>What it costs to awaken a character.</summary>
[PackedRow(0x7CF8E679)]
public sealed partial class DataInfo
{
    public const int CNT = 4;

    public readonly uint[] materialID = new uint[CNT];
    public uint materialCount01, materialCount23;
    public uint vellin;
}
