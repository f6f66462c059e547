namespace Quorlane.Records;

/// <summary>The data that the game core gets once, when the program starts.</summary>
[Record(0x741CFFD8)]
public sealed partial class KorvoNativeBootParameter
{
    public int code, SvnRev, BuildRev, v8BufferLimitCount, jsonBufferLimitCount;
}

[Record(0x677DB61D)]
public sealed partial class KorvoReDownloadAssetParameter
{
    public int mode;
}

[Record(0x7B7C363A)]
public sealed partial class KorvoReDownloadAssetResult
{
    public uint status;
}

[Record(0x273D05A7)]
public sealed partial class KorvoInitializeDataName
{
    public const int NL = 20;

    public uint agingDungeon;
    public readonly char[] name = new char[NL];
}

[Record(0x71C461C3)]
public sealed partial class KorvoClockParameter
{
    public long value;
}

[Record(0x2CCFC4BA)]
public sealed partial class KorvoMipsMXGlobalUserIndex
{
    public const int HCC = 4;

    public int iidCounter, cidCounter;
    public readonly uint[] hc = new uint[HCC];
    public uint userMark;
}
