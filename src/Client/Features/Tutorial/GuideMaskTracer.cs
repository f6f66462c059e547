namespace Quorlane.Client.Features.Tutorial;

/// <summary>Hides an object until the player has unlocked another part of the screen, which has a <see cref="GuideMaskMarker"/>.</summary>
public sealed class GuideMaskTracer : Component, IUpdate
{
    bool isHidden;

    public GuideMaskMarker CurrentMarker { get; set; } = null!;

    public void Update()
    {
        if (isHidden == CurrentMarker.IsLocked) return;
        isHidden = !isHidden;
        var group = Object.GetOrAdd<AlphaGroup>();
        group.Alpha = isHidden ? 0 : 1;
        group.TakesHits = !isHidden;
    }

    protected override void OnEnable() => Update();
}
