namespace Quorlane.Records;

/// <summary>Asks the game core for the id that belongs to a name.</summary>
[Record(0x5D196BBA)]
public sealed partial class KorvoConvertIndexParameter
{
    public const int SZ = 40;

    public readonly char[] name = new char[SZ];
}

/// <summary>An entry of the table "tuning", which balances the game.</summary>
[Record(0x18D2ECD5)]
public sealed partial class KorvoProbabilityValue
{
    public const int CNT = 16;

    public readonly int[] intValue = new int[CNT];
    /// <summary>The number of values.</summary>
    public int count;
    public readonly float[] floatValue = new float[CNT];
    /// <summary>1 if the values are whole numbers, and 0 if they are decimal numbers.</summary>
    public byte mode;
}

/// <summary>The current or the next period of an event that takes place repeatedly.</summary>
[Record(0x727DBF61)]
public sealed partial class KorvoQelDateTimeFutureTableResult
{
    public int startDate, endDate;
    public byte hitFlag;
}

/// <summary>A page of the help.</summary>
[Record(0x7E095C12)]
public sealed partial class KorvoHelpParameter
{
    public const int LN = 40;

    public uint index, parent, messageId, progress;
    /// <summary>The name of this help page. The scene that shows the page has the same name. Pages that only list others have no scene.</summary>
    public readonly char[] script = new char[LN];
    public short number;
    public byte type;
}
