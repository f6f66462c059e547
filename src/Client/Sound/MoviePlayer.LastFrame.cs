using System.Numerics;

namespace Quorlane.Client.Sound;

// A movie within a screen is drawn into a picture of its own. Its last moment stays there, also when the player is gone.
public sealed partial class MoviePlayer
{
    static RenderTarget? lastRenderTexture_;
    static bool isTaken;

    SceneObject? stage;
    Vector2 screenSize;

    /// <summary>The movie shows through the mask.</summary>
    [NotAuthored] public bool MaskPlay { get; private set; }

    public static Vector2 GetMovieScreenSize() => player.IsAlive() ? player.screenSize : Vector2.Zero;

    /// <summary>The picture of the last movie within a screen. Whoever takes it ends it, too.</summary>
    public static RenderTarget? GetLastFrameTexture()
    {
        isTaken = true;
        return lastRenderTexture_;
    }

    public static void ReleaseLastFrameTexture()
    {
        lastRenderTexture_?.Dispose();
        lastRenderTexture_ = null;
    }

    /// <summary>Nobody may want the picture of a movie that is over.</summary>
    static void ForgetLastFrame()
    {
        if (!isTaken) ReleaseLastFrameTexture();
        lastRenderTexture_ = null;
        isTaken = false;
    }

    /// <summary>Where a movie within a screen is drawn, which the screen then shows.</summary>
    SceneObject DrawIntoPicture()
    {
        lastRenderTexture_ = new("movie", Math.Max(1, (int)screenSize.X), Math.Max(1, (int)screenSize.Y));
        stage = new("Movie");
        stage.Add<Canvas>().Target = lastRenderTexture_;
        Screen.Get<MovieRenderTexture>()!.Show(lastRenderTexture_, MaskPlay);
        return stage;
    }

    protected override void OnDestroy()
    {
        // At once, so that nobody draws over the last picture.
        if (stage.IsAlive()) stage.DestroyNow();
    }
}
