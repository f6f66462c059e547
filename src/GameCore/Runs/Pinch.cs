using System.Numerics;

namespace Quorlane.GameCore.Runs;

/// <summary>Follows the fingers on the screen. Spreading two of them zooms in.</summary>
sealed class Pinch
{
    /// <summary>The change of the zoom when the fingers are twice as far apart.</summary>
    const float ZoomPerDoubling = 50;

    /// <summary>A finger that moves by less than this part of the screen's width still taps.</summary>
    const float MaxSlip = 1 / 12f;

    readonly Vector2[] fingers = new Vector2[2];
    Vector2? start;
    /// <summary>The distance of the two fingers and the zoom when the second one came down; 0 while there is only one.</summary>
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

    /// <summary>The first finger has moved too far for a tap.</summary>
    public bool IsDrawn { get; private set; }

    /// <summary>Lets the finger's present place count as the one where it came down.</summary>
    public void Anchor()
    {
        start = null;
        IsDrawn = false;
    }

    /// <summary>Moves one finger. Returns the new zoom after the second one of two, and null otherwise.</summary>
    public int? Move(int finger, Vector2 at, int zoom)
    {
        if ((uint)finger >= fingers.Length) return null;
        fingers[finger] = at;
        if (finger == 0)
        {
            start ??= at;
            if (Vector2.Distance(start.Value, at) > Width * MaxSlip) IsDrawn = true;
        }
        if (FingerCount < 2 || finger != 1) return null;
        float distance = MathF.Max(1, Vector2.Distance(fingers[0], fingers[1]));
        if (distanceBefore == 0)
        {
            distanceBefore = distance;
            zoomBefore = zoom;
        }
        return zoomBefore + (int)(ZoomPerDoubling * MathF.Log2(distanceBefore / distance));
    }
}
