using System.Globalization;
using System.Numerics;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Highlights an object while a guide talks about it. If the object disappears, the guide soon goes on without it.</summary>
public abstract class GuideMask : Component, IUpdate, IPointerClick
{
    /// <summary>A distance that is larger than any screen.</summary>
    const float BeyondScreen = 3200;

    /// <summary>If the middle of the highlighted object is above this y position, the arrow points at the object from below.</summary>
    protected const float UpperPart = 300;

    const float EdgeRoom = 64, FrameRoom = 8, ArrowRoom = 132, Gap = 12, PlateRoom = 40, Dark = 0.5f, Dim = 0.25f, LongestAbsence = 1;
    const float DrawTime = 0.3f, ReadTime = 0.4f, StayTime = 2;

    readonly Queue<GuidePage> unreadPages = [];
    /// <summary>The object that the player has to touch; null if there is none.</summary>
    SceneObject? objectToTouch;
    /// <summary>The object that is framed only for the player to look at; null if there is none.</summary>
    SceneObject? objectToLookAt;
    GuideForm? balloon_;
    float secondsMissing;
    double pageShownAt;
    bool isHighlightVisible, isGuideSpeaking, isBalloonLeaving;

    /// <summary>The parent of the highlight: frames, arrow and dark areas, but not the balloon.</summary>
    public SceneObject Overlay { get; set; } = null!;
    public Image filterLeft_ { get; set; } = null!;
    public Image filterRight_ { get; set; } = null!;
    public Image filterTop_ { get; set; } = null!;
    public Image filterBottom_ { get; set; } = null!;

    /// <summary>Covers the screen and receives all touches while the player may do nothing.</summary>
    public SceneObject filterClear_ { get; set; } = null!;

    /// <summary>The frame around the object that the player has to touch.</summary>
    public SceneObject filterFrame_ { get; set; } = null!;
    /// <summary>The arrow that points at the object that the player has to touch.</summary>
    public SceneObject objArrow_ { get; set; } = null!;
    /// <summary>The frame around an object that the player should look at, but need not touch.</summary>
    public SceneObject CheckFrame { get; set; } = null!;

    // Clearer names for the members above, which the layout fills.
    protected SceneObject FrameToTouch => filterFrame_;
    SceneObject FrameToLookAt => CheckFrame;
    SceneObject Arrow => objArrow_;
    SceneObject FullScreenBlock => filterClear_;

    /// <summary>Whether the player has to touch something.</summary>
    public bool IsTouchRequired => objectToTouch != null;

    /// <summary>Whether the guide has more to say. Until he has finished, no arrow points at the highlighted object.</summary>
    [NotAuthored] public bool IsGuideSpeaking
    {
        get => isGuideSpeaking;
        set
        {
            isGuideSpeaking = value;
            ShowArrow();
        }
    }

    /// <summary>Whether an arrow points at the object to touch. Subclasses return false if the player has to swipe there.</summary>
    protected virtual bool HasArrow => true;

    /// <summary>Highlights what the player has to touch, as described by a tag such as "[mask:Button(Skill)]".</summary>
    public abstract void SetMask(string obj_name);

    /// <summary>Subclasses override this to hide and disable the control with this name. By default, nothing happens.</summary>
    public virtual void SetDisable(string obj_name) { }
    /// <summary>Subclasses override this to show and enable the control with this name. By default, nothing happens.</summary>
    public virtual void SetEnable(string obj_name) { }

    /// <summary>Frames a part of the screen. The text contains x, y, width, height and, if wanted, the camera zoom.</summary>
    public virtual void SetCheck(string str_rect)
    {
        // A letter can stand before each number, as in "C120", but has no effect.
        int[] numbers = [.. str_rect.Split(',').Select(field => NumberIn(field.TrimStart('C', 'L', 'R', 'T', 'B')))];
        if (numbers.Length < 4) return;
        bool hasCameraZoom = numbers.Length == 5;
        if (hasCameraZoom) GameData.Instance.WriteDungeonCameraZoom(numbers[4]);
        var middleOfFrame = new Vector2(numbers[0], numbers[1]);
        var halfSize = new Vector2(numbers[2], numbers[3]) / 2;
        objectToTouch = null;
        objectToLookAt = null;
        Surround(middleOfFrame - halfSize, middleOfFrame + halfSize, Dim, FrameToLookAt);

        static int NumberIn(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : 0;
    }

    /// <summary>Frames an object. The player need not touch it.</summary>
    protected void ShowFrame(SceneObject shown)
    {
        objectToTouch = null;
        objectToLookAt = shown;
        if (HoleOf(shown) is { } hole) ShowHighlight(hole);
    }

    /// <summary>Removes the highlight, unless the player has to touch the highlighted object.</summary>
    public virtual void ClearCheck()
    {
        if (FrameToLookAt.Active) Hide();
    }

    // Clearer names for ClearCheck and ClearFukidashi. "Fukidashi" means balloon.
    internal void RemoveHighlight() => ClearCheck();
    protected void RemoveBalloon() => ClearFukidashi();

    /// <summary>Keeps the balloon of a guide on the screen until the player has done what it says.</summary>
    /// <param name="laterPages">The pages that are left.</param>
    internal void SetFukidashi(GuideForm balloon, IEnumerable<GuidePage> laterPages)
    {
        RemoveBalloon();
        balloon_ = balloon;
        pageShownAt = Clock.Now;
        foreach (var page in laterPages) unreadPages.Enqueue(page);
        // Move the balloon out of the guide's dialog, which closes now. Then hide the buttons of the balloon.
        balloon.Object.SetParent(Object, keepWorld: true);
        foreach (var button in balloon.Object.GetBelow<Control>()) button.Object.Active = false;
        // Let the balloon itself receive taps, too. They show the next page.
        balloon.Ground?.HitTarget = true;
    }

    public void ClearFukidashi()
    {
        unreadPages.Clear();
        balloon_?.Object.Destroy();
        balloon_ = null;
        isBalloonLeaving = false;
    }

    /// <summary>Removes the balloon after the player has done what it says, but not before he could read the page.</summary>
    protected void RemoveBalloonSoon() => isBalloonLeaving = true;

    /// <summary>Shows the next page of the balloon. Ignores taps that come too early for the player to have read the page.</summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (Clock.Now < pageShownAt + ReadTime) return;
        if (unreadPages.TryDequeue(out var page))
        {
            pageShownAt = Clock.Now;
            balloon_?.Show(page, awaitsTap: unreadPages.Count > 0);
        }
        // If the player has to touch something, the balloon stays until he has done so.
        else if (!IsTouchRequired)
        {
            RemoveBalloon();
            RemoveHighlight();
        }
    }

    public void SetFullScreenBlock()
    {
        Hide();
        FullScreenBlock.Active = true;
        Overlay.Active = true;
    }

    public void DisableFullScreenBlock()
    {
        if (FullScreenBlock.Active) Hide();
    }

    /// <summary>Returns the y position at which a balloon does not cover the highlighted object.</summary>
    public float FindBalloonY(float balloonHeight)
    {
        var frame = FrameToLookAt.Active ? FrameToLookAt : FrameToTouch;
        return Overlay.Active && frame.Active ? BalloonYBeside(frame.Position.Y, frame.Rect!.Size.Y / 2, balloonHeight) : UsualBalloonY;
    }

    /// <summary>The y position of a balloon when nothing is highlighted.</summary>
    protected virtual float UsualBalloonY => 240;

    /// <summary>Returns the y position for a balloon above or below a highlighted object.</summary>
    protected virtual float BalloonYBeside(float targetY, float halfTargetHeight, float balloonHeight)
    {
        float distance = halfTargetHeight + ArrowRoom + Gap + balloonHeight / 2;
        float highestY = Screen.CanvasSize.Y / 2 - balloonHeight / 2 - PlateRoom;
        float y = targetY > UpperPart ? targetY - distance - PlateRoom : targetY + distance;
        return Math.Clamp(y, -highestY, highestY);
    }

    public virtual void Update()
    {
        if (isBalloonLeaving && IsBalloonOver) RemoveBalloon();
        if ((objectToTouch ?? objectToLookAt) is not { } highlighted) return;
        var hole = HoleOf(highlighted);
        // The object can be outside of the screen, for example while the camera moves in a dungeon.
        if (hole is { } area && !IsOnScreen((area.Min + area.Max) / 2)) hole = null;
        Overlay.Active = hole != null;
        if (hole != null)
        {
            secondsMissing = 0;
            UpdateHighlight(hole.Value);
        }
        else if (IsTouchRequired)
        {
            secondsMissing += Clock.Delta;
            if (secondsMissing > LongestAbsence) GiveUp();
        }
    }

    /// <summary>Moves the highlight to an area of the screen. If the highlight is not visible yet, shows it there.</summary>
    /// <param name="hole">The bright area. The rest of the screen is dark.</param>
    void UpdateHighlight((Vector2 Min, Vector2 Max) hole)
    {
        bool isHighlightShown = filterTop_.Object.Active;
        if (isHighlightShown) MoveHole(hole.Min, hole.Max, IsTouchRequired ? FrameToTouch : FrameToLookAt);
        else ShowHighlight(hole);
    }

    bool IsBalloonOver => Clock.Now >= pageShownAt + StayTime || IsCovered;

    /// <summary>Whether a menu or a dialog covers what the balloon talks about.</summary>
    protected virtual bool IsCovered => ScreenLocker.IsModaled;

    /// <summary>Called when the object that the player has to touch has disappeared.</summary>
    protected abstract void GiveUp();

    /// <param name="isHighlightVisible">Whether to show a frame and darken the rest of the screen. Even if not, touches on the rest are blocked.</param>
    protected void Mask(SceneObject newTarget, bool isHighlightVisible = true)
    {
        Hide();
        objectToTouch = newTarget;
        this.isHighlightVisible = isHighlightVisible;
        secondsMissing = 0;
        // Darken the screen around the object. If the object has no size yet, because it is still growing, Update does this later.
        if (HoleOf(newTarget) is { } hole) ShowHighlight(hole);
    }

    /// <summary>Darkens the screen around a hole, and puts a frame around it.</summary>
    void ShowHighlight((Vector2 Min, Vector2 Max) hole)
    {
        // If the player only has to look at the object, dim the rest of the screen a little.
        if (!IsTouchRequired)
        {
            Surround(hole.Min, hole.Max, Dim, FrameToLookAt);
            return;
        }
        // If the highlight is invisible, the dark areas are transparent, but still block all touches outside the hole.
        Surround(hole.Min, hole.Max, isHighlightVisible ? Dark : 0, FrameToTouch);
        FrameToTouch.Active = isHighlightVisible;
        ShowArrow();
    }

    void ShowArrow() => Arrow.Active = objectToTouch != null && FrameToTouch.Active && !isGuideSpeaking && HasArrow;

    protected void Hide()
    {
        objectToTouch = null;
        objectToLookAt = null;
        HideArrowAndFrames();
        Overlay.Active = false;
        foreach (var area in DarkAreas) area.Object.Active = false;
    }

    void HideArrowAndFrames()
    {
        foreach (var part in (SceneObject[])[Arrow, FrameToLookAt, FrameToTouch, FullScreenBlock]) part.Active = false;
    }

    protected override void OnCreate() => Hide();

    /// <summary>The areas that darken the screen on all four sides of the highlighted object.</summary>
    Image[] DarkAreas => [filterLeft_, filterRight_, filterTop_, filterBottom_];

    /// <summary>Puts a frame around a part of the screen, and darkens the rest.</summary>
    void Surround(Vector2 min, Vector2 max, float darkness, SceneObject frame)
    {
        // Remove what is left of the previous highlight. If the new one needs an arrow, the caller shows it afterwards.
        HideArrowAndFrames();
        frame.Active = true;
        Overlay.Active = true;
        foreach (var area in DarkAreas)
        {
            area.Object.Active = true;
            area.Color = area.Color.WithAlpha(darkness);
            // If the player has to touch the framed object, the dark areas block all touches outside the frame.
            area.HitTarget = frame == FrameToTouch;
        }
        MoveHole(min, max, frame);
        frame.ScaleTo(1, DrawTime, Ease.OutCubic).From(1.3f);
    }

    void MoveHole(Vector2 min, Vector2 max, SceneObject frame)
    {
        // Keep the whole frame on the screen.
        var edge = Screen.CanvasSize / 2 - new Vector2(FrameRoom);
        min = Vector2.Clamp(min, -edge, edge);
        max = Vector2.Clamp(max, -edge, edge);
        // Darken the screen on all four sides of the highlighted area, and put the frame around it.
        SetArea(filterLeft_.Object, new(-BeyondScreen, min.Y), new(min.X, max.Y));
        SetArea(filterRight_.Object, new(max.X, min.Y), new(BeyondScreen, max.Y));
        SetArea(filterTop_.Object, new(-BeyondScreen, max.Y), new(BeyondScreen));
        SetArea(filterBottom_.Object, new(-BeyondScreen), new(BeyondScreen, min.Y));
        SetArea(frame, min - new Vector2(FrameRoom), max + new Vector2(FrameRoom));
        PlaceArrow(min, max);
    }

    void PlaceArrow(Vector2 min, Vector2 max)
    {
        var middle = (min + max) / 2;
        bool isArrowAbove = middle.Y <= UpperPart;
        float rightmostX = Screen.CanvasSize.X / 2 - EdgeRoom;
        Arrow.Position = new(Math.Clamp(middle.X, -rightmostX, rightmostX), isArrowAbove ? max.Y : min.Y, 0);
        Arrow.Angles = new(0, 0, isArrowAbove ? 0 : 180);
        // Turn the word on the arrow by the same angle once more. If the arrow is upside down, the word is upright again.
        if (Arrow.Find("Here") is { } word) word.Angles = Arrow.Angles;
    }

    static void SetArea(SceneObject part, Vector2 min, Vector2 max)
    {
        part.Rect!.Size = max - min;
        part.Position = new((min + max) / 2, 0);
    }

    static bool IsOnScreen(Vector2 at) => Math.Abs(at.X) < Screen.CanvasSize.X / 2 && Math.Abs(at.Y) < Screen.CanvasSize.Y / 2;

    /// <summary>Returns the area that an object takes up on the screen; null while it is not visible.</summary>
    (Vector2 Min, Vector2 Max)? HoleOf(SceneObject shown)
    {
        if (!shown.IsAlive || !shown.ActiveInTree || shown.Rect is not { } rect) return null;
        var corner = Local(rect.Min);
        var oppositeCorner = Local(rect.Min + rect.Size);
        bool isEmpty = Vector2.DistanceSquared(corner, oppositeCorner) < 1;
        return isEmpty ? null : (Vector2.Min(corner, oppositeCorner), Vector2.Max(corner, oppositeCorner));

        // Converts a point from the coordinates of the object to those of the highlight.
        Vector2 Local(Vector2 point)
        {
            var at = Object.FromWorld(Vector3.Transform(new Vector3(point, 0), shown.ToWorld));
            return new(at.X, at.Y);
        }
    }
}
