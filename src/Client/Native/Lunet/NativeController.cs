using Quorlane.Client.Native;
using Quorlane.Client.Shell;

namespace Quorlane.Client.lunet;

/// <summary>Lends the game core the room for its commands, and carries them out.</summary>
public sealed class NativeController : Singleton<NativeController>
{
    readonly uint[] aUpdateBuffer_ = new uint[0x40000];

    public void BeginCommandBuffer() => Bind.DataCommand_BeginToManagedCommandBuffer(aUpdateBuffer_, aUpdateBuffer_.Length * sizeof(uint));
    public void EndCommandBuffer() => Bind.DataCommand_EndToManagedCommandBuffer();

    [Pending] public void UpdateFromNaitve() { }

    /// <summary>Lends it the room for what it draws over the world.</summary>
    [Pending] public void FeedbackToNaitve() { }
    [Pending] public void UpdateGLFromNaitve() { }
}
