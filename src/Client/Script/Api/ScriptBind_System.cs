using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Says what a story is called, and waits for all that it needs.</summary>
[Pending]
public sealed class ScriptBind_System
{
    public bool IsLuaCancel() => default;
    public Routine AllLoadWait_() => ToCome.Nothing();
    public void SetDramaTitle(int titleId) { }
    public void SetDramaTitle(string title) { }
    public void SetDramaSubTitle(int subtitleId) { }
    public void SetDramaSubTitle(string subtitle) { }
    public void SetDramaSubTime(int subtitleId) { }
    public void SetDramaSubTime(string subtitle) { }
    public void SetSectionCount(int count) { }
    public Routine PlayMovie_(string filename, TimeSec foutTime, TimeSec finTime) => ToCome.Nothing();
    public Routine StartSceneAnime_(TimeSec sec) => ToCome.Nothing();
    public void SetSparks(int type, float speed) { }
}
