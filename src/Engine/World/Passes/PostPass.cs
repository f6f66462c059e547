using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Changes the picture of the camera on the same object, if that goes to the screen. Their order is fixed: see <see cref="CameraPicture"/>.</summary>
public abstract class PostPass : Component
{
    /// <summary>Draws a picture without its opacity, which only served its own drawing.</summary>
    internal static readonly Material Solid = new("solid", LoadShader("Solid.frag")) { Blend = Blend.Replace };

    static readonly Shader spread = LoadShader("Blur.frag");
    static readonly Material blur = new("blur", spread.With(ShaderWords.None)) { Blend = Blend.Replace };

    /// <summary>Spreads only what is brighter than its "Threshold".</summary>
    private protected static Material Bright { get; } = new("bright", spread.With(ShaderWords.BRIGHT)) { Blend = Blend.Replace };

    readonly List<RenderTarget> targets = [];

    /// <param name="picture">Is being drawn into, and stays so.</param>
    internal abstract void Apply(Camera camera, RenderTarget picture);

    internal static Shader LoadShader(string file) => new(file, null, WorldPass.Code(file));

    protected override void OnDisable()
    {
        foreach (var target in targets) target.Dispose();
        targets.Clear();
    }

    /// <summary>A target that stays the pass's own as long as it is asked for with the same size.</summary>
    private protected RenderTarget NeedTarget(int index, int width, int height)
    {
        while (targets.Count <= index) targets.Add(new RenderTarget(GetType().Name, width, height));
        if (targets[index].Width == width && targets[index].Height == height) return targets[index];
        targets[index].Dispose();
        return targets[index] = new RenderTarget(GetType().Name, width, height);
    }

    /// <param name="material">Replaces what was there.</param>
    private protected static void Redraw(RenderTarget from, RenderTarget to, Material material)
    {
        Painter.Use(to);
        ScreenQuad.Draw(material, from.Sprite, Color.White);
    }

    /// <summary>Spreads each point of a picture sideways, then up and down, into a smaller one.</summary>
    /// <param name="distance">In points of the smaller one.</param>
    /// <param name="first">What else is done on the way sideways.</param>
    private protected static void Blur(RenderTarget picture, RenderTarget into, RenderTarget between, float distance, Material? first = null)
    {
        first ??= blur;
        first.Values.Set("Step", new Vector2(distance / into.Width, 0));
        Redraw(picture, between, first);
        blur.Values.Set("Step", new Vector2(0, distance / into.Height));
        Redraw(between, into, blur);
    }
}
