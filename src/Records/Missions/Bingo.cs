namespace Quorlane.Records;

/// <summary>A bingo card. Its squares and lines are missions.</summary>
[Record(0x429EC576)]
public sealed partial class KorvoMissionBingoState
{
    public const int BOARD = 9, LINE = 8;

    public int hitLineCount;
    public readonly uint[] boardXid = new uint[BOARD];
    public readonly uint[] lineXid = new uint[LINE];
    public uint groupIndex;
    public short pageIndex;
    public readonly byte[] hitLineState = new byte[LINE];
    public readonly byte[] hitBoardFlag = new byte[BOARD];
}

/// <summary>Tells the game core which completed lines the player has seen.</summary>
[Record(0x0A48DD8A)]
public sealed partial class KorvoMarkMissionBingoState
{
    public const int LINE = 8;

    public readonly byte[] hitLineState = new byte[LINE];
}
