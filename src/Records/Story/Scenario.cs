namespace Quorlane.Records;

/// <summary>All variables of the story.</summary>
[Record(0x5BA82986)]
public sealed partial class KorvoScenarioParameter
{
    public const int FC = 128, VC = 128;

    public readonly uint[] flags = new uint[FC];
    public readonly byte[] values = new byte[VC];
}

[Record(0x04699DBB)]
public sealed partial class KorvoScenarioWriteParameter
{
    public int index, value;
}

/// <summary>Tells whether the story scene of the tower should play, and whether it has been played.</summary>
[Record(0x1E8EE1F5)]
public sealed partial class KorvoBabelDramaResult
{
    public byte enable, finished;
}
