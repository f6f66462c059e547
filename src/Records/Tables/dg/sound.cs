namespace Quorlane.Records.dg.sound;

public enum Index { NONE, MAX = 18052 }

[Row(0xF88EC384)]
public sealed partial class DataInfo
{
    /// <summary>Its name among the plain words for sounds.</summary>
    public uint SymbolId;
}
