/*
 * Links each ability category to its two icons, one key each into the main and sub icon tables.
 */
namespace Quorlane.Records.dg.xclass.ability.category;

public enum Index { NONE, MAX = 66 }

[Row(0x23757D08)]
public sealed partial class DataInfo
{
    [Refers(typeof(dg.skill.icon.main.Index))] public uint ThumbnailMain;
    [Refers(typeof(dg.skill.icon.sub.Index))] public uint ThumbnailSub;
}
