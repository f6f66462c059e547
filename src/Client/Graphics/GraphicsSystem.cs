using Quorlane.Client.Native;
using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>What the game core knows about how things look, and the sizes of the picture.</summary>
public sealed partial class GraphicsSystem : Singleton<GraphicsSystem>
{
    const int RecordSize = 1024;

    [Pending] public void InitializeForGameMain() { }

    /// <summary>Finds the materials for what the game core draws over the world.</summary>
    [Pending] public void LoadShader2d() { }
    [Pending] public void AllGetCharacterMotionDataFromNativeDatabase() { }

    public static new void Startup() => CreateInstance();


    public CameraDatabaseParameter GetCameraParameterFromNativeDatabase(string symbol) => GetCameraParameterFromNativeDatabase(Crc32.Of(symbol));

    public CameraDatabaseParameter GetCameraParameterFromNativeDatabase(uint symbol)
    {
        var record = new byte[RecordSize];
        Bind.CameraGraphicsDatabase_GetParameter(record, record.Length, symbol);
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(record);
        return CameraDatabaseParameter.Read(stream);
    }
}
