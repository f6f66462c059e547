using System.Numerics;

namespace Quorlane.Client.Sound;

/// <summary>Shows a movie in the <see cref="Image"/> on its object. The last frame stays when the movie is over. A mask can make the edges soft.</summary>
public sealed class MovieRenderTexture : Component
{
    public Sprite? maskTexture { get; set; }

    public void Show(RenderTarget movie, bool mask)
    {
        var image = Get<Image>()!;
        image.Sprite = movie.Sprite;
        image.Color = Color.White;
        image.Material = mask ? Mask() : null;
    }

    Material? Mask()
    {
        if (maskTexture == null || Bundles.Find<Material>("shader/MovieRenderText2d")?.Copy() is not { } material) return null;
        var (from, to) = maskTexture.Uv;
        material.Values.Set("_MaskTex", maskTexture.Texture);
        material.Values.Set("_MaskTex_ST", new Vector4(to - from, from.X, from.Y));
        return material;
    }
}
