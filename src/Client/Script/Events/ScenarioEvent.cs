using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Script;

/// <summary>A story scene, and what brings it about: something that happens in a dungeon or its area while the main story is at a certain place.</summary>
/// <param name="progressValue_">That place, as a number.</param>
/// <param name="dramaLabel_">The scene.</param>
/// <param name="storyno_">Where it stands in the catalogue of stories; 0 if it is not listed there.</param>
public sealed record ScenarioEvent(dg.dungeon.Index dungeon_, int progressValue_, ScenarioEvent.EventTrigger trigger_, int floor_, world.Index world_, int area_,
    string dramaLabel_, int storyno_)
{
    public enum EventTrigger
    {
        ID_NONE, ID_OPEN_AREA, ID_ENTER_AREA, ID_CLEAR_AREA, ID_OPEN_DUNGEON, ID_ESCAPE_PORTAL, ID_ENTER_DUNGEON, ID_ENTER_FLOOR, ID_APPEAR_BOSS, ID_KILL_BOSS,
        ID_CLEAR_DUNGEON, ID_ENTER_PORTAL, ID_GAME_OVER, ID_ENTER_RESCUED, EVT_MAX,
    }

    /// <summary>Beside the main story, whatever place it has reached.</summary>
    public const int PROGRESS_VALUE_EVENT = 999999, PROGRESS_VALUE_UNDERGROUND = 999998;

    /// <summary>What the game core and the hub call the triggers.</summary>
    static readonly string[] cTriggerName =
    [
        "none", "open_area", "enter_area", "clear_area", "open_dungeon", "escape_portal", "enter_dungeon", "floor_start", "appear_boss", "kill_boss",
        "clear_dungeon", "enter_portal", "game_over", "enter_rescued",
    ];

    /// <summary>In the order in which they were written.</summary>
    public static IReadOnlyList<ScenarioEvent> All { get; private set; } = [];

    public static void Initialize() => All = ScriptFile.ReadRows(FILES.SCRIPT__DRAMA_BYTES, row =>
    {
        var dungeon = (dg.dungeon.Index)row.ReadU32();
        int progress = Bind.Dungeon_GetProgressValue(row.ReadString(Encoding.UTF8));
        // Was once of use.
        row.ReadS32();
        return new ScenarioEvent(dungeon, progress, (EventTrigger)row.ReadS32(), row.ReadS32(), (world.Index)row.ReadU32(), row.ReadS32(),
            row.ReadString(Encoding.UTF8), row.ReadS32());
    });

    public static EventTrigger GetEventTriggerByName(string name) => (EventTrigger)Math.Max(Array.IndexOf(cTriggerName, name), 0);

    public static List<ScenarioEvent> GetByDungeonAll(dg.dungeon.Index dungeonIndex) => Choose(story => story.dungeon_ == dungeonIndex);

    /// <summary>Those that can come now.</summary>
    /// <param name="trigger">Any, if it is none.</param>
    public static List<ScenarioEvent> GetByDungeon(dg.dungeon.Index dungeonIndex, EventTrigger trigger)
    {
        int now = Bind.Dungeon_GetProgressValue(null);
        return Choose(story => story.dungeon_ == dungeonIndex && (trigger == EventTrigger.ID_NONE || story.trigger_ == trigger)
            && (story.progressValue_ == now || story.progressValue_ is PROGRESS_VALUE_EVENT or PROGRESS_VALUE_UNDERGROUND));
    }

    /// <summary>Those of the main story that can come now.</summary>
    public static List<ScenarioEvent> GetByEventTrigger(EventTrigger trigger)
    {
        int now = Bind.Dungeon_GetProgressValue(null);
        return Choose(story => story.trigger_ == trigger && story.progressValue_ == now);
    }

    /// <summary>What the player has left behind and can read again.</summary>
    public static List<ScenarioEvent> GetByCatalogStoryList()
    {
        int now = Bind.Dungeon_GetProgressValue(null);
        return [.. All.Where(story => story.storyno_ > 0 && story.progressValue_ < now).OrderBy(story => story.storyno_)];
    }

    static List<ScenarioEvent> Choose(Func<ScenarioEvent, bool> isMeant) => [.. All.Where(isMeant).OrderBy(story => story.progressValue_)];
}
