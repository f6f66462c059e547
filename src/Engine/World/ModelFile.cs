using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorlane.Engine;

/// <summary>A vertex of a model's surface. The first bone moves it with its weight, and the second one with the rest.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct ModelVertex(Vector3 Position, Vector3 Normal, Vector2 Uv, uint Color, ushort BoneA, ushort BoneB, float WeightA);

/// <summary>A bone in its rest pose, relative to its parent. The parent's index is lower, or -1 for a root.</summary>
public sealed record ModelBone(string Name, int Parent, Transform Rest);

/// <summary>A simpler version of a mesh, with fewer triangles but the same vertices.</summary>
/// <param name="Difference">How many metres this version differs from the full mesh at most.</param>
public sealed record ModelLevel(float Difference, ushort[] Indices);

/// <summary>A surface of triangles with one material.</summary>
public sealed record ModelMesh(string Name, string Material, ModelVertex[] Vertices, ushort[] Indices)
{
    /// <summary>Simpler versions for when the surface is far away. Each one is simpler than the one before.</summary>
    public ModelLevel[] Levels { get; init; } = [];
}

/// <summary>
/// A 3D model in metres. Y is up, figures look towards +z, and their right hand is at +x.
/// For the corners a, b and c of a triangle, (b - a) × (c - a) points outwards.
/// </summary>
public sealed record ModelFile(ModelBone[] Bones, ModelMesh[] Meshes)
{
    /// <summary>The first four bytes of each model file, which spell "QLM2".</summary>
    const uint Magic = 0x324D4C51;

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.Write(Magic);
        writer.Write(Bones.Length);
        foreach (var (name, parentIndex, restPose) in Bones)
        {
            writer.Write(name);
            writer.Write(parentIndex);
            // WriteAll writes only the value, and WriteArray also writes the length of the array.
            writer.WriteAll([restPose]);
        }
        writer.Write(Meshes.Length);
        foreach (var mesh in Meshes) WriteMesh(writer, mesh);
    }

    static void WriteMesh(BinaryWriter writer, ModelMesh mesh)
    {
        writer.Write(mesh.Name);
        writer.Write(mesh.Material);
        writer.WriteArray(mesh.Vertices);
        writer.WriteArray(mesh.Indices);
        writer.Write(mesh.Levels.Length);
        foreach (var (difference, indices) in mesh.Levels)
        {
            writer.Write(difference);
            writer.WriteArray(indices);
        }
    }

    public static ModelFile Read(Stream stream)
    {
        using var reader = new BinaryReader(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        if (reader.ReadUInt32() != Magic) throw new InvalidDataException("This is not a model.");
        var bones = new ModelBone[reader.ReadInt32()];
        for (int i = 0; i < bones.Length; i++) bones[i] = ReadBone(reader);
        var meshes = new ModelMesh[reader.ReadInt32()];
        for (int i = 0; i < meshes.Length; i++) meshes[i] = ReadMesh(reader);
        return new(bones, meshes);
    }

    static ModelBone ReadBone(BinaryReader reader)
    {
        string name = reader.ReadString();
        int parentIndex = reader.ReadInt32();
        var restPose = reader.ReadAll<Transform>(count: 1)[0];
        return new(name, parentIndex, restPose);
    }

    static ModelMesh ReadMesh(BinaryReader reader)
    {
        string name = reader.ReadString();
        string material = reader.ReadString();
        var vertices = reader.ReadArray<ModelVertex>();
        var indices = reader.ReadArray<ushort>();
        return new(name, material, vertices, indices) { Levels = ReadLevels(reader) };
    }

    static ModelLevel[] ReadLevels(BinaryReader reader)
    {
        var levels = new ModelLevel[reader.ReadInt32()];
        for (int i = 0; i < levels.Length; i++) levels[i] = new(reader.ReadSingle(), reader.ReadArray<ushort>());
        return levels;
    }
}

/// <summary>How one bone moves during a clip: its transform, relative to its parent, at each of the given times.</summary>
public sealed record ClipTrack(string Bone, float[] Times, Transform[] Transforms);

/// <summary>An animation clip. Its name begins with the part that it moves: "bd_walk" moves the body.</summary>
public sealed record ClipFile(string Name, float Length, bool Loops, ClipTrack[] Tracks)
{
    /// <summary>The first four bytes of each file with an animation clip. They spell "QLC1".</summary>
    const uint Magic = 0x31434C51;

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.Write(Magic);
        writer.Write(Name);
        writer.Write(Length);
        writer.Write(Loops);
        writer.Write(Tracks.Length);
        foreach (var (bone, times, transforms) in Tracks)
        {
            writer.Write(bone);
            writer.WriteArray(times);
            writer.WriteArray(transforms);
        }
    }

    public static ClipFile Read(Stream stream)
    {
        using var reader = new BinaryReader(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        if (reader.ReadUInt32() != Magic) throw new InvalidDataException("This is not a clip.");
        string name = reader.ReadString();
        float length = reader.ReadSingle();
        bool loops = reader.ReadBoolean();
        var tracks = new ClipTrack[reader.ReadInt32()];
        for (int i = 0; i < tracks.Length; i++)
        {
            string bone = reader.ReadString();
            var times = reader.ReadArray<float>();
            var transforms = reader.ReadArray<Transform>();
            tracks[i] = new(bone, times, transforms);
        }
        return new(name, length, loops, tracks);
    }
}

/// <summary>Writes arrays of plain values into binary files, and reads them.</summary>
static class BinaryArrays
{
    /// <summary>Writes the length of an array, and then its values.</summary>
    public static void WriteArray<T>(this BinaryWriter writer, T[] values) where T : unmanaged
    {
        writer.Write(values.Length);
        writer.WriteAll(values);
    }

    /// <summary>Writes values without their count.</summary>
    public static void WriteAll<T>(this BinaryWriter writer, ReadOnlySpan<T> values) where T : unmanaged => writer.Write(MemoryMarshal.AsBytes(values));

    /// <summary>Reads an array that was written with its length.</summary>
    public static T[] ReadArray<T>(this BinaryReader reader) where T : unmanaged => reader.ReadAll<T>(reader.ReadInt32());

    /// <summary>Reads a known number of values.</summary>
    public static T[] ReadAll<T>(this BinaryReader reader, int count) where T : unmanaged
    {
        long bytesLeft = reader.BaseStream.Length - reader.BaseStream.Position;
        if (count < 0 || (long)count * Marshal.SizeOf<T>() > bytesLeft) throw new InvalidDataException("The file ends before its contents.");
        var values = new T[count];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }
}
