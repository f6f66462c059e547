using Quorlane.Client.Sound;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class AttachSoundPlayerTests : GameTest, SoundSystem.ILog
{
    const string First = "SE_SYS_DECIDE", Second = "SE_SYS_NG";

    public AttachSoundPlayerTests()
    {
        EnterGame();
        SoundSystem.Instance.SetLogInterface(this);
    }

    void SoundSystem.ILog.AddLog(string log)
    {
        if (log.Contains(First) || log.Contains(Second)) AddNote(log.Contains(First) ? "first" : "second");
    }

    /// <summary>`heard` lists the sounds that play at once, within the next half second, and after the motion has begun again.</summary>
    [Theory]
    [InlineData(false, 0, 0.4f, "first | second |")]
    [InlineData(false, 0.2f, 0.4f, "| |")]
    [InlineData(true, 0, 0.4f, "first | second | first")]
    public void Sounds_come_at_their_seconds(bool follows, float first, float second, string heard)
    {
        var thing = new SceneObject("thing");
        var animator = thing.Add<Animator>();
        animator.Motions = Bundles.Find<MotionSet>("system/Dialog");
        animator.Speed = 0.1f;
        var player = follows ? thing.Add<AttachAnimatorSoundPlayer>() : thing.Add<AttachSoundPlayer>();
        // The motion plays at a tenth of its speed. So half a second is only a twentieth of a second in the motion.
        player.SetParameter(0, first, First);
        player.SetParameter(3, follows ? second / 10 : second, Second);
        player.SetParameter(4, 0, Second);
        Frames(2);
        AddNote("|");
        Frames((int)(0.5f / FrameTime));
        AddNote("|");
        animator.Restart();
        Frames(3);
        Assert.Equal(heard, TakeNotes().Trim());
    }
}
