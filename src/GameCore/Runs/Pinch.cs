using System.Numerics;

namespace Quorlane.GameCore.Runs;

/// <summary>Tracks up to two fingers on the screen, to zoom with them.</summary>
sealed class Pinch
{
    /// <summary>The change of the zoom when the distance of the fingers doubles.</summary>
    const float ZoomPerDoubling = 50;

    /// <summary>The part of the screen's width by which a finger may move and still count as a tap.</summary>
    const float MaxSlip = 1 / 12f;

    readonly Vector2[] fingers = new Vector2[2];
    Vector2? start;
    /// <summary>The distance of the two fingers when the second one came down; 0 while there is only one.</summary>
    float distanceBefore;
    int zoomBefore;

    /// <summary>The width of the screen.</summary>
    public float Width { get; set; }

    public Vector2 FirstFinger => fingers[0];
    public int FingerCount
    {
        get;
        set
        {
            field = value;
            if (value < 2) distanceBefore = 0;
            if (value < 1) Anchor();
        }
    }

    /// <summary>Whether the first finger has moved too far for a tap.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>Measures the finger's movement from its present place on.</summary>
    public void Anchor()
    {
        start = null;
        HasMoved = false;
    }

    /// <summary>Updates the position of a finger. Returns the new zoom when the second finger has moved, and null otherwise.</summary>
    public int? Move(int finger, Vector2 at, int zoom)
    {
        if ((uint)finger >= fingers.Length) return null;
        fingers[finger] = at;
        if (finger == 0) MeasureSlip(at);
        return finger == 1 && FingerCount > 1 ? ZoomForDistance(zoom) : null;
    }

    void MeasureSlip(Vector2 at)
    {
        start ??= at;
        if (Vector2.Distance(start.Value, at) > Width * MaxSlip) HasMoved = true;
    }

    int ZoomForDistance(int zoom)
    {
        float distance = MathF.Max(1, Vector2.Distance(fingers[0], fingers[1]));
        if (distanceBefore == 0)
        {
            distanceBefore = distance;
            zoomBefore = zoom;
        }
        return zoomBefore + (int)(ZoomPerDoubling * MathF.Log2(distanceBefore / distance));
    }
}
