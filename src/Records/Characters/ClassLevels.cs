namespace Quorlane.Records;

/// <summary>The nodes that are learnt in the skill tree of each class. Each node is one bit.</summary>
[Record(0x7D3A6508)]
public sealed partial class KorvoClassLevelParameter
{
    public const int MC = 32;

    public readonly uint[] bitmap = new uint[MC];
}

/// <summary>The price of a node in the skill tree of a class.</summary>
[Record(0x443C1C65)]
public sealed partial class KorvoClassLevelResult
{
    public const int CNT = 4;

    public int result, vellin;
    public readonly uint[] itemIndex = new uint[CNT];
    public uint index;
    public readonly short[] itemCount = new short[CNT];
}

/// <summary>The number of nodes that could be learnt now, for each class.</summary>
[Record(0x580370D4)]
public sealed partial class KorvoClassLevelEnableAttentionNumber
{
    public const int MX = 32;

    public readonly short[] count = new short[MX];
}
