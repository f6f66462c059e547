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

    /// <summary>Draws the same surfaces in white, without light, shadows and outlines, as Raylib does it alone.</summary>
    /// <param name="over">What is drawn over them.</param>
    public static Action PlainMeshes(Action? over = null)
    {
        var meshes = WorldRenderer.Running.OfType<MeshRenderer>().Where(r => r.Mesh != null).Select(r => (Upload(r.Mesh!), Matrix4x4.Transpose(r.Object.ToWorld))).ToArray();
        var eye = Scenes.FindComponent<Camera>()!;
        var forward = Vector3.Transform(Vector3.UnitZ, eye.Object.WorldRotation);
        var camera = new Camera3D(eye.Object.WorldPosition, eye.Object.WorldPosition + forward, Vector3.UnitY, eye.FieldOfView, CameraProjection.Perspective);
        var material = Raylib.LoadMaterialDefault();
        return () =>
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            Raylib.BeginMode3D(camera);
            foreach (var (mesh, place) in meshes) Raylib.DrawMesh(mesh, material, place);
            Raylib.EndMode3D();
            over?.Invoke();
            Raylib.EndDrawing();
        };
    }

    static Raylib_cs.Mesh Upload(Engine.Mesh source)
    {
        var mesh = new Raylib_cs.Mesh(source.Vertices.Length, source.Indices.Length / 3);
        mesh.AllocVertices();
        mesh.AllocIndices();
        for (int i = 0; i < source.Vertices.Length; i++) ((Vector3*)mesh.Vertices)[i] = source.Vertices[i].Position;
        source.Indices.CopyTo(new Span<ushort>(mesh.Indices, source.Indices.Length));
        Raylib.UploadMesh(ref mesh, false);
        return mesh;
    }
}
