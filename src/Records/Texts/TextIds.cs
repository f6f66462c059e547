namespace Quorlane.Records;

/// <summary>A text by identifier.</summary>
[Record(0x5788CE9E)]
public sealed partial class KorvoXStringID
{
    public uint idValue;
    /// <summary>One of <see cref="KorvoConst.MessageChannel"/>.</summary>
    public byte channel;

    public KorvoXStringID() { }

    public KorvoXStringID(uint idValue, byte channel)
    {
        this.idValue = idValue;
        this.channel = channel;
    }
}

/// <summary>A plain word, such as the name of a picture.</summary>
[Record(0x5E62E15D)]
public sealed partial class KorvoXAsciiID
{
    public uint idValue;
    /// <summary>One of <see cref="KorvoConst.AsciiChannel"/>, or that of title names.</summary>
    public byte channel;

    public KorvoXAsciiID() { }

    public KorvoXAsciiID(uint idValue, byte channel)
    {
        this.idValue = idValue;
        this.channel = channel;
    }
}
