namespace Quorlane.Records.dg.terrain;

public enum Index { NONE, INDOOR, CITY, FOREST, WILD, HIGH, UNDERGROUND, ANOTHER, MAX }

/// <summary>A kind of terrain.</summary>
[Row(0xC87653B1)]
public sealed partial class DataInfo
{
    public readonly uint[] HashSoundSymbol = new uint[2];
    /// <summary>The name of the icon.</summary>
    public readonly sbyte[] Thumbnail = new sbyte[12];
}
