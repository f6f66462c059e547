/*
 * Drives the shared fade curtain frame by frame and reads back its opacity and end state. The
 * constructor enters the game and waits until no fade is running, so that each test starts from a
 * settled curtain. A test then requests a fade on the TOP pattern, lets a set number of frames
 * pass and compares.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using static Quorlane.Client.Graphics.FadeConst;
using static Quorlane.Client.Graphics.Fader;

namespace Quorlane.Tests;

public sealed class FaderTests : GameTest
{
    public FaderTests()
    {
        EnterGame();
        FramesUntil(() => Curtains.IsFadeEnd());
    }

    static Fader Curtains => Fader.Instance;
    static float Alpha => MathF.Round(Curtains.GetParameter(Pattern.TOP).color.A, 2);

    [Theory]
    [InlineData(FadeType.OUT, -1, -1, 0.5f, 1)]
    [InlineData(FadeType.OUT, 0, 0.2f, 0.1f, 0.2f)]
    [InlineData(FadeType.IN, -1, -1, 0.5f, 0)]
    [InlineData(FadeType.IN, 0.2f, 0, 0.1f, 0)]
    [InlineData(FadeType.MAX, 0, 0, 1, 1)]
    public void A_curtain_goes_its_way(FadeType type, float start, float end, float half, float last)
    {
        // A start and end of -1 leave the range to the fade type: OUT then runs from 0 to 1 and IN
        // from 1 to 0, so both stand at 0.5 after 30 frames of a one-second fade.
        Curtains.SetFadeParameter(type, ColorType.WHITE, 1, Pattern.TOP, start, end);
        Frames(30);
        Assert.Equal(half, Alpha, 0.02f);
        Assert.False(Curtains.IsFadeEnd(Pattern.TOP));
        Frames(31);
        // A fade out that stops at 0.2 has ended, but does not count as faded out; only full
        // opacity does.
        Assert.Equal((last, true, last == 1), (Alpha, Curtains.IsFadeEnd(), Curtains.IsFadeouted(Pattern.TOP)));
    }

    [Fact]
    public void What_is_done_is_not_done_again()
    {
        Curtains.Fadeout(ColorType.BLACK, 0.1f, Pattern.TOP);
        Frames(10);
        // The curtain is already closed here. If this call started the fade again, the opacity
        // would fall back to 0, and no frame passes before the check.
        Curtains.Fadeout(ColorType.BLACK, 0.1f, Pattern.TOP);
        Assert.Equal(1, Alpha);
        Curtains.FadeRemove(0.2f, Pattern.TOP);
        Frames(6);
        Assert.InRange(Alpha, 0.4f, 0.6f);
        // A curtain that is half open must first close completely, before it opens.
        Curtains.Fadein(ColorType.BLACK, 1, Pattern.TOP);
        Assert.Equal(1, Alpha);
    }

    /// <summary>The loading sign must appear only if loading takes a while, and must disappear when the curtain opens.</summary>
    [Fact]
    public void Only_what_takes_long_is_said_to_load()
    {
        bool IsSignShown() => GameSystem.IsValid && Engine.Scenes.FindObject("FaderLoading") is { ActiveInTree: true };
        Curtains.Fadeout(ColorType.BLACK, 0, Pattern.TOP);
        Curtains.RequestEnableLoading(true);
        Frames(10);
        // The sign is still hidden after 10 frames and stands after 20, so the delay lies between
        // the two.
        Assert.False(IsSignShown());
        Frames(10);
        Assert.True(IsSignShown());
        Curtains.Fadein(ColorType.BLACK, 1, Pattern.TOP);
        Frames(3);
        Assert.False(IsSignShown());
    }
}
