/*
 * Tests ray casts against box, sphere, capsule and mesh colliders, and makes the hits visible.
 * Open places one shape of each kind. The steps aim through the camera at each shape, then past
 * one, and last send a ray through two in a row. Nearest and Rays.Cast find the hits, and Mark
 * replaces the beads and highlights of the previous step with new ones. The checks cast again
 * themselves and do not depend on what Mark left.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows a collider of each kind. Rays from the camera highlight the colliders that they hit, and leave a bead at each hit.</summary>
sealed class RaysScene : TestScene
{
    static readonly Color amber = Theme.Color("amber");
    readonly List<SceneObject> shown = [];
    Camera camera = null!;

    protected override void Open()
    {
        camera = Stage.Light(new(0, 9, -9), down: 42);
        // The floor gets no collider, so a ray that misses the shapes can count as hitting
        // nothing.
        Shapes.Show("Floor", Shapes.Floor(8, 12, Theme.Color("indigo"), Color.Lerp(Theme.Color("indigo"), Theme.Color("night"), 0.3f)), castsShadow: false);
        var teal = Theme.Color("teal");
        // The mesh is built 0.5 above the object's origin to stand on the floor, so the collider's
        // centre has to move up as well.
        Shapes.Show("Box", Shapes.Box(teal, new(0, 0.5f, 0), Vector3.One), new(-1.5f, 0, 3.2f)).Add<BoxCollider>().Center = new(0, 0.5f, 0);
        Shapes.Show("Ball", Shapes.Ball(teal, new(0, 0.5f, 0), Vector3.One), new(1.5f, 0, 3.2f)).Add<SphereCollider>().Center = new(0, 0.5f, 0);
        // This mesh has its middle at the origin, so the object itself is raised by half the
        // height of 2, and the collider needs no offset.
        var capsule = Shapes.Show("Capsule", Shapes.Capsule(teal, 0.4f, 2), new(-1.5f, 1, 0)).Add<CapsuleCollider>();
        capsule.Radius = 0.4f;
        capsule.Height = 2;
        var cross = Shapes.Show("Mesh",
            Shapes.Join("cross", Shapes.Box(teal, new(0, 0.9f, 0), new(1.6f, 0.4f, 0.4f)), Shapes.Box(teal, new(0, 0.9f, 0), new(0.4f, 1.8f, 0.4f))), new(1.5f, 0, 0));
        cross.GetBelow<MeshRenderer>().First().Add<MeshCollider>();
    }

    public RaysScene()
    {
        foreach (string name in (string[])["Box", "Ball", "Capsule", "Mesh"])
        {
            Do($"look at the {name.ToLowerInvariant()}", () => Look(At(name) + new Vector3(0, 0.9f, 0)));
            Check("it is hit first", () => Nearest(At(name) + new Vector3(0, 0.9f, 0))?.Collider.Object.Root.Name == name);
        }
        // The arm ends at a height of 1.1 and the post is 0.2 wide to each side, so a point 0.6 to
        // the side and 1.5 up lies in the open corner between them. A collider that merely
        // enclosed the cross would be hit.
        Do("look past the cross's arm", () => Look(At("Mesh") + new Vector3(0.6f, 1.5f, 0)));
        Check("nothing is there", () => Nearest(At("Mesh") + new Vector3(0.6f, 1.5f, 0)) == null);
        Do("send one through a row", () => Mark(Rays.Cast(Row)));
        Look("one through a row");
        Check("both are hit, the nearest first", () => string.Join(' ', Rays.Cast(Row).Select(h => h.Collider.Object.Root.Name)) == "Capsule Box");
    }

    /// <summary>
    /// Runs along x = -1.5 from z = -4, so it meets the capsule at z = 0 before the box at z = 3.2.
    /// </summary>
    static Ray Row => new(new(-1.5f, 0.7f, -4), Vector3.UnitZ);
    /// <summary>
    /// Drops the height, because the capsule's object stands at 1 and the others at 0; aim points
    /// then count from the floor.
    /// </summary>
    static Vector3 At(string name) => Scenes.FindObject(name)!.Position with { Y = 0 };

    RayHit? Nearest(Vector3 point)
    {
        // Goes to the screen and back instead of aiming directly, so the checks also cover both
        // conversions of the camera.
        var pixel = camera.WorldToScreen(point);
        return Rays.Nearest(camera.ScreenToRay(new(pixel.X, pixel.Y)));
    }

    void Look(Vector3 point) => Mark(Nearest(point) is { } hit ? [hit] : []);

    void Mark(List<RayHit> hits)
    {
        foreach (var old in shown) old.Destroy();
        shown.Clear();
        // Clears the overrides of all renderers in the scene, so highlights never pile up.
        foreach (var renderer in Scenes.AllObjects().Select(o => o.Get<MeshRenderer>()).OfType<MeshRenderer>()) renderer.Overrides = null;
        foreach (var hit in hits)
        {
            shown.Add(Shapes.Show("Bead", Shapes.Ball(amber, Vector3.Zero, new(0.2f)), hit.Point));
            var glow = new ShaderValues();
            glow.Set("_AddColor", amber * 0.35f);
            // Goes through the root, because the cross has its collider on the object of its
            // renderer and not on the root.
            hit.Collider.Object.Root.GetBelow<MeshRenderer>().First().Overrides = glow;
        }
    }
}
