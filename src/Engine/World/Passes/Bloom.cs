namespace Quorlane.Engine;

/// <summary>Lets the light of bright parts of the image spread beyond their edges.</summary>
public sealed class Bloom : PostPass
{
    /// <summary>The brightness above which a pixel gives light, from 0 to 1.</summary>
    public float Threshold { get; set; } = 0.85f;
    public float Intensity { get; set; } = 0.6f;

    /// <summary>The reach of the first blur, in pixels of an image with a quarter of the full width and height.</summary>
    public float Spread { get; set; } = 1;
    /// <summary>How many times the light is blurred, each time over a larger distance.</summary>
    public int Rounds { get; set; } = 1;

    /// <summary>The blurred light. It is added when the camera's image is copied to the screen.</summary>
    internal Texture? Glow { get; private set; }

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        var small = GetTarget(0, picture.Width / 4, picture.Height / 4);
        var temporary = GetTarget(1, picture.Width / 4, picture.Height / 4);
        Bright.Values.Set("Threshold", Threshold);
        // The material "Bright" leaves out everything that is darker than the threshold.
        Blur(picture, into: small, between: temporary, Spread, first: Bright);
        for (int round = 2; round <= Rounds; round++) Blur(small, into: small, between: temporary, Spread * round);
        Painter.SetTarget(picture);
        Glow = small.Texture;
    }
}
