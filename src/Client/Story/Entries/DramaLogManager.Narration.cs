using Quorlane.Client.Script;

namespace Quorlane.Client.Story;

// This part of the class shows narrations, and the background images behind them.
public sealed partial class DramaLogManager
{
    public enum NarrationFont { MAIN, DIVU, SABAKI, MAX }

    const float NarrationAt = 740, ScreenMiddle = 640;

    internal float narrationFadeInTime { get; private set; }
    internal float narrationFadeOutTime { get; private set; }
    internal Color lineColor { get; private set; }
    internal Shake? narrationBgShake { get; set; }

    public void SetTalkNarrationTime(float fadeInSeconds, float fadeOutSeconds)
    {
        narrationFadeInTime = fadeInSeconds;
        narrationFadeOutTime = fadeOutSeconds;
    }

    /// <summary>Sets the colour of the line below the heading of the next narration.</summary>
    public void SetTalkNarrationLine(Color color) => lineColor = color;

    /// <summary>Sets the font of the next narrations. An unknown number changes nothing.</summary>
    public void SetNarrationFont(int font)
    {
        // Scripts choose the font by its number. DIVU is the font of the lamp spirit. SABAKI is the same font at present.
        narrationFont = (NarrationFont)font switch
        {
            NarrationFont.MAIN => mainFont,
            NarrationFont.DIVU => divuFont,
            NarrationFont.SABAKI => sabakiFont,
            _ => narrationFont,
        };
    }

    public NarrationBase CreateNarration()
    {
        narration.Reset();
        BeginEntry(narration, BaseCommon.TALK_FACE_TYPE.TALK_NARRATION, NarrationAt);
        narration.SetFadeTime(narrationFadeInTime, narrationFadeOutTime);
        narration.SetLineColor(lineColor);
        narration.SetFont(narrationFont);
        // The script has chosen the colour of the line below the heading for this narration only. So the next one has no line.
        lineColor = Color.Clear;
        if (PlayTalkVoice()) narration.voiceName = Voices.Current;
        return narration;
    }

    /// <summary>Fades in a background image behind the narration.</summary>
    public void SetTalkNarrationBg(string symbol, bool stay)
    {
        IllustBase.Show(NarrationBg, ScenarioScriptManager.Instance.FindProductionDramaBg(symbol));
        NarrationBg.Object.Active = true;
        NarrationBg.Object.FadeTo(1, narrationFadeInTime).From(0);
    }

    public void SetTalkNarrationBgClear() => NarrationBg.Object.FadeTo(0, narrationFadeOutTime).From(1).AtEnd(HideNarrationBg);

    public void StartNarrationTextShake(float fSize, float fSec)
    {
        if (mainObject == narration.Object) narration.TextShake(fSize, fSec);
    }

    public void StopNarrationTextShake()
    {
        if (mainObject == narration.Object) narration.TextShakeStop();
    }

    public void StartNarrationBgShake(float fSize, float fSec)
    {
        if (mainObject != narration.Object) return;
        narrationBgShake?.Destroy();
        narrationBgShake = new(NarrationBg.Object, new(0, ScreenMiddle), fSize, fSec);
    }

    public void StopNarrationBgShake()
    {
        if (mainObject != narration.Object) return;
        narrationBgShake?.Destroy();
        narrationBgShake = null;
    }

    void HideNarrationBg()
    {
        NarrationBg.Object.Active = false;
        NarrationBg.Sprite = null;
    }
}
