using Quorlane.Client.Graphics;
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;
using static Quorlane.Client.Graphics.Fader.ColorType;
using static Quorlane.Client.Graphics.FadeConst.Pattern;

namespace Quorlane.Client.Script.Api;

/// <summary>Covers the screen with a colour ("Out") and uncovers it ("In"). "Top" methods also cover the user interface.</summary>
public sealed class ScriptBind_Screen
{
    static Fader Curtains => Fader.Instance;
    static bool IsFast => ScenarioScriptManager.Instance.IsFastMode();

    public Routine FadeIn_(TimeSec sec, bool bWait) => FadeInWithButtons(sec, bWait, UI_BACK);
    public Routine FadeOut_(TimeSec sec, bool bWait) => Fade(time => Curtains.Fadeout(BLACK, time, UI_BACK), sec, bWait);
    public Routine FadeInTop_(TimeSec sec, bool bWait) => FadeInWithButtons(sec, bWait, TOP);
    public Routine FadeOutTop_(TimeSec sec, bool bWait) => Fade(time => Curtains.Fadeout(BLACK, time, TOP), sec, bWait);
    public Routine WhiteIn_(TimeSec sec, bool bWait) => Fade(time => Curtains.Fadein(WHITE, time, UI_BACK), sec, bWait);
    public Routine WhiteOut_(TimeSec sec, bool bWait) => Fade(time => Curtains.Fadeout(WHITE, time, UI_BACK), sec, bWait);
    public Routine WhiteInTop_(TimeSec sec, bool bWait) => Fade(time => Curtains.Fadein(WHITE, time, TOP), sec, bWait);
    public Routine WhiteOutTop_(TimeSec sec, bool bWait) => Fade(time => Curtains.Fadeout(WHITE, time, TOP), sec, bWait);

    /// <summary>Waits until all fades have ended, including those that were not started by a script.</summary>
    public async Routine WaitFade_()
    {
        if (!IsFast) await Curtains.WaitAll();
    }

    public void SetColorFilter(Color c) => Curtains.SetColorParameter(c, c, 0);
    public Routine ChangeColorFilter_(Color c, TimeSec sec, bool bWait) =>
        Fade(time => Curtains.SetColorParameter(Curtains.GetColorFilterColor(), c, time), sec, bWait);

    /// <summary>Fades the screen in, and then shows the buttons of the story log.</summary>
    static async Routine FadeInWithButtons(TimeSec sec, bool waits, FadeConst.Pattern curtain)
    {
        await Fade(time => Curtains.Fadein(BLACK, time, curtain), sec, waits);
        DramaLogManager.Instance.OpeButtonVisible(true);
    }

    /// <param name="start">Starts the fade. Its parameter is the duration in seconds.</param>
    static async Routine Fade(Action<float> start, TimeSec time, bool waits)
    {
        bool isFast = IsFast;
        start(isFast ? 0 : time.GetSec());
        if (waits && !isFast) await Curtains.WaitAll();
    }
}
