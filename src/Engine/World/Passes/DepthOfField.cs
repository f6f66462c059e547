using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Blurs what lies before or behind the distance that the camera is set to.</summary>
public sealed class DepthOfField : PostPass
{
    static readonly Material mix = new("depth of field", LoadShader("DepthOfField.frag"));

    /// <summary>Metres to what is quite sharp.</summary>
    public float Distance { get; set; } = 10;

    /// <summary>How quickly things blur away from there.</summary>
    public float Aperture { get; set; } = 3;

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        var small = NeedTarget(0, picture.Width / 3, picture.Height / 3);
        var other = NeedTarget(1, picture.Width / 3, picture.Height / 3);
        Blur(picture, small, other, distance: 1);
        mix.Values.Set("Depths", picture.Depth!);
        // The share of a place is a straight line over its depth, as is the inverse of its distance.
        float flat = camera.Projection.M33;
        float slope = camera.Projection.M43;
        float rise = Aperture * Distance / slope;
        mix.Values.Set("Lens", new Vector2(-2 * rise, Aperture + rise * (1 + flat)));
        // The picture's depths are read here, so they must not belong to what is drawn into.
        Painter.Use(picture, colorOnly: true);
        ScreenQuad.Draw(mix, small.Sprite, Color.White);
        Painter.Use(picture);
    }
}
