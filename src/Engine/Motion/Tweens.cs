using System.Numerics;

namespace Quorlane.Engine;

/// <summary>
/// What an object can do over a time: <c>panel.MoveTo(0, 40, 0.3f).After(0.1f).AtEnd(Open)</c>.
/// Several run side by side on one object; they end quietly when it is destroyed.
/// </summary>
public static class Tweens
{
    const Ease Usual = Ease.OutExpo;

    /// <summary>Moves on the interface, as seen from the parent. The depth stays.</summary>
    public static Tween MoveTo(this SceneObject at, float x, float y, float seconds, Ease ease = Usual) =>
        new(at, Aspect.Place, new(x, y, 0, 0), seconds, ease);

    public static Tween MoveTo(this SceneObject at, Vector3 position, float seconds, Ease ease = Usual) =>
        new(at, Aspect.Position, new(position, 0), seconds, ease);

    public static Tween MoveXTo(this SceneObject at, float x, float seconds, Ease ease = Usual) => new(at, Aspect.X, new(x), seconds, ease);
    public static Tween MoveYTo(this SceneObject at, float y, float seconds, Ease ease = Usual) => new(at, Aspect.Y, new(y), seconds, ease);

    public static Tween MoveWorldTo(this SceneObject at, Vector3 position, float seconds, Ease ease = Usual) =>
        new(at, Aspect.WorldPosition, new(position, 0), seconds, ease);

    public static Tween ScaleTo(this SceneObject at, float scale, float seconds, Ease ease = Usual) => new(at, Aspect.Scale, new(scale), seconds, ease);
    public static Tween ScaleTo(this SceneObject at, Vector3 scale, float seconds, Ease ease = Usual) => new(at, Aspect.Scale, new(scale, 0), seconds, ease);

    /// <summary>Turns on the interface, in degrees against the clock.</summary>
    public static Tween TurnTo(this SceneObject at, float degrees, float seconds, Ease ease = Usual) => at.TurnTo(new Vector3(0, 0, degrees), seconds, ease);
    public static Tween TurnTo(this SceneObject at, Vector3 angles, float seconds, Ease ease = Usual) => new(at, Aspect.Turn, new(angles, 0), seconds, ease);

    public static Tween SizeTo(this SceneObject at, float width, float height, float seconds, Ease ease = Usual) =>
        new(at, Aspect.Size, new(width, height, 0, 0), seconds, ease);

    /// <summary>Changes the opacity of the object's <see cref="AlphaGroup"/>, or of its graphic alone when it has no group.</summary>
    public static Tween FadeTo(this SceneObject at, float alpha, float seconds, Ease ease = Usual) => new(at, Aspect.Alpha, new(alpha), seconds, ease);
    public static Tween ColorTo(this SceneObject at, Color color, float seconds, Ease ease = Usual) => new(at, Aspect.Color, color.Vector, seconds, ease);

    /// <summary>Changes anything else: the call-back gets each value on the way, the last one exactly.</summary>
    public static Tween Tween(this SceneObject at, float from, float to, float seconds, Action<float> step, Ease ease = Usual) =>
        new(at, new(0, _ => new(from), (_, value) => step(value.X)), new(to), seconds, ease);

    /// <summary>A push that swings back to where the object was.</summary>
    public static Tween Punch(this SceneObject at, float x, float y, float seconds) => Swing(at, Aspect.Shift, new(x, y, 0, 0), seconds, Punched);

    /// <summary>A push on the scale: 0.2 for a fifth more.</summary>
    public static Tween PunchScale(this SceneObject at, float share, float seconds) => Swing(at, Aspect.Scale, new(share), seconds, Punched);

    /// <summary>Trembles about where the object is, less and less.</summary>
    public static Tween Shake(this SceneObject at, float x, float y, float seconds) => at.Shake(new Vector3(x, y, 0), seconds);
    public static Tween Shake(this SceneObject at, Vector3 by, float seconds) => Swing(at, Aspect.Shift, new(by, 0), seconds, time => Shaken(time, seconds));
    public static Tween ShakeScale(this SceneObject at, float share, float seconds) => Swing(at, Aspect.Scale, new(share), seconds, time => Shaken(time, seconds));

    /// <summary>A tween of the object is running or waits for its delay.</summary>
    public static bool IsMoving(this SceneObject at) => Motions.Running<Tween>().Any(tween => tween.Moves(at));

    /// <summary>Leaves the object as it is now.</summary>
    public static void StopTweens(this SceneObject at)
    {
        foreach (var tween in Motions.Running<Tween>())
            if (tween.Moves(at)) tween.Stop();
    }

    /// <summary>Puts the object where all its tweens would end.</summary>
    public static void FinishTweens(this SceneObject at)
    {
        foreach (var tween in Motions.Running<Tween>())
            if (tween.Moves(at)) tween.Finish();
    }

    /// <summary>Displaces something by a strength that changes with the time (0 to 1) and is nothing at the end.</summary>
    static Tween Swing(SceneObject at, Aspect aspect, Vector4 by, float seconds, Func<float, Vector4> strength)
    {
        var displacement = new Displacement(at, aspect, isShare: aspect == Aspect.Scale);
        var swing = new Aspect(aspect.SwingChannels, _ => Vector4.Zero, (_, time) => displacement.Set(by * strength(time.X))) { GoesHome = true };
        return new(at, swing, Vector4.One, seconds, Ease.Linear);
    }

    static Vector4 Punched(float time) => new(MathF.Sin(time * MathF.Tau * 2.5f) * MathF.Pow(1 - time, 2));

    /// <summary>Three swings that never fall into step look like chance, and are the same each time.</summary>
    static Vector4 Shaken(float time, float seconds)
    {
        float at = time * seconds;
        return (1 - time) * new Vector4(MathF.Sin(at * 71), MathF.Sin(at * 89 + 2), MathF.Sin(at * 103 + 4), 0);
    }
}
