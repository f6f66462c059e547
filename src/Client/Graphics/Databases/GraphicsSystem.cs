namespace Quorlane.Client.Graphics;

/// <summary>What the game core knows about how things look, and the sizes of the picture.</summary>
public sealed partial class GraphicsSystem : Singleton<GraphicsSystem>
{
    const int RecordSize = 1024;

    /// <summary>The layers by which cameras choose what they see.</summary>
    public enum LayerId
    {
        DEFAULT, BLEND_MESH = 9, BACK_LOG = 10, GHOST_BLEND_MESH = 14, RENDER_TARGET_MESH = 15, RENDER_TARGET_MESH2 = 16, RENDER_TARGET_ADD_EFFECT = 17,
    }

    readonly DataExchangeByteMemoryStream temporaryByteStream = new();

    /// <summary>Serves whatever is read or told within one call.</summary>
    public DataExchangeByteMemoryStream GetTemporaryDataExchangeByteMemoryStream() => temporaryByteStream;
    public static byte[] DataExchangeShareBuffer { get; } = new byte[0x20000];

    /// <summary>Finds the materials for what the game core draws over the world.</summary>
    public void LoadShader2d()
    {
        fill2d = MainCamera.Instance.GetCommonMaterial("Fill2d");
        texture2d = MainCamera.Instance.GetCommonMaterial("Tex2d");
        debugFont = MainCamera.Instance.GetCommonMaterial("DebugFont32_2");
    }

    Material? fill2d, texture2d, debugFont;

    // None is the standard look.
    public Material? GetFill2dShader() => fill2d;
    public Material? GetTexture2dShader() => texture2d;
    public Material? GetDebugFontShader() => debugFont;

    public static new void Startup() => CreateInstance();

    /// <summary>What the game core tells about a look.</summary>
    static DataExchangeByteMemoryStream Ask(Action<byte[], int, uint> entry, uint symbol)
    {
        var record = new byte[RecordSize];
        entry(record, record.Length, symbol);
        return Open(record);
    }

    static DataExchangeByteMemoryStream Open(byte[] record)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(record);
        return stream;
    }
}
