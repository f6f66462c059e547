using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Lies beside a collider and tells which model was hit.</summary>
public sealed class ColliderReferenceObject : Component
{
    [NotAuthored] public NormalModel? Model { get; private set; }
    public CharacterModel? Character => Model as CharacterModel;
    public GimmickModel? Gimmick => Model as GimmickModel;

    /// <summary>The banner that somebody touches just now.</summary>
    public string GetBannerTextureName() => Gimmick?.GetDisplayBannerTextureName() ?? "";

    public void SetModelObject(NormalModel model) => Model = model;
    protected override void OnDestroy() => Model = null;
}
