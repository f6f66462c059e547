using Quorlane.Client.lunet;

namespace Quorlane.Client.Story;

/// <summary>Changes the colours of the dungeon until the clip ends. Characters keep their colours.</summary>
[Word("WorldColor")]
public sealed class TimelineWorldColorPlayableAsset : TimelineQelBasePlayableAsset<TimelineWorldColorPlayableBehaviour>
{
    public Color Color { get; set; } = new(0.3f, 0.3f, 0.4f);
}

public sealed class TimelineWorldColorPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineWorldColorPlayableAsset>
{
    const float Change = 0.15f;

    protected override void OnPlay() => SceneObjectManager.Instance.AllColorChange(Asset.Color, Change);
    protected override void OnPause() => SceneObjectManager.Instance.AllColorChange(Color.White, Change);
}
