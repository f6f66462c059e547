namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Points at controls of the hub, which have a <see cref="GuideMaskMarker"/>. A lesson can wait for the player's tap, which is handed on to the control, or only show
/// the way: then the player can do anything, and the next touch ends it.
/// </summary>
public sealed class GroundMaskController : GuideMask
{
    const float UnlockDelay = 0.2f, AfterTap = 0.1f, LongestSearch = 5;

    /// <summary>Where balloons leave the faces free of those who stand in the hall.</summary>
    const float BelowFaces = -302, AboveHeads = 112;

    readonly List<GuideMaskMarker> maskMarkers = [];
    SceneObject? targetObject_;

    /// <summary>Controls that are shown one after the other to whoever follows, and the first of them once it is there.</summary>
    string[] way = [];
    GuideMaskMarker? shown;

    /// <summary>Lies over what is to be touched, and takes the tap.</summary>
    public SceneObject filterCenter_ { get; set; } = null!;

    public void AddMarker(GuideMaskMarker marker) => maskMarkers.Add(marker);
    public void RemoveMarker(GuideMaskMarker marker) => maskMarkers.Remove(marker);

    /// <summary>Somebody shows the player a way, and nothing else is to lie over it.</summary>
    public bool IsShowing => way.Length > 0;

    /// <summary>Something has opened to the player.</summary>
    public void Refresh()
    {
        foreach (var marker in maskMarkers) marker.Lock();
    }

    /// <summary>The first that the player can see.</summary>
    public GuideMaskMarker? Find(string name) => maskMarkers.Find(marker => marker.MarkerName == name && marker.Object.ActiveInTree);

    /// <summary>Waits until the player has tapped a control. One that does not come, or goes again, ends the wait.</summary>
    public async Routine WaitMask(string obj_name)
    {
        await Wait.NextFrame;
        try
        {
            if (await Await(obj_name) is not { } marker) return;
            SetMaskCore(obj_name, marker);
            ScreenLocker.UnlockForTutorial(UnlockDelay);
            try { await Wait.For(() => targetObject_ == null || !IsAlive); }
            finally { ScreenLocker.LockForTutorial(); }
        }
        finally { Finish(); }
        await Wait.Seconds(AfterTap);
    }

    /// <returns>None when no such control comes.</returns>
    public async Routine<GuideMaskMarker?> Await(string name)
    {
        for (double end = Clock.Now + LongestSearch; Clock.Now < end; await Wait.NextFrame)
            if (Find(name) is { } marker) return marker;
        Miss(name);
        return null;
    }

    /// <summary>Shows what the guide speaks of. The player cannot touch it yet.</summary>
    public override void SetMask(string obj_name)
    {
        if (Find(obj_name) is { } marker) Mask(marker.Object, !marker.Transparent);
    }

    /// <param name="what">Controls by their names, parted by commas, or a part of the screen.</param>
    public override void SetCheck(string what)
    {
        string[] names = what.Split(',');
        if (int.TryParse(names[^1], out _))
        {
            base.SetCheck(what);
            return;
        }
        Show(names);
        if (shown == null) Miss(names[0]);
    }

    /// <summary>What was only spoken of is free again.</summary>
    public override void ClearCheck()
    {
        if (targetObject_ != null) return;
        way = [];
        shown = null;
        Hide();
    }

    /// <summary>A lesson is over. What it waited for is free, and what it shows stays until the next touch.</summary>
    public void EndLesson()
    {
        if (IsMasked) Finish();
    }

    public void SetMaskCore(string obj_name, GuideMaskMarker marker)
    {
        Mask(targetObject_ = marker.Object, !marker.Transparent);
        filterCenter_.Active = true;
    }

    /// <summary>One tap counts, whatever it leads to.</summary>
    public void OnMaskTap()
    {
        var tapped = targetObject_;
        Finish();
        if (tapped == null) return;
        // A part can be a button, lie on one, or have one beside its name.
        var button = (tapped.Get<SimpleButton>()?.Button?.Object ?? tapped).GetAbove<Button>() ?? tapped.GetBelow<Button>().FirstOrDefault();
        if (button is { IsUsable: true }) button.Click.Invoke();
    }

    public override void Update()
    {
        base.Update();
        if (targetObject_ != null)
        {
            filterCenter_.Rect!.Size = filterFrame_.Rect!.Size;
            filterCenter_.Position = filterFrame_.Position;
        }
        else if (!IsMasked && !IsTold) LetGo();
    }

    /// <summary>Over the people in the room, where a tap too many is only a greeting.</summary>
    protected override float UsualPlace => BelowFaces;

    /// <summary>While the party rests, heads are low.</summary>
    protected override float PlaceBeside(float middle, float half, float height) =>
        Math.Abs(middle - AboveHeads) > half + height / 2 ? AboveHeads : BelowFaces;

    protected override void GiveUp() => Finish();

    /// <summary>The player goes on, along the way that is shown or anywhere else.</summary>
    void LetGo()
    {
        if (shown == null) Show(way);
        if (!ScreenLocker.IsEventSystemEnabled || Input.Touches is not [{ Phase: TouchPhase.Began } touch, ..]) return;
        bool follows = shown.IsAlive() && Canvas.Hit(Screen.ToCanvas(touch.Position)) is { } touched && (touched == shown.Object || touched.IsBelow(shown.Object));
        string[] next = follows ? way[1..] : [];
        LetFukidashiGo();
        ClearCheck();
        Show(next);
    }

    void Show(string[] controls)
    {
        way = controls;
        shown = way is [var first, ..] && Find(first) is { IsLocked: false } marker ? marker : null;
        if (shown != null) Check(shown.Object);
    }

    static void Miss(string name) => Log.Warning($"A lesson points at \"{name}\", which is not on the screen.");

    void Finish()
    {
        targetObject_ = null;
        filterCenter_.Active = false;
        ClearCheck();
        ClearFukidashi();
    }
}
