using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Stories;

/// <summary>The event that starts a story scene. The client uses the same numeric values.</summary>
enum Occasion
{
    None, Map, EnterArea, ClearArea, OpenDungeon, EscapePortal, Enter, Floor, Boss, Kill, Clear, EnterPortal, GameOver, EnterRescued,
}

/// <summary>When a story scene is played. Story events are rows of the table "story-events".</summary>
/// <param name="Label">The label of the chapter to which the scene belongs; empty for the chapter of its dungeon.</param>
/// <param name="Number">The position of the scene in the catalogue of stories; 0 if it is not listed there.</param>
sealed record StoryEvent(string Scene, Occasion When, string Dungeon, int Floor = 0, string Label = "", int Number = 0)
{
    /// <summary>All rows of the table, including those whose scene does not exist yet.</summary>
    public static IReadOnlyCollection<StoryEvent> Shared { get => field ??= [.. TableReader.Read<StoryEvent>("story-events")]; set; }
    public static StoryEvent[] All => [.. Shared.Where(story => Scripts.Shared.HasScene(story.Scene))];

    public void Write(BinaryWriter file)
    {
        var dungeon = MasterTables.Shared.Row<dg.dungeon.DataInfo>(Dungeon);
        file.Write((uint)dungeon.Index);
        file.WriteText(Label == "" ? Story.LabelOf(dungeon) : Label);
        const int Unused = 0;
        file.Write(Unused);
        file.Write((int)When);
        file.Write(Floor);
        file.Write((uint)(MasterTables.Shared.Row<world.area.DataInfo>(dungeon.AreaId)?.WorldId ?? 0));
        // The client asks for the events of a whole map at once, so these have no area.
        file.Write(When == Occasion.Map ? 0 : (int)dungeon.AreaId);
        file.WriteText(Scene);
        file.Write(Number);
    }
}
