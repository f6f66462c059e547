using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>A background picture of a story. Scripts can show it in either of two layers. A missing picture is ignored.</summary>
public sealed class ScriptBind_BgObj(string symbol)
{
    readonly BgSprite? background = ScenarioScriptManager.Instance.FindProductionDramaBg(symbol);

    static DramaLogManager Player => DramaLogManager.Instance;

    public void SetVisible(bool bVisible)
    {
        if (background != null) Player.SetBg1(bVisible ? background : null);
    }

    public void StartBg1Shake(float fSize, TimeSec sec)
    {
        if (background != null) Player.Bg1Shake(fSize, sec.GetSec());
    }

    public void StopBg1Shake()
    {
        if (background != null) Player.Bg1ShakeStop();
    }

    /// <summary>Changes the colour filter of the visible background, even if this object stands for another background.</summary>
    public void SetBgFilterColor(int type) => Player.SetBg1Filter((DramaLogManager.BgFilterType)type, 0);

    public void Bg2FadeIn(TimeSec sec) => background?.Bg2FadeIn(sec.GetSec());
    public void Bg2FadeOut(TimeSec sec) => background?.Bg2FadeOut(sec.GetSec());
    public void StartBg2Shake(float fSize, TimeSec sec) => Player.Bg2Shake(fSize, sec.GetSec());
    public void StopBg2Shake() => Player.Bg2ShakeStop();

    /// <summary>Plays a movie. The screen is not faded before and after it.</summary>
    public Routine Bg2PlayMovie_(string filename) => Player.PlayMovie(filename, -1, -1);
}
