using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Values;

/// <summary>How a movement spreads over its time, as scripts call it.</summary>
public enum CurveType
{
    NONE, ACCEL_LOW, ACCEL_HIGH, DECEL_LOW, DECEL_HIGH, ACCEL_DECEL_LOW, ACCEL_DECEL_HIGH, IN_CUBIC, OUT_CUBIC, IN_OUT_CUBIC, IN_BACK, OUT_BACK, IN_OUT_BACK,
    IN_ELASTIC, OUT_ELASTIC, IN_OUT_ELASTIC, IN_EXPO, OUT_EXPO, IN_OUT_EXPO, MAX,
}

/// <summary>A movement's time and course.</summary>
public sealed class Curve(float sec, CurveType eCurveType = CurveType.NONE)
{
    /// <summary>What each <see cref="CurveType"/> is called where pictures move. The names agree from the seventh on.</summary>
    public static readonly SpriteObject.CurveType[] s_aSpriteObjectCurve =
    [
        SpriteObject.CurveType.LINEAR, SpriteObject.CurveType.IN, SpriteObject.CurveType.IN_QUAD, SpriteObject.CurveType.OUT,
        SpriteObject.CurveType.OUT_QUAD, SpriteObject.CurveType.IN_OUT, SpriteObject.CurveType.IN_OUT_QUAD,
        .. Enumerable.Range((int)CurveType.IN_CUBIC, CurveType.MAX - CurveType.IN_CUBIC).Select(curve => (SpriteObject.CurveType)curve),
    ];

    public float GetPerSec() => sec;
    public float GetRadianPerSec() => sec / 180 * 30;
    public CurveType GetCurveType() => eCurveType;
    public SpriteObject.CurveType GetSpriteObjectCurveType() => s_aSpriteObjectCurve[(int)eCurveType];
}
