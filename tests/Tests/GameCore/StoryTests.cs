using Quorlane.Client.Native;
using Quorlane.GameCore;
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

    /// <summary>Also those whose scenes are still to be written.</summary>
    [Fact]
    public void Every_scene_belongs_to_a_dungeon()
    {
        foreach (var story in TableReader.Read<StoryEvent>("story-events")) story.Write(new(Stream.Null));
    }
}
