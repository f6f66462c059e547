using System.Globalization;
using System.Numerics;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Highlights a part of the screen while a guide talks about it, and follows it if it moves. The rest of the screen is darkened.
/// If the player has to touch the part, an arrow points at it, and he can touch nothing else. The highlight ends if the part disappears.
/// </summary>
public abstract class GuideMask : Component, IUpdate, IPointerClick
{
    /// <summary>A distance that is larger than any screen.</summary>
    const float Far = 3200;

    /// <summary>If the middle of the highlighted part is above this height, the arrow points at it from below.</summary>
    protected const float UpperPart = 300;

    const float EdgeRoom = 64, FrameRoom = 8, ArrowRoom = 132, Gap = 12, PlateRoom = 40, Dark = 0.5f, Dim = 0.25f, Patience = 1;
    const float DrawTime = 0.3f, ReadTime = 0.4f, StayTime = 2;

    readonly Queue<GuidePage> unread = [];
    /// <summary>The object that the player has to touch, and the object that is only shown to him. At most one of them is set.</summary>
    SceneObject? target, framed;
    GuideForm? objFukidashi_;
    float missing;
    double saidAt;
    bool isSeen, isTold, isHeard;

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
    /// <summary>The frame around an object that is only shown to the player.</summary>
    public SceneObject CheckFrame { get; set; } = null!;

    /// <summary>Whether the player has to touch something.</summary>
    public bool IsMasked => target != null;

    /// <summary>Whether the guide has more to say, so that the next tap shows the next page. Meanwhile the arrow is hidden, because it asks for another tap.</summary>
    [NotAuthored] public bool IsTold
    {
        get => isTold;
        set
        {
            isTold = value;
            ShowArrow();
        }
    }

    /// <summary>Whether an arrow points at the object that the player has to touch. Subclasses hide it if he has to do something else there, such as a swipe.</summary>
    protected virtual bool HasArrow => true;

    /// <summary>Highlights what the player has to touch, as described by a mark such as "[mask:Button(Skill)]".</summary>
    public abstract void SetMask(string obj_name);

    /// <summary>Disables a control with this name.</summary>
    public virtual void SetDisable(string obj_name) { }
    /// <summary>Enables a control with this name.</summary>
    public virtual void SetEnable(string obj_name) { }

    /// <summary>Frames a part of the screen. The text contains x, y, width, height and, if wanted, the camera zoom.</summary>
    public virtual void SetCheck(string str_rect)
    {
        // Ignore the letters before the numbers. They name the edges from which to measure.
        // This makes no difference, because the canvas always has the same size.
        float[] numbers =
            [.. str_rect.Split(',').Select(field => int.TryParse(field.TrimStart('C', 'L', 'R', 'T', 'B'), CultureInfo.InvariantCulture, out int number) ? number : 0f)];
        if (numbers.Length < 4) return;
        if (numbers.Length == 5) GameData.Instance.WriteDungeonCameraZoom((int)numbers[4]);
        Vector2 middle = new(numbers[0], numbers[1]), half = new Vector2(numbers[2], numbers[3]) / 2;
        target = framed = null;
        Surround(middle - half, middle + half, Dim, CheckFrame);
    }

    /// <summary>Frames an object. The player need not touch it.</summary>
    protected void Check(SceneObject at)
    {
        target = null;
        framed = at;
        if (HoleOf(at) is { } hole) Darken(hole);
    }

    public virtual void ClearCheck()
    {
        if (CheckFrame.Active) Hide();
    }

    /// <summary>Keeps the balloon of a guide on the screen until the player has done what it says.</summary>
    /// <param name="later">The pages that are left. A tap beside the highlight shows the next one.</param>
    internal void SetFukidashi(GuideForm balloon, IEnumerable<GuidePage> later)
    {
        ClearFukidashi();
        objFukidashi_ = balloon;
        saidAt = Clock.Now;
        foreach (var page in later) unread.Enqueue(page);
        balloon.Object.SetParent(Object, keepWorld: true);
        foreach (var button in balloon.Object.GetBelow<Control>()) button.Object.Active = false;
        balloon.Ground?.HitTarget = true;
    }

    public void ClearFukidashi()
    {
        unread.Clear();
        objFukidashi_?.Object.Destroy();
        objFukidashi_ = null;
        isHeard = false;
    }

    /// <summary>Removes the balloon after a short time, because the player goes on. If a menu or a dialog opens, removes it at once.</summary>
    protected void LetFukidashiGo() => isHeard = true;

    /// <summary>
    /// Shows the next page of the balloon. After the last page, removes the balloon if the player
    /// need not touch anything. Ignores taps that come before he can have read the page.
    /// </summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (Clock.Now < saidAt + ReadTime) return;
        if (unread.TryDequeue(out var page))
        {
            saidAt = Clock.Now;
            objFukidashi_?.Show(page, leadsOn: unread.Count > 0);
        }
        else if (!IsMasked)
        {
            ClearFukidashi();
            ClearCheck();
        }
    }

    public void SetFullScreenBlock()
    {
        Hide();
        Overlay.Active = filterClear_.Active = true;
    }

    public void DisableFullScreenBlock()
    {
        if (filterClear_.Active) Hide();
    }

    /// <summary>Returns the height at which a balloon does not cover the highlighted object.</summary>
    public float PlaceFor(float height)
    {
        var frame = CheckFrame.Active ? CheckFrame : filterFrame_;
        return Overlay.Active && frame.Active ? PlaceBeside(frame.Position.Y, frame.Rect!.Size.Y / 2, height) : UsualPlace;
    }

    /// <summary>The height of a balloon that points at nothing.</summary>
    protected virtual float UsualPlace => 240;

    /// <summary>Returns the height for a balloon beside a highlighted object.</summary>
    protected virtual float PlaceBeside(float middle, float half, float height)
    {
        float away = half + ArrowRoom + Gap + height / 2, most = Screen.CanvasSize.Y / 2 - height / 2 - PlateRoom;
        return Math.Clamp(middle > UpperPart ? middle - away - PlateRoom : middle + away, -most, most);
    }

    public virtual void Update()
    {
        if (isHeard && (Clock.Now >= saidAt + StayTime || IsCovered)) ClearFukidashi();
        if ((target ?? framed) is not { } shown) return;
        // Hide the highlight while its place is not on the screen. The camera may have moved away from a place in the world.
        var hole = HoleOf(shown) is { } found && IsOnScreen((found.Min + found.Max) / 2) ? found : default((Vector2 Min, Vector2 Max)?);
        Overlay.Active = hole != null;
        if (hole is { } at)
        {
            missing = 0;
            if (filterTop_.Object.Active) Place(at.Min, at.Max, IsMasked ? filterFrame_ : CheckFrame);
            else Darken(at);
        }
        else if (IsMasked && (missing += Clock.Delta) > Patience) GiveUp();
    }

    /// <summary>Whether a menu or a dialog covers what the balloon talks about.</summary>
    protected virtual bool IsCovered => ScreenLocker.IsModaled;

    /// <summary>Called when the object that the player has to touch has disappeared.</summary>
    protected abstract void GiveUp();

    /// <param name="isSeen">Whether to darken the rest of the screen, so that the player sees that he can touch nothing else.</param>
    protected void Mask(SceneObject at, bool isSeen = true)
    {
        Hide();
        target = at;
        this.isSeen = isSeen;
        missing = 0;
        // If the object is still growing and has no size yet, the next updates highlight it.
        if (HoleOf(at) is { } hole) Darken(hole);
    }

    void Darken((Vector2 Min, Vector2 Max) hole)
    {
        if (!IsMasked)
        {
            Surround(hole.Min, hole.Max, Dim, CheckFrame);
            return;
        }
        Surround(hole.Min, hole.Max, isSeen ? Dark : 0, filterFrame_);
        filterFrame_.Active = isSeen;
        ShowArrow();
    }

    void ShowArrow() => objArrow_.Active = target != null && filterFrame_.Active && !isTold && HasArrow;

    protected void Hide()
    {
        target = framed = null;
        Overlay.Active = filterClear_.Active = filterFrame_.Active = CheckFrame.Active = objArrow_.Active = false;
        foreach (var band in Bands) band.Object.Active = false;
    }

    protected override void OnCreate() => Hide();

    Image[] Bands => [filterLeft_, filterRight_, filterTop_, filterBottom_];

    void Surround(Vector2 min, Vector2 max, float darkness, SceneObject frame)
    {
        filterClear_.Active = filterFrame_.Active = CheckFrame.Active = objArrow_.Active = false;
        Overlay.Active = frame.Active = true;
        foreach (var band in Bands)
        {
            band.Object.Active = true;
            band.Color = band.Color.WithAlpha(darkness);
            band.HitTarget = frame == filterFrame_;
        }
        Place(min, max, frame);
        frame.ScaleTo(1, DrawTime, Ease.OutCubic).From(1.3f);
    }

    void Place(Vector2 min, Vector2 max, SceneObject frame)
    {
        // Keep the whole frame on the screen.
        var edge = Screen.CanvasSize / 2 - new Vector2(FrameRoom);
        (min, max) = (Vector2.Clamp(min, -edge, edge), Vector2.Clamp(max, -edge, edge));
        Cover(filterLeft_.Object, new(-Far, min.Y), new(min.X, max.Y));
        Cover(filterRight_.Object, new(max.X, min.Y), new(Far, max.Y));
        Cover(filterTop_.Object, new(-Far, max.Y), new(Far));
        Cover(filterBottom_.Object, new(-Far), new(Far, min.Y));
        Cover(frame, min - new Vector2(FrameRoom), max + new Vector2(FrameRoom));
        var middle = (min + max) / 2;
        bool isAbove = middle.Y <= UpperPart;
        float side = Screen.CanvasSize.X / 2 - EdgeRoom;
        objArrow_.Position = new(Math.Clamp(middle.X, -side, side), isAbove ? max.Y : min.Y, 0);
        objArrow_.Angles = new(0, 0, isAbove ? 0 : 180);
        // Turn the word on the arrow as well, so that it is never upside down.
        if (objArrow_.Find("Here") is { } word) word.Angles = objArrow_.Angles;
    }

    static void Cover(SceneObject part, Vector2 min, Vector2 max)
    {
        part.Rect!.Size = max - min;
        part.Position = new((min + max) / 2, 0);
    }

    static bool IsOnScreen(Vector2 at) => Math.Abs(at.X) < Screen.CanvasSize.X / 2 && Math.Abs(at.Y) < Screen.CanvasSize.Y / 2;

    /// <summary>Returns the area that an object takes up on the screen; null while it is not visible.</summary>
    (Vector2 Min, Vector2 Max)? HoleOf(SceneObject shown)
    {
        if (!shown.IsAlive || !shown.ActiveInTree || shown.Rect is not { } rect) return null;
        Vector2 a = Local(rect.Min), b = Local(rect.Min + rect.Size);
        return Vector2.DistanceSquared(a, b) < 1 ? null : (Vector2.Min(a, b), Vector2.Max(a, b));

        Vector2 Local(Vector2 corner)
        {
            var at = Object.FromWorld(Vector3.Transform(new Vector3(corner, 0), shown.ToWorld));
            return new(at.X, at.Y);
        }
    }
}
