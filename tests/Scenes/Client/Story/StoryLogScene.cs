/*
 * Opens the log in the middle of a story, scrolls it, replays a voice and returns. Places
 * describes the story's visible entries as text, once before the log opens and once after it
 * closes, and the two must be equal. Any entry that moved, vanished or appeared makes them differ.
 */
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Opens the log of a story and closes it again. Checks that the story looks the same as before.</summary>
sealed class StoryLogScene : GameScene
{
    static DramaLogManager Story => DramaLogManager.Instance;

    string before = "";

    public StoryLogScene()
    {
        Do("read the news", News.Read);
        Do("begin", () => { ScenarioScriptManager.Instance.ExecuteDrama("ch01m010_scene01", _bDebug: true, bEpisode: true); });
        Until("a window is there", () => Story.IsDramaStarted && Story.mainObject != null);
        Wait(1.5f);
        Do("read on", async () =>
        {
            // Six windows are read first, so that the log has something to scroll.
            for (int i = 0; i < 6; i++)
            {
                await Player.Tap(Story.ForwardTouchSense);
                await Engine.Wait.Seconds(1);
            }
        });
        Do("remember it", () => before = Places());
        Look("story");
        Tap("DramaLogManager/Panel/Lower/Log");
        Wait(0.5f);
        Check("the log is open", () => Story.IsBacklogMode);
        Look("log");
        Do("drag it down", () => Player.Drag(Story.ScrollRect2.Object, new(0, -500), 20));
        Wait(1);
        Look("older");
        // Takes the first entry whose middle lies between -480 and 480 in height, so the tap does
        // not land on one scrolled far away. First throws if none is there.
        Do("hear a window again", () =>
            Player.Tap(Story.Backlog.GetBelow<TalkBase>().First(said => Player.MiddleOf(said.GetCurrentTextBg().Object).Y is > -480 and < 480).GetCurrentTextBg().Object));
        Check("it sounds", () => Story.Backlog.GetBelow<TalkBase>().Any(said => said.bVoicePlay));
        Look("heard");
        Tap("DramaLogManager/Panel/Play");
        Wait(0.5f);
        Check("the story goes on", () => !Story.IsBacklogMode);
        Check("all is where it was", () => Places() == before);
        Look("back");
    }

    /// <summary>
    /// Gives a line for each active entry, with its type and position. Positions are rounded to
    /// whole units, so a shift from 10.2 to 10.4 does not count.
    /// </summary>
    static string Places() => string.Join('\n', Story.Object.GetBelow<BaseCommon>().Where(entry => entry.Object.ActiveInTree)
        .Select(entry => $"{entry.GetType().Name} {entry.Object.WorldPosition:0}"));
}
