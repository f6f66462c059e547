/*
 * Tests how a ClipPlayer moves the bones of a figure by named clips. The constructor builds a body
 * with an Arm and an Eye and adds four clips of one second, so a clip's time in seconds equals its
 * normalized time. Tests start clips with Play or PlayNext, let frames pass and compare the bones'
 * x with the value expected from the linear way between two keys. The base class supplies the
 * frames and fails a test on unexpected engine errors.
 */
using Quorlane.Engine;

namespace Quorlane.Tests;

public class ClipPlayerTests : EngineTest
{
    readonly SceneObject arm, eye;
    readonly ClipPlayer player;

    public ClipPlayerTests()
    {
        var body = new SceneObject("Figure");
        arm = new SceneObject("Arm", body);
        eye = new SceneObject("Eye", body);
        player = body.Add<ClipPlayer>();
        player.AddClip(Clip("bd_walk", "Arm", loops: true, to: 10));
        player.AddClip(Clip("bd_hit", "Arm", loops: false, to: 100));
        // This clip names a bone that the body does not have, so it plays without moving anything.
        player.AddClip(Clip("bd_rest", "Nothing", loops: true, to: 0));
        player.AddClip(Clip("ey_wink", "Eye", loops: false, to: 1));
    }

    /// <summary>Creates a clip of one second, which moves a bone from x = 0 to the given place.</summary>
    static ClipFile Clip(string name, string bone, bool loops, float to) =>
        new(name, 1, loops, [new(bone, [0, 1], [Transform.Identity, Transform.Identity with { Position = new(to, 0, 0) }])]);

    /// <summary>
    /// Time passes in whole frames, so seconds are rounded to the nearest one: 0.25 s becomes 15
    /// frames.
    /// </summary>
    static void LetTimePass(float seconds) => Frames((int)MathF.Round(seconds / FrameTime));

    [Theory]
    [InlineData("bd_walk", ClipWrap.Own, 2.5f, 2.5f, true, 5)]
    [InlineData("bd_walk", ClipWrap.Hold, 2.5f, 2.5f, true, 10)]
    [InlineData("bd_hit", ClipWrap.Own, 0.5f, 0.5f, true, 50)]
    [InlineData("bd_hit", ClipWrap.Own, 2.5f, 1, false, 100)]
    [InlineData("bd_hit", ClipWrap.Hold, 2.5f, 2.5f, true, 100)]
    [InlineData("bd_hit", ClipWrap.Loop, 2.5f, 2.5f, true, 50)]
    public void The_wrap_decides_what_comes_after_the_end(string clip, ClipWrap wrap, float seconds, float time, bool plays, float x)
    {
        // With Hold, time runs on to 2.5 and the clip counts as playing, but the bone stays at its
        // last key, even for a looping clip. With its own wrap, bd_hit stops at 1 and leaves the
        // arm at 100. With Loop, 2.5 rounds put it half-way, at 50.
        player.Find(clip)!.Wrap = wrap;
        player.Play(clip);
        LetTimePass(seconds);
        Assert.Equal(time, player.Find(clip)!.NormalizedTime, 0.01f);
        Assert.Equal(plays, player.IsPlaying(clip));
        Assert.Equal(x, arm.Position.X, 0.5f);
    }

    [Fact]
    public void Parts_of_a_body_play_beside_each_other()
    {
        player.Play("bd_walk");
        player.Play("ey_wink");
        LetTimePass(0.5f);
        player.Play("bd_hit", fade: 0.5f);
        // bd_walk counts as stopped as soon as bd_hit begins, although its pose still fades out.
        // The wink goes on untouched.
        Assert.Equal((false, true, true), (player.IsPlaying("bd_walk"), player.IsPlaying("bd_hit"), player.IsPlaying("ey_wink")));
        // After half of the fade, the arm is half-way between the old pose (5) and the new clip (25).
        LetTimePass(0.25f);
        Assert.Equal(15, arm.Position.X, 0.5f);
        LetTimePass(0.25f);
        // The fade is over, so the arm shows bd_hit alone at 0.5 s. The wink has had its full
        // second.
        Assert.Equal((50, 1), (MathF.Round(arm.Position.X), MathF.Round(eye.Position.X)));
    }

    [Fact]
    public void A_bone_that_no_clip_moves_any_more_goes_back_to_rest()
    {
        player.Play("bd_hit");
        LetTimePass(0.5f);
        player.Play("bd_rest", fade: 0.1f);
        LetTimePass(0.2f);
        // bd_hit left the arm at about 50. The arm must come back to exactly 0, although bd_rest
        // has no key for it.
        Assert.Equal(0, arm.Position.X);
    }

    [Fact]
    public void A_queued_clip_follows_the_end()
    {
        player.Play("bd_hit");
        player.PlayNext("bd_walk");
        LetTimePass(0.9f);
        Assert.True(player.IsPlaying("bd_hit"));
        // 1.2 s in all, past the one second of bd_hit, so the queued clip has taken over.
        LetTimePass(0.3f);
        Assert.Equal((false, true), (player.IsPlaying("bd_hit"), player.IsPlaying("bd_walk")));
        player.StopAll();
        Assert.False(player.IsPlayingAny);
    }

    [Fact]
    public void Somebody_else_may_set_the_time()
    {
        player.Play("bd_hit");
        var state = player.Find("bd_hit")!;
        // With speed 0 the clip stays where the time is put, forwards or backwards, and still
        // counts as playing.
        state.Speed = 0;
        foreach (float time in (float[])[0.2f, 0.7f, 0.4f])
        {
            state.Time = time;
            LetTimePass(0.1f);
            Assert.Equal(time * 100, arm.Position.X, 0.01f);
            Assert.True(state.IsPlaying);
        }
        state.Speed = 1;
        state.NormalizedTime = 1;
        LetTimePass(0.1f);
        // Setting the time moves the bone even when the clip has already ended.
        state.NormalizedTime = 0.3f;
        LetTimePass(0.1f);
        Assert.Equal(30, arm.Position.X, 0.01f);
    }
}
