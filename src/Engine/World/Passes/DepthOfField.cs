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
        var temporary = GetTarget(1, picture.Width / 3, picture.Height / 3);
        Blur(picture, into: small, between: temporary, distance: 1);
        mix.Values.Set("Depths", picture.Depth!);
        // The blur of a pixel is Aperture * (1 - Distance / distanceOfPixel). The shader does not know this distance, but only the value in the depth buffer.
        // So express the blur as factor * bufferDepth + offset.
        float depthAtInfinity = camera.Projection.M33;
        float depthPerInverseDistance = camera.Projection.M43;
        // The projection gives each point a depth of depthAtInfinity + depthPerInverseDistance / distanceOfPixel.
        float blurPerDepth = Aperture * Distance / depthPerInverseDistance;
        // This depth goes from -1 to 1, but the depth buffer stores it as 0 to 1. So it is 2 * bufferDepth - 1.
        float factor = -2 * blurPerDepth;
        float offset = Aperture + blurPerDepth * (1 + depthAtInfinity);
        mix.Values.Set("Lens", new Vector2(factor, offset));
        // The shader reads the depth buffer, so the buffer must not be a part of the target while the shader draws.
        Painter.SetTarget(picture, colorOnly: true);
        ScreenQuad.Draw(mix, small.Sprite, Color.White);
        Painter.SetTarget(picture);
    }
}
