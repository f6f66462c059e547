using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>A place of a story, in the first or second layer behind it.</summary>
[Pending]
public sealed class ScriptBind_BgObj
{
    public ScriptBind_BgObj(string symbol) { }

    public void SetVisible(bool bVisible) { }
    public void StartBg1Shake(float fSize, TimeSec sec) { }
    public void StopBg1Shake() { }
    public void SetBgFilterColor(int type) { }
    public void Bg2FadeIn(TimeSec sec) { }
    public void Bg2FadeOut(TimeSec sec) { }
    public void StartBg2Shake(float fSize, TimeSec sec) { }
    public void StopBg2Shake() { }
    public Routine Bg2PlayMovie_(string filename) => ToCome.Nothing();
}
