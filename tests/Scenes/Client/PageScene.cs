using Quorlane.Client.Script;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Plays one page of a story for its writer. `./play --scenes --page NAME` opens the page, and plays it again each time the writer saves it.</summary>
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
