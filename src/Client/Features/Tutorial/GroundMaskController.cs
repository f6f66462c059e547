namespace Quorlane.Client.Features.Tutorial;

/// <summary>Points at controls of the hub, which have a <see cref="GuideMaskMarker"/>, and hands the player's tap on to them.</summary>
public sealed class GroundMaskController : GuideMask
{
    const float UnlockDelay = 0.2f, AfterTap = 0.1f, LongestSearch = 5;

    readonly List<GuideMaskMarker> maskMarkers = [];
    SceneObject? targetObject_;

    /// <summary>Lies over what is to be touched, and takes the tap.</summary>
    public SceneObject filterCenter_ { get; set; } = null!;

    public void AddMarker(GuideMaskMarker marker) => maskMarkers.Add(marker);
    public void RemoveMarker(GuideMaskMarker marker) => maskMarkers.Remove(marker);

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
        Log.Warning($"A lesson speaks of \"{name}\", which is not there.");
        return null;
    }

    /// <summary>Shows what the guide speaks of. The player cannot touch it yet.</summary>
    public override void SetMask(string obj_name)
    {
        if (Find(obj_name) is { } marker) Mask(marker.Object, !marker.Transparent);
    }

    /// <summary>What was only spoken of is free again.</summary>
    public override void ClearCheck()
    {
        if (targetObject_ == null) Hide();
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
        if (targetObject_ != null) (filterCenter_.Rect!.Size, filterCenter_.Position) = (filterFrame_.Rect!.Size, filterFrame_.Position);
    }

    protected override void GiveUp() => Finish();

    void Finish()
    {
        targetObject_ = null;
        filterCenter_.Active = false;
        Hide();
        ClearFukidashi();
    }
}
