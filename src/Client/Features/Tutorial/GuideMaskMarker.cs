using Quorlane.Client.Assets;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Marks a part of the interface that the tutorial can point at.</summary>
[Pending]
public sealed class GuideMaskMarker : Component
{
    /// <summary>What must be open to the player before the part shows.</summary>
    public GameOption.UiUnlock Unlock { get; set; }

    /// <summary>What lessons call the part.</summary>
    public string MarkerName { get; set; } = "";

    public bool IsLocked => Unlock != GameOption.UiUnlock.None && !GameOption.Instance.GetUiUnlock(Unlock);

    /// <summary>Shows the part if it is open to the player, and hides it otherwise.</summary>
    public void Lock()
    {
        if (Unlock == GameOption.UiUnlock.None) return;
        bool isOpen = !IsLocked;
        Object.GetOrAdd<AlphaGroup>().Alpha = isOpen ? 1 : 0;
        if (Get<Button>() is { } button) button.Interactable = isOpen;
    }

    protected override void OnEnable()
    {
        if (ResourceCache.IsValid) Lock();
    }
}
