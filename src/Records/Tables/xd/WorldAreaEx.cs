namespace Quorlane.Records.xd.WorldAreaEx;

public enum Index { NONE, MAX = 8 }

/// <summary>More plain words for an area.</summary>
[PackedRow(0x7728F82B)]
public sealed partial class DataInfo
{
    /// <summary>The banner of an event that players know from another year.</summary>
    public uint revivalBannerText;
    public uint eventPointIconText;
    [Text] public uint eventCaptionText;
}
