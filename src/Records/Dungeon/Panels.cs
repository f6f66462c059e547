namespace Quorlane.Records;

/// <summary>Tells which menu or panel record follows in the stream.</summary>
[Record(0x0A8D14BF)]
public sealed partial class KorvoCommandMsg
{
    /// <summary>One of <see cref="KorvoConst.CommandMsg"/>.</summary>
    public byte msg;
}

[Record(0x3B2165A4)]
public sealed partial class KorvoMainPanelSwitch
{
    public byte footMenuEnableFlag, skillShotEnableFlag;
}

/// <summary>Above 0 the party stays where it is.</summary>
[Record(0x0FD04809)]
public sealed partial class KorvoNomovePanelParameter
{
    public int mode, param;
}

/// <summary>Switches turning around (mode 1) or changing the row (mode 2).</summary>
[Record(0x22DB785C)]
public sealed partial class KorvoDirectionPanelParameter
{
    public int mode, param;
}

/// <summary>Above 0 taps do nothing.</summary>
[Record(0x693F523C)]
public sealed partial class KorvoCancelledPanelParameter
{
    public int mode, param;
}

/// <summary>The long-press gauge.</summary>
[Record(0x066D90C9)]
public sealed partial class KorvoRemotePanelParameter
{
    /// <summary>Hundredths of the gauge; below 1 clears it.</summary>
    public int timer;
    /// <summary>One of <see cref="KorvoConst.RemotePanelMode"/>.</summary>
    public int mode;
    public short screen_x, screen_y;
}

[Record(0x28445817)]
public sealed partial class KorvoZoomPanelParameter
{
    public int value, param, px0, py0, px1, py1;
}

/// <summary>The party stops walking by itself.</summary>
[Record(0x38F1CCFB)]
public sealed partial class KorvoAutoPilotStopParameter
{
    public byte mode, sePlayFlag;
}

/// <summary>The balloon over the item or character in front of the party.</summary>
[Record(0x2338A35D)]
public sealed partial class KorvoHintBalloonViewParameter
{
    public int timer, price;
    public uint creatureIndex, flag, itemIndex;
    /// <summary>Marks on the second gauge.</summary>
    [Inline] public readonly short[] odEdge = new short[5];
    public short nowPoint0, nowPoint1, maxPoint0, maxPoint1, level;
    public readonly char[] statusString = new char[20];
    public short count;
    /// <summary>The balloon's text; without one there is no balloon.</summary>
    public readonly char[] viewString = new char[20];
    public byte dirtyOnlySubButtonModeFlag;
    /// <summary>Both are among <see cref="KorvoConst.HintBalloonMode"/>.</summary>
    public byte mode, subButtonMode;
}

/// <summary>A member has won skill points.</summary>
[Record(0x7B5E1ECC)]
public sealed partial class KorvoIncreaseSPViewParameter
{
    public uint xid;
    public short beforePoint, afterPoint;
}

/// <summary>The grid is to be drawn again.</summary>
[Record(0x2EF331A9)]
public sealed partial class KorvoDungeonKickParameter
{
    public byte mode;
}

/// <summary>A picture of the screen is to be kept for the results.</summary>
[Record(0x377BF0FE)]
public sealed partial class KorvoResultScreenShotParameter
{
    public int mode;
}

[Record(0x245E9832)]
public sealed partial class KorvoDungeonSignal
{
    /// <summary>One of <see cref="KorvoConst.DungeonSignalMsg"/>.</summary>
    public byte msg;
}
