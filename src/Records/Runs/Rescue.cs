namespace Quorlane.Records;

/// <summary>The request that a fallen party leaves behind.</summary>
[Record(0x457C352B)]
public sealed partial class KorvoRescueRequestParameter
{
    public uint KPIId, leaderCreatureIndex, dungeonIndex;
    public short bossFloorFlag, startFloorIndex, deadFloorIndex;
    public byte restCount, enableFlag;
}

/// <summary>A party sets out to rescue another player's.</summary>
[Record(0x61C7894B)]
public sealed partial class KorvoRescueExecuteParameter
{
    /// <summary>The number of the request.</summary>
    public int signature;
    public uint KPIId, leaderCreatureIndex;
    public short deadFloorIndex, startFloorIndex;
    public readonly char[] playerName = new char[20];
    public short bossFloorFlag;
    /// <summary>One of <see cref="KorvoConst.ForeignerMode"/>.</summary>
    public byte foreignerMode;
}

[Record(0x7661334A)]
public sealed partial class KorvoRescueResultParameter
{
    /// <summary>The number of the request; below 0 the run was no rescue.</summary>
    public int signature;
    public int point, mult;
}
