/*
 * Reads the opening scene as a player would, with a visit to the log, a spell of automatic reading
 * and a declined question about skipping. ReadOn adds a step that reads some windows and then
 * takes a look. Read does the tapping and stops early when the story ends.
 */
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Plays the first scene of the story. On the way, the player opens the log and turns on the automatic mode.</summary>
sealed class StoryScene : GameScene
{
    const string Page = "ch01m010_scene01";

    static DramaLogManager Story => DramaLogManager.Instance;

    public StoryScene()
    {
        Do("read the news", News.Read);
        Do("begin", () => { ScenarioScriptManager.Instance.ExecuteDrama(Page, _bDebug: true, bEpisode: true); });
        Until("somebody tells something", () => Story.IsDramaStarted && Story.AdvanceArrow.Active);
        Wait(0.5f);
        Look("told");
        ReadOn(1, "one speaks");
        ReadOn(1, "another answers");
        ReadOn(3, "some windows later");
        Do("look back", () => Player.Tap(Story.LogButton));
        Wait(0.5f);
        Look("looking back");
        Do("drag the log", () => Player.Drag(Story.ScrollRect2.Object, new(0, -300)));
        Wait(1);
        Look("further back");
        Do("back to the story", Player.PressBack);
        Wait(0.5f);
        Look("as it was");
        Do("let it go on", () => Player.Tap(Story.PlayButton));
        Wait(2);
        Look("by itself");
        // The same button as before, tapped again to leave the automatic mode so that the next
        // taps count windows.
        Do("read again", () => Player.Tap(Story.PlayButton));
        ReadOn(16, "a picture");
        Do("skip?", Player.PressBack);
        Wait(0.6f);
        Look("a question");
        // Pressing back again answers the question with no, so the story can be read on.
        Do("no", Player.PressBack);
        Wait(0.6f);
        ReadOn(20, "the end");
    }

    void ReadOn(int windows, string what)
    {
        Do($"{windows} on", () => Read(windows));
        Look(what);
    }

    /// <summary>
    /// The number is an upper limit: with 20 asked for and 7 left, it stops after 7.
    /// </summary>
    static async Routine Read(int windows)
    {
        for (; windows > 0 && Story.IsDramaStarted && !Story.EndFilter.Active; windows--)
        {
            await Player.Tap(Story.ForwardTouchSense);
            // The end is awaited as well, because no arrow appears after the last window and the
            // wait would not finish.
            await Engine.Wait.For(() => Story.AdvanceArrow.Active || Story.EndFilter.Active || !Story.IsDramaStarted);
        }
        await Engine.Wait.Seconds(1);
    }
}
