using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The graphics data of a floor. The file name is empty if the game core has no data for the floor.</summary>
    public sealed record MapDatabaseParameter
    {
        public string stFileName { get; init; } = "";
        /// <summary>The hash that identifies the effect with the particles in the air.</summary>
        public uint allEffectHashGfxSymbol { get; init; }
        public uint warterHashGfxSymbol { get; init; }
        public float fWaterHeight { get; init; }
        public Color WaterColor { get; init; }
        /// <summary>The hash that identifies the model around the camera, such as distant stars.</summary>
        public uint eyeAttachHash { get; init; }
        /// <summary>The hash that identifies the model of the land far below the floor.</summary>
        public uint bottomHashGfxSymbol { get; init; }
        public float fBottomHeight { get; init; }
        public Color ShadowColor { get; init; }
        /// <summary>The vertical scale of the walls and the ground.</summary>
        public float fHeightScale { get; init; }
        // Colour filters for the normal and the near camera. They add colour to the picture, or multiply its colours.
        public string stAddFilter { get; init; } = "";
        public string stAddFilterNear { get; init; } = "";
        public string stMulFilter { get; init; } = "";
        public string stMulFilterNear { get; init; } = "";
        /// <summary>The name of the curve by which glowing parts become brighter and darker.</summary>
        public string stBlinkAnimation { get; init; } = "";
        /// <summary>The direction of the light, as angles in degrees.</summary>
        public Vector3 LightDirection { get; init; }
        public Color LightColor { get; init; }
        /// <summary>The colour that is seen beyond the edges of the floor.</summary>
        public Color OuterColor { get; init; }
    }

    public MapDatabaseParameter GetMapDataFromNativeDatabase(uint symbol)
    {
        var from = Ask(Bind.MapGraphicsDatabase_GetParameter, symbol);
        return new()
        {
            // Read the values in the order in which the game core writes them.
            stFileName = from.ReadString(Encoding.ASCII),
            // The effect with the particles in the air, and then the water.
            allEffectHashGfxSymbol = from.ReadU32(),
            warterHashGfxSymbol = from.ReadU32(),
            fWaterHeight = from.ReadFixedF32(),
            WaterColor = ReadColorWithOpacity(from),
            // The model around the camera, such as distant stars, and then the land far below the floor.
            eyeAttachHash = from.ReadU32(),
            bottomHashGfxSymbol = from.ReadU32(),
            fBottomHeight = from.ReadFixedF32(),
            ShadowColor = ReadOpaqueColor(from),
            fHeightScale = from.ReadFixedF32(),
            // The colour filters, which add colour to the picture or multiply its colours. "Near" is for the near camera.
            stAddFilter = from.ReadString(Encoding.ASCII),
            stAddFilterNear = from.ReadString(Encoding.ASCII),
            stMulFilter = from.ReadString(Encoding.ASCII),
            stMulFilterNear = from.ReadString(Encoding.ASCII),
            stBlinkAnimation = from.ReadString(Encoding.ASCII),
            LightDirection = ReadVector(from),
            LightColor = ReadOpaqueColor(from),
            OuterColor = ReadColorWithOpacity(from),
        };
    }

    static Color ReadOpaqueColor(DataExchangeByteMemoryStream from) => new(from.ReadFixedF32(), from.ReadFixedF32(), from.ReadFixedF32(), 1);
    static Color ReadColorWithOpacity(DataExchangeByteMemoryStream from) =>
        new(from.ReadFixedF32(), from.ReadFixedF32(), from.ReadFixedF32(), from.ReadFixedF32());
}
