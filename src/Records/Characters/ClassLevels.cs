namespace Quorlane.Records;

/// <summary>For each class, a bit for each learnt node of its tree.</summary>
[Record(0x7D3A6508)]
public sealed partial class KorvoClassLevelParameter
{
    public const int MC = 32;

    public readonly uint[] bitmap = new uint[MC];
}

/// <summary>What a node costs.</summary>
[Record(0x443C1C65)]
public sealed partial class KorvoClassLevelResult
{
    public const int CNT = 4;

    public int result, vellin;
    public readonly uint[] itemIndex = new uint[CNT];
    public uint index;
    public readonly short[] itemCount = new short[CNT];
}

/// <summary>For each class, how many nodes could be learnt now.</summary>
[Record(0x580370D4)]
public sealed partial class KorvoClassLevelEnableAttentionNumber
{
    public const int MX = 32;

    public readonly short[] count = new short[MX];
}
