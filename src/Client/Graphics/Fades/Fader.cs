using Quorlane.Client.Native;
using Quorlane.Client.Script;
using static Quorlane.Client.Graphics.FadeConst;

namespace Quorlane.Client.Graphics;

/// <summary>Fades the screen out and in with coloured curtains, which cover the whole screen or only the 3D world.</summary>
public sealed class Fader : SingletonComponent<Fader>, IUpdate
{
    public enum FadeType { IN, OUT, MAX, NONE = MAX }
    public enum ColorType { BLACK, WHITE, CAPTURE }

    public const float DefaultSec = 0.25f;
    /// <summary>How many frames a change of scenes waits after a fade, so that the last frame of the fade is displayed.</summary>
    const int FramesAfterFade = 2;

    static readonly Color[] colors = [Color.Black, Color.White, Color.White];

    readonly Parameter[] curtains = [.. Enumerable.Range(0, (int)Pattern.PATTERN_MAX).Select(_ => new Parameter())];
    bool showsCapture;

    public Material? material { get; set; }

    /// <summary>The state of one curtain, which changes from one colour to another within a given time.</summary>
    public sealed class Parameter
    {
        public float fNowSec { get; private set; }
        public float fEndSec { get; private set; }
        public Color color { get; private set; } = Color.Clear;
        public Color startColor { get; private set; } = Color.Clear;
        public Color endColor { get; private set; } = Color.Clear;
        /// <summary>Whether the curtain shows a screenshot instead of a colour.</summary>
        public bool bCapture { get; set; }
        public ColorType colorType { get; private set; }
        public FadeType fadeType { get; private set; } = FadeType.MAX;

        public bool IsEndStatus => fNowSec == fEndSec;

        internal void Begin(FadeType type, ColorType kind, Color from, Color to, float fSec)
        {
            fadeType = type;
            colorType = kind;
            bCapture = false;
            Begin(from, to, fSec);
        }

        internal void Begin(Color from, Color to, float fSec)
        {
            startColor = from;
            endColor = to;
            fNowSec = 0;
            fEndSec = fSec;
            color = fSec == 0 ? to : from;
        }

        internal void Advance(float time)
        {
            fNowSec = MathF.Min(fNowSec + time, fEndSec);
            color = fEndSec == 0 ? endColor : Color.Lerp(startColor, endColor, fNowSec / fEndSec);
        }
    }

    public static void Startup()
    {
        CreateInstance("system/Fader", true);
        FaderTop.CreateInstance("system/FaderTop", true);
    }

    public static void Shutdown()
    {
        FaderTop.DeleteInstance(destroy: true);
        DeleteInstance(destroy: true);
    }

    public Routine SetupResource() => FaderTop.Instance.SetupResource();
    public static void DestroyResource()
    {
        FaderTop.Current?.DestroyResource();
    }

    public Parameter GetParameter(Pattern pattern) => curtains[(int)pattern];

    /// <param name="_start">The opacity at the start. A negative value stands for the usual one.</param>
    /// <param name="_end">The opacity at the end. A negative value stands for the usual one.</param>
    public void SetFadeParameter(FadeType eFadeType, ColorType eColorType, float fSec, Pattern ePattern, float _start, float _end)
    {
        var (usualStart, usualEnd) = eFadeType == FadeType.OUT ? (0f, 1f) : (1f, 0f);
        float start = _start < 0 ? usualStart : _start;
        float end = _end < 0 ? usualEnd : _end;
        if (eFadeType is not (FadeType.OUT or FadeType.IN))
        {
            // FadeType.NONE covers the screen at once and completely.
            start = 1;
            end = 1;
        }
        var color = colors[(int)eColorType];
        GetParameter(ePattern).Begin(eFadeType, eColorType, color with { A = start }, color with { A = end }, fSec);
    }

    public void Fadein(ColorType eColorType, float fSec, Pattern pattern)
    {
        bool hasNotMoved = GetParameter(pattern).fNowSec == 0;
        if (!IsFadeined(pattern) || hasNotMoved) SetFadeParameter(FadeType.IN, eColorType, fSec, pattern, 1, 0);
    }

    public void Fadeout(ColorType eColorType, float fSec, Pattern pattern)
    {
        bool hasNotMoved = GetParameter(pattern).fNowSec == 0;
        if (!IsFadeouted(pattern) || hasNotMoved) SetFadeParameter(FadeType.OUT, eColorType, fSec, pattern, 0, 1);
    }

    /// <summary>Fades a curtain to transparent, starting from its current colour and opacity.</summary>
    public void FadeRemove(float fSec, Pattern pattern)
    {
        if (IsFadeined(pattern) && IsFadeEnd(pattern)) return;
        var curtain = GetParameter(pattern);
        SetFadeParameter(FadeType.IN, curtain.colorType, fSec, pattern, curtain.color.A, 0);
        curtain.bCapture = showsCapture;
    }

    /// <summary>Covers the screen with a screenshot of its current content. <see cref="CaptureCrossFadein"/> later fades the screenshot out.</summary>
    public void CaptureCrossFadeReady()
    {
        ShowCapture(FadeType.OUT, 0);
        showsCapture = true;
    }

    public void CaptureCrossFadein(float fSec)
    {
        ShowCapture(FadeType.IN, fSec);
        showsCapture = false;
    }

    void ShowCapture(FadeType type, float fSec)
    {
        if (!showsCapture) MainCamera.Instance.RequestDisplayCaptureAll(guiDepth: 0);
        SetFadeParameter(type, ColorType.CAPTURE, fSec, Pattern.TOP, _start: -1, _end: -1);
        GetParameter(Pattern.TOP).bCapture = true;
    }

    /// <summary>Changes the colour filter over the 3D world in a story scene, from one colour to another.</summary>
    public void SetColorParameter(Color colorS, Color colorE, float fSec) => GetParameter(Pattern.UI_BACK_COLORFILTER).Begin(colorS, colorE, fSec);
    public Color GetColorFilterColor() => GetParameter(Pattern.UI_BACK_COLORFILTER).color;

    public bool IsFadeouted(Pattern pattern) => GetParameter(pattern).color.A == 1;
    public bool IsFadeined(Pattern pattern) => GetParameter(pattern).color.A == 0;
    public bool IsFadeEnd(Pattern pattern) => GetParameter(pattern).IsEndStatus;
    public bool IsFadeEnd() => Array.TrueForAll(curtains, curtain => curtain.IsEndStatus);

    public bool IsFadeComplete(FadeType eType, Pattern pattern) =>
        eType switch { FadeType.OUT => IsFadeouted(pattern), FadeType.IN => IsFadeined(pattern), _ => false };

    public void RequestEnableLoading(bool bLoadingFadeinAutoDisable) => FaderTop.Instance.RequestLoadingStart(bLoadingFadeinAutoDisable);
    public void RequestDisableLoading() => FaderTop.Instance.RequestLoadingEnd();

    public async Routine Wait(Pattern pattern)
    {
        while (!IsFadeEnd(pattern)) await Engine.Wait.NextFrame;
    }

    /// <summary>Waits until all curtains have finished changing. Ends at once if the player skips a story scene.</summary>
    public async Routine WaitAll()
    {
        while (!IsFadeEnd() && ScenarioScriptManager.Current?.DebugCancel != true) await Engine.Wait.NextFrame;
    }

    public async Routine WaitAllForSceneChange()
    {
        if (IsFadeEnd()) return;
        await WaitAll();
        for (int i = 0; i < FramesAfterFade; i++) await Engine.Wait.NextFrame;
    }

    public void RenderPatternUIBack()
    {
        foreach (var pattern in (ReadOnlySpan<Pattern>)[Pattern.UI_BACK, Pattern.UI_BACK_COLORFILTER])
            if (!IsFadeined(pattern)) ScreenQuad.Draw(material, null, GetParameter(pattern).color);
    }

    public void Update()
    {
        for (int layer = 0; layer < curtains.Length; layer++)
        {
            var curtain = curtains[layer];
            curtain.Advance(Clock.Delta);
            // Tell the game core how far the fade has come, because it may be waiting for the end.
            Bind.Fader_UpdateCallback(layer, curtain.fNowSec, curtain.fEndSec);
        }
        // FaderTop draws the curtain that covers the whole screen.
        var topCurtain = GetParameter(Pattern.TOP);
        FaderTop.Current?.Show(topCurtain);
    }
}
