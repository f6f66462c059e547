namespace Quorlane.Records.dg.xclass.ability.category;

public enum Index { NONE, MAX = 66 }

[Row(0x23757D08)]
public sealed partial class DataInfo
{
    public uint ThumbnailMain, ThumbnailSub;
}
