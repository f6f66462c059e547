using System.Numerics;

namespace Quorlane.Client.Sound;

// A movie within a screen is drawn into a picture. Its last frame stays in that picture, also after the movie player has been removed.
public sealed partial class MoviePlayer
{
    static RenderTarget? lastPicture;
    /// <summary>Whether a caller has taken the last picture, and will dispose it.</summary>
    static bool isTaken;

    SceneObject? stage;
    Vector2 screenSize;

    /// <summary>Whether the movie is only visible through a mask.</summary>
    [NotAuthored] public bool MaskPlay { get; private set; }

    public static Vector2 GetMovieScreenSize() => player.IsAlive() ? player.screenSize : Vector2.Zero;

    /// <summary>Returns the last picture of a movie within a screen. From then on, the caller has to dispose it.</summary>
    public static RenderTarget? GetLastFrameTexture()
    {
        isTaken = true;
        return lastPicture;
    }

    public static void ReleaseLastFrameTexture()
    {
        lastPicture?.Dispose();
        lastPicture = null;
    }

    /// <summary>Disposes the last picture of a movie that is over, unless a caller has taken it.</summary>
    static void ForgetLastFrame()
    {
        if (!isTaken) ReleaseLastFrameTexture();
        lastPicture = null;
        isTaken = false;
    }

    /// <summary>Creates the picture that a movie within a screen is drawn into, and returns the object that the movie has to be attached to.</summary>
    SceneObject DrawIntoPicture()
    {
        lastPicture = new("movie", Math.Max(1, (int)screenSize.X), Math.Max(1, (int)screenSize.Y));
        stage = new("Movie");
        stage.Add<Canvas>().Target = lastPicture;
        Screen.Get<MovieRenderTexture>()!.Show(lastPicture, MaskPlay);
        return stage;
    }

    protected override void OnDestroy()
    {
        // Destroy the movie now, and not at the end of the frame. Otherwise it would be drawn over its last picture once more.
        if (stage.IsAlive()) stage.DestroyNow();
    }
}
