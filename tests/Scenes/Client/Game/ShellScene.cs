/*
 * Drives the whole game shell through one long run: home page, pause, dungeon and back, opening
 * film, review request, title, loading panel and failure panel. The constructor lists the steps in
 * order, and each builds on the state left by the one before. ChangeTo and ReturnToTitle pair a
 * request with a wait, because the shell carries out scene changes and restarts over time.
 * Progress and options are set directly where playing up to that point would take too long.
 */
using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using MainScene = Quorlane.Client.Shell.GameSceneManager.MainSceneType;

namespace Quorlane.TestScenes;

/// <summary>
/// Starts the game and goes to the home page, into another main scene, and back to the title. Also starts the game again from a pause, and shows a
/// failure.
/// </summary>
sealed class ShellScene : GameScene
{
    public ShellScene()
    {
        Do("read the first news", News.Read);
        Look("home");
        Do("pause", () => GameSystem.Instance.RequestPause = true);
        Until("time stands still", () => GameSystem.Instance.IsPause && Clock.Scale == 0);
        // Both changes are made during the pause, as the release is asked for only after them.
        // They show that switching scenes works while the clock scale is 0.
        ChangeTo(MainScene.DUNGEON);
        ChangeTo(MainScene.GROUND);
        Do("resume", () => GameSystem.Instance.RequestPauseRelease = true);
        Until("time goes on", () => !GameSystem.Instance.IsPause && Clock.Scale == 1);

        Do("the opening is due", () =>
        {
            // The clear and the film option are set before the trip to the dungeon, since the film
            // is expected on the way back to the ground.
            GameCore.EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears = 1;
            GameOption.Instance.OpeningFilm = GameOption.Film.IsDue;
        });
        ChangeTo(MainScene.DUNGEON);
        ChangeTo(MainScene.GROUND);
        Until("it plays", () => !MoviePlayer.IsMovieEnd);
        Wait(3);
        Look("opening");
        Do("skip it", MoviePlayer.Stop);
        Until("the school's music plays", () => MoviePlayer.IsMovieEnd && SoundSystem.Instance.IsPlayBgm(0));
        Wait(0.5f);

        Until("home", () => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && ScreenLocker.IsModaled);
        Do("read all news", News.Read);
        Do("ask for a review", () =>
        {
            ReviewRequest.StorePage = "https://store.example/";
            ReviewRequest.RequestReview(force: false, forceUnlock: false);
        });
        Wait(0.5f);
        Look("review");
        Tap("Button2");
        Until("the player has answered", () => GameOption.Instance.ReviewRequestFinished);

        ReturnToTitle();
        Look("title");
        Do("show the loading", () =>
        {
            // The panels are swapped by hand and the progress is set to 0.6, so the picture needs
            // no real loading.
            Title.TitlePanel.Active = false;
            Title.LoadingPanel.Active = true;
            Title.Progress(0.6f, "", log: false);
        });
        Look("loading");
        Do("show the title again", () => { Title.TitlePanel.Active = true; Title.LoadingPanel.Active = false; });
        EnterGame();
        Do("pause again", () => GameSystem.Instance.RequestPause = true);
        Do("go back from within the pause", () => GameSceneManager.Instance.RestartApplication(false));
        EnterGame();

        ReturnToTitle();
        Do("fail", () => Title.Fail("The game core has no entry point \"OnAwake\" of this form."));
        Check("the player can only leave or begin again", () => Find("ErrorPanel").Active && !Find("TitlePanel").Active);
        Look("failure");
        Tap("ErrorPanel/Card/Retry");
        // The pattern also fails on null, so the wait goes on while the button does not exist yet.
        Until("the title is there once more", () => Scenes.FindObject("Start") is { ActiveInTree: true });
    }

    /// <summary>
    /// The cast and the null-forgiving operator need a live Bootstrap, so use this only after a
    /// wait for the title.
    /// </summary>
    static Bootstrap Title => (Bootstrap)BootstrapBase.Instance!;

    void ChangeTo(MainScene scene)
    {
        Do($"ask for {scene}", scene == MainScene.DUNGEON ? FirstDungeon.Enter : FirstDungeon.Leave);
        // The list pattern wants exactly two loaded scenes, GameMain first. While the old main
        // scene is still loaded there are three and the wait goes on.
        Until("it is there alone", () => GameSceneManager.Instance.NowMainSceneType == scene
            && Scenes.Loaded is [{ Name: "GameMain" }, { Name: var name }] && name == GameSceneManager.Instance.NowMainSceneString);
    }

    void ReturnToTitle()
    {
        Do("ask for the title", () => GameSceneManager.Instance.RestartApplication(false));
        // Tests with a pattern instead of using Title, because the instance may be missing or of
        // another type during the restart.
        Until("the title is there", () => BootstrapBase.Instance is Bootstrap { IsTitleReady: true });
    }
}
