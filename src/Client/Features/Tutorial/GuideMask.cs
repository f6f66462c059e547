using System.Globalization;
using System.Numerics;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Lets the player touch only what a guide speaks of: everything around it is dark, and an arrow points there. It follows what moves, and ends by itself when that is gone.
/// </summary>
public abstract class GuideMask : Component, IUpdate, IPointerClick
{
    /// <summary>Beyond every edge of the screen.</summary>
    const float Far = 3200;

    /// <summary>Above this the arrow points from below.</summary>
    protected const float UpperPart = 300;

    const float EdgeRoom = 64, FrameRoom = 8, ArrowRoom = 132, Gap = 12, PlateRoom = 40, Dark = 0.5f, Dim = 0.25f, Patience = 1;
    const float DrawTime = 0.3f, ReadTime = 0.4f, StayTime = 2;

    readonly Queue<GuidePage> unread = [];
    /// <summary>What is to be touched, or only to be looked at.</summary>
    SceneObject? target, framed;
    GuideForm? objFukidashi_;
    float missing;
    double saidAt;
    bool isSeen, isTold, isHeard;

    /// <summary>All that it shows beside the balloon.</summary>
    public SceneObject Overlay { get; set; } = null!;
    public Image filterLeft_ { get; set; } = null!;
    public Image filterRight_ { get; set; } = null!;
    public Image filterTop_ { get; set; } = null!;
    public Image filterBottom_ { get; set; } = null!;

    /// <summary>Takes every touch while nobody may act.</summary>
    public SceneObject filterClear_ { get; set; } = null!;

    /// <summary>Around what is to be touched, with an arrow, and around what is only to be looked at.</summary>
    public SceneObject filterFrame_ { get; set; } = null!;
    public SceneObject objArrow_ { get; set; } = null!;
    public SceneObject CheckFrame { get; set; } = null!;

    /// <summary>The player is to touch something.</summary>
    public bool IsMasked => target != null;

    /// <summary>The guide has more to say, and takes the next tap. Until then no arrow asks for one.</summary>
    [NotAuthored] public bool IsTold
    {
        get => isTold;
        set
        {
            isTold = value;
            ShowArrow();
        }
    }

    /// <summary>The player does more than to touch the place.</summary>
    protected virtual bool HasArrow => true;

    /// <summary>Points at something, as a "[mask:…]" says.</summary>
    public abstract void SetMask(string obj_name);

    /// <summary>Switches controls off and on by their names.</summary>
    public virtual void SetDisable(string obj_name) { }
    public virtual void SetEnable(string obj_name) { }

    /// <summary>Frames a part of the screen: x, y, width and height, and if there is a fifth number, how near the party is seen.</summary>
    public virtual void SetCheck(string str_rect)
    {
        // The letters say from which edges to count. The picture has always the same size, so they change nothing.
        float[] numbers =
            [.. str_rect.Split(',').Select(field => int.TryParse(field.TrimStart('C', 'L', 'R', 'T', 'B'), CultureInfo.InvariantCulture, out int number) ? number : 0f)];
        if (numbers.Length < 4) return;
        if (numbers.Length == 5) GameData.Instance.WriteDungeonCameraZoom((int)numbers[4]);
        Vector2 middle = new(numbers[0], numbers[1]), half = new Vector2(numbers[2], numbers[3]) / 2;
        target = framed = null;
        Surround(middle - half, middle + half, Dim, CheckFrame);
    }

    /// <summary>Frames something that the player may touch or not.</summary>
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

    /// <summary>Keeps the balloon of a guide who waits until the player has done it.</summary>
    /// <param name="later">What the guide still has to say, for whoever taps beside the place.</param>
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

    /// <summary>The player does something, and may still read what was only said, unless that lies over something else now.</summary>
    protected void LetFukidashiGo() => isHeard = true;

    /// <summary>Leads on, or puts away what was only said. Nobody has read yet what has only just come.</summary>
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

    /// <summary>Where a balloon is out of the way.</summary>
    public float PlaceFor(float height)
    {
        var frame = CheckFrame.Active ? CheckFrame : filterFrame_;
        return Overlay.Active && frame.Active ? PlaceBeside(frame.Position.Y, frame.Rect!.Size.Y / 2, height) : UsualPlace;
    }

    /// <summary>Of a balloon that points at nothing.</summary>
    protected virtual float UsualPlace => 240;

    /// <summary>Of one that points at something.</summary>
    protected virtual float PlaceBeside(float middle, float half, float height)
    {
        float away = half + ArrowRoom + Gap + height / 2, most = Screen.CanvasSize.Y / 2 - height / 2 - PlateRoom;
        return Math.Clamp(middle > UpperPart ? middle - away - PlateRoom : middle + away, -most, most);
    }

    public virtual void Update()
    {
        if (isHeard && (Clock.Now >= saidAt + StayTime || IsCovered)) ClearFukidashi();
        if ((target ?? framed) is not { } shown) return;
        // A place in the world can leave the screen when the camera moves.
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

    /// <summary>A menu or a notice lies over what it spoke of.</summary>
    protected virtual bool IsCovered => ScreenLocker.IsModaled;

    /// <summary>There is nothing any more that the player could touch.</summary>
    protected abstract void GiveUp();

    /// <param name="isSeen">The player sees that nothing else can be touched.</param>
    protected void Mask(SceneObject at, bool isSeen = true)
    {
        Hide();
        target = at;
        this.isSeen = isSeen;
        missing = 0;
        // What is still growing gets its hole as soon as it has a size.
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
        // All of the frame is in the picture.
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
        // The word reads upright either way.
        if (objArrow_.Find("Here") is { } word) word.Angles = objArrow_.Angles;
    }

    static void Cover(SceneObject part, Vector2 min, Vector2 max)
    {
        part.Rect!.Size = max - min;
        part.Position = new((min + max) / 2, 0);
    }

    static bool IsOnScreen(Vector2 at) => Math.Abs(at.X) < Screen.CanvasSize.X / 2 && Math.Abs(at.Y) < Screen.CanvasSize.Y / 2;

    /// <summary>None while it cannot be seen.</summary>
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
