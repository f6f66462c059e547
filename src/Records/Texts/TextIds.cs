namespace Quorlane.Records;

/// <summary>A text, given by its ID.</summary>
[Record(0x5788CE9E)]
public sealed partial class KorvoXStringID
{
    public uint idValue;
    /// <summary>The number of the table in which <see cref="idValue"/> is looked up: one of <see cref="KorvoConst.MessageChannel"/>.</summary>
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
    /// The number of the table in which <see cref="idValue"/> is looked up: one of <see cref="KorvoConst.AsciiChannel"/>, or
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
