namespace Quorlane.Client.Graphics;

/// <summary>Takes pictures of the whole screen.</summary>
public sealed class DisplayCaptureAll : Component
{
    Texture? picture;
    bool isRequested;

    /// <summary>The last picture of the screen; null while a new one has been requested but not taken.</summary>
    public Texture? CaptureTexture => isRequested ? null : picture;

    /// <param name="guiDepth">How many of the highest drawing orders are left out; 0 for a picture of everything.</param>
    public void Request(int guiDepth)
    {
        isRequested = true;
        Painter.Capture(int.MaxValue - guiDepth).Done(newPicture =>
        {
            // Delete the old picture only now, because it may have been on the screen until this frame.
            picture?.Dispose();
            picture = newPicture;
            isRequested = false;
        });
    }

    /// <summary>Deletes the picture if the size of the screen has changed since it was taken, or in any case if bForce is true.</summary>
    public void RefleshCaptureTexture(bool bForce)
    {
        if (!bForce && picture?.Size == Screen.Pixels) return;
        picture?.Dispose();
        picture = null;
    }
}
