namespace Quorlane.Engine;

/// <summary>Lets the light of bright parts of the picture spread beyond their edges.</summary>
public sealed class Bloom : PostPass
{
    /// <summary>The brightness from which on a part of the picture gives light, from 0 to 1.</summary>
    public float Threshold { get; set; } = 0.85f;
    public float Intensity { get; set; } = 0.6f;

    /// <summary>How far the light spreads in the first round.</summary>
    public float Spread { get; set; } = 1;
    /// <summary>How often the light is spread. It goes further in each round.</summary>
    public int Rounds { get; set; } = 1;

    /// <summary>The light that has been spread. It is added when the picture is copied to the screen.</summary>
    internal Texture? Glow { get; private set; }

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        var small = GetTarget(0, picture.Width / 4, picture.Height / 4);
        var other = GetTarget(1, picture.Width / 4, picture.Height / 4);
        Bright.Values.Set("Threshold", Threshold);
        Blur(picture, small, other, Spread, first: Bright);
        for (int round = 2; round <= Rounds; round++) Blur(small, small, other, Spread * round);
        Painter.Use(picture);
        Glow = small.Texture;
    }
}
