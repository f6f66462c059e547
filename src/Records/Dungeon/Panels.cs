namespace Quorlane.Records;

/// <summary>The long-press gauge.</summary>
[Record(0x066D90C9)]
public sealed partial class KorvoRemotePanelParameter
{
    /// <summary>Hundredths of the gauge; below 1 clears it.</summary>
    public int timer;
    public int mode;
    public short screen_x, screen_y;
}

/// <summary>The balloon over the item or creature in front of the party.</summary>
[Record(0x2338A35D)]
public sealed partial class KorvoHintBalloonViewParameter
{
    public int timer, price;
    public uint creatureIndex, flag, itemIndex;
    [Inline] public readonly short[] odEdge = new short[5];
    public short nowPoint0, nowPoint1, maxPoint0, maxPoint1, level;
    public readonly char[] statusString = new char[20];
    public short count;
    /// <summary>The balloon's text; empty hides it.</summary>
    public readonly char[] viewString = new char[20];
    public byte dirtyOnlySubButtonModeFlag, mode, subButtonMode;
}
