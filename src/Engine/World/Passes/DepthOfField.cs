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
        mix.Values.Set("Lens", GetBlurFormula(camera.Projection));
        // The shader reads the depth buffer, so the buffer must not be a part of the target while the shader draws.
        Painter.SetTarget(picture, colorOnly: true);
        ScreenQuad.Draw(mix, small.Sprite, Color.White);
        Painter.SetTarget(picture);
    }

    /// <summary>Returns the numbers with which the shader calculates the blur of a pixel: blur = X * bufferDepth + Y.</summary>
    Vector2 GetBlurFormula(Matrix4x4 projection)
    {
        float depthAtInfinity = projection.M33;
        float depthPerInverseDistance = projection.M43;
        // Objects at the distance "Distance" are sharp. The blur of a pixel depends on its distance from the camera:
        //   blur = Aperture * (1 - Distance / distanceOfPixel)
        // The depth buffer contains distanceOfPixel in another form:
        //   2 * bufferDepth - 1 = depthAtInfinity + depthPerInverseDistance / distanceOfPixel
        // Together, the two formulas give the blur without distanceOfPixel:
        //   blur = Aperture - blurPerDepth * (2 * bufferDepth - 1 - depthAtInfinity)
        float blurPerDepth = Aperture * Distance / depthPerInverseDistance;
        float factor = -2 * blurPerDepth;
        float offset = Aperture + blurPerDepth * (1 + depthAtInfinity);
        return new(factor, offset);
    }
}
