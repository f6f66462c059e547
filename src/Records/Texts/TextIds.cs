namespace Quorlane.Records;

/// <summary>A text, given by its ID.</summary>
[Record(0x5788CE9E)]
public sealed partial class KorvoXStringID
{
    public uint idValue;
    /// <summary>The table that contains the text. One of <see cref="KorvoConst.MessageChannel"/>.</summary>
    public byte channel;

    public KorvoXStringID() { }

    public KorvoXStringID(uint idValue, byte channel)
    {
        this.idValue = idValue;
        this.channel = channel;
    }
}

/// <summary>A name that players do not see, such as the name of an image.</summary>
[Record(0x5E62E15D)]
public sealed partial class KorvoXAsciiID
{
    public uint idValue;
    /// <summary>
    /// The number of the table that contains the name: one of <see cref="KorvoConst.AsciiChannel"/>, or
    /// <see cref="KorvoConst.MessageChannel.DatabaseXTitleName"/>.
    /// </summary>
    public byte channel;

    public KorvoXAsciiID() { }

    public KorvoXAsciiID(uint idValue, byte channel)
    {
        this.idValue = idValue;
        this.channel = channel;
    }
}
