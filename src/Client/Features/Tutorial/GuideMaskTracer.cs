namespace Quorlane.Client.Features.Tutorial;

/// <summary>Belongs to a part that opens in the course of the game, and stays hidden as long as that does.</summary>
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
