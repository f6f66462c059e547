using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

enum PassKind { Surface, Outline, Shadow }

/// <summary>What a shader is to do, each a word that is defined in its code.</summary>
[Flags]
enum ShaderWords { None, GROUND = 1, SKINNED = 2, PLAIN = 4, OUTLINE = 8, SHADOW = 16, PICTURE = 32, OWN_SURFACE = 64, SOLID = 128, SOFT_EDGES = 256, GLOW = 512, BRIGHT = 1024 }

/// <summary>One run over things to draw, with all that is the same for each of them.</summary>
sealed unsafe class WorldPass(PassKind kind)
{
    public const int MaxBones = 64;

    static readonly Shader standard = new("World", Code("World.vert"), Code("World.frag"));
    static readonly Material plain = new("plain");
    static readonly float[] rows = new float[MaxBones * 12];

    /// <summary>What a surface looks like whose material says nothing.</summary>
    static readonly ShaderValues neutral = new();

    /// <summary>Metres that the thing to be drawn next may stray from its true shape without anybody seeing it.</summary>
    public float Tolerance { get; set; }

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

    /// <param name="words">What the shaders are to do besides.</param>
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

    public void Use(WorldRenderer renderer, bool skinned)
    {
        var wanted = renderer.Material ?? plain;
        var next = (wanted.Shader ?? standard).With(Words(wanted, renderer.Overrides, skinned));
        if (next == shader && wanted == material && renderer.Overrides == null && overrides == null) return;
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
        // A picture that nobody has set is looked up in the first slot, where the last letters may still be.
        Rlgl.EnableTexture(Texture.White.Id);
    }

    /// <summary>Decides how what follows mixes with what is there. Raylib lets go of the shader then.</summary>
    public void Mix(Blend blend)
    {
        Painter.Use(blend);
        shader = null;
    }

    /// <summary>Sends where the surface or each of its bones is.</summary>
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

    /// <summary>The picture's directions in the world, for what shall face the camera.</summary>
    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }

    public Vector3 Eye { get; private set; }

    public float Ground { get; private set; }

    /// <summary>Where something that is under the ground stands above it and yet looks the same.</summary>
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

    ShaderWords Words(Material material, ShaderValues? own, bool skinned)
    {
        var all = words | (skinned ? ShaderWords.SKINNED : 0);
        if (kind == PassKind.Outline) return all | ShaderWords.PLAIN | ShaderWords.OUTLINE;
        if (kind == PassKind.Shadow) return all | ShaderWords.PLAIN | ShaderWords.SHADOW;
        if ((material.Values.FindPicture("_MainTex") ?? own?.FindPicture("_MainTex")) != null) all |= ShaderWords.PICTURE;
        return material.Shader != null ? all | ShaderWords.OWN_SURFACE : all;
    }

    /// <summary>A shader that changes the colour of surfaces before light falls on them, in a function "Surface".</summary>
    public static Shader ReadSurface(AssetFile file) =>
        new(file.Name, Code("World.vert"), $"{Code("World.frag")}\n#ifdef OWN_SURFACE\n{file.Text}\n#endif\n");

    internal static string Code(string file)
    {
        using var stream = typeof(WorldPass).Assembly.GetManifestResourceStream(file)!;
        return new StreamReader(stream).ReadToEnd();
    }
}
