namespace Quorlane.Records.xd.WorldAreaEx;

public enum Index { NONE, MAX = 8 }

/// <summary>Additional names for an area, such as those of its images.</summary>
[PackedRow(0x7728F82B)]
public sealed partial class DataInfo
{
    /// <summary>The name of the banner that is shown when an event from an earlier year takes place again.</summary>
    public uint revivalBannerText;
    public uint eventPointIconText;
    [Text] public uint eventCaptionText;
}
