using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Client.Hub;

/// <summary>The road from area to area. It is lit as far as the story has come.</summary>
public sealed class WorldMapRoad : Component, IUpdate
{
    const float Height = 0.04f, StoneSize = 0.13f, StonesPerStage = 7;

    Vector3[] stops = [];
    QuadSurface surface = null!;
    float drawnStage = float.NaN;

    public Color LitColor { get; set; } = Color.White;
    public Color DarkColor { get; set; } = Color.Black;
    public Sprite? Stone { get; set; }

    /// <summary>The number of the last stop that it has reached, with the share of the way to the next.</summary>
    [NotAuthored] public float Stage { get; set; }

    public void Lay(Vector3[] places)
    {
        (stops, drawnStage) = (places, float.NaN);
        surface.Room = Box.Around(places);
    }

    public void Update()
    {
        if (Stage == drawnStage) return;
        drawnStage = Stage;
        surface.Clear();
        Span<Vector3> corners = stackalloc Vector3[4];
        ReadOnlySpan<Vector2> uvs = [Vector2.Zero, Vector2.UnitX, Vector2.One, Vector2.UnitY];
        for (float at = 0; at <= stops.Length - 1; at += 1 / StonesPerStage)
        {
            int stop = Math.Min((int)at, stops.Length - 2);
            var middle = Vector3.Lerp(stops[stop], stops[stop + 1], at - stop) with { Y = Height };
            (corners[0], corners[1]) = (middle + new Vector3(-StoneSize, 0, -StoneSize), middle + new Vector3(StoneSize, 0, -StoneSize));
            (corners[2], corners[3]) = (middle + new Vector3(StoneSize, 0, StoneSize), middle + new Vector3(-StoneSize, 0, StoneSize));
            surface.Add(corners, uvs, at <= Stage + 0.01f ? LitColor : DarkColor);
        }
    }

    protected override void OnCreate()
    {
        surface = Object.Add<QuadSurface>();
        surface.Sprite = Stone;
    }
}
