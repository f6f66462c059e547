using System.Text;
using Quorlane.GameCore.Presentation;

namespace Quorlane.GameCore;

// Functions for the commands that the core sends to the client, and for the events that the client sends back.
public static partial class EntryPoints
{
    /// <summary>Called when an effect is over. The client uses this callback for nothing else.</summary>
    public static void NativeController_EventCallback(int controlId, int eventKind, int eventType) => Core.RunScreen.Director.End(controlId);

    public static void Fader_UpdateCallback(int pattern, float fNowSec, float fEndSec)
    {
        if (fNowSec >= fEndSec) Core.RunScreen.Director.Replies.Hear(Replies.FadeFinished, pattern);
    }

    public static int GL_SendBuffer(byte[] records, int recordsSize, byte[] vertices, int verticesSize, byte[] indexes, int indexesSize)
    {
        Core.Drawing.CopyTo(records, vertices);
        return 0;
    }

    public static int GL_RecvSetCommandNum() => Core.Drawing.Words;

    public static void DataCommand_BeginToManagedCommandBuffer(uint[] buffer, int length) => Core.Commands.Lend(buffer);
    public static int DataCommand_EndToManagedCommandBuffer() => Core.Commands.Deliver();
    public static void DataCommand_ManagedToNativeData(byte[] buffer, int bufferLength)
    {
        Core.Events = buffer[..bufferLength];
        foreach (var told in ClientEvent.Read(Core.Events)) Core.RunScreen.Director.Replies.Hear(told);
    }

    /// <summary>Does nothing. It would return a picture that the core has painted, but all pictures come from the content.</summary>
    public static void LunetGraphics_CopyTextureImage(int controlId, byte[] buffer) { }

    /// <summary>Called when the client has loaded the terrain of a floor. Reads the names and ids of its parts.</summary>
    public static void LunetGraphics_CallbackCreateNodeRenderMap(int controlId, byte[] buffer, int length)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(buffer);
        var parts = new (string, int)[stream.ReadS32()];
        for (int i = 0; i < parts.Length; i++) parts[i] = (stream.ReadString(Encoding.ASCII), stream.ReadS32());
        Core.RunScreen.Director.Scenery.SetParts(controlId, parts);
    }

    // These functions do nothing: the core takes the length of a turn from the table "cues", not from motions.
    public static void LunetGraphics_CallbackCreateModelAnimation(int controlId, byte[] buffer, int length) { }
    public static void LunetGraphics_CallbackUpdateAnimation(int controlId, byte[] buffer, int length) { }
}
