namespace Quorlane.Client.Ui.Widgets;

/// <summary>A graphic that is drawn by a callback, with sprites from a single texture.</summary>
public sealed class CallbackGraphics : Graphic
{
    [NotAuthored] public Action<UiMesh>? Callback { get; set; }
    [NotAuthored] public Texture? Source { get; set; }

    public override Texture Texture => Source ?? Texture.White;

    protected override void Populate(UiMesh mesh) => Callback?.Invoke(mesh);
}
