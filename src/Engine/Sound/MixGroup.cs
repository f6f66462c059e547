namespace Quorlane.Engine;

/// <summary>Sounds of one kind, such as music or voices, that get louder, softer and silent together.</summary>
public sealed class MixGroup(string name)
{
    readonly GlidingLevel volume = new(1);

    public string Name => name;

    public float Volume
    {
        get => volume.Goal;
        set => volume.To(value, 0);
    }

    public bool Paused { get; set; }

    public void FadeTo(float goal, float seconds) => volume.To(goal, seconds);

    internal float Level => volume.Level;
    internal void Advance(int frames) => volume.Advance(frames);
}
