using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// An effect that changes the whole picture of the camera on the same object. It only works if the camera draws on the screen.
/// <see cref="CameraPicture"/> decides the order of the effects.
/// </summary>
public abstract class PostPass : Component
{
    /// <summary>Copies a picture without its opacity, which was only needed while the picture was drawn.</summary>
    internal static readonly Material Solid = new("solid", LoadShader("Solid.frag")) { Blend = Blend.Replace };

    static readonly Shader spread = LoadShader("Blur.frag");
    static readonly Material blur = new("blur", spread.With(ShaderWords.None)) { Blend = Blend.Replace };

    /// <summary>Blurs only what is brighter than the value "Threshold".</summary>
    private protected static Material Bright { get; } = new("bright", spread.With(ShaderWords.BRIGHT)) { Blend = Blend.Replace };

    readonly List<RenderTarget> targets = [];

    /// <summary>Changes the picture of a camera.</summary>
    /// <param name="picture">The picture to change. It is the current target, and must be the current target again at the end.</param>
    internal abstract void Apply(Camera camera, RenderTarget picture);

    internal static Shader LoadShader(string file) => new(file, null, WorldPass.ReadCode(file));

    protected override void OnDisable()
    {
        foreach (var target in targets) target.Dispose();
        targets.Clear();
    }

    /// <summary>Returns a picture for the effect's own use. As long as code asks for the same size, it gets the same picture.</summary>
    private protected RenderTarget GetTarget(int index, int width, int height)
    {
        while (targets.Count <= index) targets.Add(new RenderTarget(GetType().Name, width, height));
        if (targets[index].Width == width && targets[index].Height == height) return targets[index];
        targets[index].Dispose();
        return targets[index] = new RenderTarget(GetType().Name, width, height);
    }

    /// <summary>Draws a picture into another one.</summary>
    /// <param name="material">The material to draw with. It must replace what is in the target.</param>
    private protected static void Redraw(RenderTarget from, RenderTarget to, Material material)
    {
        Painter.Use(to);
        ScreenQuad.Draw(material, from.Sprite, Color.White);
    }

    /// <summary>Blurs a picture into a smaller one, first horizontally and then vertically.</summary>
    /// <param name="distance">How far the blur reaches, in pixels of the smaller picture.</param>
    /// <param name="first">A material for the first step that does more than to blur; null if it should only blur.</param>
    /// <param name="between">A picture of the smaller size for the result of the first step.</param>
    private protected static void Blur(RenderTarget picture, RenderTarget into, RenderTarget between, float distance, Material? first = null)
    {
        first ??= blur;
        first.Values.Set("Step", new Vector2(distance / into.Width, 0));
        Redraw(picture, between, first);
        blur.Values.Set("Step", new Vector2(0, distance / into.Height));
        Redraw(between, into, blur);
    }
}
