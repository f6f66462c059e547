namespace Quorlane.Client.Hub;

/// <summary>The picture behind the screens of the hub, and what floats before it.</summary>
public sealed class GroundMainBackground : Component
{
    const float FadeTime = 0.5f;

    FrameBackgroundType type_;
    SceneObject? currentBackground_;

    /// <summary>A picture for each type but the first, in their order. Each fades as a whole.</summary>
    public SceneObject[] Backgrounds { get; set; } = [];
    public SceneObject Particle { get; set; } = null!;
    public SceneObject ParticleAsh { get; set; } = null!;
    public SceneObject ParticleFire { get; set; } = null!;

    public void SetOpt(FrameOption opt)
    {
        if (opt.Background != type_)
        {
            FadeTo(opt.Background == FrameBackgroundType.None ? null
                : Backgrounds.ElementAtOrDefault((int)opt.Background - 1) ?? throw new ArgumentException($"invalid background {opt.Background}"));
            type_ = opt.Background;
        }
        SetParticle(opt.Particle);
    }

    public void SetParticle(FrameParticleType particle)
    {
        if (!Enum.IsDefined(particle)) throw new ArgumentException($"invalid Particle {particle}");
        Particle.Active = particle != FrameParticleType.None;
        ParticleAsh.Active = particle == FrameParticleType.Ash;
        ParticleFire.Active = particle == FrameParticleType.Fire;
    }

    protected override void OnCreate()
    {
        HideOthers();
        Particle.Active = false;
    }

    /// <summary>A new picture comes over the old ones, which go when it covers them. Without one they fade away.</summary>
    void FadeTo(SceneObject? after)
    {
        currentBackground_ = after;
        if (after != null)
        {
            after.Active = true;
            after.MoveToFront();
            after.FadeTo(1, FadeTime).From(0).AtEnd(Settle);
        }
        else
        {
            Cover(false);
            foreach (var shown in Backgrounds.Where(background => background.Active)) shown.FadeTo(0, FadeTime).AtEnd(Settle);
        }

        // The next change may have come meanwhile.
        void Settle()
        {
            if (currentBackground_ == after) HideOthers();
        }
    }

    void HideOthers()
    {
        foreach (var background in Backgrounds) background.Active = background == currentBackground_;
        Cover(currentBackground_ != null);
    }

    /// <summary>Nobody sees the world behind a picture, so that it is not drawn.</summary>
    void Cover(bool isFull)
    {
        if (Object.GetAbove<Canvas>() is { } canvas) canvas.CoversScreen = isFull;
    }
}
