using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Sound;

/// <summary>Plays movies, one at a time: a layout, a timeline and a sound with the same name in the bundle "movies".</summary>
public sealed partial class MoviePlayer : Component, IUpdate
{
    /// <summary>Whether the screen is faded to black at the end of the movie.</summary>
    public enum AfterFadeSwitch { None, BlackPlane }

    /// <summary>Seconds after the start of a movie until a tap can show the skip button.</summary>
    const float TimeBeforeButton = 2.5f;
    /// <summary>Seconds for which the skip button stays visible.</summary>
    const float ButtonTime = 3;
    /// <summary>Seconds within which a second tap is ignored.</summary>
    const float DoubleTapTime = 0.2f;

    /// <summary>Seconds between skipping a movie and the start of the fade to black.</summary>
    const float PauseAfterSkip = 0.25f;
    /// <summary>Seconds in which the sound fades out at the end of a movie.</summary>
    const float SoundFadeTime = 0.25f;

    static MoviePlayer? player;

    TimelinePlayer timelinePlayer = null!;
    PlayingSound? sound;
    bool isFullScreen, isCancelled, isAsking, isOver;
    /// <summary>Seconds since the start of the movie.</summary>
    float secondsPlayed;
    /// <summary>Seconds until the skip button disappears; 0 or less while it is hidden.</summary>
    float buttonSecondsLeft;

    public SceneObject Screen { get; set; } = null!;
    public SceneObject SkipButton { get; set; } = null!;

    public static bool IsMovieEnd => !player.IsAlive() || player.isOver;

    /// <summary>Plays a movie on the whole screen. When the promise resolves, the screen is black; then call <see cref="Close"/>.</summary>
    public static Promise PlayFullScreen(SceneObject place, string filename)
    {
        var created = Create(place);
        created.isFullScreen = true;
        return created.Begin(filename, AfterFadeSwitch.BlackPlane, bgmPause: true);
    }

    /// <summary>Plays a movie in a part of the screen. Its last frame stays visible at least until <see cref="Close"/> is called.</summary>
    /// <param name="_screenRotate">Whether to rotate the movie by 90 degrees, because it was made for the other orientation.</param>
    public static Promise Play(SceneObject place, string filename, Vector2 _screenSize, Vector2 _screenOffset, AfterFadeSwitch eAfterFadeSwitch,
        bool _screenRotate, bool bgmPause, bool mask)
    {
        var created = Create(place);
        var rect = created.Object.Rect!;
        rect.AnchorTo(new(0.5f));
        rect.SizeOffset = _screenSize;
        rect.AnchoredPosition = _screenOffset;
        if (_screenRotate) created.Object.Angles = new(0, 0, 270);
        created.screenSize = _screenSize;
        created.MaskPlay = mask;
        return created.Begin(filename, eAfterFadeSwitch, bgmPause);
    }

    /// <summary>Ends the movie as if the player had skipped it.</summary>
    public static void Stop()
    {
        if (player.IsAlive()) player.isCancelled = true;
    }

    public static void Skip() => Stop();

    /// <summary>Does the same as the back key: asks whether to skip the movie, or tells the player that this movie cannot be skipped.</summary>
    public static void Cancel()
    {
        if (player.IsAlive()) player.OnBackKeyPushed();
    }

    public static void Close()
    {
        // Destroy it immediately, so that the volume of the music is restored before the caller continues.
        if (player.IsAlive())
        {
            player.Object.DestroyNow();
            Bundles.FreePictures("film");
        }
        player = null;
        ForgetLastFrame();
    }

    public void OnClickDisplay()
    {
        if (!isFullScreen || isCancelled) return;
        // In the first seconds of a movie, a tap does not show the skip button.
        if (secondsPlayed < TimeBeforeButton) return;
        // Ignore the second tap of a double tap. It would hide the skip button that the first tap has just shown.
        bool isSecondTap = buttonSecondsLeft > ButtonTime - DoubleTapTime;
        if (isSecondTap) return;
        bool isButtonVisible = buttonSecondsLeft > 0;
        buttonSecondsLeft = isButtonVisible ? 0 : ButtonTime;
    }

    public void OnMovieSkipButton()
    {
        if (isAsking || isCancelled || isOver) return;
        if (isFullScreen) AskToSkip();
        else NotificationWindow.Instance.ShowMessage(Words.Of(MESSAGE_MD_COMMON.GAME_MENU_BACKKEY_DISABLE));
    }

    public void Update()
    {
        secondsPlayed += Clock.Delta;
        buttonSecondsLeft -= Clock.Delta;
        SkipButton.Active = buttonSecondsLeft > 0 && !isAsking && !isOver;
    }

    static MoviePlayer Create(SceneObject place)
    {
        Close();
        player = Layouts.Create("system/MoviePlayer", place).Get<MoviePlayer>()!;
        return player;
    }

    /// <summary>Starts the movie. The promise resolves when the movie is over, or when another movie replaces it.</summary>
    Promise Begin(string filename, AfterFadeSwitch after, bool bgmPause) =>
        Run(Show(Path.GetFileNameWithoutExtension(filename), after, bgmPause)).AsPromise().Settled().AsPromise();

    async Routine Show(string name, AfterFadeSwitch after, bool bgmPause)
    {
        bool fadesToBlack = after == AfterFadeSwitch.BlackPlane;
        if (Bundles.Find<Timeline>($"movies/{name}") is { } timeline)
        {
            Prepare(name, timeline);
            await PlayToEnd(name, fadesToBlack, bgmPause);
            return;
        }
        // Only log that the movie is missing. The game continues without it, but still fades to black if the caller expects that.
        Log.Warning($"There is no movie \"{name}\".");
        if (fadesToBlack) await FadeToBlack();
        isOver = true;
    }

    void Prepare(string name, Timeline timeline)
    {
        var movie = Layouts.Create($"movies/{name}", isFullScreen ? Screen : DrawIntoPicture());
        timelinePlayer = movie.Add<TimelinePlayer>();
        timelinePlayer.Timeline = timeline;
        foreach (var track in timeline.AllTracks) timelinePlayer.Bind(track, movie.Find(track.Name));
    }

    async Routine PlayToEnd(string name, bool fadesToBlack, bool mutesBgm)
    {
        var unmute = mutesBgm ? SoundSystem.Instance.MuteBgm() : null;
        bool wasSleepDisabled = GameData.Instance.IsSleepDisable();
        GameData.Instance.SetSleepDisable(true);
        ScreenLocker.PushBackKeyHandler(OnBackKeyPushed);
        try
        {
            sound = PlaySound(name);
            timelinePlayer.Play();
            await Wait.For(() => isCancelled || timelinePlayer.State == PlayState.Done);
            if (fadesToBlack) await FadeToBlack();
        }
        finally
        {
            isOver = true;
            sound?.Stop(SoundFadeTime);
            timelinePlayer.Pause();
            GameData.Current?.SetSleepDisable(wasSleepDisabled);
            ScreenLocker.PopBackKeyHandler(OnBackKeyPushed);
            unmute?.Invoke();
        }
    }

    static PlayingSound? PlaySound(string name)
    {
        var group = Sounds.Group("MOVIE");
        group.Volume = SoundSystem.Instance.GetAllVolume(AudioPlayer.Type.BGM) * AudioPlayer.DEFAULT_VOLUME;
        return Sounds.Play(Bundles.Find<SoundClip>($"movies/{name}"), new() { Group = group });
    }

    async Routine FadeToBlack()
    {
        if (isCancelled) await Wait.Seconds(PauseAfterSkip);
        // A skipped movie fades to black. After a complete one, the screen is black at once.
        float fadeTime = isCancelled ? Fader.DefaultSec : 0;
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, fadeTime, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
    }

    void OnBackKeyPushed()
    {
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        OnMovieSkipButton();
    }

    void AskToSkip()
    {
        isAsking = true;
        sound!.Paused = true;
        timelinePlayer.Pause();
        CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(MESSAGE_MD_COMMON.MOVIE_SKIP_CONFIRM)).Done(answer =>
        {
            isAsking = false;
            if (!IsAlive) return;
            const int Ok = 0;
            isCancelled = answer == Ok;
            if (isCancelled) return;
            sound.Paused = false;
            timelinePlayer.Play();
        });
    }
}
