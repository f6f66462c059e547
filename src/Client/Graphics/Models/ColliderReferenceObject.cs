using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Connects a collider with its model, so that a touch on the collider finds the model.</summary>
public sealed class ColliderReferenceObject : Component
{
    [NotAuthored] public NormalModel? Model { get; private set; }
    public CharacterModel? Character => Model as CharacterModel;
    public GimmickModel? Gimmick => Model as GimmickModel;

    /// <summary>Returns the texture name of the banner that the object shows now; empty if it shows none.</summary>
    public string GetBannerTextureName() => Gimmick?.GetDisplayBannerTextureName() ?? "";

    public void SetModelObject(NormalModel model) => Model = model;
    protected override void OnDestroy() => Model = null;
}
