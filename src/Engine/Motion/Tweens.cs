using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Methods that change an object gradually, such as <c>panel.MoveTo(0, 40, 0.3f).After(0.1f).AtEnd(Open)</c>.</summary>
public static class Tweens
{
    const Ease Usual = Ease.OutExpo;

    /// <summary>Moves the object on the interface to a position relative to its parent. The depth (z) does not change.</summary>
    public static Tween MoveTo(this SceneObject target, float x, float y, float seconds, Ease ease = Usual) =>
        new(target, Aspect.Place, new(x, y, 0, 0), seconds, ease);

    public static Tween MoveTo(this SceneObject target, Vector3 position, float seconds, Ease ease = Usual) =>
        new(target, Aspect.Position, new(position, 0), seconds, ease);

    public static Tween MoveXTo(this SceneObject target, float x, float seconds, Ease ease = Usual) => new(target, Aspect.X, new(x), seconds, ease);
    public static Tween MoveYTo(this SceneObject target, float y, float seconds, Ease ease = Usual) => new(target, Aspect.Y, new(y), seconds, ease);

    public static Tween MoveWorldTo(this SceneObject target, Vector3 position, float seconds, Ease ease = Usual) =>
        new(target, Aspect.WorldPosition, new(position, 0), seconds, ease);

    public static Tween ScaleTo(this SceneObject target, float scale, float seconds, Ease ease = Usual) => new(target, Aspect.Scale, new(scale), seconds, ease);
    public static Tween ScaleTo(this SceneObject target, Vector3 scale, float seconds, Ease ease = Usual) => new(target, Aspect.Scale, new(scale, 0), seconds, ease);

    /// <summary>Turns the object on the interface to an angle in degrees, counted anticlockwise.</summary>
    public static Tween TurnTo(this SceneObject target, float degrees, float seconds, Ease ease = Usual) => target.TurnTo(new Vector3(0, 0, degrees), seconds, ease);
    public static Tween TurnTo(this SceneObject target, Vector3 angles, float seconds, Ease ease = Usual) => new(target, Aspect.Turn, new(angles, 0), seconds, ease);

    public static Tween SizeTo(this SceneObject target, float width, float height, float seconds, Ease ease = Usual) =>
        new(target, Aspect.Size, new(width, height, 0, 0), seconds, ease);

    /// <summary>Changes the opacity of the object and its children. For a graphic without an AlphaGroup, only the graphic fades.</summary>
    public static Tween FadeTo(this SceneObject target, float alpha, float seconds, Ease ease = Usual) => new(target, Aspect.Alpha, new(alpha), seconds, ease);
    public static Tween ColorTo(this SceneObject target, Color color, float seconds, Ease ease = Usual) => new(target, Aspect.Color, color.Vector, seconds, ease);

    /// <summary>Changes a value that is not a property of the object. The handler gets each value on the way.</summary>
    public static Tween Tween(this SceneObject target, float from, float to, float seconds, Action<float> step, Ease ease = Usual) =>
        new(target, new(0, _ => new(from), (_, value) => step(value.X)), new(to), seconds, ease);

    /// <summary>Pushes the object away by x and y. It swings around its place and comes to rest there.</summary>
    public static Tween Punch(this SceneObject target, float x, float y, float seconds) => Swing(target, Aspect.Shift, new(x, y, 0, 0), seconds, Punched);

    /// <summary>Makes the object larger for a moment. Its size then swings back. A share of 0.2 is a fifth of its size.</summary>
    public static Tween PunchScale(this SceneObject target, float share, float seconds) => Swing(target, Aspect.Scale, new(share), seconds, Punched);

    /// <summary>Shakes the object around its place, by at most x and y. The shaking gets weaker until it ends.</summary>
    public static Tween Shake(this SceneObject target, float x, float y, float seconds) => target.Shake(new Vector3(x, y, 0), seconds);
    public static Tween Shake(this SceneObject target, Vector3 by, float seconds) => Swing(target, Aspect.Shift, new(by, 0), seconds, time => Shaken(time, seconds));
    public static Tween ShakeScale(this SceneObject target, float share, float seconds) => Swing(target, Aspect.Scale, new(share), seconds, time => Shaken(time, seconds));

    /// <summary>Returns whether the object has a tween that is running or waiting for its delay.</summary>
    public static bool IsMoving(this SceneObject target) => Motions.Running<Tween>().Any(tween => tween.Moves(target));

    /// <summary>Stops all tweens of the object, as <see cref="Engine.Tween.Stop"/> does.</summary>
    public static void StopTweens(this SceneObject target)
    {
        foreach (var tween in Motions.Running<Tween>())
            if (tween.Moves(target)) tween.Stop();
    }

    /// <summary>Jumps to the end of all tweens of the object.</summary>
    public static void FinishTweens(this SceneObject target)
    {
        foreach (var tween in Motions.Running<Tween>())
            if (tween.Moves(target)) tween.Finish();
    }

    /// <summary>Moves a property away from its value and back again. The distance is <c>by</c>, multiplied by the strength.</summary>
    /// <param name="strength">Returns the strength at a time from 0 to 1. At the end, it must be 0.</param>
    static Tween Swing(SceneObject target, Aspect aspect, Vector4 by, float seconds, Func<float, Vector4> strength)
    {
        var displacement = new Displacement(target, aspect, isShare: aspect == Aspect.Scale);
        var swing = new Aspect(aspect.SwingChannels, _ => Vector4.Zero, (_, time) => displacement.Set(by * strength(time.X))) { MustFinish = true };
        return new(target, swing, Vector4.One, seconds, Ease.Linear);
    }

    /// <summary>Returns how far a punched object is displaced at a time from 0 to 1. It swings less far each time.</summary>
    static Vector4 Punched(float time) => new(MathF.Sin(time * MathF.Tau * 2.5f) * MathF.Pow(1 - time, 2));

    /// <summary>Returns how far a shaking object is displaced. The axes swing at different speeds, so that this looks random.</summary>
    static Vector4 Shaken(float time, float seconds)
    {
        float secondsPassed = time * seconds;
        return (1 - time) * new Vector4(MathF.Sin(secondsPassed * 71), MathF.Sin(secondsPassed * 89 + 2), MathF.Sin(secondsPassed * 103 + 4), 0);
    }
}
