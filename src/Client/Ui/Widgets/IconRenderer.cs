using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Draws the emoji of a text at their placeholders. They have their own colours, but fade together with the text.</summary>
public sealed class IconRenderer : Graphic
{
    internal AppText? targetText_;

    public IconRenderer() => HitTarget = false;

    public override Texture Texture => EmojiIconResources.EmojiTexture;

    /// <summary>Called when the text was redrawn, because its emoji may have moved.</summary>
    public void OnPopulateMeshRequestFromTargetText() => MarkDirty();

    protected override void Populate(UiMesh mesh)
    {
        if (!targetText_.IsAlive()) return;
        var half = new Vector2(targetText_.ShownSize / 2);
        // This object covers the same area as the text, but can have another pivot. Positions count from the pivot, so convert them.
        var fromTextPivotToThisPivot = Rect.Min - targetText_.Rect.Min;
        uint color = (ShownColor * new Color(1, 1, 1, targetText_.Color.A)).Packed;
        foreach (var info in targetText_.ReplaceInfos)
        {
            if (info.Emoji.Sprite is not { } sprite) continue;
            // Vert is the middle of the emoji, relative to the pivot of the text.
            var middle = info.Vert + fromTextPivotToThisPivot;
            mesh.AddQuad(middle - half, middle + half, sprite.Uv.From, sprite.Uv.To, color);
        }
    }
}
