using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Script;

/// <summary>A scene of the story, and the conditions for playing it.</summary>
/// <param name="progressValue_">The point of the main story at which the scene can be played.</param>
/// <param name="dramaLabel_">The name of the scene.</param>
/// <param name="storyno_">The position of the scene in the catalogue of stories; 0 if the catalogue does not contain it.</param>
public sealed record ScenarioEvent(dg.dungeon.Index dungeon_, int progressValue_, ScenarioEvent.EventTrigger trigger_, int floor_, world.Index world_, int area_,
    string dramaLabel_, int storyno_)
{
    public enum EventTrigger
    {
        ID_NONE, ID_OPEN_AREA, ID_ENTER_AREA, ID_CLEAR_AREA, ID_OPEN_DUNGEON, ID_ESCAPE_PORTAL, ID_ENTER_DUNGEON, ID_ENTER_FLOOR, ID_APPEAR_BOSS, ID_KILL_BOSS,
        ID_CLEAR_DUNGEON, ID_ENTER_PORTAL, ID_GAME_OVER, ID_ENTER_RESCUED, EVT_MAX,
    }

    /// <summary>The value of progressValue_ for event scenes, which can be played at any point of the main story.</summary>
    public const int PROGRESS_VALUE_EVENT = 999999;
    /// <summary>Marks scenes of optional underground dungeons, which can be played at any point of the main story.</summary>
    public const int PROGRESS_VALUE_UNDERGROUND = 999998;

    /// <summary>The names of the triggers, as the game core and the hub use them.</summary>
    static readonly string[] cTriggerName =
    [
        "none", "open_area", "enter_area", "clear_area", "open_dungeon", "escape_portal", "enter_dungeon", "floor_start", "appear_boss", "kill_boss",
        "clear_dungeon", "enter_portal", "game_over", "enter_rescued",
    ];

    /// <summary>All scenes, in the order of the table that lists them.</summary>
    public static IReadOnlyList<ScenarioEvent> All { get; private set; } = [];

    public static void Initialize() => All = ScriptFile.ReadRows(FILES.SCRIPT__DRAMA_BYTES, row =>
    {
        var dungeon = (dg.dungeon.Index)row.ReadU32();
        int progress = Bind.Dungeon_GetProgressValue(row.ReadString(Encoding.UTF8));
        // The table still has a column that the game does not use any more. Skip it.
        row.ReadS32();
        return new ScenarioEvent(dungeon, progress, (EventTrigger)row.ReadS32(), row.ReadS32(), (world.Index)row.ReadU32(), row.ReadS32(),
            row.ReadString(Encoding.UTF8), row.ReadS32());
    });

    public static EventTrigger GetEventTriggerByName(string name) => (EventTrigger)Math.Max(Array.IndexOf(cTriggerName, name), 0);

    public static List<ScenarioEvent> GetByDungeonAll(dg.dungeon.Index dungeonIndex) => Choose(story => story.dungeon_ == dungeonIndex);

    /// <summary>Returns a dungeon's scenes for the point that the main story has reached, and those that do not belong to the main story.</summary>
    /// <param name="trigger">The event that must trigger the scene; ID_NONE for any event.</param>
    public static List<ScenarioEvent> GetByDungeon(dg.dungeon.Index dungeonIndex, EventTrigger trigger)
    {
        int now = Bind.Dungeon_GetProgressValue(null);
        return Choose(story => story.dungeon_ == dungeonIndex && HasTrigger(story) && CanBePlayedNow(story));

        bool HasTrigger(ScenarioEvent story) => trigger == EventTrigger.ID_NONE || story.trigger_ == trigger;

        bool CanBePlayedNow(ScenarioEvent story)
        {
            bool belongsToMainStory = story.progressValue_ is not (PROGRESS_VALUE_EVENT or PROGRESS_VALUE_UNDERGROUND);
            return story.progressValue_ == now || !belongsToMainStory;
        }
    }

    /// <summary>Returns the scenes that this event can trigger at the point that the main story has reached.</summary>
    public static List<ScenarioEvent> GetByEventTrigger(EventTrigger trigger)
    {
        int now = Bind.Dungeon_GetProgressValue(null);
        return Choose(story => story.trigger_ == trigger && story.progressValue_ == now);
    }

    /// <summary>Returns the scenes that the player can watch again, because the main story has already passed them.</summary>
    public static List<ScenarioEvent> GetByCatalogStoryList()
    {
        int now = Bind.Dungeon_GetProgressValue(null);
        return [.. All.Where(story => story.storyno_ > 0 && story.progressValue_ < now).OrderBy(story => story.storyno_)];
    }

    static List<ScenarioEvent> Choose(Func<ScenarioEvent, bool> isWanted) => [.. All.Where(isWanted).OrderBy(story => story.progressValue_)];
}
