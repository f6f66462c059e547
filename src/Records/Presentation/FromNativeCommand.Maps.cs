using System.Numerics;
using static Quorlane.Records.Form;

namespace Quorlane.Records;

// This part contains the commands for floors.
public static partial class FromNativeCommand
{
    public static readonly NativeCommand<int, uint> CREATE_NODE_RENDER_MODEL = new(0x02000000, S32, U32);
    public static readonly NativeCommand<int, MapNode[]> NODE_RENDER_MODEL__SETUP_LOCAL = new(0x02000001, S32, List(MapNode.Form));
    public static readonly NativeCommand<int, int, int> NODE_RENDER_MODEL__CLEAR_WATER_MASK = new(0x02000002, S32, S32, S32);
    public static readonly NativeCommand<int> NODE_RENDER_MODEL__APPLY_WATER_MASK = new(0x02000003, S32);
    public static readonly NativeCommand<int, int, int, Vector3> NODE_RENDER_MODEL__SET_WATER_MASK = new(0x02000004, S32, S32, S32, Xyz);
    public static readonly PlainCommand NODE_RENDER_MODEL__ALL_UPDATE_PARAMETER = new(0x02000005);
    public static readonly PlainCommand NODE_RENDER_MODEL__DIFF_UPDATE_PARAMETER = new(0x02000006);
    public static readonly NativeCommand<int, NodeVisible[]> NODE_RENDER_MODEL__DIFF_UPDATE_VISIBLE = new(0x02000007, S32, List(NodeVisible.Form));
    public static readonly NativeCommand<int, bool> NODE_RENDER_MODEL__SET_SHOW_GRID = new(0x02000008, S32, Flag);
    public static readonly NativeCommand<int, bool[,]> NODE_RENDER_MODEL__UPDATE_GRID = new(0x02000009, S32, Cells);

    /// <summary>The values are the ID of the floor's model, the x and y of a cell, the variant of the ground, and the cell's position.</summary>
    public static readonly NativeCommand<int, int, int, int, Vector3> NODE_RENDER_MODEL__SET_SHOP_FLOOR = new(0x0200000A, S32, S32, S32, S32, Xyz);
    public static readonly NativeCommand<int, int, int> NODE_RENDER_MODEL__CLEAR_FLOOR_PARTS = new(0x0200000B, S32, S32, S32);
    public static readonly NativeCommand<int, bool> MAP_MODEL__SET_SHOW_GRID = new(0x0200000C, S32, Flag);
    public static readonly NativeCommand<int, bool[,]> MAP_MODEL__UPDATE_GRID = new(0x0200000D, S32, Cells);

    /// <summary>A grid of cells with the indexes x and y. The stream contains its width, its height, and the cells row by row.</summary>
    static Form<bool[,]> Cells => new((s, ref cells) =>
    {
        int width = s.IsWriting ? cells.GetLength(0) : 0, height = s.IsWriting ? cells.GetLength(1) : 0;
        S32.Pass(s, ref width);
        S32.Pass(s, ref height);
        if (width < 0 || height < 0 || (long)width * height > s.End - s.Position)
            throw new DamagedCommandException($"There is no grid of {width} x {height}.");
        if (!s.IsWriting) cells = new bool[width, height];
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++)
                Flag.Pass(s, ref cells[x, y]);
    });
}

/// <summary>A part of a floor: its model and its position.</summary>
public struct MapNode
{
    public int localId, boneId;
    public bool grid, linkParts, shadowTarget;
    public int blockX, blockY;
    public Vector3 place;

    /// <summary>The angles for pitch, yaw and roll in degrees.</summary>
    public Vector3 angles;

    internal static readonly Form<MapNode> Form = new((s, ref node) =>
    {
        S32.Pass(s, ref node.localId);
        S32.Pass(s, ref node.boneId);
        Flag.Pass(s, ref node.grid);
        Flag.Pass(s, ref node.linkParts);
        Flag.Pass(s, ref node.shadowTarget);
        S32.Pass(s, ref node.blockX);
        S32.Pass(s, ref node.blockY);
        Xyz.Pass(s, ref node.place);
        Xyz.Pass(s, ref node.angles);
    });
}

public struct NodeVisible
{
    public int localId;
    public bool visible;

    internal static readonly Form<NodeVisible> Form = new((s, ref node) =>
    {
        S32.Pass(s, ref node.localId);
        OnlyOne.Pass(s, ref node.visible);
    });
}
