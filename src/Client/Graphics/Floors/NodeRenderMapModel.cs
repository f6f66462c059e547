using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

/// <summary>A floor whose parts come and go one by one.</summary>
public abstract class NodeRenderMapModel : MapModel
{
    const int PartsSize = 0x10000;

    /// <summary>From the middle of a cell to its edge.</summary>
    const float HalfCell = 0.5f;

    /// <summary>Lower parts hide nobody.</summary>
    const float WallHeight = 0.25f;

    /// <summary>What juts out over it, such as a pipe, is not the wall's own.</summary>
    const float HighWall = 1;

    /// <summary>Metres between two looks along a line of sight.</summary>
    const float Stride = 0.2f;

    readonly List<(SceneObject Wall, float Height)> sunk = [];

    protected NodeRenderMapModel(int nativeControlId, uint gfxSymbol) : base(nativeControlId, gfxSymbol)
    {
        if (nativeControlId != NATIVE_CONTROL_ID_NONE) TellParts();
    }

    protected Dictionary<int, SceneObject> Nodes { get; } = [];
    protected List<SceneObject> Ways { get; } = [];

    /// <summary>The game core lays the floor by the names of its parts.</summary>
    void TellParts()
    {
        var parts = Parts?.Children ?? [];
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(PartsSize);
        stream.WriteS32(parts.Count);
        for (int i = 0; i < parts.Count; i++)
        {
            stream.WriteString("_" + parts[i].Name, Encoding.ASCII);
            stream.WriteS32(i);
        }
        Bind.LunetGraphics_CallbackCreateNodeRenderMap(NativeControlId, stream.Buffer, stream.Position);
    }

    /// <summary>Where parts of a kind are seen, such as "floor".</summary>
    public IEnumerable<Vector3> Find(string part) => Nodes.Values.Where(node => node.Active && node.Name.StartsWith(part)).Select(node => node.WorldPosition);

    /// <summary>The parts of the canvas that ways cover which lead on, such as stairs.</summary>
    public IEnumerable<(Vector2 Min, Vector2 Max)> WaysOnCanvas => from way in Ways where way.Active let middle = way.WorldPosition
        select Between(middle + new Vector3(-HalfCell, 0, HalfCell), middle + new Vector3(HalfCell, 0, -HalfCell));

    /// <summary>
    /// Sinks the walls that stand between somebody's feet and an eye, like those of a film set, until the next time. Their tops go on with the ground,
    /// which would end there without them.
    /// </summary>
    public void PutWallsAside(params IEnumerable<(Vector3 Feet, Vector3 Eye)> sights)
    {
        foreach (var (wall, height) in sunk.Where(one => one.Wall.IsAlive())) wall.Position += Vector3.UnitY * height;
        sunk.Clear();
        sunk.AddRange(Between(sights).Select(wall => (wall, MathF.Min(HighWall * HeightScale, wall.GetBelow<MeshRenderer>().Max(part => part.Extent.Max.Y)))));
        foreach (var (wall, height) in sunk) wall.Position -= Vector3.UnitY * height;
    }

    /// <summary>No wall stands between somebody's feet and an eye.</summary>
    public bool IsInSight(Vector3 feet, Vector3 eye) => !Between([(feet, eye)]).Any();

    IEnumerable<SceneObject> Between(IEnumerable<(Vector3 Feet, Vector3 Eye)> sights)
    {
        Vector3[] free = [.. from sight in sights
            let length = Vector3.Distance(sight.Feet, sight.Eye)
            from step in Enumerable.Range(0, (int)(length / Stride) + 1)
            select Vector3.Lerp(sight.Feet, sight.Eye, step * Stride / length)];
        return Nodes.Values.Where(node => node.Active && node.GetBelow<MeshRenderer>().Any(part => part.Extent is var room && room.Max.Y >= WallHeight && free.Any(room.Contains)));
    }

    public void SetLocalVisible(int localId, bool bVisible)
    {
        if (Nodes.TryGetValue(localId, out var node)) node.Active = bVisible;
    }
}

/// <summary>A floor that the game core lays by chance.</summary>
public sealed class RandomMapModel : NodeRenderMapModel
{
    /// <summary>Whatever is lower, such as ground with a tuft of grass, would only darken itself by its shadow.</summary>
    const float ShadowHeight = 0.25f;

    /// <summary>How much is left of the height of ground below a carpet, so that no grass grows through it.</summary>
    const float Trodden = 0.05f;

    RandomMapModel(int nativeControlId, uint gfxSymbol) : base(nativeControlId, gfxSymbol) { }

    public static new RandomMapModel CreateFromNative(int nativeControlId, uint gfxSymbol) => new(nativeControlId, gfxSymbol);

    /// <summary>Puts a part somewhere.</summary>
    /// <param name="boneId">Which one of the terrain's parts.</param>
    public void CreateLocalNode(int localId, int boneId, int blockX, int blockY, float x, float y, float z, float pitch, float yaw, float roll,
        bool bGrid, bool bLinkParts, bool bShadowTarget)
    {
        if (Nodes.Remove(localId, out var before))
        {
            Ways.Remove(before);
            before.Destroy();
        }
        if ((uint)boneId >= (uint)(Parts?.Children.Count ?? 0))
        {
            Log.WarnOnce($"\"{TransformObject.Name}\" has no part {boneId}.");
            return;
        }
        var node = Nodes[localId] = Parts!.Children[boneId].Copy(ModelObject);
        if (node.Name is "stairsdown" or "portal" or "exit" or "door") Ways.Add(node);
        Darken(node);
        float height = node.Name.StartsWith("floor") && HasCarpet(blockX, blockY) ? Trodden : HeightScale;
        node.Position = new Vector3(x, y, z);
        node.Angles = new Vector3(pitch, yaw, roll);
        node.Scale = new Vector3(1, height, 1);
        foreach (var renderer in node.GetBelow<MeshRenderer>()) renderer.CastsShadow = renderer.Extent.Max.Y >= ShadowHeight;
    }
}
