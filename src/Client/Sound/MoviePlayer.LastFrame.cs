using System.Numerics;

namespace Quorlane.Client.Sound;

// A movie in a part of the screen is drawn into a render texture, which keeps the last frame.
public sealed partial class MoviePlayer
{
    static RenderTarget? lastPicture;
    /// <summary>Whether a caller has taken the texture with the last frame, and must therefore dispose it.</summary>
    static bool isTaken;

    SceneObject? stage;
    Vector2 screenSize;

    /// <summary>Whether the movie is only visible through a mask.</summary>
    [NotAuthored] public bool MaskPlay { get; private set; }

    public static Vector2 GetMovieScreenSize() => player.IsAlive() ? player.screenSize : Vector2.Zero;

    /// <summary>Returns the render texture with the last frame. The caller now owns the texture and must dispose it.</summary>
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

    /// <summary>Disposes the render texture of a movie that is over, unless a caller has taken it.</summary>
    static void ForgetLastFrame()
    {
        if (!isTaken) ReleaseLastFrameTexture();
        lastPicture = null;
        isTaken = false;
    }

    /// <summary>Creates a render texture for the movie. Returns an object that draws everything below it into this texture.</summary>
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
        // Destroy the movie's object at once. Otherwise, the movie would be drawn once more over the last picture, which must be kept.
        if (stage.IsAlive()) stage.DestroyNow();
    }
}
