using System.Numerics;

namespace Quorlane.Engine;

/// <summary>An effect that changes the whole image of the camera on the same object.</summary>
public abstract class PostPass : Component
{
    /// <summary>Makes the copy of a render target opaque, because the original's alpha channel holds other data.</summary>
    internal static readonly Material Solid = new("solid", LoadShader("Solid.frag")) { Blend = Blend.Replace };

    static readonly Shader spread = LoadShader("Blur.frag");
    static readonly Material blur = new("blur", spread.With(ShaderFeatures.None)) { Blend = Blend.Replace };

    /// <summary>A material that blurs only what is brighter than the value "Threshold".</summary>
    private protected static Material Bright { get; } = new("bright", spread.With(ShaderFeatures.BRIGHT)) { Blend = Blend.Replace };

    readonly List<RenderTarget> targets = [];

    /// <summary>Changes the image of a camera.</summary>
    /// <param name="picture">The render target with the image. It is the current target, and must be so again at the end.</param>
    internal abstract void Apply(Camera camera, RenderTarget picture);

    internal static Shader LoadShader(string file) => new(file, null, WorldPass.ReadCode(file));

    protected override void OnDisable()
    {
        foreach (var target in targets) target.Dispose();
        targets.Clear();
    }

    /// <summary>Returns a render target for the effect's own use. It is kept until the effect asks for another size or is switched off.</summary>
    private protected RenderTarget GetTarget(int index, int width, int height)
    {
        while (targets.Count <= index) targets.Add(new RenderTarget(GetType().Name, width, height));
        if (targets[index].Width == width && targets[index].Height == height) return targets[index];
        targets[index].Dispose();
        return targets[index] = new RenderTarget(GetType().Name, width, height);
    }

    /// <summary>Copies one render target into another.</summary>
    /// <param name="material">The material to draw with. Its blend mode must be <see cref="Blend.Replace"/>.</param>
    private protected static void Redraw(RenderTarget from, RenderTarget to, Material material)
    {
        Painter.SetTarget(to);
        ScreenQuad.Draw(material, from.Sprite, Color.White);
    }

    /// <summary>Blurs a render target into a smaller one, first horizontally and then vertically.</summary>
    /// <param name="distance">How far the blur reaches, in pixels of the smaller render target.</param>
    /// <param name="first">The material for the horizontal blur; null for the usual one.</param>
    /// <param name="between">A temporary render target for the result of the horizontal blur, as large as "into".</param>
    private protected static void Blur(RenderTarget picture, RenderTarget into, RenderTarget between, float distance, Material? first = null)
    {
        first ??= blur;
        first.Values.Set("Step", new Vector2(distance / into.Width, 0));
        Redraw(picture, between, first);
        blur.Values.Set("Step", new Vector2(0, distance / into.Height));
        Redraw(between, into, blur);
    }
}
