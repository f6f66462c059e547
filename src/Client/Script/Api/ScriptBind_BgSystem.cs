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

    /// <summary>Covers the background of the story with a sheet of paper.</summary>
    /// <param name="type">The colours of the paper, a value of <see cref="DramaLogManager.BgFilterType"/>. Max hides the paper.</param>
    public void SetBgCommon(int type, TimeSec sec) => DramaLogManager.Instance.SetBg1BeforeBg((DramaLogManager.BgFilterType)type, sec.GetSec());

    /// <summary>Loads and sets the two pictures that are shown together with the title of the scene.</summary>
    public void InitSceneAnime(SymBG symBgChara, SymBG symBgBack)
    {
        Load(symBgChara);
        Load(symBgBack);
        DramaLogManager.Instance.InitSceneAnime(symBgChara.GetSymbol(), symBgBack.GetSymbol());
    }
}
