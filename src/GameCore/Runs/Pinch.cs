using System.Numerics;

namespace Quorlane.GameCore.Runs;

/// <summary>Tracks up to two fingers on the screen, to zoom with them.</summary>
sealed class Pinch
{
    /// <summary>By how much the zoom value falls when the distance of the fingers doubles. Lower values show the party from nearer.</summary>
    const float ZoomPerDoubling = 50;

    /// <summary>How far a finger may move and still count as a tap, as a part of the screen's width.</summary>
    const float MaxSlip = 1 / 12f;

    readonly Vector2[] fingers = new Vector2[2];
    /// <summary>Where the first finger was when its present movement began. Null until the next report of its position.</summary>
    Vector2? start;
    /// <summary>The distance of the fingers when the second one was first moved; 0 while there are not two.</summary>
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

    /// <summary>Whether the first finger has moved too far for a tap since the last call of <see cref="Anchor"/>.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>From now on, measures the movement of the first finger from its present place.</summary>
    public void Anchor()
    {
        start = null;
        HasMoved = false;
    }

    /// <summary>Updates the position of a finger. Returns the new zoom if two fingers are down and the second one has moved; null otherwise.</summary>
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
