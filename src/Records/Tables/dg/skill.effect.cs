/*
 * Lists what plays while a skill runs, as ids of effects, sounds, voices, cameras, motions and
 * scripts, with waits and throw settings beside them. The row stores its choices as plain numbers,
 * and the enums below it name the values of Flags, TargetSort and the two camera end timings.
 */
namespace Quorlane.Records.dg.skill.effect;

public enum Index { NONE, MAX = 2285 }

/// <summary>How a skill is shown: its beginning and end, the action, its lasting effect, projectiles and hits.</summary>
[Row(0xE2DD04E4)]
public sealed partial class DataInfo
{
    public uint Flags;
    public readonly uint[] InvokeEffect = new uint[2];
    public uint BasicEffect, BasicSlantEffect, ContinuousEffect, LastEffect, TargetEffect, ThrowEffect, AfterThrowEffect, ExceptionEffect;
    public readonly uint[] InvokeSound = new uint[2];
    public uint BasicSound, ContinuousSound, LastSound, TargetSound, ThrowSound, AfterThrowSound, CutinSound;
    public uint InvokeVoice, BasicVoice, LastVoice, CutinVoice;
    public uint BeforeCamera, BasicCamera, ContinuousCamera, LastCamera;
    public uint BeforeMotion, BasicMotion, ContinuousMotion, LastMotion;
    public uint CutSceneLabelId, InvokeScriptLabelId, BasicScriptLabelId, TargetScriptLabelId, EndScriptLabelId;
    public float ThrowHeight, ThrowSpeed, StrikeHeight;

    public ushort InvokeWait, BasicWait, ExceptionWait, ContinuousWait, ContinuousDelWait, LastWait, TargetWait, BasicMotionWait, DuplicateWait;
    public ushort ThrowDelay, DamageWait, DuplicateDensity;
    // Both CameraTargetEndTiming and CameraFOVEndTiming are values of EndTiming.
    public ushort CameraTargetEndTiming, CameraFOVEndTiming;
    public ushort TargetSort;
}

/// <summary>
/// Each name is a single bit from 0 to 28, so values combine with OR: FLAGS_WAIT_INVOKE |
/// FLAGS_CURVE is 1 + 1024 = 1025.
/// </summary>
[Flags]
public enum Flags : uint
{
    FLAGS_WAIT_INVOKE = 1 << 0, FLAGS_WAIT_BASIC = 1 << 1, FLAGS_WAIT_TARGET = 1 << 2, FLAGS_WAIT_LAST = 1 << 3, FLAGS_CONTINUE = 1 << 4,
    FLAGS_SINGLE = 1 << 5, FLAGS_EXCEPTION_TARGET = 1 << 6, FLAGS_HIT_FIRST = 1 << 7, FLAGS_MISS_NO_EFFECT = 1 << 8, FLAGS_MIRROR = 1 << 9,
    FLAGS_CURVE = 1 << 10, FLAGS_VANISH = 1 << 11, FLAGS_PENETRATE = 1 << 12, FLAGS_EXCEPTION_THROW = 1 << 13, FLAGS_THROW_ATTACK_COUNT = 1 << 14,
    FLAGS_THROW_SPEED_ADJUST = 1 << 15, FLAGS_WAIT_THROW_END = 1 << 16, FLAGS_WAIT_SCRIPT = 1 << 17, FLAGS_CUT_IN = 1 << 18,
    FLAGS_MOVING_SKILL = 1 << 19, FLAGS_NO_NEXT = 1 << 20, FLAGS_CAMERA_TARGET_SELF = 1 << 21, FLAGS_CAMERA_TARGET_HIT = 1 << 22,
    FLAGS_CAMERA_FIXED_MIDDLE = 1 << 23, FLAGS_CAMERA_FOV = 1 << 24, FLAGS_CHARA_SET_FRONT = 1 << 25, FLAGS_BASIC_MULTI = 1 << 26,
    FLAGS_SAME_ROOM = 1 << 27, FLAGS_WAIT_MOTION_END = 1 << 28,
}

/// <summary>
/// Counting on from 0xF000, END_TIMING_SKILL is 0xF006 (61446). That fits the row's ushort fields
/// but would turn negative in a short.
/// </summary>
public enum EndTiming
{
    END_TIMING_NONE = 0xF000, END_TIMING_INVOKE, END_TIMING_BASIC, END_TIMING_TARGET, END_TIMING_THROW, END_TIMING_FRAME, END_TIMING_SKILL,
}

/// <summary>
/// The values match EndTiming up to THROW (0xF004), so a bare number doesn't tell which enum it
/// belongs to.
/// </summary>
public enum StartTiming
{
    START_TIMING_NONE = 0xF000, START_TIMING_INVOKE, START_TIMING_BASIC, START_TIMING_TARGET, START_TIMING_THROW,
}

/// <summary>
/// NONE and RIGHT are both 0 and can't be told apart once stored; LEFT follows as 1 and SKIP ends
/// at 4.
/// </summary>
public enum TargetSort { TARGET_SORT_NONE, TARGET_SORT_RIGHT = 0, TARGET_SORT_LEFT, TARGET_SORT_FRONT, TARGET_SORT_CROSS, TARGET_SORT_SKIP }
