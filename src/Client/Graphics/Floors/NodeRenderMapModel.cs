using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

/// <summary>A floor that the game core builds from single parts. Each part can be shown and hidden.</summary>
public abstract class NodeRenderMapModel : MapModel
{
    const int PartsSize = 0x10000;

    /// <summary>The distance from the middle of a cell to its edge, in metres.</summary>
    const float HalfCell = 0.5f;

    /// <summary>The smallest height, in metres, at which a part counts as a wall that can hide a figure.</summary>
    const float MinWallHeight = 0.25f;

    /// <summary>Walls that hide a figure sink into the ground by at most this many metres, before scaling. The top of taller walls stays visible.</summary>
    const float MaxLowering = 1;

    /// <summary>The distance between two tested points of a line of sight, in metres.</summary>
    const float SightStep = 0.2f;

    /// <summary>The walls that are lowered now, and by how many metres.</summary>
    readonly List<(SceneObject Wall, float Height)> loweredWalls = [];

    protected NodeRenderMapModel(int nativeControlId, uint gfxSymbol) : base(nativeControlId, gfxSymbol)
    {
        if (nativeControlId != NATIVE_CONTROL_ID_NONE) SendParts();
    }

    /// <summary>The parts of the floor, by the ids that the game core gives them.</summary>
    protected Dictionary<int, SceneObject> Nodes { get; } = [];

    /// <summary>The parts of the floor by which the party can leave it, such as stairs.</summary>
    protected List<SceneObject> Exits { get; } = [];

    /// <summary>Sends the names and indexes of the terrain's parts to the game core, which needs them to build the floor.</summary>
    void SendParts()
    {
        var parts = Parts?.Children ?? [];
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(PartsSize);
        stream.WriteS32(parts.Count);
        for (int i = 0; i < parts.Count; i++)
        {
            // The game core knows the parts by names that begin with an underscore.
            stream.WriteString("_" + parts[i].Name, Encoding.ASCII);
            stream.WriteS32(i);
        }
        Bind.LunetGraphics_CallbackCreateNodeRenderMap(NativeControlId, stream.Buffer, stream.Position);
    }

    /// <summary>Returns the positions of all visible parts whose names begin with this text, such as "floor".</summary>
    public IEnumerable<Vector3> Find(string part) => Nodes.Values.Where(node => node.Active && node.Name.StartsWith(part)).Select(node => node.WorldPosition);

    /// <summary>The areas of the canvas that are covered by stairs, portals and other ways to leave the floor.</summary>
    public IEnumerable<(Vector2 Min, Vector2 Max)> ExitsOnCanvas => Exits.Where(way => way.Active).Select(way => CellOnCanvas(way.WorldPosition));

    static (Vector2 Min, Vector2 Max) CellOnCanvas(Vector3 middle) =>
        Between(middle + new Vector3(-HalfCell, 0, HalfCell), middle + new Vector3(HalfCell, 0, -HalfCell));

    /// <summary>Lowers all walls between a camera and a position on the ground. Raises those that the last call lowered.</summary>
    public void LowerWallsBetween(params IEnumerable<(Vector3 Feet, Vector3 Eye)> sights)
    {
        foreach (var (wall, height) in loweredWalls.Where(lowered => lowered.Wall.IsAlive())) wall.Position += Vector3.UnitY * height;
        loweredWalls.Clear();
        loweredWalls.AddRange(FindWallsBetween(sights).Select(wall => (wall, GetLowering(wall))));
        foreach (var (wall, height) in loweredWalls) wall.Position -= Vector3.UnitY * height;
    }

    /// <summary>Returns by how many metres a wall is lowered.</summary>
    float GetLowering(SceneObject wall) => MathF.Min(MaxLowering * HeightScale, wall.GetBelow<MeshRenderer>().Max(part => part.Bounds.Max.Y));

    /// <summary>Returns whether a camera can see a position on the ground, without a wall in between.</summary>
    public bool IsInSight(Vector3 feet, Vector3 eye) => !FindWallsBetween([(feet, eye)]).Any();

    IEnumerable<SceneObject> FindWallsBetween(IEnumerable<(Vector3 Feet, Vector3 Eye)> sights)
    {
        Vector3[] points = [.. sights.SelectMany(sight => PointsAlong(sight.Feet, sight.Eye))];
        return Nodes.Values.Where(node => node.Active && node.GetBelow<MeshRenderer>().Any(IsInTheWay));

        bool IsInTheWay(MeshRenderer part)
        {
            var box = part.Bounds;
            return box.Max.Y >= MinWallHeight && points.Any(box.Contains);
        }
    }

    static IEnumerable<Vector3> PointsAlong(Vector3 from, Vector3 to)
    {
        float length = Vector3.Distance(from, to);
        return Enumerable.Range(0, (int)(length / SightStep) + 1).Select(step => Vector3.Lerp(from, to, step * SightStep / length));
    }

    public void SetLocalVisible(int localId, bool bVisible)
    {
        if (Nodes.TryGetValue(localId, out var node)) node.Active = bVisible;
    }
}

/// <summary>A floor with a random layout, which the game core builds.</summary>
public sealed class RandomMapModel : NodeRenderMapModel
{
    /// <summary>The smallest height, in metres, at which a part casts a shadow. Shadows of lower parts would only fall on themselves.</summary>
    const float MinShadowHeight = 0.25f;

    /// <summary>The vertical scale of the ground below a carpet, so that no grass sticks out of it.</summary>
    const float HeightBelowCarpet = 0.05f;

    RandomMapModel(int nativeControlId, uint gfxSymbol) : base(nativeControlId, gfxSymbol) { }

    public static new RandomMapModel CreateFromNative(int nativeControlId, uint gfxSymbol) => new(nativeControlId, gfxSymbol);

    /// <summary>Creates a part of the floor. A part that had the same localId before is replaced.</summary>
    /// <param name="boneId">The index of the model to copy, in the terrain's list of models.</param>
    public void CreateLocalNode(int localId, int boneId, int blockX, int blockY, float x, float y, float z, float pitch, float yaw, float roll,
        bool bGrid, bool bLinkParts, bool bShadowTarget)
    {
        if (Nodes.Remove(localId, out var replaced))
        {
            Exits.Remove(replaced);
            replaced.Destroy();
        }
        if ((uint)boneId >= (uint)(Parts?.Children.Count ?? 0))
        {
            Log.WarnOnce($"\"{TransformObject.Name}\" has no part {boneId}.");
            return;
        }
        var node = Parts!.Children[boneId].Copy(ModelObject);
        Nodes[localId] = node;
        if (node.Name is "stairsdown" or "portal" or "exit" or "door") Exits.Add(node);
        UseFloorMaterials(node);
        bool isBelowCarpet = node.Name.StartsWith("floor") && HasCarpet(blockX, blockY);
        float height = isBelowCarpet ? HeightBelowCarpet : HeightScale;
        node.Position = new Vector3(x, y, z);
        node.Angles = new Vector3(pitch, yaw, roll);
        node.Scale = new Vector3(1, height, 1);
        foreach (var renderer in node.GetBelow<MeshRenderer>()) renderer.CastsShadow = renderer.Bounds.Max.Y >= MinShadowHeight;
    }
}
