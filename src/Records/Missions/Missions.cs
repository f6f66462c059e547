/*
 * Holds the records for missions: their state, texts, counters, rewards and dates. They are plain
 * data without checks, and the texts are stored in char arrays whose length is fixed when the
 * record is created.
 */
namespace Quorlane.Records;

[Record(0x621CC09A)]
public sealed partial class KorvoMissionStateParameter
{
    public const int NS = 80;

    public int nowPoint, goalPoint;
    /// <summary>The date when the player completed the mission.</summary>
    public int hitDateTime;
    public int limitDateTime;
    public uint characterDungeon, dramaAsciiTextId, chURLAsciiTextId, divuMessageId, index, season, group, characterIndex, xid;
    public readonly char[] caption = new char[NS];
    public byte newIconFlag, closedFlag, dailyFlag, underConstructionFlag, groupCategory, tabTitle, hitFlag;
}

[Record(0x781C9B45)]
public sealed partial class KorvoMissionStateLite
{
    public short itemCount, hitCount, newItemCount, newHitCount;
}

[Record(0x63603B37)]
public sealed partial class KorvoMissionStateString
{
    /// <summary>
    /// A text that is longer than its array cannot be stored whole: caption takes 80 characters,
    /// expla 300 and divu 120. In a new record, every element is '\0'.
    /// </summary>
    public const int NS = 80, ES = 300, HS = 120;

    public uint index, xid;
    public readonly char[] caption = new char[NS];
    public readonly char[] expla = new char[ES];
    public readonly char[] divu = new char[HS];
}

[Record(0x59C1A6D1)]
public sealed partial class KorvoMissionAttentionNumberResult
{
    public int missionCount, bingoCount, bingoLineCount;
}

[Record(0x02A23318)]
public sealed partial class KorvoMissionRewardResult
{
    public uint xid;
}

[Record(0x73A25A09)]
public sealed partial class KorvoMissionDateParameter
{
    public int datetime;
}
