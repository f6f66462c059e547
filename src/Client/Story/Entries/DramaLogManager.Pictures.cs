using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

// What is shown large, and films.
public sealed partial class DramaLogManager
{
    const float IllustAt = 740, MovieAt = 660;
    /// <summary>A picture that goes lasts a moment longer than its fading.</summary>
    const float AfterIllust = 0.05f;
    /// <summary>What is told of a picture makes room for what there is to see in it.</summary>
    const float AbovePicture = 205;

    /// <summary>The one that is shown large at the moment, and until a window has taken it along into the log.</summary>
    internal string? illustBgSymbol { get; set; }
    internal string? illustBgSymbolFirst { get; set; }
    internal bool illustFadeBusy { get; set; }

    /// <summary>A picture that stays while others follow, and the part of the log that stands for it.</summary>
    internal SceneObject? regidentIllustBase { get; set; }
    internal SceneObject? regidentIllustClone { get; set; }

    public IllustBase CreateIllust(int flag)
    {
        illust.SetResident(null);
        BeginEntry(illust, BaseCommon.TALK_FACE_TYPE.TALK_ILLUST, IllustAt);
        if (((IllustBase.Option)flag).HasFlag(IllustBase.Option.RESIDENT)) KeepIllust();
        return illust;
    }

    public void CloseIllust(float fotime)
    {
        if (regidentIllustBase.IsAlive()) regidentIllustBase.Get<BaseCommon>()!.VisibleCtrl.Active = true;
        var picture = regidentIllustClone;
        regidentIllustBase = regidentIllustClone = null;
        if (!picture.IsAlive()) return;
        if (fotime <= 0)
        {
            picture.Destroy();
            return;
        }
        picture.Get<IllustBase>()!.FadeOut(fotime);
        PromiseFactory.StartDelay(fotime + AfterIllust).Done(picture.Destroy);
    }

    /// <summary>Shows a place, or whatever else is among them, over the story.</summary>
    public async Routine SetFixedIllust(string bgSymbol, int option)
    {
        CancelTalkVoice();
        illustBgSymbol = illustBgSymbolFirst = bgSymbol;
        SetFixedIllust();
        if (mainObject == narration.Object) narration.Object.MoveYTo(NarrationAt + AbovePicture, WindowTime, Ease.OutCubic);
        await FadeFixedIllust(0, 1, IllustBase.Enter(IllustImage.Object, option));
        UpdateProgressBar(true, false);
        windowCreated = true;
        moveDistance = 0;
    }

    public async Routine CloseFixedIllust(float fotime)
    {
        await FadeFixedIllust(1, 0, fotime);
        IllustImage.Object.Active = false;
        IllustImage.Sprite = null;
        illustBgSymbol = illustBgSymbolFirst = null;
    }

    public MovieBase CreateMovie()
    {
        BeginEntry(movie, BaseCommon.TALK_FACE_TYPE.TALK_MOVIE, MovieAt);
        return movie;
    }

    /// <summary>A film over the whole screen, between two dark moments. Below 0 there is none.</summary>
    public async Routine PlayMovie(string filename, float foutTime, float finTime)
    {
        const float OpeningTime = 3;
        var fader = Fader.Instance;
        if (foutTime >= 0) await Darken(foutTime);
        var sparks = currentSparksType;
        float speed = currentSparkSpeed;
        SetSparks(SparksType.Off, 1);
        try
        {
            fader.Fadein(Fader.ColorType.BLACK, OpeningTime, FadeConst.Pattern.TOP);
            await MoviePlayer.PlayFullScreen(Object, filename).Settled();
            await Darken(0);
        }
        finally
        {
            MoviePlayer.Close();
            SetSparks(sparks, speed);
        }
        if (finTime < 0) return;
        fader.Fadein(Fader.ColorType.BLACK, finTime, FadeConst.Pattern.TOP);
        await fader.WaitAll();

        async Routine Darken(float sec)
        {
            fader.Fadeout(Fader.ColorType.BLACK, sec, FadeConst.Pattern.TOP);
            await fader.WaitAll();
        }
    }

    void KeepIllust()
    {
        regidentIllustClone = illust.Object.Copy(CurrentPlace);
        regidentIllustClone.MoveToBack();
        regidentIllustBase = illust.Object;
        illust.SetResident(regidentIllustClone);
    }

    void SetFixedIllust()
    {
        IllustBase.Show(IllustImage, ScenarioScriptManager.Instance.FindProductionDramaBg(illustBgSymbol ?? ""));
        IllustImage.Object.Active = true;
    }

    async Routine FadeFixedIllust(float from, float to, float time)
    {
        illustFadeBusy = true;
        try { await IllustImage.Object.FadeTo(to, time).From(from); }
        finally { illustFadeBusy = false; }
    }
}
