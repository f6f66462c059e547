namespace Quorlane.Records.dg.terrain;

/// <summary>The kinds of ground.</summary>
public enum Index { NONE, INDOOR, CITY, FOREST, WILD, HIGH, UNDERGROUND, ANOTHER, MAX }

[Row(0xC87653B1)]
public sealed partial class DataInfo
{
    public uint Index, Dirty, MessageId;
    public readonly uint[] HashSoundSymbol = new uint[2];
    /// <summary>Names its icon, one letter each.</summary>
    public readonly sbyte[] Thumbnail = new sbyte[12];
}
