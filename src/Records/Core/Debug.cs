namespace Quorlane.Records;

[Record(0x43AF206E)]
public sealed partial class KorvoSpicaDungeonTestParameter
{
    public int signature, MapDebug_shopmode, MapDebug_shopcountmode, MapDebug_monsterhousemode, MapDebug_portalmode, MapDebug_cavemode,
        MapDebug_rivermode;
    public float mapViewOffsX, mapViewOffsY, mapViewOffsZ;
}

[Record(0x20E6642F)]
public sealed partial class KorvoSpicaFromEngineDebugCommand
{
    public int signature;
    public uint debugCommand;
}

[Record(0x06C0FC90)]
public sealed partial class KorvoDungeonVirtualFileParameter
{
    public const int TC = 16, FL = 20;

    public readonly char[,] filename = new char[TC, FL];
}
