using Quorlane.Client.Assets;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>A part of the hub that lessons know by name. As long as it is not open to the player, nobody sees it, and it leaves no gap.</summary>
public sealed class GuideMaskMarker : Component
{
    const float RevealTime = 0.5f;

    /// <summary>What must be open to the player before the part shows.</summary>
    public GameOption.UiUnlock Unlock { get; set; }

    /// <summary>What lessons call the part.</summary>
    public string MarkerName { get; set; } = "";

    /// <summary>A lesson that waits for it darkens nothing.</summary>
    public bool Transparent { get; set; }

    public bool IsLocked => Unlock != GameOption.UiUnlock.None && GameOption.Current?.GetUiUnlock(Unlock) == false;

    public static GuideMaskMarker? FindByMarkerName(string name) => GroundMain.Instance?.MaskController.Find(name);

    /// <summary>Shows the part if it is open to the player, and hides it otherwise.</summary>
    public void Lock()
    {
        if (Unlock == GameOption.UiUnlock.None) return;
        bool isOpen = !IsLocked;
        var group = Object.GetOrAdd<AlphaGroup>();
        group.Alpha = isOpen ? 1 : 0;
        group.TakesHits = isOpen;
        if (isOpen) Object.Get<Unarranged>()?.Remove();
        else Object.GetOrAdd<Unarranged>();
    }

    /// <summary>Opens the part for good, which the player sees.</summary>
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
