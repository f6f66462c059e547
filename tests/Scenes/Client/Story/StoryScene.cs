using Quorlane.Client;
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A story, read by taps to its end.</summary>
sealed class StoryScene : GameScene
{
    Promise playing = Promise.Resolved();

    static DramaLogManager Story => DramaLogManager.Instance;

    public StoryScene()
    {
        Do("read the news", News.Read);
        Do("begin", () => { playing = ScenarioScriptManager.Instance.ExecuteDrama("ch02m010_scene01", _bDebug: true, bEpisode: true).AsPromise(); });
        Until("the first window is there", () => Story.IsDramaStarted && Story.mainObject != null);
        Wait(1.5f);
        Look("first");
        for (int window = 2; window <= 5; window++)
        {
            Do($"read on to {window}", ReadOn);
            Look($"window {window}");
        }
    }

    static async Routine ReadOn()
    {
        await Player.Tap(Story.ForwardTouchSense);
        await Engine.Wait.Seconds(1.2f);
    }
}
