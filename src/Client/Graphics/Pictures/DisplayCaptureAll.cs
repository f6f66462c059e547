namespace Quorlane.Client.Graphics;

/// <summary>Takes pictures of the whole screen.</summary>
public sealed class DisplayCaptureAll : Component
{
    Texture? picture;
    bool isAwaited;

    /// <summary>None until the picture that was asked for last has been taken.</summary>
    public Texture? CaptureTexture => isAwaited ? null : picture;

    /// <param name="guiDepth">How many of the highest orders stay out; 0 for a picture of everything.</param>
    public void Request(int guiDepth)
    {
        isAwaited = true;
        Painter.Capture(int.MaxValue - guiDepth).Done(taken =>
        {
            // The one before may have been shown until now.
            picture?.Dispose();
            picture = taken;
            isAwaited = false;
        });
    }

    /// <summary>Forgets a picture that no longer fits the screen.</summary>
    public void RefleshCaptureTexture(bool bForce)
    {
        if (!bForce && picture?.Size == Screen.Pixels) return;
        picture?.Dispose();
        picture = null;
    }
}
