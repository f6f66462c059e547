using System.Numerics;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

/// <summary>A film in the log of a story. When the film is over, its last frame stays visible.</summary>
public sealed class MovieBase : BaseCommon
{
    public enum FrameType { NONE, NORMAL, MAX }

    const float Space = 160;

    static readonly Vector2 filmSize = new(640, 360);

    Vector2 size;
    LastFrame? frame;

    public Image image_ { get; set; } = null!;
    public SceneObject moviePane { get; set; } = null!;

    public override SceneObject SolidPart => image_.Object;
    public bool bPlaying { get; private set; }

    /// <summary>The last frame of a film. Several entries can show it. It is disposed when the last of them stops showing it.</summary>
    sealed class LastFrame(RenderTarget picture)
    {
        int users;

        public LastFrame ShowIn(Image image)
        {
            users++;
            image.Sprite = picture.Sprite;
            image.SetNativeSize();
            return this;
        }

        public void Release()
        {
            users--;
            if (users == 0) picture.Dispose();
        }
    }

    public void SetMovie(string filename, FrameType frameType)
    {
        if (bPlaying) return;
        Run(Play(filename));
    }

    public override bool GoesOnByItself => true;

    public override void CopyFrom(BaseCommon source, bool wasAlreadyInLog)
    {
        if (wasAlreadyInLog) SetFaceType(TALK_FACE_TYPE.TALK_MOVIE, isInLog: true, face: null);
        SetCapture((MovieBase)source);
    }

    /// <summary>Shows the last frame of the film that another entry has played.</summary>
    public void SetCapture(MovieBase src)
    {
        size = src.size;
        Show(src.frame);
    }

    public override float Height() => SetTouchRect();

    public float SetTouchRect()
    {
        float height = size.Y + Space;
        areaRect!.Rect!.Size = new(GameSystem.GetVirtualResolutionW(), height);
        areaRect.Position = default;
        return height;
    }

    protected override void OnCreate() => ready = !bPlaying;
    protected override void OnDestroy() => Show(null);

    async Routine Play(string filename)
    {
        size = filmSize;
        ready = false;
        bPlaying = true;
        SetTouchRect();
        Show(null);
        try
        {
            var film = MoviePlayer.Play(moviePane, filename, size, _screenOffset: Vector2.Zero, MoviePlayer.AfterFadeSwitch.None, _screenRotate: false,
                bgmPause: false, mask: true);
            // Wait for the end of the film. If it cannot be played, the story goes on as well.
            await film.Settled();
            if (MoviePlayer.GetLastFrameTexture() is { } picture) Show(new(picture));
        }
        finally
        {
            MoviePlayer.Close();
            bPlaying = false;
            ready = true;
        }
    }

    void Show(LastFrame? next)
    {
        var frameBefore = frame;
        frame = next?.ShowIn(image_);
        frameBefore?.Release();
        image_.Object.Active = frame != null;
    }
}
