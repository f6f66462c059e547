namespace Quorlane.Client.Graphics;

/// <summary>Particles that fly over the whole screen while the name of a floor is shown.</summary>
public sealed class ParticleTop : SingletonComponent<ParticleTop>
{
    public enum Kind { Ash, Fire }

    Kind kind;

    public SceneObject objectCtrl_ { get; set; } = null!;

    /// <summary>The particles for each <see cref="Kind"/>, in the same order.</summary>
    public Particles[] particleTopSystem_ { get; set; } = [];

    public bool IsActive => objectCtrl_.Active;
    public Kind GetKind() => kind;

    public void SetActive(bool isActive, Kind kind)
    {
        objectCtrl_.Active = isActive;
        this.kind = kind;
        for (int i = 0; i < particleTopSystem_.Length; i++) particleTopSystem_[i].Object.Active = isActive && i == (int)kind;
    }
}
