/*
 * Checks how the script manager runs a scene: its three functions in order, the functions started
 * beside them, mistakes, skipping, and scenes that are asked for while another one runs. Play puts
 * one test script with the scene "scene" in place and returns the routine at once, so each test
 * decides itself how long to run frames. What the script prints goes through Hear into the notes,
 * whose order is the main evidence.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore.Stories;
using Quorlane.Records;

namespace Quorlane.Tests;

/// <summary>Tests that scripts play their scenes. Code that waits for a scene must continue after it, even if the script fails.</summary>
public sealed class SceneScriptTests : GameTest
{
    readonly Scripts before = Scripts.Shared;

    public SceneScriptTests()
    {
        EnterGame();
        // The handler is added to a log that outlives the test, so Dispose has to take it off
        // again.
        Log.Written += Hear;
    }

    public override void Dispose()
    {
        Log.Written -= Hear;
        Scripts.Shared = before;
        base.Dispose();
    }

    static ScenarioScriptManager Manager => ScenarioScriptManager.Instance;

    [Fact]
    public void A_scene_runs_in_three_parts_and_waits_for_what_it_began()
    {
        // A started function runs at once up to its first Wait(), so "beside" comes before
        // "start"; Sleep_ without Wait around it does not hold it up. scene_end must not run
        // before the started function has finished, so "later" comes before "end".
        var playing = Play("""
            function scene_init() print('init') end
            function scene_start()
                Start(function() ScriptBind_Task():Sleep_(TimeSec(0)) print('beside') Wait() print('later') end)
                print('start')
            end
            function scene_end() print('end') end
            """);
        FramesUntil(() => playing.IsDone);
        Assert.Equal("init beside start later end", TakeNotes());
        Assert.Equal("scene", Manager.GetCurrentEntryParameter()!.stSymbol);
    }

    /// <summary>
    /// An error in scene_start must not keep scene_end from running, and a loop without Wait must
    /// be broken off. A module that cannot be found and a missing scene_start are no mistakes:
    /// these rows expect no error.
    /// </summary>
    [Theory]
    [InlineData("function scene_start() nothing() end function scene_end() print('end') end", "end", "test:(1,")]
    [InlineData("function scene_start() while true do end end", "", "without end")]
    [InlineData("function scene_start()", "", "test:")]
    [InlineData("require('nowhere') function scene_start() print('on') end", "on")]
    [InlineData("function scene_init() end", "")]
    public void A_broken_scene_ends_and_uncovers_the_screen(string source, string said, params string[] mistakes)
    {
        int ends = 0;
        Manager.SceneEnded += () => ends++;
        var playing = Play(source, Curtain.White);
        FramesUntil(() => playing.IsDone);
        Assert.Equal(said, TakeNotes());
        string[] errors = TakeErrors();
        // Compared first, because Zip stops at the shorter list and would overlook errors that are
        // too many or missing.
        Assert.Equal(mistakes.Length, errors.Length);
        foreach (var (mistake, error) in mistakes.Zip(errors)) Assert.Contains(mistake, error);
        // The scene begins behind a white curtain, and none of these scripts opens it. After a
        // mistake the manager must open it; without one, it stays closed.
        Assert.Equal(mistakes.Length > 0, Fader.Instance.IsFadeined(FadeConst.Pattern.TOP));
        Assert.False(Manager.IsTaskExecution);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_skipped_scene_still_puts_its_things_away()
    {
        var playing = Play("function scene_start() print('start') while true do Wait() end end function scene_end() print('end') end", Curtain.Black);
        // The script would wait for ever, so only the cancel can end it. The cancel is set when
        // the scene is running and its black curtain is closed.
        FramesUntil(() => Manager.IsTaskExecution && Fader.Instance.IsFadeouted(FadeConst.Pattern.UI_BACK));
        Manager.DebugCancel = true;
        FramesUntil(() => playing.IsDone);
        Assert.Equal("start end", TakeNotes());
        // The request must be used up, or it would still be there for the next scene.
        Assert.False(Manager.DebugCancel);
    }

    [Fact]
    public void Two_scenes_at_once_come_one_after_the_other()
    {
        const string Part = "function scene_{0}() print('{0}') Wait() end ";
        var first = Play(string.Format(Part, "init") + string.Format(Part, "start") + string.Format(Part, "end"));
        // Each part waits once, so after two frames the first scene is still running when the
        // second is asked for. "init" of the second must come only after "end" of the first.
        Frames(2);
        var second = Manager.ExecuteSimpleScene("scene");
        FramesUntil(() => first.IsDone && second.IsDone);
        Assert.Equal("init start end init start end", TakeNotes());
    }

    [Fact]
    public void Effects_set_scripts_off_and_wait_for_nothing()
    {
        // The name is what follows EffectFunction_ in a script. There is no such function for
        // "Nothing", and the call must simply do nothing.
        BMEffect.ExecuteProductionScript("Nothing");
        var playing = Play("function EffectFunction_Bell() Wait() print('bell') end function scene_start() print('start') end");
        FramesUntil(() => playing.IsDone);
        BMEffect.ExecuteProductionScript("Bell");
        Assert.False(Manager.IsTaskExecution);
        Frames(2);
        Assert.Equal("start bell", TakeNotes());
    }

    [Fact]
    public void Nobody_waits_for_a_scene_that_is_not_there()
    {
        // The routine must end although no scene has this name, or callers would wait for ever.
        var playing = Manager.ExecuteSimpleScene("nowhere");
        FramesUntil(() => playing.IsDone);
        Assert.Null(Manager.GetCurrentEntryParameter());
    }

    Routine Play(string source, Curtain curtain = Curtain.None)
    {
        // Initialize must follow the change of scripts, so that the manager knows the new scene
        // when it is asked for.
        Scripts.Shared = new([.. before.All, new Script("test", source, [new GameCore.Stories.Scene("scene", curtain, Covered.ScreenAndWorld)])]);
        Manager.Initialize();
        return Manager.ExecuteSimpleScene("scene");
    }

    void Hear(LogLevel level, string text)
    {
        const string Says = "A script says: ";
        if (text.StartsWith(Says)) AddNote(text[Says.Length..]);
    }
}
