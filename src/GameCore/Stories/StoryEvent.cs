using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Stories;

/// <summary>What brings a scene about. The client knows these by their numbers.</summary>
enum Occasion
{
    None, Map, EnterArea, ClearArea, OpenDungeon, EscapePortal, Enter, Floor, Boss, Kill, Clear, EnterPortal, GameOver, EnterRescued,
}

/// <summary>When a scene comes, as a row of "story-events" tells.</summary>
/// <param name="Label">The chapter, if it is not that of the dungeon.</param>
/// <param name="Number">The scene's place in the catalogue of stories; 0 for one that is not listed there.</param>
sealed record StoryEvent(string Scene, Occasion When, string Dungeon, int Floor = 0, string Label = "", int Number = 0)
{
    /// <summary>Also those whose scene nobody has written yet.</summary>
    public static IReadOnlyCollection<StoryEvent> Shared { get => field ??= [.. TableReader.Read<StoryEvent>("story-events")]; set; }
    public static StoryEvent[] All => [.. Shared.Where(story => Scripts.Shared.HasScene(story.Scene))];

    public void Write(BinaryWriter to)
    {
        var dungeon = MasterTables.Shared.Row<dg.dungeon.DataInfo>(Dungeon);
        to.Write((uint)dungeon.Index);
        to.WriteText(Label == "" ? Story.LabelOf(dungeon) : Label);
        to.Write(0);
        to.Write((int)When);
        to.Write(Floor);
        to.Write((uint)(MasterTables.Shared.Row<world.area.DataInfo>(dungeon.AreaId)?.WorldId ?? 0));
        // A map asks for all its areas at once.
        to.Write(When == Occasion.Map ? 0 : (int)dungeon.AreaId);
        to.WriteText(Scene);
        to.Write(Number);
    }
}
