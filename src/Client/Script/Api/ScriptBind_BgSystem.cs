using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Gets the places of a story ready.</summary>
[Pending]
public sealed class ScriptBind_BgSystem
{
    public void Load(SymBG symBg) { }
    public void SetBgCommon(int type, TimeSec sec) { }
    public void InitSceneAnime(SymBG symBgChara, SymBG symBgBack) { }
}
