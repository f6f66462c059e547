using Quorlane.Client.Assets;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Names a part of the hub, so that lessons can highlight it, and hides it until the player has unlocked it.</summary>
public sealed class GuideMaskMarker : Component
{
    const float RevealTime = 0.5f;

    /// <summary>What the player must unlock to see the marked part of the hub.</summary>
    public GameOption.UiUnlock Unlock { get; set; }

    /// <summary>The name that lessons use for the marked part of the hub.</summary>
    public string MarkerName { get; set; } = "";

    /// <summary>Whether the screen stays bright while a lesson waits for a tap on the marked part.</summary>
    public bool Transparent { get; set; }

    public bool IsLocked => Unlock != GameOption.UiUnlock.None && GameOption.Current?.GetUiUnlock(Unlock) == false;

    public static GuideMaskMarker? FindByMarkerName(string name) => GroundMain.Instance?.MaskController.Find(name);

    /// <summary>Updates the marked part of the hub: shows it if the player has unlocked it, and hides it otherwise.</summary>
    public void Lock()
    {
        // Parts without a condition are always visible.
        if (Unlock == GameOption.UiUnlock.None) return;
        bool isUnlocked = !IsLocked;
        var group = Object.GetOrAdd<AlphaGroup>();
        group.Alpha = isUnlocked ? 1 : 0;
        group.TakesHits = isUnlocked;
        // With the component Unarranged, the hidden part leaves no gap among its neighbours.
        if (isUnlocked) Object.Get<Unarranged>()?.Remove();
        else Object.GetOrAdd<Unarranged>();
    }

    /// <summary>Unlocks the marked part of the hub permanently, and plays a short animation.</summary>
    public async Routine UnlockMask()
    {
        GameOption.Instance.SetUiUnlock(Unlock, true);
        Object.PunchScale(0.3f, RevealTime);
        await Wait.NextFrame;
    }

    protected override void OnCreate() => GroundMain.Instance?.MaskController.AddMarker(this);
    protected override void OnDestroy() => GroundMain.Instance?.MaskController.RemoveMarker(this);

    protected override void OnEnable()
    {
        if (ResourceCache.IsValid) Lock();
    }
}
