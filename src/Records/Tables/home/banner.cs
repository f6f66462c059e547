namespace Quorlane.Records.home.banner;

public enum Index { NONE, MAX = 10 }

[Row(0xE46E1058)]
public sealed partial class DataInfo
{
    // HomeBanner is the image of the banner, and TargetText is the page that it opens.
    public uint HomeBanner, TargetText;
    public uint StartDate;
    [LastDay] public uint EndDate;
    public ushort Priority;
}
