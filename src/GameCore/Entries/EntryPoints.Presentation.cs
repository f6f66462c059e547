using System.Text;
using Quorlane.GameCore.Presentation;

namespace Quorlane.GameCore;

// The commands by which the core shows what happens, and what the client tells about them.
public static partial class EntryPoints
{
    /// <summary>Only effects tell in this way, and only of their end.</summary>
    public static void NativeController_EventCallback(int controlId, int eventKind, int eventType) => Core.RunScreen.Director.End(controlId);

    public static void Fader_UpdateCallback(int pattern, float fNowSec, float fEndSec)
    {
        if (fNowSec >= fEndSec) Core.RunScreen.Director.Replies.Hear(Replies.Curtain, pattern);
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

    /// <summary>Hands out a picture that the core has painted. It paints none: all of them come from the content.</summary>
    public static void LunetGraphics_CopyTextureImage(int controlId, byte[] buffer) { }

    /// <summary>The names and numbers of the parts that a floor can be laid out from.</summary>
    public static void LunetGraphics_CallbackCreateNodeRenderMap(int controlId, byte[] buffer, int length)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(buffer);
        var parts = new (string, int)[stream.ReadS32()];
        for (int i = 0; i < parts.Length; i++) parts[i] = (stream.ReadString(Encoding.ASCII), stream.ReadS32());
        Core.RunScreen.Director.Scenery.SetParts(controlId, parts);
    }

    // A turn takes its time from the table of cues, whatever the movements of figures take.
    public static void LunetGraphics_CallbackCreateModelAnimation(int controlId, byte[] buffer, int length) { }
    public static void LunetGraphics_CallbackUpdateAnimation(int controlId, byte[] buffer, int length) { }
}
