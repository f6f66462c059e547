using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Gets the places of a story ready. "AllLoadWait_" waits for them.</summary>
public sealed class ScriptBind_BgSystem
{
    public void Load(SymBG symBg)
    {
        if (ScenarioScriptManager.Instance.FindProductionDramaBg(symBg.GetSymbol()) == null) BgSprite.LoadASyncScnearioScript(symBg.GetSymbol());
    }

    /// <summary>Puts plain paper in place of the place.</summary>
    public void SetBgCommon(int type, TimeSec sec) => DramaLogManager.Instance.SetBg1BeforeBg((DramaLogManager.BgFilterType)type, sec.GetSec());

    /// <summary>Chooses what the scene opens with.</summary>
    public void InitSceneAnime(SymBG symBgChara, SymBG symBgBack)
    {
        Load(symBgChara);
        Load(symBgBack);
        DramaLogManager.Instance.InitSceneAnime(symBgChara.GetSymbol(), symBgBack.GetSymbol());
    }
}
