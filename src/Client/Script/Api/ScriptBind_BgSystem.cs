using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Loads the backgrounds of a story. Scripts wait for them with "AllLoadWait_".</summary>
public sealed class ScriptBind_BgSystem
{
    public void Load(SymBG symBg)
    {
        if (ScenarioScriptManager.Instance.FindProductionDramaBg(symBg.GetSymbol()) == null) BgSprite.LoadASyncScnearioScript(symBg.GetSymbol());
    }

    /// <summary>Shows a sheet of paper instead of a background picture.</summary>
    public void SetBgCommon(int type, TimeSec sec) => DramaLogManager.Instance.SetBg1BeforeBg((DramaLogManager.BgFilterType)type, sec.GetSec());

    /// <summary>Loads and sets the two pictures that are shown together with the title of the scene.</summary>
    public void InitSceneAnime(SymBG symBgChara, SymBG symBgBack)
    {
        Load(symBgChara);
        Load(symBgBack);
        DramaLogManager.Instance.InitSceneAnime(symBgChara.GetSymbol(), symBgBack.GetSymbol());
    }
}
