using System.Numerics;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Draws the emoji of a text over the room that the text keeps for them. They have colours of their own and take only the text's opacity.</summary>
public sealed class IconRenderer : Graphic
{
    internal AppText? targetText_;

    public IconRenderer() => HitTarget = false;

    public override Texture Texture => EmojiIconResources.EmojiTexture;

    /// <summary>The text has been set anew, and its emoji may stand elsewhere.</summary>
    public void OnPopulateMeshRequestFromTargetText() => MarkDirty();

    protected override void Populate(UiMesh mesh)
    {
        if (!targetText_.IsAlive()) return;
        var half = new Vector2(targetText_.ShownSize / 2);
        // The text tells places in its own rectangle, whose pivot may differ.
        var origin = Rect.Min - targetText_.Rect.Min;
        uint color = (ShownColor * new Color(1, 1, 1, targetText_.Color.A)).Packed;
        foreach (var info in targetText_.ReplaceInfos)
        {
            if (info.Emoji.Sprite is not { } sprite) continue;
            var middle = origin + info.Vert;
            mesh.AddQuad(middle - half, middle + half, sprite.Uv.From, sprite.Uv.To, color);
        }
    }
}
