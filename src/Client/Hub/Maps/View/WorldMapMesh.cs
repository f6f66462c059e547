using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>Draws the tiles of the world map. The mesh is only calculated again after a tile has changed.</summary>
public sealed class WorldMapMesh : Component, IUpdate
{
    /// <summary>The length of one side of a tile in the texture, in pixels.</summary>
    const float CellUvSize = 64 / 3f;
    const int Width = WorldHexMap.WIDTH, Height = WorldHexMap.HEIGHT;

    public struct HexItem
    {
        public Color Color, ColorParam;

        /// <summary>How far the tile is flipped: 0 if it lies face up, 1 if it lies face down.</summary>
        public float Rotation;

        /// <summary>How long the map's animation goes on after this tile has flipped. 1 is the duration of one flip; negative values mean no flip.</summary>
        public float FloatParam;
    }

    readonly HexItem[] hexItems = new HexItem[Width * Height];
    SquareTransform grid = null!;
    QuadSurface surface = null!;
    bool isDirty = true;

    public float CellSize { get; set; } = 0.5f;
    public Sprite Picture { get; set; } = null!;

    public ref HexItem HexItemAt(int x, int y) => ref hexItems[y * Width + x];
    public void SetDirty() => isDirty = true;

    public SquareTransform.Point2 LocalToPoint(Vector3 position) => grid.CellFromPosition(position);
    public Vector3 PointToLocal(SquareTransform.Point2 point) => grid.GetPosition(point.X, point.Y);

    public void Update()
    {
        if (!isDirty) return;
        isDirty = false;
        surface.Clear();
        for (int y = 0; y < Height; y++)
            for (int x = 0; x < Width; x++)
                if (HexItemAt(x, y).Color.A > 0) Draw(x, y);
    }

    protected override void OnCreate()
    {
        grid = new(CellSize, CellUvSize, Width, Height);
        surface = Object.Add<QuadSurface>();
        surface.Sprite = Picture;
        float halfWidth = CellSize * Width / 2;
        // Extend the bounds of the tiles downwards. The tiles then count as farther away than the road, and are drawn first, under the road.
        const float BottomOfBounds = -4;
        var bounds = new Box(new(-halfWidth, BottomOfBounds, -halfWidth), new(halfWidth, 0, halfWidth));
        surface.Room = bounds;
    }

    void Draw(int x, int y)
    {
        ref var tile = ref HexItemAt(x, y);
        Span<Vector3> corners = stackalloc Vector3[4];
        Span<Vector2> uvs = stackalloc Vector2[4];
        var middle = grid.GetPosition(x, y);
        // The map lies in the plane of X and Z, so a tile flips around the Z axis. Rotation 1 is half a turn: the tile lies face down.
        float angle = tile.Rotation * MathF.PI;
        var flip = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
        for (int i = 0; i < 4; i++)
        {
            var middleToCorner = Vector3.Transform(grid.GetVertex(i), flip);
            corners[i] = Vector3.Transform(middle + middleToCorner, Object.ToWorld);
            // The Y axis of the grid's texture coordinates points in the opposite direction to that of the surface.
            var uv = grid.GetCellUv(x, y, i);
            uvs[i] = uv with { Y = 1 - uv.Y };
        }
        surface.Add(corners, uvs, tile.Color);
    }
}
