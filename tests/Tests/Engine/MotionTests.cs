/*
 * Tests the easings, the tweens that move scene objects over time, and the curves read from text.
 * Each test starts with a reset game loop and one Thing with an Image under a Canvas. Tweens are
 * begun on it by extension-like calls such as MoveTo, then LetTimePass runs the frames and the
 * test compares the values. Callbacks write to the list heard, which shows what ran and in which
 * order.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class MotionTests
{
    readonly SceneObject thing;
    readonly List<string> heard = [];

    public MotionTests()
    {
        GameLoop.Reset();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        thing = new SceneObject("Thing", canvas);
        thing.Add<Image>();
    }

    /// <summary>Lets time pass in frames of 1/60 second. The last frame is shorter if the time is not a multiple of this.</summary>
    static void LetTimePass(float seconds)
    {
        const float Frame = 1 / 60f;
        // The limit of 1e-4 keeps a rounding remainder from adding one more tiny frame.
        for (; seconds > 1e-4f; seconds -= Frame) GameLoop.Update(MathF.Min(seconds, Frame));
        GameLoop.RemoveDestroyedObjects();
    }

    /// <summary>
    /// The values follow from the usual formulas. InOutCubic at 0.25 is 4 × 0.25³ = 0.0625,
    /// OutQuart at 0.5 is 1 - 0.5⁴ = 0.9375, and OutExpo at 0.5 is 1 - 2⁻⁵ = 0.96875. InBack is
    /// negative because it first swings back.
    /// </summary>
    [Theory]
    [InlineData(Ease.Linear, 0.5f, 0.5f)]
    [InlineData(Ease.InQuad, 0.5f, 0.25f)]
    [InlineData(Ease.OutQuad, 0.5f, 0.75f)]
    [InlineData(Ease.InOutCubic, 0.25f, 0.0625f)]
    [InlineData(Ease.OutQuart, 0.5f, 0.9375f)]
    [InlineData(Ease.InQuint, 0.5f, 0.03125f)]
    [InlineData(Ease.OutSine, 1 / 3f, 0.5f)]
    [InlineData(Ease.OutExpo, 0.5f, 0.96875f)]
    [InlineData(Ease.OutCirc, 0.5f, 0.8660254f)]
    [InlineData(Ease.InBack, 0.5f, -0.0877f)]
    [InlineData(Ease.InElastic, 0.7f, 0.125f)]
    [InlineData(Ease.OutBounce, 0.5f, 0.765625f)]
    public void Easings_have_their_shapes(Ease ease, float time, float expected) => Assert.Equal(expected, ease.At(time), 4);

    [Fact]
    public void Every_easing_goes_exactly_from_none_to_all()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            // The ends must be exact, since a tween's last value is compared without tolerance.
            // The two checks after it find a jump close to the ends.
            Assert.Equal((0, 1), (ease.At(0), ease.At(1)));
            Assert.InRange(ease.At(1e-4f), -0.02f, 0.02f);
            Assert.InRange(ease.At(1 - 1e-4f), 0.98f, 1.02f);
        }
    }

    /// <summary>
    /// Each row holds a name, how the tween begins, what is read and the value it must end with.
    /// The longest takes 0.31 s, so all fit into the 0.32 s of the test. "There and back" needs 2 ×
    /// 0.15 s. Punch and shake have no target and must return to where they began.
    /// </summary>
    public static TheoryData<string, Func<SceneObject, Tween>, Func<SceneObject, object>, object> Targets => new()
    {
        { "move", at => at.MoveTo(33.3f, -7, 0.3f), at => at.Position, new Vector3(33.3f, -7, 0) },
        { "world", at => at.MoveWorldTo(new(5, 6, 0), 0.31f, Ease.OutElastic), at => at.WorldPosition, new Vector3(5, 6, 0) },
        { "one way", at => at.MoveYTo(0.7f, 0.1f), at => at.Position, new Vector3(0, 0.7f, 0) },
        { "scale", at => at.ScaleTo(0, 0.3f, Ease.InBack), at => at.Scale, Vector3.Zero },
        { "size", at => at.SizeTo(120, 30, 0.3f), at => at.Rect!.Size, new Vector2(120, 30) },
        { "colour", at => at.ColorTo(new(0.1f, 0.2f, 0.3f, 0.4f), 0.3f), at => at.Get<Image>()!.Color, new Color(0.1f, 0.2f, 0.3f, 0.4f) },
        { "fade", at => at.FadeTo(0, 0.3f), at => at.Get<Image>()!.Color.A, 0f },
        { "at once", at => at.MoveXTo(9, 0), at => at.Position.X, 9f },
        { "from", at => at.ScaleTo(1, 0.3f).From(2), at => at.Scale, Vector3.One },
        { "there and back", at => at.ScaleTo(3, 0.15f).PingPong(1), at => at.Scale, Vector3.One },
        { "punch", at => at.Punch(40, 10, 0.3f), at => at.Position, Vector3.Zero },
        { "shake", at => at.ShakeScale(0.4f, 0.3f), at => at.Scale, Vector3.One },
    };

    [Theory, MemberData(nameof(Targets))]
    public void Tweens_end_exactly_at_their_target(string _, Func<SceneObject, Tween> begin, Func<SceneObject, object> read, object expected)
    {
        var tween = begin(thing).AtEnd(() => heard.Add("end"));
        // This holds even for the tween of zero length, which therefore ends in a frame and not
        // inside the call that begins it.
        Assert.True(thing.IsMoving());
        LetTimePass(0.32f);
        Assert.Equal(expected, read(thing));
        Assert.Equal(["end"], heard);
        Assert.True(tween.Ended.IsResolved && !thing.IsMoving());
    }

    [Fact]
    public void Delayed_tweens_start_from_what_they_find()
    {
        thing.MoveXTo(100, 0.2f);
        // The start value is read when the delay is over, not when the tween is created. That is
        // why it starts from 100 and not from 0.
        thing.MoveXTo(0, 0.2f, Ease.Linear).After(0.3f).AtStart(() => heard.Add($"from {thing.Position.X}"));
        LetTimePass(0.25f);
        Assert.Equal((100f, 0), (thing.Position.X, heard.Count));
        // At 0.4 s the second tween has run for 0.1 of its 0.2 s, so x is half-way at 50.
        LetTimePass(0.15f);
        Assert.Equal(50, thing.Position.X, 0);
        Assert.Equal(["from 100"], heard);
        LetTimePass(0.11f);
        Assert.Equal(0, thing.Position.X);
    }

    [Fact]
    public void A_later_tween_takes_over_and_the_earlier_still_ends_on_time()
    {
        thing.FadeTo(0, 0.5f).AtEnd(() => heard.Add("hidden"));
        thing.MoveTo(50, 0, 0.5f);
        LetTimePass(0.1f);
        // Both fades want the alpha. The later one takes it and ends at 0.2 s, while the earlier
        // one no longer changes it but still reports its end at 0.5 s. The move has another target
        // and is not disturbed.
        thing.FadeTo(1, 0.1f).AtEnd(() => heard.Add("shown"));
        LetTimePass(0.45f);
        Assert.Equal(["shown", "hidden"], heard);
        Assert.Equal((1f, 50f), (thing.Get<Image>()!.Color.A, thing.Position.X));
    }

    [Fact]
    public void A_tween_ends_quietly_with_its_object()
    {
        var tween = thing.MoveTo(50, 0, 0.5f).AtEnd(() => heard.Add("end"));
        // The delay of 0.2 s is longer than the time before the object is destroyed, so no step
        // may be heard.
        var other = thing.Tween(0, 1, 0.5f, value => heard.Add("step")).After(0.2f);
        LetTimePass(0.1f);
        thing.Destroy();
        LetTimePass(0.5f);
        Assert.Empty(heard);
        // The end callbacks stay silent, but the promises are resolved, so that waiting code is
        // released.
        Assert.True(tween.Ended.IsResolved && other.Ended.IsResolved);
    }

    [Fact]
    public void Stop_and_finish_act_on_all_tweens_of_an_object()
    {
        thing.Tween(0, 8, 1, value => heard.Add($"{value}")).After(0.5f).AtEnd(() => heard.Add("end"));
        thing.Shake(9, 9, 1);
        LetTimePass(0.1f);
        Assert.NotEqual(Vector3.Zero, thing.Position);
        // Finishing skips the rest of the delay and goes straight to the last value, with one step
        // and then the end. The shake is put back to its start.
        thing.FinishTweens();
        Assert.Equal(["8", "end"], heard);
        Assert.Equal(Vector3.Zero, thing.Position);

        thing.ScaleTo(2, 1, Ease.Linear).PingPong().AtEnd(() => heard.Add("never"));
        LetTimePass(0.5f);
        // Stopping leaves the value where it is: after half of the second, the scale is 1.5. It
        // does not call AtEnd, so the list keeps its two entries.
        thing.StopTweens();
        LetTimePass(0.5f);
        Assert.Equal(1.5f, thing.Scale.X, 2);
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void Only_real_time_tweens_go_on_while_the_game_stands()
    {
        // Game time stands still, so the y tween does not move, while the x tween counts real
        // time.
        Clock.Scale = 0;
        thing.MoveXTo(5, 0.1f).InRealTime();
        thing.MoveYTo(5, 0.1f);
        LetTimePass(0.2f);
        Assert.Equal(new Vector3(5, 0, 0), thing.Position);
    }

    [Fact]
    public void A_failing_call_back_ends_its_tween_and_lets_waiters_go()
    {
        var tween = thing.Tween(0, 1, 0.5f, _ => throw new InvalidOperationException());
        // Asked for before the first step, so this is the promise of somebody who already waits
        // when the callback throws.
        var ended = tween.Ended;
        LetTimePass(0.05f);
        Assert.True(ended.IsResolved);
    }

    [Fact]
    public void Routines_can_await_a_tween()
    {
        async Routine Walk()
        {
            await thing.MoveXTo(5, 0.1f);
            heard.Add($"{thing.Position.X}");
            await thing.MoveXTo(0, 0.1f);
            heard.Add($"{thing.Position.X}");
        }
        var walk = Walk();
        // The first move ends at 0.1 s and the second is under way, so the routine has added one
        // entry and waits at its second await.
        LetTimePass(0.15f);
        Assert.Equal(["5"], heard);
        LetTimePass(0.1f);
        Assert.True(walk.IsDone);
        Assert.Equal(["5", "0"], heard);
    }

    /// <summary>
    /// Before the first key and after the last, the curve keeps the value of that key. An easing
    /// belongs to the stretch that leads to its key: half-way from 2 to 6, InQuad gives 2 + 4 ×
    /// 0.25 = 3. If two keys share a time, the later one counts from there on. Line breaks separate
    /// keys as commas do.
    /// </summary>
    [Theory]
    [InlineData("0: 1", 7, 1)]
    [InlineData("1: 2, 3: 6", 0, 2)]
    [InlineData("1: 2, 3: 6", 2, 4)]
    [InlineData("1: 2, 3: 6 InQuad", 2, 3)]
    [InlineData("1: 2\n2: 6\n2: 0\n", 2, 0)]
    public void Curves_go_from_key_to_key(string text, float time, float expected) => Assert.Equal(expected, Curve.Read(text).At(time), 4);

    /// <summary>
    /// Refused are an empty text, a key without a time, a value that is no number, an unknown
    /// easing and a time that goes back. Equal times are allowed, as the test before shows.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("1")]
    [InlineData("0: x")]
    [InlineData("0: 1 OutBick")]
    [InlineData("1: 0, 0.5: 1")]
    public void Wrong_curves_are_refused(string text) => Assert.Throws<FormatException>(() => Curve.Read(text));
}
