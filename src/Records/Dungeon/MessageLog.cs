namespace Quorlane.Records;

/// <summary>New lines are there to be fetched.</summary>
[Record(0x0908EDA6)]
public sealed partial class KorvoRequestDungeonLogMessageParameter
{
    public int reserve;
}

/// <summary>The latest messages, the newest first.</summary>
[Record(0x0C0816EA)]
public sealed partial class KorvoDungeonLogMessageData
{
    public const int LINES = 40, LENGTH = 300;

    public readonly char[,] str = new char[LINES, LENGTH];
}
