namespace Quorlane.Records;

[Record(0x5A34E536)]
public sealed partial class KorvoExplanationString
{
    public const int LEN = 240;

    public uint index;
    public readonly char[] str = new char[LEN];
}

[Record(0x7131013E)]
public sealed partial class KorvoSoundName
{
    public const int LEN = 32;

    public uint index;
    public readonly sbyte[] str = new sbyte[LEN];
}

/// <summary>A request to check whether the player can use a text as a name.</summary>
[Record(0x7448E438)]
public sealed partial class KorvoTestStringParameter
{
    public const int SZ = 300;

    public readonly char[] v = new char[SZ];
}
