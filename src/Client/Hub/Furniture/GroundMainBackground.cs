namespace Quorlane.Client.Hub;

/// <summary>The picture behind the screens of the hub, and the particles in front of that picture.</summary>
public sealed class GroundMainBackground : Component
{
    const float FadeTime = 0.5f;

    FrameBackgroundType type_;
    SceneObject? currentBackground_;

    /// <summary>One picture for each <see cref="FrameBackgroundType"/> except None, in the same order.</summary>
    public SceneObject[] Backgrounds { get; set; } = [];
    public SceneObject Particle { get; set; } = null!;
    public SceneObject ParticleAsh { get; set; } = null!;
    public SceneObject ParticleFire { get; set; } = null!;

    public void SetOpt(FrameOption opt)
    {
        if (opt.Background != type_)
        {
            FadeTo(PictureOf(opt.Background));
            type_ = opt.Background;
        }
        SetParticle(opt.Particle);
    }

    SceneObject? PictureOf(FrameBackgroundType type)
    {
        if (type == FrameBackgroundType.None) return null;
        return Backgrounds.ElementAtOrDefault((int)type - 1) ?? throw new ArgumentException($"invalid background {type}");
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

    /// <summary>Fades to another background; null for none. A new picture fades in over the old ones, which are hidden afterwards.</summary>
    void FadeTo(SceneObject? next)
    {
        currentBackground_ = next;
        if (next != null) FadeIn(next, Settle);
        else FadeOutAll(Settle);

        // Hides the old pictures after the fade. Does nothing if a newer fade has begun, because that fade hides them at its end.
        void Settle()
        {
            if (currentBackground_ == next) HideOthers();
        }
    }

    static void FadeIn(SceneObject picture, Action atEnd)
    {
        picture.Active = true;
        picture.MoveToFront();
        picture.FadeTo(1, FadeTime).From(0).AtEnd(atEnd);
    }

    void FadeOutAll(Action atEnd)
    {
        SetCoversScreen(false);
        foreach (var picture in Backgrounds.Where(picture => picture.Active)) picture.FadeTo(0, FadeTime).AtEnd(atEnd);
    }

    void HideOthers()
    {
        foreach (var background in Backgrounds) background.Active = background == currentBackground_;
        SetCoversScreen(currentBackground_ != null);
    }

    /// <summary>Tells the canvas whether a picture covers the whole screen. The 3D world behind such a picture is not drawn.</summary>
    void SetCoversScreen(bool coversScreen)
    {
        if (Object.GetAbove<Canvas>() is { } canvas) canvas.CoversScreen = coversScreen;
    }
}
