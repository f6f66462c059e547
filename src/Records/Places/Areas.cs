namespace Quorlane.Records;

[Record(0x54EB3BDB)]
public sealed partial class KorvoWorldAreaSummaryResult
{
    public uint areaIndex, worldIndex;
}

[Record(0x44DEE767)]
public sealed partial class KorvoWorldAreaBookState
{
    public int userParameter;
}

/// <summary>A question that the game core asks the client about an area.</summary>
[Record(0x0B96B9BF)]
public sealed partial class KorvoWorldAreaInfoProcParameter
{
    public const int Mode_IsStarted = 4475;

    public int mode;
    public uint index;
}

[Record(0x5B119ADC)]
public sealed partial class KorvoWorldAreaInfoProcResult
{
    public byte result, isStarted;
}
