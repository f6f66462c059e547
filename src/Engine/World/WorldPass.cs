using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

enum PassKind { Surface, Outline, Shadow }

/// <summary>Optional parts of a shader. For each flag, a #define with its name is added to the code of the shader.</summary>
[Flags]
enum ShaderWords { None, GROUND = 1, SKINNED = 2, PLAIN = 4, OUTLINE = 8, SHADOW = 16, PICTURE = 32, OWN_SURFACE = 64, SOLID = 128, SOFT_EDGES = 256, GLOW = 512, BRIGHT = 1024 }

/// <summary>
/// Draws the surfaces, the outlines or the shadows of all objects that a camera sees. It keeps the values that are the same for all these objects.
/// </summary>
sealed unsafe class WorldPass(PassKind kind)
{
    public const int MaxBones = 64;

    static readonly Shader standard = new("World", ReadCode("World.vert"), ReadCode("World.frag"));
    static readonly Material plain = new("plain");
    /// <summary>The matrices of the current object as the shader expects them: three rows of four numbers for each matrix.</summary>
    static readonly float[] rows = new float[MaxBones * 12];

    /// <summary>Default shader values, for materials that do not set these values.</summary>
    static readonly ShaderValues neutral = new();

    /// <summary>How many metres the next object may differ from its exact shape without a visible difference.</summary>
    public float Tolerance { get; set; }

    /// <summary>The shaders that have already received the common values in this pass.</summary>
    readonly HashSet<Shader> prepared = [];
    ShaderValues common = null!;
    ShaderWords words;
    Shader? shader;
    Material? material;
    ShaderValues? overrides;

    static WorldPass()
    {
        neutral.Set("_Visible", Color.White);
        neutral.Set("_AddColor", Color.Black);
        neutral.Set("_Condition", new Color(0.5f, 0.5f, 0.5f));
        neutral.Set("_ShadowColor", Color.White);
        neutral.Set("_Glow", 0f);
        neutral.Set("_Outline", 1.6f);
        neutral.Set("_MainTex_ST", new Vector4(1, 1, 0, 0));
    }

    /// <summary>Begins to draw objects for the picture of a camera.</summary>
    /// <param name="words">Optional parts of the shaders that all objects need.</param>
    public WorldPass Begin(Camera camera, ShaderValues common, ShaderWords words = ShaderWords.None)
    {
        this.common = common;
        this.words = words;
        shader = null;
        material = null;
        overrides = null;
        prepared.Clear();
        var turn = camera.Object.WorldRotation;
        var place = camera.Object.WorldPosition;
        Right = Vector3.Transform(Vector3.UnitX, turn);
        Up = Vector3.Transform(Vector3.UnitY, turn);
        Eye = place;
        Ground = common.Find<float>("Ground")!.Value;
        return this;
    }

    /// <summary>Prepares the shader and the material of an object, before the object is drawn.</summary>
    public void Use(WorldRenderer renderer, bool skinned)
    {
        var wanted = renderer.Material ?? plain;
        var next = (wanted.Shader ?? standard).With(Words(wanted, renderer.Overrides, skinned));
        bool isReady = next == shader && wanted == material && renderer.Overrides == null && overrides == null;
        if (isReady) return;
        shader = next;
        material = wanted;
        overrides = renderer.Overrides;
        Rlgl.EnableShader(next.Gpu.Id);
        if (prepared.Add(next)) common.Send(next);
        neutral.Send(next);
        wanted.Values.Send(next);
        overrides?.Send(next);
        if (kind != PassKind.Surface) return;
        int free = wanted.Values.Bind(next);
        overrides?.Bind(next, free);
        // If a shader needs a texture that nothing has set, it takes the one in slot 0. Put a white texture there, because the slot may still contain the
        // characters of a text.
        Rlgl.EnableTexture(Texture.White.Id);
    }

    /// <summary>Sets how the next objects are mixed with what is already drawn. Raylib drops the current shader then, so it must be set again.</summary>
    public void SetBlend(Blend blend)
    {
        Painter.Use(blend);
        shader = null;
    }

    /// <summary>Sends the world matrix of a surface to the shader, or one matrix for each of its bones.</summary>
    public void SendPlaces(ReadOnlySpan<Matrix4x4> places)
    {
        int count = Math.Min(places.Length, MaxBones);
        for (int i = 0; i < count; i++)
        {
            ref readonly var m = ref places[i];
            var row = rows.AsSpan(i * 12);
            row[0] = m.M11;
            row[1] = m.M21;
            row[2] = m.M31;
            row[3] = m.M41;
            row[4] = m.M12;
            row[5] = m.M22;
            row[6] = m.M32;
            row[7] = m.M42;
            row[8] = m.M13;
            row[9] = m.M23;
            row[10] = m.M33;
            row[11] = m.M43;
        }
        fixed (float* data = rows) Rlgl.SetUniform(shader!.Locate("Places"), data, (int)ShaderUniformDataType.Vec4, count * 3);
    }

    /// <summary>The direction in the world that points to the right on the screen. Particles need it to face the camera.</summary>
    public Vector3 Right { get; private set; }
    /// <summary>The direction in the world that points up on the screen.</summary>
    public Vector3 Up { get; private set; }

    /// <summary>The position of the camera in the world.</summary>
    public Vector3 Eye { get; private set; }

    /// <summary>The height of the floor.</summary>
    public float Ground { get; private set; }

    /// <summary>
    /// Returns the point above the ground that looks the same to the camera as a point below the ground. Other points are returned as they are.
    /// </summary>
    public Vector3 OverGround(Vector3 place)
    {
        float lowest = Ground + 0.05f;
        return place.Y < lowest && Eye.Y > lowest ? Vector3.Lerp(Eye, place, (Eye.Y - lowest) / (Eye.Y - place.Y)) : place;
    }

    public void DrawQuads(QuadBatch batch)
    {
        QuadRenderer.DrawInWorld(batch, common.Find<Matrix4x4>("ViewProjection")!.Value);
        shader = null;
    }

    /// <summary>Returns the optional parts of the shader that a surface needs.</summary>
    ShaderWords Words(Material material, ShaderValues? ownValues, bool skinned)
    {
        var tasks = words | (skinned ? ShaderWords.SKINNED : 0);
        if (kind == PassKind.Outline) return tasks | ShaderWords.PLAIN | ShaderWords.OUTLINE;
        if (kind == PassKind.Shadow) return tasks | ShaderWords.PLAIN | ShaderWords.SHADOW;
        if ((material.Values.FindPicture("_MainTex") ?? ownValues?.FindPicture("_MainTex")) != null) tasks |= ShaderWords.PICTURE;
        return material.Shader != null ? tasks | ShaderWords.OWN_SURFACE : tasks;
    }

    /// <summary>Reads a shader that changes the colours of surfaces before they are lit. Its code contains a function "Surface".</summary>
    public static Shader ReadSurface(AssetFile file) =>
        new(file.Name, ReadCode("World.vert"), $"{ReadCode("World.frag")}\n#ifdef OWN_SURFACE\n{file.Text}\n#endif\n");

    /// <summary>Returns the code of a shader that is part of the program.</summary>
    internal static string ReadCode(string file)
    {
        using var stream = typeof(WorldPass).Assembly.GetManifestResourceStream(file)!;
        return new StreamReader(stream).ReadToEnd();
    }
}
