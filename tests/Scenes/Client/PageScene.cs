using Quorlane.Client.Script;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>One page of a story, as players see it. "./play --scenes --page NAME" opens it for whoever writes it, and again each time it is saved.</summary>
public sealed class PageScene : GameScene
{
    public static string Page { get; set; } = "sample";

    public PageScene()
    {
        Do("read the news", News.Read);
        Check("there is such a page", () => ScenarioScriptManager.Instance.HasEntry(Page));
        Do("open it", () => { ScenarioScriptManager.Instance.ExecuteDrama(Page, _bDebug: true, bEpisode: true); });
        Wait(2);
    }
}
