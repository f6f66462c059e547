using System.Numerics;

namespace Quorlane.GameCore.Runs;

/// <summary>Tracks up to two fingers, to tell taps from movements, and to zoom with two fingers.</summary>
sealed class FingerTracker
{
    /// <summary>By how much the zoom value falls when the distance between the fingers doubles. Lower values show the party from nearer.</summary>
    const float ZoomPerDoubling = 50;

    /// <summary>How far a finger may move and still count as a tap, as a fraction of the screen's width.</summary>
    const float MaxSlip = 1 / 12f;

    readonly Vector2[] fingers = new Vector2[2];
    /// <summary>Where the movement of the first finger began. After <see cref="MeasureFromHere"/>, null until the next position arrives.</summary>
    Vector2? start;
    /// <summary>The distance between the two fingers when the zoom gesture began; 0 while there is no such gesture.</summary>
    float distanceAtStart;
    int zoomAtStart;

    /// <summary>The width of the screen.</summary>
    public float Width { get; set; }

    public Vector2 FirstFinger => fingers[0];
    public int FingerCount
    {
        get;
        set
        {
            field = value;
            if (value < 2) distanceAtStart = 0;
            if (value < 1) MeasureFromHere();
        }
    }

    /// <summary>Whether the first finger has moved too far for a tap since the last call of <see cref="MeasureFromHere"/>.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>From now on, measures the movement of the first finger from its present place.</summary>
    public void MeasureFromHere()
    {
        start = null;
        HasMoved = false;
    }

    /// <summary>Updates the position of a finger. Returns the new zoom if the second of two fingers has moved; null otherwise.</summary>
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
        if (distanceAtStart == 0)
        {
            distanceAtStart = distance;
            zoomAtStart = zoom;
        }
        // A high zoom means that the camera is far away, so moving the fingers apart lowers it.
        return zoomAtStart + (int)(ZoomPerDoubling * MathF.Log2(distanceAtStart / distance));
    }
}
