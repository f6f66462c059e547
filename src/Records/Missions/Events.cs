/*
 * Holds the records for event points, daily events, notices and login bonuses as plain fields that
 * check nothing. The arrays are created with their record and are readonly, so code can fill their
 * elements but the lengths never change. NoticeEvent names numbers for the type and category of a
 * KorvoNoticeEventResult.
 */
namespace Quorlane.Records;

[Record(0x0AF85785)]
public sealed partial class KorvoEventPointResult
{
    public const int L = 3;

    public readonly int[] value = new int[L];
    public readonly uint[] areaId = new uint[L];
}

[Record(0x2058BD7C)]
public sealed partial class KorvoUsedEventPointParameter
{
    public const int LC = 128;

    public readonly int[] usedPoint = new int[LC];
    public readonly uint[] areaIndex = new uint[LC];
}

[Record(0x2D7DCD99)]
public sealed partial class KorvoOpenDailyEventResult
{
    public int startDate;
    [LastDay] public int endDate;
    public uint index, bannerAsciiText;
}

[Record(0x4AE0D3A6)]
public sealed partial class KorvoNoticeEventResult
{
    public int index;
    public uint date, messageId, explaId, homeBannerId, targetId;
    /// <summary>One of <see cref="NoticeEvent.TypeIndex"/>.</summary>
    public short type;
    public short priority, dialogIndex, count, limitcount;
    /// <summary>One of <see cref="NoticeEvent.CategoryIndex"/>.</summary>
    public short category;
}

/// <summary>
/// The numbers are neither consecutive nor in order, so compare them by name and do not use them as
/// array indexes.
/// </summary>
public static class NoticeEvent
{
    public static class CategoryIndex { public const int Gacha = 341, Dungeon = 661, Scenario = 981, NewFeature = 131, Test = 551; }
    public static class TypeIndex { public const int Picture = 774, List = 640; }
}

[Record(0x0E794905)]
public sealed partial class KorvoLoginBonusResult
{
    public int view, count;
    public uint itemIndex;
}
