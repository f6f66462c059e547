using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Blurs objects that are nearer or farther than the distance to which the camera is set.</summary>
public sealed class DepthOfField : PostPass
{
    static readonly Material mix = new("depth of field", LoadShader("DepthOfField.frag"));

    /// <summary>Metres in front of the camera at which objects are sharp.</summary>
    public float Distance { get; set; } = 10;

    /// <summary>How quickly objects become blurred in front of <see cref="Distance"/> and behind it.</summary>
    public float Aperture { get; set; } = 3;

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        var small = GetTarget(0, picture.Width / 3, picture.Height / 3);
        var other = GetTarget(1, picture.Width / 3, picture.Height / 3);
        Blur(picture, small, other, distance: 1);
        mix.Values.Set("Depths", picture.Depth!);
        // The blur depends on 1 / distance, which is a linear function of the value in the depth buffer. So the shader only needs two numbers.
        float flat = camera.Projection.M33;
        float slope = camera.Projection.M43;
        float rise = Aperture * Distance / slope;
        mix.Values.Set("Lens", new Vector2(-2 * rise, Aperture + rise * (1 + flat)));
        // The shader reads the depth buffer, so the buffer must not be a part of the target while the shader draws.
        Painter.SetTarget(picture, colorOnly: true);
        ScreenQuad.Draw(mix, small.Sprite, Color.White);
        Painter.SetTarget(picture);
    }
}
