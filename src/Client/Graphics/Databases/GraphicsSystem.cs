namespace Quorlane.Client.Graphics;

/// <summary>Reads the graphics data of figures, items, effects and floors from the game core.</summary>
public sealed partial class GraphicsSystem : Singleton<GraphicsSystem>
{
    const int MaxDescriptionSize = 1024;

    /// <summary>The layers of objects in the world. Each camera draws only some of them.</summary>
    public enum LayerId
    {
        DEFAULT, BLEND_MESH = 9, BACK_LOG = 10, GHOST_BLEND_MESH = 14, RENDER_TARGET_MESH = 15, RENDER_TARGET_MESH2 = 16, RENDER_TARGET_ADD_EFFECT = 17,
    }

    readonly DataExchangeByteMemoryStream temporaryByteStream = new();

    /// <summary>Returns a stream that all callers share. Use it only within one method, because the next caller overwrites its data.</summary>
    public DataExchangeByteMemoryStream GetTemporaryDataExchangeByteMemoryStream() => temporaryByteStream;
    public static byte[] DataExchangeShareBuffer { get; } = new byte[0x20000];

    /// <summary>Loads the materials with which the game core draws 2D shapes, textures and debug texts over the 3D world.</summary>
    public void LoadShader2d()
    {
        fill2d = MainCamera.Instance.GetCommonMaterial("Fill2d");
        texture2d = MainCamera.Instance.GetCommonMaterial("Tex2d");
        debugFont = MainCamera.Instance.GetCommonMaterial("DebugFont32_2");
    }

    Material? fill2d, texture2d, debugFont;

    // Return the materials for drawing over the 3D world; null for the standard material.
    public Material? GetFill2dShader() => fill2d;
    public Material? GetTexture2dShader() => texture2d;
    public Material? GetDebugFontShader() => debugFont;

    public static new void Startup() => CreateInstance();

    /// <summary>Reads the graphics data for a symbol from the game core, and returns the data as a stream.</summary>
    static DataExchangeByteMemoryStream Ask(Action<byte[], int, uint> readDescription, uint symbol)
    {
        var description = new byte[MaxDescriptionSize];
        readDescription(description, description.Length, symbol);
        return Open(description);
    }

    static DataExchangeByteMemoryStream Open(byte[] data)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(data);
        return stream;
    }
}
