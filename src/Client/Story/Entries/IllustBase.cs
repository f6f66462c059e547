namespace Quorlane.Client.Story;

/// <summary>A picture in the log of a story.</summary>
public sealed class IllustBase : BaseCommon, IUpdate
{
    /// <summary>How the picture appears. With RESIDENT, the picture also stays visible behind the log.</summary>
    [Flags]
    public enum Option { NORMAL, NOMOVE, ZOOMOUT, RESIDENT = 16 }

    const float Space = 80;
    /// <summary>Seconds that the player can look at the picture before the story goes on.</summary>
    const float ViewingTime = 1;

    BgSprite? illustImage;
    int option;
    SceneObject? residentCloneObject;

    public Image image_ { get; set; } = null!;

    public override SceneObject SolidPart => image_.Object;
    public BgSprite? GetIllust() => illustImage;
    public int GetOption() => option;
    public override bool IsReady => CopyBehindLog?.IsReady ?? base.IsReady;

    public override bool GoesOnByItself => true;

    public override void CopyFrom(BaseCommon source, bool wasAlreadyInLog)
    {
        var original = (IllustBase)source;
        if (wasAlreadyInLog) SetFaceType(TALK_FACE_TYPE.TALK_ILLUST, isInLog: true, face: null);
        SetIllust(original.illustImage, wasAlreadyInLog ? original.option : original.option | (int)Option.NOMOVE);
        DramaLogManager.Instance.HideCopyOfPictureBehindLog(this);
    }

    /// <summary>Stores the copy of this entry that keeps the picture visible behind the log; null if the picture does not stay visible.</summary>
    public void SetResident(SceneObject? clone) => residentCloneObject = clone;

    /// <summary>The copy of this entry that keeps the picture visible behind the log; null if there is none.</summary>
    IllustBase? CopyBehindLog => residentCloneObject.IsAlive() ? residentCloneObject.Get<IllustBase>() : null;

    public void SetIllust(BgSprite? picture, int entranceOptions)
    {
        illustImage = picture;
        option = entranceOptions;
        Show(image_, picture);
        // If the script lets the picture stay visible behind the log, this entry has a copy there. Then hide this entry, and only show the copy.
        if (CopyBehindLog is { } copyBehindLog)
        {
            copyBehindLog.SetIllust(picture, entranceOptions);
            VisibleCtrl.Active = false;
            // This entry has nothing to fade in, so it is complete. The story waits for the fade-in of the copy instead.
            ready = true;
            return;
        }
        // While the log is open, pictures appear at once. The story waits, so it does not matter whether this entry is "ready".
        if (DramaLogManager.Instance.IsBacklogMode) return;
        float fadeInTime = StartEntrance(VisibleCtrl, entranceOptions);
        image_.Color = image_.Color.WithAlpha(0);
        // Fade in the picture. One second after the end of the fade-in, the method Fade sets "ready", and the story goes on.
        Fade(1, fadeInTime);
    }

    public void FadeOut(float time) => Fade(0, time);

    public override float Height() => SetTouchRect();

    public float SetTouchRect()
    {
        float height = image_.Rect.Size.Y + Space;
        areaRect!.Rect!.Size = new(GameSystem.GetVirtualResolutionW(), height);
        areaRect.Position = default;
        return height;
    }

    public void Update() => SetTouchRect();

    /// <summary>Shows a background or another large picture in its original size; null to show nothing.</summary>
    internal static void Show(Image image, BgSprite? bg)
    {
        image.Sprite = bg?.GetSprite();
        image.Enabled = image.Sprite != null;
        image.SetNativeSize();
    }

    /// <summary>Starts the movement with which a picture appears.</summary>
    /// <param name="option">A value of <see cref="Option"/>. The flag RESIDENT makes no difference here.</param>
    /// <returns>Seconds for the fade-in of the picture.</returns>
    internal static float StartEntrance(SceneObject picture, int option)
    {
        // The times are the seconds for the fade-in of the picture.
        const float RiseHeight = 20, NormalTime = 0.33f, SlowTime = 0.99f, QuickTime = 0.033f, StartScale = 1.2f;
        picture.FinishTweens();
        // These bits of the option say how the picture moves. The higher bits are flags, such as RESIDENT.
        const int MovementBits = 15;
        switch ((Option)(option & MovementBits))
        {
            case Option.NORMAL:
                float y = picture.Position.Y;
                picture.MoveYTo(y, NormalTime).From(y - RiseHeight);
                return NormalTime;
            case Option.NOMOVE: return NormalTime;
            case Option.ZOOMOUT:
                picture.ScaleTo(1, SlowTime).From(StartScale);
                return SlowTime;
            // With any other value, the picture appears almost at once.
            default: return QuickTime;
        }
    }

    void Fade(float alpha, float time)
    {
        StopRoutines();
        Run(FadeAndWait());

        async Routine FadeAndWait()
        {
            ready = false;
            await image_.Object.FadeTo(alpha, time);
            await Wait.Seconds(ViewingTime);
            ready = true;
        }
    }
}
