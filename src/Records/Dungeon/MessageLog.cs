namespace Quorlane.Records;

/// <summary>Tells the client that there are new messages in the log.</summary>
[Record(0x0908EDA6)]
public sealed partial class KorvoRequestDungeonLogMessageParameter
{
    public int reserve;
}

/// <summary>The latest messages in the log of a run. The newest one comes first.</summary>
[Record(0x0C0816EA)]
public sealed partial class KorvoDungeonLogMessageData
{
    public const int LINES = 40, LENGTH = 300;

    public readonly char[,] str = new char[LINES, LENGTH];
}
