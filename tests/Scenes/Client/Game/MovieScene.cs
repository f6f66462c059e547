using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Plays the movie after the first scene of the story, in which a lamp sinks down.</summary>
sealed class IntroMovieScene : ClientScene
{
    Promise ended = new();

    protected override void Open()
    {
        base.Open();
        Fader.Startup();
    }

    public IntroMovieScene()
    {
        Do("play it", () => ended = MoviePlayer.PlayFullScreen(Canvas, "mov_intro.mp4"));
        Wait(3.1f);
        Look("a lamp");
        Wait(1.5f);
        Look("a clock");
        Wait(4.2f);
        Look("a handwriting");
        Wait(1.8f);
        Look("a light");
        Until("it has ended", () => ended.IsSettled && MoviePlayer.IsMovieEnd);
        Do("close it", MoviePlayer.Close);
    }
}

/// <summary>Plays the opening movie to its end, although the player first taps the button that skips it. Then plays it inside a screen.</summary>
sealed class MovieScene : ClientScene
{
    Promise ended = new();

    protected override void Open()
    {
        base.Open();
        Fader.Startup();
    }

    public MovieScene()
    {
        Do("play it", () => ended = MoviePlayer.PlayFullScreen(Canvas, "mov_opening.mp4"));
        Wait(2);
        Tap("Display");
        Check("it is too early to skip it", () => !Find("Skip").Active);
        Wait(1);
        Look("dusk");
        Tap("Display");
        Wait(0.3f);
        Tap("Skip");
        Until("it asks first", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.4f);
        Look("skip it?");
        Tap("NoButton");
        Until("it goes on", () => !ScreenLocker.IsOpenCommonDialog && !MoviePlayer.IsMovieEnd);
        Wait(4.9f);
        Look("the way down");
        Wait(4.5f);
        Look("a light");
        Wait(3.5f);
        Look("the title");
        Until("it has ended", () => ended.IsSettled && MoviePlayer.IsMovieEnd);
        Do("play it within the screen", () =>
        {
            Fader.Instance.FadeRemove(0, FadeConst.Pattern.TOP);
            ended = MoviePlayer.Play(Canvas, "mov_opening", new(540, 720), new(0, 60), MoviePlayer.AfterFadeSwitch.None, false, true, mask: true);
        });
        Wait(4);
        Look("within a screen");
        Do("stop it", MoviePlayer.Stop);
        Until("it has stopped", () => ended.IsSettled);
        Do("keep its last picture", () =>
        {
            var picture = MoviePlayer.GetLastFrameTexture()!;
            MoviePlayer.Close();
            Show("<layout><image name=\"Kept\" size=\"270 360\" component=\"MovieRenderTexture\" masktexture=\"ui/MovieMask\"/></layout>").Find("Kept")!
                .Get<MovieRenderTexture>()!.Show(picture, mask: true);
        });
        Look("what stays");
        Do("close it", MoviePlayer.Close);
        Do("play two at once", () =>
        {
            ended = MoviePlayer.PlayFullScreen(Canvas, "mov_opening");
            MoviePlayer.PlayFullScreen(Canvas, "mov_opening");
        });
        Check("the first is over", () => ended.IsResolved);
        Do("ask for one that is not there", () => ended = MoviePlayer.PlayFullScreen(Canvas, "../nothing.mp4"));
        Until("nobody waits for it", () => ended.IsSettled);
        Do("close it", MoviePlayer.Close);
        Check("the screen may go dark again", () => !GameData.Instance.IsSleepDisable());
    }
}
