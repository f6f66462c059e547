using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

// This part of the class shows large pictures and films.
public sealed partial class DramaLogManager
{
    const float IllustAt = 740, MovieAt = 660;
    /// <summary>Seconds from the end of a picture's fade-out until its object is destroyed.</summary>
    const float DelayAfterFadeOut = 0.05f;
    /// <summary>How far a narration moves up when a large picture appears, so that it does not cover the picture.</summary>
    const float AbovePicture = 205;

    /// <summary>The name of a large picture that has appeared since the last entry; null if there is none. The next entry stores this name.</summary>
    internal string? newPictureSymbol { get; set; }
    internal bool illustFadeBusy { get; set; }

    /// <summary>The log entry whose picture stays visible behind the log; null if there is none.</summary>
    internal SceneObject? entryOfPictureBehindLog { get; set; }
    /// <summary>The picture that stays visible behind the log. It is a copy of <see cref="entryOfPictureBehindLog"/>; null if there is none.</summary>
    internal SceneObject? pictureBehindLog { get; set; }

    public IllustBase CreateIllust(int flag)
    {
        illust.SetResident(null);
        BeginEntry(illust, BaseCommon.TALK_FACE_TYPE.TALK_ILLUST, IllustAt);
        bool staysBehindLog = ((IllustBase.Option)flag).HasFlag(IllustBase.Option.RESIDENT);
        if (staysBehindLog) KeepIllust();
        return illust;
    }

    /// <summary>Removes the picture behind the log.</summary>
    /// <param name="fotime">Seconds for the fade-out of the picture.</param>
    public void CloseIllust(float fotime)
    {
        // Show the entry of the picture in the log again. The entry was hidden while the picture was visible behind the log.
        if (entryOfPictureBehindLog.IsAlive()) entryOfPictureBehindLog.Get<BaseCommon>()!.VisibleCtrl.Active = true;
        var removedPicture = pictureBehindLog;
        pictureBehindLog = null;
        entryOfPictureBehindLog = null;
        if (!removedPicture.IsAlive()) return;
        float fadeOutSeconds = fotime;
        if (fadeOutSeconds <= 0)
        {
            removedPicture.Destroy();
            return;
        }
        removedPicture.Get<IllustBase>()!.FadeOut(fadeOutSeconds);
        PromiseFactory.StartDelay(fadeOutSeconds + DelayAfterFadeOut).Done(removedPicture.Destroy);
    }

    /// <summary>Shows a large picture over the story, and waits until it has faded in.</summary>
    /// <param name="option">How the picture appears. This is a value of <see cref="IllustBase.Option"/>.</param>
    public async Routine SetFixedIllust(string bgSymbol, int option)
    {
        CancelTalkVoice();
        newPictureSymbol = bgSymbol;
        ShowLargePicture(bgSymbol);
        bool isNarrationShown = mainObject == narration.Object;
        if (isNarrationShown) narration.Object.MoveYTo(NarrationAt + AbovePicture, WindowTime, Ease.OutCubic);
        // The option says how the picture moves while it fades in. The fade-in time depends on this movement.
        float fadeInTime = IllustBase.StartEntrance(IllustImage.Object, option);
        await FadeFixedIllust(from: 0, to: 1, fadeInTime);
        // The progress bar counts the picture as an entry, because the player has to tap to go on.
        CountEntryInProgressBar();
        KeepEntryInPlaceUntilRead();
    }

    public async Routine CloseFixedIllust(float fotime)
    {
        await FadeFixedIllust(from: 1, to: 0, fotime);
        IllustImage.Object.Active = false;
        IllustImage.Sprite = null;
        newPictureSymbol = null;
    }

    public MovieBase CreateMovie()
    {
        BeginEntry(movie, BaseCommon.TALK_FACE_TYPE.TALK_MOVIE, MovieAt);
        return movie;
    }

    /// <summary>Plays a film on the whole screen, with a fade before and after it. A negative time leaves out the fade.</summary>
    public async Routine PlayMovie(string filename, float foutTime, float finTime)
    {
        if (foutTime >= 0) await FadeToBlack(foutTime);
        await PlayMovieWithoutSparks(filename);
        if (finTime < 0) return;
        Fader.Instance.Fadein(Fader.ColorType.BLACK, finTime, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
    }

    async Routine PlayMovieWithoutSparks(string filename)
    {
        const float OpeningTime = 3;
        var sparksBefore = currentSparksType;
        float speedBefore = currentSparkSpeed;
        SetSparks(SparksType.Off, 1);
        try
        {
            Fader.Instance.Fadein(Fader.ColorType.BLACK, OpeningTime, FadeConst.Pattern.TOP);
            await MoviePlayer.PlayFullScreen(Object, filename).Settled();
            await FadeToBlack(0);
        }
        finally
        {
            MoviePlayer.Close();
            SetSparks(sparksBefore, speedBefore);
        }
    }

    static async Routine FadeToBlack(float seconds)
    {
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, seconds, FadeConst.Pattern.TOP);
        await Fader.Instance.WaitAll();
    }

    void KeepIllust()
    {
        pictureBehindLog = illust.Object.Copy(CurrentPlace);
        pictureBehindLog.MoveToBack();
        entryOfPictureBehindLog = illust.Object;
        illust.SetResident(pictureBehindLog);
    }

    void ShowLargePicture(string symbol)
    {
        IllustBase.Show(IllustImage, ScenarioScriptManager.Instance.FindProductionDramaBg(symbol));
        IllustImage.Object.Active = true;
    }

    async Routine FadeFixedIllust(float from, float to, float time)
    {
        illustFadeBusy = true;
        try { await IllustImage.Object.FadeTo(to, time).From(from); }
        finally { illustFadeBusy = false; }
    }
}
