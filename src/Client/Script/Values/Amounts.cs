using System.Numerics;

namespace Quorlane.Client.Script.Values;

// Scripts use these types to give a number its unit, as in "Sleep_(TimeSec(0.5))".

public sealed class TimeSec(float sec)
{
    /// <summary>The number of frames in a second, as scripts and the game core count them.</summary>
    const int FramesPerSecond = 30;

    readonly float seconds = sec;

    public float GetSec() => seconds;
    public int GetFrame() => (int)(seconds * FramesPerSecond);
}

public sealed class Scale(float fValueX, float fValueY, float fValueZ = 1)
{
    readonly Vector3 value = new(fValueX, fValueY, fValueZ);

    public Scale(float fValue) : this(fValue, fValue, fValue) { }

    public float Get() => value.X;
    public Vector2 GetXY() => new(value.X, value.Y);
    public Vector3 GetXYZ() => value;
}

/// <summary>A volume, which is limited to the range from 0 to 1.</summary>
public sealed class Volume(float fVol)
{
    public const float MAX_VOLUME = 1;

    readonly float volume = Math.Clamp(fVol, 0, MAX_VOLUME);

    public float GetRate() => volume;
}
