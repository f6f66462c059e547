namespace Quorlane.Records;

/// <summary>The call for rescue of a party that was defeated.</summary>
[Record(0x457C352B)]
public sealed partial class KorvoRescueRequestParameter
{
    public uint KPIId, leaderCreatureIndex, dungeonIndex;
    public short bossFloorFlag, startFloorIndex, deadFloorIndex;
    public byte restCount, enableFlag;
}

/// <summary>The request to rescue the party of another player.</summary>
[Record(0x61C7894B)]
public sealed partial class KorvoRescueExecuteParameter
{
    /// <summary>The ID of the call for rescue.</summary>
    public int signature;
    public uint KPIId, leaderCreatureIndex;
    public short deadFloorIndex, startFloorIndex;
    public readonly char[] playerName = new char[20];
    public short bossFloorFlag;
    /// <summary>The relation to the other player. One of <see cref="KorvoConst.ForeignerMode"/>.</summary>
    public byte foreignerMode;
}

[Record(0x7661334A)]
public sealed partial class KorvoRescueResultParameter
{
    /// <summary>The ID of the call for rescue that the party has answered; below 0 if it has rescued no other party.</summary>
    public int signature;
    public int point, mult;
}
