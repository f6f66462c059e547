namespace Quorlane.Records;

/// <summary>Tells which record follows in the stream: a menu or a panel.</summary>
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

/// <summary>Tells whether the player holds the button with which the party waits in its place. If so, param is above 0.</summary>
[Record(0x0FD04809)]
public sealed partial class KorvoNomovePanelParameter
{
    public int mode, param;
}

/// <summary>
/// Shows or hides a sign that tells what the direction ring does now. Mode 1: it only turns the leader. Mode 2: the leader changes places with a member.
/// Param is 0 to hide the sign.
/// </summary>
[Record(0x22DB785C)]
public sealed partial class KorvoDirectionPanelParameter
{
    public int mode, param;
}

/// <summary>Shows or hides the mark "cannot go there". Param is 0 to hide it.</summary>
[Record(0x693F523C)]
public sealed partial class KorvoCancelledPanelParameter
{
    public int mode, param;
}

/// <summary>The gauge that is shown while the player holds a finger on the screen.</summary>
[Record(0x066D90C9)]
public sealed partial class KorvoRemotePanelParameter
{
    /// <summary>The progress of the long press in percent. Below 1, the gauge is hidden.</summary>
    public int timer;
    /// <summary>What happens when the player has held his finger long enough to fill the gauge. One of <see cref="KorvoConst.RemotePanelMode"/>.</summary>
    public int mode;
    public short screen_x, screen_y;
}

[Record(0x28445817)]
public sealed partial class KorvoZoomPanelParameter
{
    public int value, param, px0, py0, px1, py1;
}

/// <summary>Tells the client that automatic walking ends.</summary>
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
    /// <summary>The positions of the marks on the life gauge of a boss.</summary>
    [Inline] public readonly short[] odEdge = new short[5];
    public short nowPoint0, nowPoint1, maxPoint0, maxPoint1, level;
    public readonly char[] statusString = new char[20];
    public short count;
    /// <summary>The text of the balloon. If it is empty, no balloon is shown.</summary>
    public readonly char[] viewString = new char[20];
    public byte dirtyOnlySubButtonModeFlag;
    // Both mode and subButtonMode are values of KorvoConst.HintBalloonMode.
    public byte mode, subButtonMode;
}

/// <summary>Tells the client that a member has gained skill points.</summary>
[Record(0x7B5E1ECC)]
public sealed partial class KorvoIncreaseSPViewParameter
{
    public uint xid;
    public short beforePoint, afterPoint;
}

/// <summary>Tells the client to update the grid on the floor.</summary>
[Record(0x2EF331A9)]
public sealed partial class KorvoDungeonKickParameter
{
    public byte mode;
}

/// <summary>Tells the client to take a screenshot, which the results will show.</summary>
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
