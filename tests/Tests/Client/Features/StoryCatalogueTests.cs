/*
 * Replaces the shared stories and scripts by small ones of its own, marks dungeons as cleared, and
 * compares the catalogue as one line of text. Further tests play a scene again, and look up the
 * names of scenes in the real data. Stories and scripts are static, so they are exchanged before
 * the game starts and put back in Dispose.
 */
using Quorlane.Client;
using Quorlane.Client.Features.Books;
using Quorlane.Client.Script;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;

namespace Quorlane.Tests;

/// <summary>Tests that players find each scene that they have seen, in its right place, and no others.</summary>
public sealed class StoryCatalogueTests : GameTest
{
    /// <summary>
    /// Only stories with a Number are listed. "untold" and "silent" have none and must stay out,
    /// and "night" has one in its second entry only, so it appears once.
    /// </summary>
    static readonly StoryEvent[] stories =
    [
        new("a1", Occasion.Floor, "D11001", 1, Number: 1), new("a2", Occasion.Clear, "D11001", Number: 2), new("b1", Occasion.Clear, "D11051", Number: 3),
        new("c1", Occasion.Clear, "D11002", Number: 4), new("a3", Occasion.None, "D11001", Number: 5), new("untold", Occasion.Kill, "D11001"),
        new("night", Occasion.Clear, "D21001", Label: "underground"), new("night", Occasion.None, "D21001", Label: "main_001_00", Number: 6),
        new("favour", Occasion.Clear, "D12001", Number: 7), new("market", Occasion.Clear, "D13005", Number: 8),
        new("tower", Occasion.Clear, "D01200", Number: 9), new("silent", Occasion.Clear, "D12001"),
    ];

    /// <summary>
    /// Field initializers run before the constructor body, so these still hold the real data.
    /// </summary>
    readonly Scripts before = Scripts.Shared;
    readonly IReadOnlyCollection<StoryEvent> storiesBefore = StoryEvent.Shared;

    public StoryCatalogueTests()
    {
        StoryEvent.Shared = stories;
        // Gives each name one empty scene. Distinct is needed because "night" stands in the table
        // twice.
        Scripts.Shared = new([.. before.All, new("test", "", [.. stories.Select(story => story.Scene).Distinct().Select(scene => new GameCore.Stories.Scene(scene))])]);
        EnterGame();
    }

    public override void Dispose()
    {
        // Later tests share these static values and would otherwise see the small table.
        Scripts.Shared = before;
        StoryEvent.Shared = storiesBefore;
        base.Dispose();
    }

    /// <summary>
    /// In the expected text "; " parts the tabs, ", " the areas and " + " the dungeons. Numbers
    /// decide the order across dungeons: c1 is 4 and a3 is 5, so SCHOOL is listed a second time
    /// after LAMPS.
    /// </summary>
    [Theory]
    [InlineData("", "; ; ; ")]
    [InlineData("D11001", "SCHOOL a1 a2 a3; ; ; ")]
    [InlineData("D11001 D11051 D11052 D11002", "SCHOOL a1 a2 + b1, LAMPS c1, SCHOOL a3; ; ; ")]
    [InlineData("D11001 D21001", "SCHOOL a1 a2 a3 + night; ; ; ")]
    [InlineData("D12001 D13005 D01200", "; MARKET market; FAVOURS favour; TOWER tower")]
    public void Whatever_was_seen_is_listed_by_area_and_dungeon(string cleared, string told)
    {
        // One clear is enough for all numbered stories of a dungeon, also for those of another
        // occasion, such as a1 on a floor.
        foreach (string dungeon in cleared.Split(' ', StringSplitOptions.RemoveEmptyEntries)) EntryPoints.Core.Player.Progress.RecordOf(dungeon).Clears = 1;
        Assert.Equal(told, string.Join("; ", StoryCatalogue.Read().Select(tab => string.Join(", ", tab.Select(Tell)))));
    }

    /// <summary>
    /// After a double tap, the scene must play only once. A broken scene must leave nothing behind. Neither may count as a story that the player has
    /// seen in a dungeon.
    /// </summary>
    [Theory]
    [InlineData("Wait(ScriptBind_Task():Sleep_(TimeSec(0.5)))")]
    [InlineData("nothing()")]
    public void A_story_seen_again_changes_nothing(string script)
    {
        // The first script lasts half a second, so the second tap falls into it. The other calls a
        // function that does not exist and breaks off.
        Scripts.Shared = new([.. before.All, new("test", $"function a1_start() {script} end", [new("a1")])]);
        // Must follow the exchange, so that the manager works with the new script.
        ScenarioScriptManager.Instance.Initialize();
        var screen = new SceneObject("screen");
        var first = StoryReplay.Play("a1", screen);
        Assert.Equal((false, 0f), (first.IsDone, screen.Get<AlphaGroup>()!.Alpha));
        // The second tap gets a finished result at once, and leaves the screen hidden for the
        // scene that is still playing.
        Assert.True(StoryReplay.Play("a1", screen).IsDone);
        Assert.Equal(0, screen.Get<AlphaGroup>()!.Alpha);
        FramesUntil(() => first.IsDone);
        // The screen must be visible and usable again, also after the broken script.
        Assert.Equal((1f, true), (screen.Get<AlphaGroup>()!.Alpha, screen.Get<AlphaGroup>()!.TakesHits));
        Assert.Equal(0u, ScenarioEventManager.Instance.GetDungeonEventFlag((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>("D11001")));
        TakeErrors();
    }

    /// <summary>
    /// Writes the code of the area, then the scenes of its dungeons in the order in which the
    /// catalogue holds them.
    /// </summary>
    static string Tell(CatalogArea area) => $"{MasterTables.Shared.Of<world.area.DataInfo>().CodeOf(area.Area.Index)} "
        + string.Join(" + ", area.Dungeons.Select(scenes => string.Join(' ', scenes.Select(scene => scene.dramaLabel_))));
}

/// <summary>Tests the names of scenes, which come from their pages.</summary>
public sealed class StoryNameTests : GameTest
{
    /// <summary>
    /// The last row is a scene without a page, for which each part gives the same placeholder.
    /// </summary>
    [Theory]
    [InlineData("ch01m010_scene01", "三時のつづき", "お弁当、ひとつ", "2:58")]
    [InlineData("event_tower_02", "あしたの日誌", "アカリ、ハルカ、ミナト", "3：00")]
    [InlineData("c02_akari_2", "四百四本め", "アカリ、ミナト", "3：00")]
    [InlineData("nobody", "???", "???", "???")]
    public void Scenes_have_names(string scene, string title, string subtitle, string time)
    {
        EnterGame();
        Assert.Equal((title, subtitle, time), (Name("TITLE"), Name("SUBTITLE"), Name("TIME")));
        string Name(string part) => GameData.Instance.GetStoryText(scene, part);
    }

    /// <summary>Every scene that players can see again needs a title and a subtitle.</summary>
    [Fact]
    public void All_that_can_be_seen_again_has_a_name()
    {
        BringStories();
        EnterGame();
        // Scenes come from the events and from the missions. Missions without a scene give an
        // empty string and are left out.
        string[] scenes = [.. ScenarioEvent.All.Select(story => story.dramaLabel_),
            .. MasterTables.Shared.Rows<xd.MissionItem.DataInfo>().Select(mission => GameData.Instance.ConvertKorvoString(mission.dramaString)).Where(scene => scene != "")];
        Assert.All(scenes, scene =>
            Assert.DoesNotContain(GameData.NoStoryText, GameData.Instance.GetStoryText(scene, "TITLE") + GameData.Instance.GetStoryText(scene, "SUBTITLE")));
        // Assert.All also passes on an empty list, so this makes sure that the stories were really
        // there.
        Assert.True(scenes.Length > 100);
    }
}
