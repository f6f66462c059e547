using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Creates templates from models, with an object for each bone and for each mesh.</summary>
public static class Models
{
    /// <summary>Up to this height in metres, a part of a scenery model counts as ground. Ground casts no shadow.</summary>
    const float LowestShadow = 0.1f;

    /// <summary>Creates the objects of a model. If there is no such model, a bright marker appears in its place.</summary>
    public static SceneObject Create(string path, SceneObject? parent = null)
    {
        if (Bundles.Borrow<SceneObject>(path) is { } template) return template.Copy(parent);
        Log.Error($"There is no model \"{path}\".");
        var marker = new SceneObject(path[(path.LastIndexOf('/') + 1)..], parent);
        marker.Add<MeshRenderer>().Mesh = placeholder;
        return marker;
    }
    static readonly Mesh placeholder = MakePlaceholder();

    /// <summary>Returns the bounding box of a figure in its bind pose, in the figure's own space. Things that it holds do not count.</summary>
    public static Box BoundsOf(SceneObject figure)
    {
        Matrix4x4.Invert(figure.ToWorld, out var toFigure);
        // Only count meshes that follow bones. This leaves out what the figure holds, such as a weapon.
        var bodies = figure.GetBelow<MeshRenderer>().Where(part => part is { Mesh: not null, Bones.Length: > 0 });
        Box? bounds = null;
        foreach (var part in bodies)
        {
            var partBounds = part.Mesh!.Bounds.In(part.Object.ToWorld * toFigure);
            bounds = bounds == null ? partBounds : bounds.Value + partBounds;
        }
        return bounds ?? default;
    }

    internal static SceneObject Read(AssetFile file) => Build(file.Name, ModelFile.Read(file.Stream), name => FindMaterial(file, name));

    /// <summary>Creates the template of a model.</summary>
    public static SceneObject Build(string name, ModelFile model, Func<string, Material> findMaterial)
    {
        if (model.Bones.Length > WorldPass.MaxBones) throw new InvalidDataException($"{model.Bones.Length} bones are more than {WorldPass.MaxBones}");
        var root = SceneObject.Template(name);
        var bones = CreateBones(model, root);
        var inverseBindMatrices = Array.ConvertAll(bones, InverseOf);
        var materials = model.Meshes.Select(m => m.Material).Distinct().ToDictionary(m => m, findMaterial);
        foreach (var mesh in model.Meshes)
        {
            var renderer = AddRenderer(root, mesh.Name);
            renderer.Material = materials[mesh.Material];
            // In a model, clothes come after the body. Draw them first, so that the graphics card can skip what they hide.
            renderer.Mesh = new Mesh($"{name}/{mesh.Name}", mesh.Vertices, mesh.Indices, mesh.Levels) { DrawsInReverse = !renderer.IsTransparent };
            renderer.CastsShadow = renderer.Material.CastsShadow;
            bool isScenery = bones.Length == 0;
            if (isScenery) renderer.CastsShadow &= IsHigherThanGround(mesh);
            else FollowBones(renderer, FindOnlyBone(mesh), bones, inverseBindMatrices);
        }
        return root;

        static Matrix4x4 InverseOf(SceneObject bone) => Matrix4x4.Invert(bone.ToWorld, out var inverse) ? inverse : Matrix4x4.Identity;
    }

    /// <summary>Creates the object of a mesh. A mesh "Lamp/glow" belongs below the part "Lamp".</summary>
    static MeshRenderer AddRenderer(SceneObject root, string meshName)
    {
        string[] path = meshName.Split('/');
        var parent = path.Length > 1 ? root.Find(path[0]) : root;
        return new SceneObject(path[^1], parent).Add<MeshRenderer>();
    }

    static bool IsHigherThanGround(ModelMesh mesh) => mesh.Vertices.Any(v => v.Position.Y >= LowestShadow);

    /// <param name="onlyBone">The index of the only bone that moves the mesh, which then needs no skeleton; negative for several bones.</param>
    static void FollowBones(MeshRenderer renderer, int onlyBone, SceneObject[] bones, Matrix4x4[] inverseBindMatrices)
    {
        bool hasOnlyBone = onlyBone >= 0;
        renderer.Bones = hasOnlyBone ? [bones[onlyBone]] : bones;
        renderer.InverseBindMatrices = hasOnlyBone ? [inverseBindMatrices[onlyBone]] : inverseBindMatrices;
    }

    static SceneObject[] CreateBones(ModelFile model, SceneObject root)
    {
        var bones = new SceneObject[model.Bones.Length];
        for (int i = 0; i < bones.Length; i++)
        {
            var (name, parentIndex, rest) = model.Bones[i];
            var parent = parentIndex < 0 ? root : bones[parentIndex];
            bones[i] = new SceneObject(name, parent) { LocalTransform = rest };
        }
        return bones;
    }

    /// <summary>Returns the index of the bone that moves all vertices of a mesh; -1 if the mesh follows several bones.</summary>
    static int FindOnlyBone(ModelMesh mesh)
    {
        int bone = mesh.Vertices[0].BoneA;
        return mesh.Vertices.All(v => v.BoneA == bone && (v.WeightA == 1 || v.BoneB == bone)) ? bone : -1;
    }

    /// <summary>Returns the material with this name, with a picture from the model's own bundle if there is one.</summary>
    static Material FindMaterial(AssetFile file, string name)
    {
        var material = Bundles.Find<Material>("shader/" + name)?.Copy() ?? new Material(name);
        if (Bundles.Borrow<Texture>($"{file.Bundle}/{file.Name}_{name}") is { } picture)
        {
            picture.Prepare();
            material.Values.Set("_MainTex", picture);
        }
        return material;
    }

    /// <summary>Returns the marker for missing models: two pyramids that are joined at their bases.</summary>
    static Mesh MakePlaceholder()
    {
        Vector3[] places = [new(0, 0, 0), new(0.3f, 0.5f, 0), new(0, 0.5f, 0.3f), new(-0.3f, 0.5f, 0), new(0, 0.5f, -0.3f), new(0, 1, 0)];
        uint color = new Color(1, 0.42f, 0.37f).Packed;
        var corners = Array.ConvertAll(places, at => new ModelVertex(at, Vector3.Normalize(at - new Vector3(0, 0.5f, 0)), default, color, 0, 0, 1));
        return new Mesh("placeholder", corners, [0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1, 5, 2, 1, 5, 3, 2, 5, 4, 3, 5, 1, 4]);
    }
}
