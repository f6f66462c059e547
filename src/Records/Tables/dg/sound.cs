namespace Quorlane.Records.dg.sound;

public enum Index { NONE, MAX = 18052 }

[Row(0xF88EC384)]
public sealed partial class DataInfo
{
    /// <summary>The hash of the sound's name.</summary>
    public uint SymbolId;
}
