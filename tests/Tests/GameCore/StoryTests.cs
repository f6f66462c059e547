using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;

namespace Quorlane.Tests;

public sealed class StoryTests : CoreTest
{
    [Theory]
    [InlineData("main_008_00", 800)]
    [InlineData("main_012_03", 1203)]
    [InlineData("event", 999999)]
    [InlineData("side_008_00", int.MaxValue)]
    [InlineData("", int.MaxValue)]
    public void A_scene_says_by_its_label_when_it_comes(string label, int place)
    {
        Assert.Equal(place, Bind.Dungeon_GetProgressValue(label));
        if (place < int.MaxValue) Assert.Equal(label, Bind.Dungeon_GetProgressSymbol(place));
    }

    [Fact]
    public void The_story_goes_on_with_each_dungeon_until_it_is_over()
    {
        var progress = EntryPoints.Core.Player.Progress;
        Assert.Equal(("main_001_00", Const.DungeonIndex.DFIRST), (Bind.Dungeon_GetProgressSymbol(-1), Bind.Dungeon_GetCurrentProgressDungeon(0)));
        for (int chapter = 2; Bind.Dungeon_GetCurrentProgressDungeon(0) is not 0 and var next; chapter++)
        {
            progress.Dungeons[Story.Dungeons.Single(dungeon => dungeon.Index == next).LabelSymbol.Text] = new() { Clears = 1 };
            Assert.Equal((chapter * 100, false), (Bind.Dungeon_GetProgressValue(null), Bind.Dungeon_GetCurrentProgressDungeon(0) == next));
        }
    }

    /// <summary>
    /// The opening leads the player to one dungeon earlier than the story does. A player who has skipped the opening gets there later, but must see
    /// the same scenes.
    /// </summary>
    [Theory, InlineData("D11001", "D11002"), InlineData]
    public void Each_scene_of_the_story_comes_when_the_player_does(params string[] opening)
    {
        var progress = EntryPoints.Core.Player.Progress;
        foreach (string dungeon in opening.Union(Story.Dungeons.Select(dungeon => dungeon.LabelSymbol.Text)))
        {
            var scenes = from story in StoryEvent.All
                         let row = MasterTables.Shared.Row<dg.dungeon.DataInfo>(story.Dungeon)
                         where story.When != Occasion.None && ClientKeys.StoryCodeOf((int)row.Index) == dungeon
                         select (story.Scene, Time: Story.PointOf(story.Label == "" ? Story.LabelOf(row) : story.Label));
            Assert.All(scenes, scene => Assert.Contains(scene.Time, (int[])[Story.PointReachedBy(progress), Story.PointOf("event")]));
            progress.RecordOf(dungeon).Clears = 1;
        }
    }

    /// <summary>This must also be true for events whose scenes are not written yet.</summary>
    [Fact]
    public void Every_scene_belongs_to_a_dungeon()
    {
        foreach (var story in TableReader.Read<StoryEvent>("story-events")) story.Write(new(Stream.Null));
    }
}
