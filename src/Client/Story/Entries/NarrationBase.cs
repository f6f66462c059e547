using System.Numerics;
using Quorlane.Client.Script;

namespace Quorlane.Client.Story;

/// <summary>A narration in a story: a heading, and a text below it.</summary>
public sealed class NarrationBase : BaseCommon, IUpdate
{
    const float Space = 160;
    /// <summary>A y position just above the text box.</summary>
    const float TextBoxTop = 642;
    /// <summary>The distance from the text box's position up to <see cref="TextBoxTop"/>, relative to the height of the text box.</summary>
    const float ShareAbovePosition = 0.535f;

    Color lineColor = Color.Clear;
    Font? font;
    Shake? textShake;
    bool isFadingIn, isFadingOut;
    float fadeInTime, fadeOutTime, timeFading;

    public AppText mainsubject { get; set; } = null!;
    public AppText maintext { get; set; } = null!;
    public Image line { get; set; } = null!;
    public SceneObject textLayout { get; set; } = null!;

    public override SceneObject SolidPart => textLayout;
    public bool IsFade => isFadingIn || isFadingOut;
    public Color GetLineColor() => lineColor;
    public Font? GetFont() => font;

    public override float AdvanceDistance => 300;

    public override void CopyFrom(BaseCommon source, bool wasAlreadyInLog)
    {
        var original = (NarrationBase)source;
        SetFont(original.font ?? DramaLogManager.Instance.narrationFont);
        SetFaceType(TALK_FACE_TYPE.TALK_NARRATION, isInLog: true, face: null);
        SetText(original.text, noEffect: true);
        SetLineColor(original.lineColor);
        if (wasAlreadyInLog) SetAlpha(1);
        // A tap has faded out the narration. Fade it in again while it moves up into the log.
        else if (original.Get<AlphaGroup>()!.Alpha == 0) Object.FadeTo(1, DramaLogManager.WindowTime).From(0);
    }

    public void Reset()
    {
        ready = false;
        isFadingIn = false;
        isFadingOut = false;
        timeFading = 0;
        fadeInTime = 0;
        fadeOutTime = 0;
        TextShakeStop();
    }

    public override void SetText(string str, bool noEffect)
    {
        base.SetText(str, noEffect);
        WriteHeadingAndText(str);
        TextShakeStop();
        PlaceTextBox();
        SetTouchRect();
        if (str == "") return;
        isFadingIn = !isInLog;
        timeFading = 0;
        SetAlpha(isInLog ? 1 : 0);
    }

    void WriteHeadingAndText(string words)
    {
        string[] headingAndText = words.Split('\n', 2);
        mainsubject.Text = headingAndText[0];
        maintext.Text = headingAndText.ElementAtOrDefault(1) ?? "";
        float width = maintext.Rect.Size.X;
        float height = maintext.Text == "" ? 0 : maintext.Measure(width).Y;
        maintext.Rect.Size = new(width, height);
    }

    /// <summary>Keeps the upper edge of the text box in nearly the same place, however long the text is.</summary>
    void PlaceTextBox()
    {
        textLayout.Rect!.Size = textLayout.Rect.Size with { Y = TextBoxHeight };
        float heightAbovePosition = TextBoxHeight * ShareAbovePosition;
        textLayout.Position = new(0, TextBoxTop - heightAbovePosition, 0);
    }

    public override void SetFaceType(TALK_FACE_TYPE ft, bool isInLog, Sprite? face)
    {
        base.SetFaceType(ft, isInLog, face);
        ready = isInLog || ScenarioScriptManager.Instance.IsFastMode();
        SetAlpha(ready ? 1 : 0);
        timeFading = 0;
    }

    public override void SetVisible(bool v)
    {
        base.SetVisible(v);
        if (v) return;
        isFadingIn = false;
        isFadingOut = false;
        SetAlpha(0);
    }

    public void SetAlpha(float alpha) => Get<AlphaGroup>()!.Alpha = alpha;

    /// <summary>Sets how long the narration takes to fade in and out. Ignored in fast mode.</summary>
    public void SetFadeTime(float fadeInSeconds, float fadeOutSeconds)
    {
        if (ScenarioScriptManager.Instance.IsFastMode()) return;
        fadeInTime = fadeInSeconds;
        fadeOutTime = fadeOutSeconds;
    }

    public void StartFadeIn()
    {
        if (IsFade) return;
        isFadingIn = true;
        timeFading = 0;
        ready = false;
    }

    public void StartFadeOut()
    {
        if (IsFade) return;
        isFadingOut = true;
        timeFading = 0;
        ready = false;
    }

    /// <param name="color">The colour of the line; <see cref="Color.Clear"/> for no line.</param>
    public void SetLineColor(Color color)
    {
        lineColor = color;
        line.Color = color;
        line.Object.Active = color != Color.Clear;
    }

    public void SetFont(Font font)
    {
        this.font = font;
        maintext.Font = font;
        mainsubject.Font = font;
    }

    public void TextShake(float fSize, float fSec)
    {
        TextShakeStop();
        textShake = new(textLayout, new(0, textLayout.Position.Y), fSize, fSec);
    }

    public void TextShakeStop()
    {
        textShake?.Destroy();
        textShake = null;
    }

    public void TextShakePause() => textShake?.Pause();
    public void TextShakeResume() => textShake?.Resume();

    /// <summary>Plays the voice again when the player taps the narration in the log.</summary>
    public void OnTapText()
    {
        if (!DramaLogManager.Instance.IsBacklogMode || string.IsNullOrEmpty(voiceName)) return;
        DramaLogManager.Instance.SetTalkVoice(voiceName);
        DramaLogManager.Instance.PlayTalkVoice();
    }

    float TextBoxHeight => maintext.Rect.Size.Y + Space;

    public override float Height() => SetTouchRect();

    public float SetTouchRect()
    {
        areaRect!.Rect!.Size = new(GameSystem.GetVirtualResolutionW(), TextBoxHeight);
        areaRect.Position = VisibleCtrl.Position + textLayout.Position;
        return TextBoxHeight;
    }

    public void Update()
    {
        if (isFadingIn) Fade(fadeInTime > 0 ? timeFading / fadeInTime : 1, finalAlpha: 1);
        else if (isFadingOut) Fade(fadeOutTime > 0 ? (fadeOutTime - timeFading) / fadeOutTime : 0, finalAlpha: 0);
        timeFading += Clock.Delta;
        textShake?.Update();
    }

    /// <summary>Sets the opacity for this frame. The fade is over when the opacity has its final value.</summary>
    void Fade(float alpha, float finalAlpha)
    {
        alpha = Math.Clamp(alpha, 0, 1);
        SetAlpha(alpha);
        if (alpha != finalAlpha) return;
        isFadingIn = false;
        isFadingOut = false;
        ready = true;
    }
}
