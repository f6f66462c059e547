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

    /// <summary>Two counts share a word.</summary>
    public int GetMaterialCount(int at) => (int)(at < 2 ? materialCount01 : materialCount23).Bits(at % 2 * 16, at % 2 * 16 + 15);
    public void SetMaterialCount(int at, uint count)
    {
        ref uint word = ref at < 2 ? ref materialCount01 : ref materialCount23;
        word = word.WithBits(at % 2 * 16, at % 2 * 16 + 15, count);
    }
}
