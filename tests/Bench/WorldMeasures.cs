/*
 * Measures a lit room and supplies the plain counterpart for 3D scenes, which RunMeasures uses
 * too. PlainMeshes takes a snapshot of the running renderers, the camera and the particles,
 * uploads the meshes, and returns an action that only draws them. The scene must therefore be set
 * up before the call, and later movement does not show in the plain frames.
 */
using System.Numerics;
using Quorlane.Engine;
using Quorlane.TestScenes;
using Raylib_cs;

namespace Quorlane.Bench;

static unsafe class WorldMeasures
{
    public static (Action, Action) Room()
    {
        ScenePlayer.Create(ScenePlayer.Find("World")!).Begin();
        return (() => Window.ShowFrame(1 / 60f), PlainMeshes());
    }

    /// <summary>
    /// Returns an action that draws the same surfaces and particles as the game, with Raylib alone. The surfaces are white, without light, shadows
    /// and outlines.
    /// </summary>
    /// <param name="over">Draws the interface over the surfaces; null to draw no interface.</param>
    public static Action PlainMeshes(Action? over = null)
    {
        // Uploading happens here, outside the timed action. The matrices are transposed because
        // System.Numerics keeps the translation in the last row, and Raylib expects it in the last
        // column.
        var meshes = WorldRenderer.Running.OfType<MeshRenderer>().Where(r => r.Mesh != null).Select(r => (Upload(r.Mesh!), Matrix4x4.Transpose(r.Object.ToWorld))).ToArray();
        // Takes the first camera that draws to the window. Without one, First throws and the
        // measurement is reported as failed.
        var eye = Painter.All.OfType<Camera>().First(camera => camera.Target == null);
        var forward = Vector3.Transform(Vector3.UnitZ, eye.Object.WorldRotation);
        var camera = new Camera3D(eye.Object.WorldPosition, eye.Object.WorldPosition + forward, Vector3.UnitY, eye.FieldOfView, CameraProjection.Perspective);
        var material = Raylib.LoadMaterialDefault();
        var particles = WorldRenderer.Running.OfType<ParticleEmitter>().Where(e => e.Sprite != null).SelectMany(e => Particles(e, eye.Object.WorldPosition)).ToArray();
        return () => PlainFrame.Show(() =>
        {
            PlainFrame.InWorld(camera, () =>
            {
                foreach (var (mesh, place) in meshes) Raylib.DrawMesh(mesh, material, place);
                // Particles come after the surfaces, because they are tested against the depth
                // that the surfaces have written.
                DrawParticles(camera, particles);
            });
            over?.Invoke();
        });
    }

    record struct Billboard(Texture2D Picture, Rectangle Part, Vector3 At, Vector2 Size, float Turn, Raylib_cs.Color Color);

    static Billboard[] Particles(ParticleEmitter emitter, Vector3 eye)
    {
        var sprite = emitter.Sprite!;
        var seen = new List<Billboard>();
        foreach (ref readonly var particle in emitter.Flow.All)
        {
            var (size, color) = emitter.Flow.LookOf(particle, emitter.Color, emitter.Tint);
            var at = emitter.StaysBehind ? particle.Position : Vector3.Transform(particle.Position, emitter.Object.ToWorld);
            // Pulls the particle towards the eye and shrinks it by the same share, so it looks
            // equally large but is hidden less by surfaces close to it. With Nearer = 2 and a
            // distance of 10, the share is 0.8. The floor of 0.1 keeps it in front of the eye when
            // the distance is 2 or less.
            float share = MathF.Max(1 - emitter.Nearer / Vector3.Distance(at, eye), 0.1f), width = size * share * emitter.Object.WorldScale.X;
            // The colour is packed with red in the lowest byte and alpha in the highest:
            // 0x80FF4020 gives red 32, green 64, blue 255 and alpha 128.
            seen.Add(new(sprite.Texture.Gpu, new(sprite.Area.X, sprite.Area.Y, sprite.Area.Z, sprite.Area.W), Vector3.Lerp(eye, at, share),
                new(width, width * sprite.Size.Y / sprite.Size.X), particle.Angle, new((byte)color, (byte)(color >> 8), (byte)(color >> 16), (byte)(color >> 24))));
        }
        return [.. seen];
    }

    static void DrawParticles(Camera3D camera, Billboard[] particles)
    {
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        // Particles are still tested against the surfaces but write no depth, so they cannot cut
        // holes into each other.
        Rlgl.DisableDepthMask();
        foreach (var (picture, part, at, size, turn, color) in particles)
            Raylib.DrawBillboardPro(camera, picture, part, at, Vector3.UnitY, size, size / 2, turn, color);
        // Raylib collects the quads and draws them later. They must be drawn before the depth mask
        // is back on, or they would write depth after all.
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableDepthMask();
        Raylib.EndBlendMode();
    }

    static Raylib_cs.Mesh Upload(Engine.Mesh source)
    {
        var mesh = new Raylib_cs.Mesh(source.Vertices.Length, source.Indices.Length / 3);
        mesh.AllocVertices();
        mesh.AllocIndices();
        // Only positions and indices are copied, which is all that a plain white surface needs.
        for (int i = 0; i < source.Vertices.Length; i++) ((Vector3*)mesh.Vertices)[i] = source.Vertices[i].Position;
        source.Indices.CopyTo(new Span<ushort>(mesh.Indices, source.Indices.Length));
        Raylib.UploadMesh(ref mesh, false);
        return mesh;
    }
}
