namespace Quorlane.Engine;

/// <summary>Changes the colours of the camera's whole image: first adds a colour, and then multiplies by another one.</summary>
public sealed class ColorFilter : PostPass
{
    static readonly Material add = new("add") { Blend = Blend.Add }, multiply = new("multiply") { Blend = Blend.Multiply };

    public Color Add { get; set; } = Color.Black;
    public Color Multiply { get; set; } = Color.White;

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        if (Add != Color.Black) ScreenQuad.Draw(add, null, Add);
        if (Multiply != Color.White) ScreenQuad.Draw(multiply, null, Multiply);
    }
}
