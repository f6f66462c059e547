/*
 * Checks rays against colliders and the conversion between world points and screen pixels. Make
 * builds each collider shape under the same shifted, turned and enlarged object, so a hit is right
 * only if the whole transform is applied. The other tests cover the order and filtering of hits,
 * and whether a camera's ray leads back to the point its pixel came from.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class RayTests : EngineTest
{
    static readonly Vector3 above = new(0, 10, 0), down = -Vector3.UnitY;

    /// <summary>Creates a collider of the given shape around (5, 0, 0), rotated by 90 degrees and scaled by 2.</summary>
    static Collider Make(string shape)
    {
        // The turn lays the local y axis along world x. With the scale of 2, the box of height 3
        // reaches from x = 2 to 8, and its top lies at y = 1.
        var at = new SceneObject(shape) { Position = new(5, 0, 0), Angles = new(0, 0, 90), Scale = new(2) };
        return shape switch
        {
            "box" => Filled(at.Add<BoxCollider>(), c => c.Size = new(1, 3, 1)),
            "ball" => Filled(at.Add<SphereCollider>(), c => c.Radius = 0.5f),
            "capsule" => Filled(at.Add<CapsuleCollider>(), c => { c.Height = 3; c.Radius = 0.5f; }),
            _ => Filled(at.Add<MeshCollider>(), c => c.Mesh = new("triangle",
                [Corner(0.5f, -1, -1), Corner(0.5f, 1, -1), Corner(0.5f, 0, 1)], [0, 1, 2])),
        };
    }

    static ModelVertex Corner(float x, float y, float z) => new(new(x, y, z), Vector3.UnitX, default, 0, 0, 0, 1);

    static Collider Filled<T>(T collider, Action<T> fill) where T : Collider
    {
        fill(collider);
        return collider;
    }

    /// <summary>
    /// Rays start at height 10, so a top at 1 gives 9. The ball has a radius of 1 in the world: at
    /// x = 5.8 the offset is 0.8, the surface is at 0.6 and the distance is 9.4. The capsule's
    /// round end is centred at x = 7 and gives the same at 7.8. The triangle ends at x = 7.
    /// </summary>
    [Theory]
    [InlineData("box", 5, 9f)]
    [InlineData("box", 7.9f, 9f)]
    [InlineData("box", 8.1f, null)]
    [InlineData("ball", 5, 9f)]
    [InlineData("ball", 5.8f, 9.4f)]
    [InlineData("ball", 6.1f, null)]
    [InlineData("capsule", 5, 9f)]
    [InlineData("capsule", 7.8f, 9.4f)]
    [InlineData("capsule", 8.1f, null)]
    [InlineData("mesh", 5, 9f)]
    [InlineData("mesh", 7.5f, null)]
    public void A_shape_is_hit_where_it_lies(string shape, float x, float? distance)
    {
        var collider = Make(shape);
        // The direction has length 3 on purpose: the distance must still come out in world units,
        // as 9 and not 3.
        var hit = Rays.Nearest(new(above with { X = x }, down * 3));
        Assert.Equal(distance, hit is { } found ? MathF.Round(found.Distance, 3) : null);
        if (hit == null) return;
        Assert.Same(collider, hit.Value.Collider);
        // The normal must point up towards the ray and have length 1 in spite of the scale.
        Assert.True(hit.Value.Normal.Y > 0.5f && MathF.Abs(hit.Value.Normal.Length() - 1) < 1e-4f);
    }

    [Fact]
    public void Every_hit_is_reported_the_nearest_first()
    {
        // The heights are out of order, so the hits must be sorted by distance and not by age.
        foreach (int height in (int[])[2, 6, 4])
        {
            var at = new SceneObject("at " + height) { Position = new(0, height, 0), Layer = height };
            at.Add<BoxCollider>();
        }
        string Names(IEnumerable<RayHit> hits) => string.Join(", ", hits.Select(h => h.Collider.Object.Name));

        Assert.Equal("at 6, at 4, at 2", Names(Rays.Cast(new(above, down))));
        Assert.Equal("at 6, at 4", Names(Rays.Cast(new(above, down), maxDistance: 6)));
        // The layers are a bit mask, so 1 << 2 lets through only the box in layer 2.
        Assert.Equal("at 2", Names(Rays.Cast(new(above, down), layers: 1 << 2)));
        Scenes.FindObject("at 6")!.Active = false;
        Assert.Equal("at 4", Rays.Nearest(new(above, down))!.Value.Collider.Object.Name);
    }

    [Fact]
    public void A_pixels_ray_goes_through_what_the_pixel_shows()
    {
        // The camera hangs under a turned and enlarged rig, so both conversions must respect its
        // parent.
        var camera = new SceneObject("Camera", new SceneObject("Rig") { Position = new(3, 8, -9), Angles = new(40, -20, 0), Scale = new(2) }).Add<Camera>();
        foreach (var point in (Vector3[])[new(0, 0, 0), new(1, 2, 3), new(-2, 0, 1)])
        {
            var seen = camera.WorldToScreen(point);
            var ray = camera.ScreenToRay(new(seen.X, seen.Y));
            // The nearest place on the ray comes from projecting the point onto it, which holds
            // only for a direction of length 1.
            var nearest = ray.At(Vector3.Dot(point - ray.Origin, ray.Direction));
            Assert.True(Vector3.Distance(point, nearest) < 1e-3f, $"{point} is missed by {Vector3.Distance(point, nearest)}");
        }
        // A point on the right of the camera appears on the right of the screen, and a high point appears further up.
        var ahead = new SceneObject("Straight").Add<Camera>();
        var at = ahead.WorldToScreen(new(1, 1, 10));
        // The third value is the depth in front of the camera, in world units.
        Assert.True(at.X > ahead.Pixels.X / 2 && at.Y > ahead.Pixels.Y / 2 && MathF.Abs(at.Z - 10) < 1e-4f);
        // The place of a point below and behind the camera must be below the visible points. Otherwise its sign would cover them.
        Assert.True(ahead.OnCanvas(new(0, -1, -5)).Y < ahead.OnCanvas(new(0, -1, 1)).Y);
    }
}
