using System.Numerics;
using Quorlane.Client.Script;

namespace Quorlane.Client.Story;

/// <summary>A narration in a story: a first line, and the rest of the text below it.</summary>
public sealed class NarrationBase : BaseCommon, IUpdate
{
    const float Space = 160;
    /// <summary>The height at which the text stands, and how much lower its middle is for each unit of its own height.</summary>
    const float TextTop = 642, TextGrowth = 0.535f;

    Color lineColor = Color.Clear;
    Font? font;
    Shake? textShake;
    bool fi, fo;
    float fiTime, foTime, fValue;

    public AppText mainsubject { get; set; } = null!;
    public AppText maintext { get; set; } = null!;
    public Image line { get; set; } = null!;
    public SceneObject textLayout { get; set; } = null!;

    public override SceneObject Paper => textLayout;
    public bool IsFade => fi || fo;
    public Color GetLineColor() => lineColor;
    public Font? GetFont() => font;

    public override float Way => 300;

    public override void CopyFrom(BaseCommon read, bool isOld)
    {
        var told = (NarrationBase)read;
        SetFont(told.font ?? DramaLogManager.Instance.narrationFont);
        SetFaceType(TALK_FACE_TYPE.TALK_NARRATION, true, null);
        SetText(told.text, true);
        SetLineColor(told.lineColor);
        if (isOld) SetAlpha(1);
        // The narration has faded out after the tap of the player. Fade it in again while it moves up.
        else if (told.Get<AlphaGroup>()!.Alpha == 0) Object.FadeTo(1, DramaLogManager.WindowTime).From(0);
    }

    public void Reset()
    {
        ready = false;
        fi = false;
        fo = false;
        fValue = 0;
        fiTime = 0;
        foTime = 0;
        TextShakeStop();
    }

    public override void SetText(string str, bool noEffect)
    {
        base.SetText(str, noEffect);
        string[] parts = str.Split('\n', 2);
        mainsubject.Text = parts[0];
        maintext.Text = parts.ElementAtOrDefault(1) ?? "";
        maintext.Rect.Size = maintext.Rect.Size with { Y = maintext.Text == "" ? 0 : maintext.Measure(maintext.Rect.Size.X).Y };
        TextShakeStop();
        float height = TextHeight;
        textLayout.Rect!.Size = textLayout.Rect.Size with { Y = height };
        textLayout.Position = new(0, TextTop - height * TextGrowth, 0);
        SetTouchRect();
        if (str == "") return;
        fi = !logtype;
        fValue = 0;
        SetAlpha(logtype ? 1 : 0);
    }

    public override void SetFaceType(TALK_FACE_TYPE ft, bool logtype, Sprite? spr)
    {
        base.SetFaceType(ft, logtype, spr);
        ready = logtype || ScenarioScriptManager.Instance.IsFastMode();
        SetAlpha(ready ? 1 : 0);
        fValue = 0;
    }

    public override void SetVisible(bool v)
    {
        base.SetVisible(v);
        if (v) return;
        fi = fo = false;
        SetAlpha(0);
    }

    public void SetAlpha(float alpha) => Get<AlphaGroup>()!.Alpha = alpha;

    /// <summary>
    /// Sets how many seconds the narration takes to fade in and out. Does nothing while the player moves on fast, because everything then appears at once.
    /// </summary>
    public void SetFadeTime(float it, float ot)
    {
        if (!ScenarioScriptManager.Instance.IsFastMode())
        {
            fiTime = it;
            foTime = ot;
        }
    }

    public void SetFI()
    {
        if (!IsFade)
        {
            fi = true;
            fValue = 0;
            ready = false;
        }
    }

    public void SetFO()
    {
        if (!IsFade)
        {
            fo = true;
            fValue = 0;
            ready = false;
        }
    }

    /// <param name="color">The colour of the line; <see cref="Color.Clear"/> for no line.</param>
    public void SetLineColor(Color color)
    {
        line.Color = lineColor = color;
        line.Object.Active = color != Color.Clear;
    }

    public void SetFont(Font font)
    {
        this.font = font;
        mainsubject.Font = maintext.Font = font;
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

    float TextHeight => maintext.Rect.Size.Y + Space;

    public override float Height() => SetTouchRect();

    public float SetTouchRect()
    {
        areaRect!.Rect!.Size = new(GameSystem.GetVirtualResolutionW(), TextHeight);
        areaRect.Position = VisibleCtrl.Position + textLayout.Position;
        return TextHeight;
    }

    public void Update()
    {
        if (fi) Fade(fValue, fiTime);
        else if (fo) Fade(foTime - fValue, foTime);
        fValue += Clock.Delta;
        textShake?.Update();
    }

    void Fade(float passed, float time)
    {
        float alpha = time > 0 ? Math.Clamp(passed / time, 0, 1) : fi ? 1 : 0;
        SetAlpha(alpha);
        if (alpha != (fi ? 1 : 0)) return;
        fi = fo = false;
        ready = true;
    }
}
