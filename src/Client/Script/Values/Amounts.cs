using System.Numerics;

namespace Quorlane.Client.Script.Values;

// Scripts say what kind of value they mean: "Sleep_(TimeSec(0.5))".

public sealed class TimeSec(float sec)
{
    /// <summary>Scripts count as the game core does.</summary>
    const int FramesPerSecond = 30;

    readonly float sec_ = sec;

    public float GetSec() => sec_;
    public int GetFrame() => (int)(sec_ * FramesPerSecond);
}

public sealed class Scale(float fValueX, float fValueY, float fValueZ = 1)
{
    readonly Vector3 value = new(fValueX, fValueY, fValueZ);

    public Scale(float fValue) : this(fValue, fValue, fValue) { }

    public float Get() => value.X;
    public Vector2 GetXY() => new(value.X, value.Y);
    public Vector3 GetXYZ() => value;
}

/// <summary>From 0 to 1.</summary>
public sealed class Volume(float fVol)
{
    public const float MAX_VOLUME = 1;

    readonly float m_fVolume = Math.Clamp(fVol, 0, MAX_VOLUME);

    public float GetRate() => m_fVolume;
}
