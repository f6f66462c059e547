using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Pictures of the whole screen, interface included.</summary>
[Pending]
public sealed class DisplayCaptureAll : Component
{
    public Texture? CaptureTexture { get; private set; }

    public void Request(int guiDepth) => Painter.Capture().Done(picture =>
    {
        CaptureTexture?.Dispose();
        CaptureTexture = picture;
    });

    /// <summary>Forgets a picture that no longer fits the screen.</summary>
    public void RefleshCaptureTexture(bool bForce)
    {
        if (!bForce && CaptureTexture?.Size == Screen.Pixels) return;
        CaptureTexture?.Dispose();
        CaptureTexture = null;
    }
}
