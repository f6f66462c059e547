namespace Quorlane.Engine;

/// <summary>Lets bright places shine over their edges.</summary>
public sealed class Bloom : PostPass
{
    /// <summary>The brightness from which on something shines.</summary>
    public float Threshold { get; set; } = 0.85f;
    public float Intensity { get; set; } = 0.6f;

    /// <summary>How far the light reaches in one round, and how many rounds it goes.</summary>
    public float Spread { get; set; } = 1;
    public int Rounds { get; set; } = 1;

    /// <summary>The light that spreads. It is laid onto the screen together with the picture.</summary>
    internal Texture? Glow { get; private set; }

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        var small = NeedTarget(0, picture.Width / 4, picture.Height / 4);
        var other = NeedTarget(1, picture.Width / 4, picture.Height / 4);
        Bright.Values.Set("Threshold", Threshold);
        Blur(picture, small, other, Spread, first: Bright);
        for (int round = 2; round <= Rounds; round++) Blur(small, small, other, Spread * round);
        Painter.Use(picture);
        Glow = small.Texture;
    }
}
