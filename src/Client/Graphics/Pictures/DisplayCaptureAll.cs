namespace Quorlane.Client.Graphics;

/// <summary>Pictures of the whole screen, interface included.</summary>
public sealed class DisplayCaptureAll : Component
{
    public Texture? CaptureTexture { get; private set; }

    /// <param name="guiDepth">How many of the highest orders stay out; 0 for a picture of everything.</param>
    public void Request(int guiDepth) => Painter.Capture(int.MaxValue - guiDepth).Done(picture =>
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
