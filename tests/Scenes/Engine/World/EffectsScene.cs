/*
 * Builds a small underground room with two figures, then changes how the camera renders it and
 * saves a picture after most changes. The constructor only queues steps; their lambdas read the
 * camera, figure and effect fields later, after Open and earlier steps have set them. Steps build
 * on each other, so each change to fog, resolution or ghost is undone before the next subject. The
 * last steps follow particle effects from their start until they report that they are finished.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows each effect that changes the whole picture in a step of its own, and then fog, a coarser picture, a ghost and particles.</summary>
sealed class EffectsScene : TestScene
{
    /// <summary>
    /// The number of the layer reserved for the ghost. Camera masks use it as a bit, 1u &lt;&lt;
    /// 14, while objects take the plain number.
    /// </summary>
    const int Ghosts = 14;

    Camera camera = null!, ghosts = null!;
    ClipPlayer akari = null!;
    Effect gate = null!, blow = null!;

    protected override void Open()
    {
        camera = Stage.Light(new(0, 3.6f, -4.6f), down: 32, fieldOfView: 46);
        var parts = Bundles.Find<SceneObject>("terrain_underground1/terrain_underground1")!;
        // The row at z = 6 becomes wall, alternating wall1 and wall2 by the parity of x; the rest
        // becomes floor. The addition binds tighter than the &, so the result is 0 to 3 even for
        // negative cells: x = -4, z = -3 gives -37 & 3 = 3, hence floor4.
        for (int x = -4; x <= 4; x++)
            for (int z = -3; z <= 6; z++)
                parts.Find(z == 6 ? $"wall{1 + (x & 1) * 1}" : $"floor{1 + (x * 7 + z * 3 & 3)}")!.Copy().Position = new(x, 0, z);
        foreach (var (part, x, z) in ((string, float, float)[])[("prop1", -1.6f, 2.4f), ("prop4", 1.6f, 3), ("portal", 0, 3.5f)])
            parts.Find(part)!.Copy().Position = new(x, 0, z);
        Stage.Figure("ririka", new(-0.7f, 0, 0.2f), 190);
        akari = Stage.Figure("akari", new(0.8f, 0, 1.2f), 160);
        // As a child of the main camera it shares its position and direction, and with the same
        // field of view both pictures line up. Order 1 and the missing background let it draw over
        // the first picture. It stays disabled until SetGhost turns it on.
        ghosts = new SceneObject("Ghosts", camera.Object).Add<Camera>();
        ghosts.Enabled = false;
        ghosts.Order = 1;
        ghosts.Layers = 1u << Ghosts;
        ghosts.Background = null;
        ghosts.FieldOfView = camera.FieldOfView;
    }

    public EffectsScene()
    {
        // Each Show queues three steps: apply, wait, save.
        Show<DepthOfField>(pass => { pass.Distance = 5.2f; pass.Aperture = 4; });
        Show<Bloom>(pass => pass.Rounds = 2);
        Show<ColorFilter>(pass => { pass.Add = Theme.Color("indigo") * 0.6f; pass.Multiply = Theme.Color("amber"); });
        Show<MotionBlur>(_ => { });
        Do("nothing of it", RemovePasses);
        Do("fog", () => SetFog(8));
        Look("fog");
        Do("clear air, and half as many points along each edge", () =>
        {
            SetFog(0);
            camera.Resolution = 0.5f;
        });
        Look("half resolution");
        Do("all points again", () => camera.Resolution = 1);
        Do("a ghost, by a second camera", () => SetGhost(true));
        Look("ghost");
        Do("no ghost", () => SetGhost(false));
        Do("the gate breathes", () => gate = Play("Gate", new(0, 0.15f, 3.5f)));
        Wait(1.2f);
        Do("a blow", () => blow = Play("Hit", new(-0.7f, 0.8f, -0.1f)));
        Wait(0.12f);
        Look("gate and blow");
        Until("it is over", () => blow.IsFinished);
        Do("strength comes back", () => Play("Heal", new(0.8f, 0, 1.2f)));
        Wait(0.6f);
        Look("strength");
        Do("close the gate", () => gate.Stop());
        // Stop does not finish the effect at once: particles already in the air live on, so this
        // check must come directly after it.
        Check("its last embers still fly", () => !gate.IsFinished);
        Until("they are gone", () => gate.IsFinished);
    }

    static Effect Play(string name, Vector3 at)
    {
        var effect = Bundles.Find<SceneObject>("effect/" + name)!.Copy();
        effect.Position = at;
        return effect.Get<Effect>()!;
    }

    /// <summary>
    /// The start is fixed at 3, so an end of 0 lies before it; the steps use that value for clear
    /// air.
    /// </summary>
    static void SetFog(float end)
    {
        var air = Scenes.FindComponent<Atmosphere>()!;
        air.FogColor = Theme.Color("indigo");
        air.FogStart = 3;
        air.FogEnd = end;
    }

    /// <summary>
    /// Shows the figure as a ghost, or as usual again. A second camera draws the ghost's layer half transparent over the picture of the first camera.
    /// </summary>
    void SetGhost(bool on)
    {
        // One set of values serves all renderers of the figure. Setting Overrides to null brings
        // back the normal look.
        var veil = new ShaderValues();
        veil.Set("_Visible", Color.White.WithAlpha(0.5f));
        foreach (var renderer in akari.Object.GetBelow<MeshRenderer>())
        {
            renderer.Overrides = on ? veil : null;
            renderer.Object.Layer = on ? Ghosts : 0;
        }
        // The first camera must skip the ghost's layer, or it would draw the figure a second time
        // beneath the veil. The mask can stay when the ghost ends, because the renderers return to
        // layer 0.
        camera.Layers = ~(1u << Ghosts);
        ghosts.Enabled = on;
    }

    void RemovePasses()
    {
        // Loops over a copy, as Remove changes the components that are being listed.
        foreach (var pass in camera.Object.Components.OfType<PostPass>().ToArray()) pass.Remove();
    }

    /// <summary>Adds steps that apply a single effect to the camera's picture and save the result.</summary>
    void Show<T>(Action<T> set) where T : PostPass, new()
    {
        Do(typeof(T).Name, () =>
        {
            // Earlier passes would otherwise add to this one, and the picture would not show a
            // single effect.
            RemovePasses();
            set(camera.Add<T>());
        });
        Wait(0.3f);
        Look(typeof(T).Name);
    }
}
