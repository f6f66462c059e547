/*
 * Checks which story the event manager picks for an occasion in a dungeon or on a map, and when
 * that story counts as seen. The constructor puts a small table of stories, and a script with a
 * scene for each, into shared static places before the game starts, and Dispose puts the old ones
 * back. SceneFor turns the manager's answer into a name or "-", so that a row of answers can be
 * compared as one string. A question can itself use up a story, so the order of the questions
 * matters.
 */
using Quorlane.Client.Script;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;
using Quorlane.Records;
using static Quorlane.Client.Script.ScenarioEvent;

namespace Quorlane.Tests;

/// <summary>Tests which events start which story. Most stories must play only once, but the one after a defeat plays each time.</summary>
public sealed class ScenarioEventTests : GameTest
{
    const string First = "D11001", Second = "D11051", Night = "D21001";

    /// <summary>
    /// The order of the entries is part of the tests. "later" stands before "enter" for the same
    /// occasion and dungeon, yet "enter" must be the answer. "map again" must not follow "map".
    /// "never" has a number but no occasion, so it can be found only in the catalogue.
    /// </summary>
    static readonly StoryEvent[] stories =
    [
        new("later", Occasion.Enter, First, Label: "main_002_00"), new("enter", Occasion.Enter, First, Number: 1), new("floor 2", Occasion.Floor, First, 2),
        new("boss", Occasion.Boss, First), new("kill", Occasion.Kill, First), new("open", Occasion.OpenDungeon, First), new("clear", Occasion.Clear, First),
        new("over", Occasion.GameOver, First), new("map", Occasion.Map, First), new("map again", Occasion.Map, First), new("night", Occasion.Enter, Night, Label: "underground"),
        new("never", Occasion.None, First, Number: 2), new("next", Occasion.Clear, Second, Number: 3),
    ];

    /// <summary>
    /// Field initialisers run before the constructor body, so these two still get the tables that
    /// the constructor then replaces.
    /// </summary>
    readonly Scripts before = Scripts.Shared;
    readonly IReadOnlyCollection<StoryEvent> storiesBefore = StoryEvent.Shared;
    bool knowsNothing;

    public ScenarioEventTests()
    {
        StoryEvent.Shared = stories;
        SetScript("");
        EnterGame();
    }

    /// <summary>Adds a script with all scenes of the stories. Only scenes for which `script` has a function do something.</summary>
    void SetScript(string script) =>
        Scripts.Shared = new([.. before.All, new("test", script, [.. stories.Select(story => story.Scene).Distinct().Select(scene => new GameCore.Stories.Scene(scene))])]);

    public override void Dispose()
    {
        Scripts.Shared = before;
        StoryEvent.Shared = storiesBefore;
        base.Dispose();
    }

    /// <summary>
    /// Answers -1 only to the call that reads the dungeon book, and only while knowsNothing is set.
    /// Null for the other calls leaves the stories working as usual. The name is compared before
    /// the first argument is cast to int, because other calls may have other arguments.
    /// </summary>
    protected override object? OnCoreCall(string name, object?[] arguments) =>
        knowsNothing && name == "KorvoCall_EdiAPI_V8__" && (int)arguments[0]! == (int)KorvoConst.MsgV8.ReadDungeonBookState ? -1 : null;

    /// <summary>
    /// Reads the instance anew each time, because one test deletes the manager and creates another.
    /// </summary>
    static ScenarioEventManager Manager => ScenarioEventManager.Instance;
    static dg.dungeon.Index IndexOf(string dungeon) => (dg.dungeon.Index)MasterTables.Shared.Row<dg.dungeon.DataInfo>(dungeon).Index;

    /// <summary>
    /// Not a mere question: if the manager names a story here, the same manager does not name it
    /// again, except the one after a defeat.
    /// </summary>
    static string SceneFor(string trigger, string dungeon = First, int floor = 1) =>
        Manager.GetValidScenarioEventInDungeon(trigger, IndexOf(dungeon), floor)?.dramaLabel_ ?? "-";

    /// <summary>
    /// In the first row, floor_start on floor 1 gets "-" because its story belongs to floor 2, and
    /// "floor 2" is one answer with a space in it. In the third row, open_area finds nothing inside
    /// a dungeon, and "none" gets the story of entering, so enter_dungeon has none left.
    /// </summary>
    [Theory]
    [InlineData("enter_dungeon floor_start floor_start:2 floor_start:2 appear_boss kill_boss open_dungeon clear_dungeon", "enter - floor 2 - boss kill open clear")]
    [InlineData("kill_boss kill_boss enter_dungeon game_over game_over", "kill - - over over")]
    [InlineData("open_area none Enter_Dungeon enter_dungeon", "- enter - -")]
    public void Each_occasion_has_its_story_once(string occasions, string told)
    {
        // "floor_start:2" becomes the trigger floor_start and floor 2; without a colon the floor
        // is 1. The query runs only when Join reads it, once and from left to right, so each
        // question is asked once.
        var answers = from occasion in occasions.Split(' ') let parts = occasion.Split(':') select SceneFor(parts[0], floor: parts.Length > 1 ? int.Parse(parts[1]) : 1);
        Assert.Equal(told, string.Join(' ', answers));
    }

    [Fact]
    public void Maps_tell_one_story_of_a_dungeon_and_what_lies_beside_the_main_story_always_comes()
    {
        Assert.Equal("map", Manager.GetValidScenarioEventInGround("open_area", 0)?.dramaLabel_);
        Assert.Null(Manager.GetValidScenarioEventInGround("open_area", 0));
        Assert.Null(Manager.GetValidScenarioEventInGround("enter_dungeon", 0));
        Assert.Equal(("night", "-"), (SceneFor("enter_dungeon", Night), SceneFor("enter_dungeon", "D11002")));
        Assert.Empty(GetByCatalogStoryList());
        // One clear brings the numbered stories of this dungeon into the catalogue: "enter" (1)
        // and "never" (2). "next" (3) belongs to the second dungeon and stays out.
        EntryPoints.Core.Player.Progress.RecordOf(First).Clears++;
        Assert.Equal(["enter", "never"], GetByCatalogStoryList().Select(story => story.dramaLabel_));
        Assert.Equal("next", SceneFor("clear_dungeon", Second));
    }

    /// <summary>The game may end during a story. So a story must count as seen only at its end.</summary>
    [Theory]
    [InlineData("", "- enter")]
    [InlineData("function enter_start() end", "- -")]
    [InlineData("function enter_start() nothing() end", "- enter")]
    public void A_story_counts_when_it_is_over(string script, string then)
    {
        SetScript(script);
        var story = Manager.GetValidScenarioEventInDungeon("enter_dungeon", IndexOf(First), 1)!;
        if (script != "")
        {
            var playing = Manager.Play(story);
            FramesUntil(() => playing.IsDone);
            TakeErrors();
        }
        string now = SceneFor("enter_dungeon");
        // The old manager answers "-" in all three rows because it has already handed the story
        // out. A new manager remembers only what was recorded, so "enter" comes back if the story
        // was not played or its script failed, and stays away if it was played to the end.
        ScenarioEventManager.DeleteInstance();
        ScenarioEventManager.CreateInstance();
        Assert.Equal(then, $"{now} {SceneFor("enter_dungeon")}");
    }

    [Fact]
    public void Without_an_answer_of_the_game_core_nothing_plays()
    {
        // A question without an answer must not use the story up: the same question finds "enter"
        // as soon as the core answers again.
        knowsNothing = true;
        Assert.Equal("-", SceneFor("enter_dungeon"));
        knowsNothing = false;
        Assert.Equal("enter", SceneFor("enter_dungeon"));
    }

    [Fact]
    public void One_guide_and_one_window_wait_at_a_time()
    {
        // The second guide and the second window must change nothing while the first ones wait.
        // Even the item of "two" is dropped: the count stays 0, which comes from the null given
        // with "one".
        Manager.SetEventGuide("first", 1, false);
        Manager.SetEventGuide("second", 2, true);
        Manager.SetEventSystemDialog("one", null, 3);
        Manager.SetEventSystemDialog("two", [new("yes", 1, false)], 4);
        Assert.Equal(("first", 1, false), (Manager.GuideScriptSymbol, Manager.GuideNativeControlId, Manager.GuideFromHintSystem));
        Assert.Equal(("one", 3, 0), (Manager.SystemDialogText, Manager.SysyemMsgNativeControlId, Manager.SystemDialogSelectItem.Count));
        Manager.ClearEventGuide();
        Manager.ClearEventSystemDialog();
        Assert.False(Manager.GuideEventEnable || Manager.SystemDialogEventEnable);
    }
}
