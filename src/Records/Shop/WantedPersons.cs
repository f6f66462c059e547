namespace Quorlane.Records;

/// <summary>How often the player has accepted the offer for a wanted character. The next price depends on this.</summary>
[Record(0x39C2391F)]
public sealed partial class KorvoWantedPersonStateParameter
{
    public int count;
    public uint creatureIndex, index;
    public byte newIconFlag;
}

[Record(0x2A79F66E)]
public sealed partial class KorvoWantedPersonDateParameter
{
    public int datetime;
}
