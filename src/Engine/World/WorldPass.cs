using System.Numerics;
using Raylib_cs;

namespace Quorlane.Engine;

enum PassKind { Surface, Outline, Shadow }

/// <summary>Optional parts of a shader. For each flag, a #define with its name is added to the code of the shader.</summary>
[Flags]
enum ShaderFeatures { None, GROUND = 1, SKINNED = 2, PLAIN = 4, OUTLINE = 8, SHADOW = 16, PICTURE = 32, OWN_SURFACE = 64, SOLID = 128, SOFT_EDGES = 256, GLOW = 512, BRIGHT = 1024 }

/// <summary>Draws the surfaces, the outlines or the shadows of all objects that a camera sees.</summary>
sealed unsafe class WorldPass(PassKind kind)
{
    public const int MaxBones = 64;

    static readonly Shader defaultShader = new("World", ReadCode("World.vert"), ReadCode("World.frag"));
    static readonly Material defaultMaterial = new("plain");
    /// <summary>The matrices of the current object as the shader expects them: three rows of four numbers for each matrix.</summary>
    static readonly float[] rows = new float[MaxBones * 12];

    /// <summary>Default shader values, for materials that do not set these values.</summary>
    static readonly ShaderValues defaultValues = new();

    /// <summary>How many metres a simpler mesh of the current object may differ from the full one without being noticed.</summary>
    public float MaxMeshDifference { get; set; }

    /// <summary>The shaders that have already received the values of the camera in this pass.</summary>
    readonly HashSet<Shader> shadersWithCameraValues = [];
    /// <summary>The values that are the same for all objects that the camera draws.</summary>
    ShaderValues cameraValues = null!;
    ShaderFeatures commonFeatures;
    Shader? shader;
    Material? material;
    ShaderValues? overrides;

    static WorldPass()
    {
        // These defaults apply unless a material has other values. _Visible multiplies the colours of an object, and _AddColor is added.
        defaultValues.Set("_Visible", Color.White);
        defaultValues.Set("_AddColor", Color.Black);
        // A colour that is brighter than this grey adds light to the object, and a darker one makes the object darker.
        defaultValues.Set("_Condition", new Color(0.5f, 0.5f, 0.5f));
        defaultValues.Set("_ShadowColor", Color.White);
        defaultValues.Set("_Glow", 0f);
        const float OutlineWidthInCanvasUnits = 1.6f;
        defaultValues.Set("_Outline", OutlineWidthInCanvasUnits);
        // The scale of the texture coordinates in x and y, and their offset in x and y.
        defaultValues.Set("_MainTex_ST", new Vector4(1, 1, 0, 0));
    }

    /// <summary>Begins to draw the objects that a camera sees.</summary>
    /// <param name="features">The shader features to switch on for all objects of this pass.</param>
    public WorldPass Begin(Camera camera, ShaderValues common, ShaderFeatures features = ShaderFeatures.None)
    {
        cameraValues = common;
        this.commonFeatures = features;
        shader = null;
        material = null;
        overrides = null;
        shadersWithCameraValues.Clear();
        var turn = camera.Object.WorldRotation;
        var place = camera.Object.WorldPosition;
        Right = Vector3.Transform(Vector3.UnitX, turn);
        Up = Vector3.Transform(Vector3.UnitY, turn);
        Eye = place;
        GroundHeight = common.Find<float>("Ground")!.Value;
        return this;
    }

    /// <summary>Prepares the shader and the material of an object, before the object is drawn.</summary>
    public void SetMaterial(WorldRenderer renderer, bool skinned)
    {
        var newMaterial = renderer.Material ?? defaultMaterial;
        var newShader = (newMaterial.Shader ?? defaultShader).With(FeaturesFor(newMaterial, renderer.Overrides, skinned));
        bool isSameAsBefore = newShader == shader && newMaterial == material && renderer.Overrides == null && overrides == null;
        if (isSameAsBefore) return;
        shader = newShader;
        material = newMaterial;
        overrides = renderer.Overrides;
        Rlgl.EnableShader(newShader.Gpu.Id);
        SendValues(newShader, newMaterial.Values);
        bool hasTextures = kind == PassKind.Surface;
        if (hasTextures) BindTextures(newShader, newMaterial.Values);
    }

    void SendValues(Shader newShader, ShaderValues materialValues)
    {
        // The values of the camera are the same for all its objects, so each shader needs them only once.
        if (shadersWithCameraValues.Add(newShader)) cameraValues.SetUniforms(newShader);
        // Later values replace earlier ones: first the defaults, then those of the material, and then those of this object alone.
        defaultValues.SetUniforms(newShader);
        materialValues.SetUniforms(newShader);
        overrides?.SetUniforms(newShader);
    }

    void BindTextures(Shader newShader, ShaderValues materialValues)
    {
        int nextFreeSlot = materialValues.BindTextures(newShader);
        overrides?.BindTextures(newShader, nextFreeSlot);
        // Slot 0 is selected now. Shaders use it for textures that nothing has set, so put a white texture into this slot.
        Rlgl.EnableTexture(Texture.White.Id);
    }

    /// <summary>Sets how the next objects are mixed with what is already drawn.</summary>
    public void SetBlend(Blend blend)
    {
        Painter.SetBlend(blend);
        // Raylib has dropped the current shader. Forget it, so that SetMaterial enables it again.
        shader = null;
    }

    /// <summary>Sends the world matrix of a surface to the shader, or one matrix for each of its bones.</summary>
    public void SendMatrices(ReadOnlySpan<Matrix4x4> matrices)
    {
        int count = Math.Min(matrices.Length, MaxBones);
        for (int i = 0; i < count; i++) WriteColumns(matrices[i], rows.AsSpan(i * 12));
        fixed (float* data = rows) Rlgl.SetUniform(shader!.LocationOf("Places"), data, (int)ShaderUniformDataType.Vec4, count * 3);
    }

    /// <summary>Writes the first three columns of a matrix, which the shader needs as three rows of four numbers.</summary>
    static void WriteColumns(in Matrix4x4 matrix, Span<float> row)
    {
        row[0] = matrix.M11;
        row[1] = matrix.M21;
        row[2] = matrix.M31;
        row[3] = matrix.M41;
        row[4] = matrix.M12;
        row[5] = matrix.M22;
        row[6] = matrix.M32;
        row[7] = matrix.M42;
        row[8] = matrix.M13;
        row[9] = matrix.M23;
        row[10] = matrix.M33;
        row[11] = matrix.M43;
    }

    /// <summary>The direction in the world that points to the right on the screen. Particles need it to face the camera.</summary>
    public Vector3 Right { get; private set; }
    /// <summary>The direction in the world that points up on the screen.</summary>
    public Vector3 Up { get; private set; }

    /// <summary>The position of the camera in the world.</summary>
    public Vector3 Eye { get; private set; }

    /// <summary>The height of the floor.</summary>
    public float GroundHeight { get; private set; }

    /// <summary>Moves a point that is below the ground towards the camera, until it is above the ground.</summary>
    public Vector3 LiftAboveGround(Vector3 place)
    {
        float lowest = GroundHeight + 0.05f;
        bool isBelowGround = place.Y < lowest && Eye.Y > lowest;
        if (!isBelowGround) return place;
        // Find the point where the line from the camera to the place reaches the ground.
        float partAboveGround = (Eye.Y - lowest) / (Eye.Y - place.Y);
        return Vector3.Lerp(Eye, place, partAboveGround);
    }

    public void DrawQuads(QuadBatch batch)
    {
        QuadRenderer.DrawInWorld(batch, cameraValues.Find<Matrix4x4>("ViewProjection")!.Value);
        shader = null;
    }

    /// <summary>Returns the optional parts of the shader that a surface needs.</summary>
    ShaderFeatures FeaturesFor(Material material, ShaderValues? ownValues, bool skinned)
    {
        var features = commonFeatures | (skinned ? ShaderFeatures.SKINNED : 0);
        if (kind == PassKind.Outline) return features | ShaderFeatures.PLAIN | ShaderFeatures.OUTLINE;
        if (kind == PassKind.Shadow) return features | ShaderFeatures.PLAIN | ShaderFeatures.SHADOW;
        if ((material.Values.FindPicture("_MainTex") ?? ownValues?.FindPicture("_MainTex")) != null) features |= ShaderFeatures.PICTURE;
        return material.Shader != null ? features | ShaderFeatures.OWN_SURFACE : features;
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
