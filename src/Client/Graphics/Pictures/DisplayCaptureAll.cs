namespace Quorlane.Client.Graphics;

/// <summary>Takes screenshots, including the user interface.</summary>
public sealed class DisplayCaptureAll : Component
{
    Texture? picture;
    bool isRequested;

    /// <summary>The last screenshot; null while a new one is requested but not taken yet.</summary>
    public Texture? CaptureTexture => isRequested ? null : picture;

    /// <param name="guiDepth">0 to capture everything. 1 leaves out what has the highest possible drawing order, 2 also the order below it, and so on.</param>
    public void Request(int guiDepth)
    {
        isRequested = true;
        // Leave out the topmost drawing orders, as many as guiDepth says. The topmost one is int.MaxValue.
        int highestOrder = int.MaxValue - guiDepth;
        Painter.Capture(upTo: highestOrder).Done(newPicture =>
        {
            // Delete the old screenshot only now, because it may have been displayed until this frame.
            picture?.Dispose();
            picture = newPicture;
            isRequested = false;
        });
    }

    /// <summary>Deletes the screenshot if the size of the screen has changed since it was taken. With bForce, always deletes it.</summary>
    public void RefleshCaptureTexture(bool bForce)
    {
        if (!bForce && picture?.Size == Screen.Pixels) return;
        picture?.Dispose();
        picture = null;
    }
}
