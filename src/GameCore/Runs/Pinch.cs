using System.Numerics;

namespace Quorlane.GameCore.Runs;

/// <summary>Two fingers on the screen: spreading them brings the party nearer.</summary>
sealed class Pinch
{
    /// <summary>What it takes to move the fingers twice as far apart.</summary>
    const float ZoomOfDouble = 50;

    readonly Vector2[] fingers = new Vector2[2];
    float widthBefore;
    int zoomBefore;

    public Vector2 FirstFinger => fingers[0];
    public int FingerCount { get; set { field = value; if (value < 2) widthBefore = 0; } }

    /// <summary>Answers the zoom that the fingers now ask for, once both have been told.</summary>
    public int? Move(int finger, Vector2 at, int zoom)
    {
        if ((uint)finger >= fingers.Length) return null;
        fingers[finger] = at;
        if (FingerCount < 2 || finger != 1) return null;
        float width = MathF.Max(1, Vector2.Distance(fingers[0], fingers[1]));
        if (widthBefore == 0) (widthBefore, zoomBefore) = (width, zoom);
        return zoomBefore + (int)(ZoomOfDouble * MathF.Log2(widthBefore / width));
    }
}
