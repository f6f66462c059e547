using System.Numerics;

namespace Quorlane.GameCore.Runs;

/// <summary>The fingers on the screen. Spreading two of them brings the party nearer.</summary>
sealed class Pinch
{
    /// <summary>What it takes to move the fingers twice as far apart.</summary>
    const float ZoomOfDouble = 50;

    /// <summary>The part of the screen's breadth by which a finger slips that only taps.</summary>
    const float Slip = 1 / 12f;

    readonly Vector2[] fingers = new Vector2[2];
    Vector2? start;
    float widthBefore;
    int zoomBefore;

    /// <summary>Of the screen.</summary>
    public float Breadth { get; set; }

    public Vector2 FirstFinger => fingers[0];
    public int FingerCount { get; set { field = value; if (value < 2) widthBefore = 0; if (value < 1) (start, IsDrawn) = (null, false); } }

    /// <summary>The first finger has moved so far that it means no tap.</summary>
    public bool IsDrawn { get; private set; }

    /// <summary>Where the finger is now counts as where it came down.</summary>
    public void Anchor() => (start, IsDrawn) = (null, false);

    /// <summary>Returns the zoom that the fingers now ask for, once both have been told.</summary>
    public int? Move(int finger, Vector2 at, int zoom)
    {
        if ((uint)finger >= fingers.Length) return null;
        fingers[finger] = at;
        if (finger == 0) IsDrawn |= Vector2.Distance(start ??= at, at) > Breadth * Slip;
        if (FingerCount < 2 || finger != 1) return null;
        float width = MathF.Max(1, Vector2.Distance(fingers[0], fingers[1]));
        if (widthBefore == 0) (widthBefore, zoomBefore) = (width, zoom);
        return zoomBefore + (int)(ZoomOfDouble * MathF.Log2(widthBefore / width));
    }
}
