using System.Numerics;

namespace Quorlane.Client.Hub;

/// <summary>The road through the areas of the story on the world map. The part up to the latest open area is bright.</summary>
public sealed class WorldMapRoad : Component, IUpdate
{
    const float Height = 0.04f, StoneSize = 0.13f, StoneDistance = 1, RoundingTolerance = 0.01f;

    Vector3[] stops = [];
    QuadSurface surface = null!;
    float drawnStage = float.NaN;

    public Color LitColor { get; set; } = Color.White;
    public Color DarkColor { get; set; } = Color.Black;
    public Sprite? Stone { get; set; }

    /// <summary>The point up to which the road is bright. 0 is the first area, 1 the second, and a fraction lies between two areas.</summary>
    [NotAuthored] public float Stage { get; set; }

    public void Lay(Vector3[] places)
    {
        stops = places;
        drawnStage = float.NaN;
        surface.Room = Box.Around(places);
    }

    public void Update()
    {
        if (Stage == drawnStage) return;
        drawnStage = Stage;
        surface.Clear();
        for (int stop = 0; stop < stops.Length - 1; stop++) DrawSection(stop);
    }

    /// <summary>Draws the stones between a stop and the next one.</summary>
    void DrawSection(int stop)
    {
        var toNextStop = stops[stop + 1] - stops[stop];
        int stones = Math.Max(1, (int)MathF.Round(toNextStop.Length() / StoneDistance));
        for (int i = 0; i < stones; i++)
        {
            float positionOnRoad = stop + (float)i / stones;
            bool isLit = positionOnRoad <= Stage + RoundingTolerance;
            DrawStone(stops[stop] + toNextStop * i / stones, isLit ? LitColor : DarkColor);
        }
    }

    void DrawStone(Vector3 middle, Color color)
    {
        float left = middle.X - StoneSize, right = middle.X + StoneSize;
        float front = middle.Z - StoneSize, back = middle.Z + StoneSize;
        surface.Add(
            [new(left, Height, front), new(right, Height, front), new(right, Height, back), new(left, Height, back)],
            [Vector2.Zero, Vector2.UnitX, Vector2.One, Vector2.UnitY], color);
    }

    protected override void OnCreate()
    {
        surface = Object.Add<QuadSurface>();
        surface.Sprite = Stone;
    }
}
