/*
 * Holds plain records about the areas of the world. KorvoWorldAreaInfoProcParameter travels as the
 * parameter of a MenuRequest whose kind is WorldAreaInfoProc.
 */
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

/// <summary>Asks the client whether an area is open now.</summary>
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
