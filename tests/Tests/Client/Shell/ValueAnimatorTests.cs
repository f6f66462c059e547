/*
 * Checks values that change over time: an eased number, a colour, a shaken object and the camera's
 * offset. Nothing moves by itself here: a test calls Tick or Update and then reads the value. The
 * number, the colour and the camera also need frames to pass before that call, while the object's
 * shake is stepped by its calls alone.
 */
using System.Numerics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class ValueAnimatorTests : EngineTest
{
    /// <summary>
    /// Half of the time gives 0.5 unchanged for NORMAL, 0.5² = 0.25 for IN and 1 - 0.5² = 0.75 for
    /// OUT.
    /// </summary>
    [Theory]
    [InlineData(MoveFloat.EaseType.NORMAL, 0.5f)]
    [InlineData(MoveFloat.EaseType.IN, 0.25f)]
    [InlineData(MoveFloat.EaseType.OUT, 0.75f)]
    public void A_value_moves_to_its_target_and_stops_there(MoveFloat.EaseType ease, float halfway)
    {
        var value = new MoveFloat(0);
        value.Interpolation(1, 1, ease);
        Pass(0.5f);
        Assert.Equal((halfway, true), (value.Get(), value.IsMove));
        Pass(0.6f);
        Assert.Equal((1, false), (value.Get(), value.IsMove));

        value.Linear(3, 1);
        Pass(0.5f);
        // A new move starts from the current value: 1 to 3 has reached 2, and half of the way from
        // 2 to 0 is 1.
        value.Linear(0, 0.5f);
        Pass(0.25f);
        Assert.Equal(1, value.Get());
        // With no duration the next Tick lands on the target.
        value.Linear(5, 0);
        Pass(0.5f);
        Assert.Equal((5, false), (value.Get(), value.IsMove));

        void Pass(float seconds)
        {
            Frames(1, seconds);
            value.Tick();
        }
    }

    [Fact]
    public void A_colour_moves_in_all_its_parts()
    {
        var color = new MoveColor();
        color.Linear(new(0, 0, 0, 0.5f), 1);
        Frames(1, 0.5f);
        color.Tick();
        // The halfway values show that a new colour starts at 1 in all four parts. IsBlack later
        // holds with an alpha of 0.5.
        Assert.Equal((new(0.5f, 0.5f, 0.5f, 0.75f), false), (color.Get(), color.IsBlack));
        Frames(1, 1);
        color.Tick();
        Assert.True(color.IsBlack);
    }

    [Fact]
    public void A_shaken_object_comes_to_rest_in_its_place()
    {
        var target = new SceneObject("shaken");
        Frames();
        var shake = new Shake(target, new(10, 20), 6, 4 * FrameTime);
        // The radius of 6 shrinks by a quarter with each of four updates: 4.5, 3, 1.5, 0.
        foreach (float radius in (float[])[4.5f, 3, 1.5f, 0.001f, 0])
        {
            shake.Update();
            Assert.InRange(Vector3.Distance(target.Position, new(10, 20, 0)), 0, radius + 0.001f);
        }

        // A duration of 0 means shaking until Pause or Destroy.
        var endless = new Shake(target, Vector2.Zero, 6, 0);
        for (int i = 0; i < 100; i++) endless.Update();
        Assert.NotEqual(Vector3.Zero, target.Position);
        endless.Pause();
        endless.Update();
        Assert.Equal(Vector3.Zero, target.Position);
        endless.Resume();
        endless.Update();
        Assert.NotEqual(Vector3.Zero, target.Position);
        endless.Destroy();
        target.Position = Vector3.One;
        endless.Update();
        Assert.Equal(Vector3.One, target.Position);
    }

    [Fact]
    public void The_camera_jumps_from_side_to_side()
    {
        var shake = new MainCamera.ShakeParameter();
        shake.Set(new(1, 0, 0), 0.05f);
        Assert.Equal("-1 -1 -1 1 1 1 -1", Follow(7, () => shake.vOffset.X));
        shake.Set(new(1, 2, 0), FrameTime);
        string both = Follow(60, () => shake.vOffset.X * shake.vOffset.Y);
        // The product changes its sign in each frame, so just one of the two axes changes sides at
        // a time.
        Assert.Equal("-2 2 -2 2", both[..9]);
        shake.Set(Vector3.One, 0);
        Assert.Equal((false, Vector3.Zero), (shake.bEnable, shake.vOffset));

        string Follow(int frames, Func<float> value) => string.Join(' ', Enumerable.Range(0, frames).Select(_ =>
        {
            Frames();
            shake.Update();
            return value();
        }));
    }
}
