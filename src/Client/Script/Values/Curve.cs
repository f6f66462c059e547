using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Values;

/// <summary>The easing curves of animations, with the names that scripts use.</summary>
public enum CurveType
{
    NONE, ACCEL_LOW, ACCEL_HIGH, DECEL_LOW, DECEL_HIGH, ACCEL_DECEL_LOW, ACCEL_DECEL_HIGH, IN_CUBIC, OUT_CUBIC, IN_OUT_CUBIC, IN_BACK, OUT_BACK, IN_OUT_BACK,
    IN_ELASTIC, OUT_ELASTIC, IN_OUT_ELASTIC, IN_EXPO, OUT_EXPO, IN_OUT_EXPO, MAX,
}

/// <summary>The duration of an animation in seconds, and its easing curve.</summary>
public sealed class Curve(float sec, CurveType eCurveType = CurveType.NONE)
{
    /// <summary>The <see cref="SpriteObject"/> curve for each <see cref="CurveType"/>. From IN_CUBIC on, both enums have the same values.</summary>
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
