using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Curtains, and a colour over the picture. Those with "Top" also cover the interface.</summary>
[Pending]
public sealed class ScriptBind_Screen
{
    public Routine FadeIn_(TimeSec sec, bool bWait) => ToCome.Nothing();
    public Routine FadeOut_(TimeSec sec, bool bWait) => ToCome.Nothing();
    public Routine FadeInTop_(TimeSec sec, bool bWait) => ToCome.Nothing();
    public Routine FadeOutTop_(TimeSec sec, bool bWait) => ToCome.Nothing();
    public Routine WhiteIn_(TimeSec sec, bool bWait) => ToCome.Nothing();
    public Routine WhiteOut_(TimeSec sec, bool bWait) => ToCome.Nothing();
    public Routine WhiteInTop_(TimeSec sec, bool bWait) => ToCome.Nothing();
    public Routine WhiteOutTop_(TimeSec sec, bool bWait) => ToCome.Nothing();
    public Routine WaitFade_() => ToCome.Nothing();
    public void SetColorFilter(Color c) { }
    public Routine ChangeColorFilter_(Color c, TimeSec sec, bool bWait) => ToCome.Nothing();
}
