using Quorlane.Client.PlayerData;
using static Quorlane.Client.Script.ScenarioEvent.EventTrigger;

namespace Quorlane.Client.Script;

/// <summary>
/// Decides which scene of the story is played next, and knows which ones the player has seen. Also
/// holds what the screen of the dungeon should show next: at most one story, one guide and one window.
/// </summary>
public sealed partial class ScenarioEventManager : Singleton<ScenarioEventManager>
{
    /// <summary>The game core keeps a number for each dungeon. Each bit of it says whether the player has seen a certain scene.</summary>
    public enum SpecialFlag
    {
        FLAG_OPEN_DUNGEON, FLAG_ENTER_DUNGEON, FLAG_OPEN_AREA, FLAG_ENTER_AREA,
        /// <summary>
        /// The bit for floor 0. The other floors have the bits after it. From floor 12 on, these are the same as the bits of the flags below.
        /// </summary>
        FLAG_ENTER_FLOOR,
        FLAG_CLEAR_DUNGEON = 16, FLAG_BOSS_FLOOR, FLAG_BOSS_CLEAR, FLAG_MAX,
    }

    /// <summary>
    /// The scenes that have started since the game was opened. They are only saved
    /// as seen at their end. So they are played again if the game is closed before.
    /// </summary>
    readonly Dictionary<dg.dungeon.Index, uint> startedScenes = [];

    /// <summary>The scene that the screen of the dungeon should play next; null for none.</summary>
    public ScenarioEvent? dramaEvent { get; set; }

    /// <summary>Plays the scene for an event in the hub, if there is one now.</summary>
    public async Routine CheckAndExecDrama(string triggerName, uint param)
    {
        if (GetValidScenarioEventInGround(triggerName, param) is { } story) await Play(story);
    }

    /// <summary>
    /// Plays a scene, and saves that the player has seen it. After an error this is not saved, so the scene is played again when the game is next opened.
    /// </summary>
    public async Routine Play(ScenarioEvent story)
    {
        await ScenarioScriptManager.Instance.ExecuteDrama(story.dramaLabel_, true, false);
        if (!ScenarioScriptManager.Instance.HasPlayedWhole || BitOf(story) is not { } bit) return;
        SetDungeonEventFlag(story.dungeon_, bit);
        await UiaData.Instance.SaveFinishedChanges();
    }

    /// <param name="param">The number of the area in which the event has happened.</param>
    public ScenarioEvent? GetValidScenarioEventInGround(string triggerName, uint param) =>
        StartFirst(ScenarioEvent.GetByEventTrigger(ScenarioEvent.GetEventTriggerByName(triggerName)), (story, seen) => story.trigger_ switch
        {
            ID_OPEN_AREA or ID_ENTER_AREA => IsInArea(story, param) && !IsSeen(seen, story),
            ID_CLEAR_AREA => IsInArea(story, param),
            ID_ESCAPE_PORTAL => true,
            _ => false,
        });

    public ScenarioEvent? GetValidScenarioEventInDungeon(string triggerName, dg.dungeon.Index dungeonIndex, int floor) =>
        GetValidScenarioEventInDungeon(ScenarioEvent.GetEventTriggerByName(triggerName), dungeonIndex, floor);

    public ScenarioEvent? GetValidScenarioEventInDungeon(ScenarioEvent.EventTrigger trigger, dg.dungeon.Index dungeonIndex, int floor) =>
        StartFirst(ScenarioEvent.GetByDungeon(dungeonIndex, trigger), (story, seen) => story.trigger_ switch
        {
            ID_NONE or ID_OPEN_AREA or ID_ENTER_AREA or ID_CLEAR_AREA or ID_ESCAPE_PORTAL => false,
            // Only play the scene for the first visit if the player has not seen any scene of this dungeon.
            ID_ENTER_DUNGEON => seen == 0,
            ID_ENTER_FLOOR => story.floor_ == floor && !IsSeen(seen, story),
            _ => story.trigger_ == trigger && !IsSeen(seen, story),
        });

    /// <summary>Returns which scenes of a dungeon the player has seen, with one bit for each; null if the game core cannot tell.</summary>
    public uint? GetDungeonEventFlag(dg.dungeon.Index dungeonIndex) => GameData.Instance.ReadDungeonBookState(dungeonIndex);

    public void SetDungeonEventFlag(dg.dungeon.Index dungeonIndex, int eventBit)
    {
        if (GetDungeonEventFlag(dungeonIndex) is { } seen)
            GameData.Instance.ModifyDungeonBookState(dungeonIndex, (int)(seen | 1u << eventBit), KorvoConst.ModifyDungeonBookStateMethod.Scenario);
    }

    /// <summary>Returns the first scene that is due, and remembers that it has started; null if none is due.</summary>
    /// <param name="isDue">Returns whether a scene is due. Its second argument has the bits of all scenes of the dungeon that were seen or have started.</param>
    ScenarioEvent? StartFirst(List<ScenarioEvent> candidates, Func<ScenarioEvent, uint, bool> isDue)
    {
        var first = candidates.Find(story => SeenOrStarted(story.dungeon_) is { } seen && isDue(story, seen));
        if (first == null) return null;
        if (BitOf(first) is { } bit) startedScenes[first.dungeon_] = startedScenes.GetValueOrDefault(first.dungeon_) | 1u << bit;
        bool isFirstBossDefeated = first is { trigger_: ID_KILL_BOSS, dungeon_: (dg.dungeon.Index)Const.DungeonIndex.D01050 };
        if (isFirstBossDefeated && GameOption.Instance.OpeningFilm == GameOption.Film.None) GameOption.Instance.OpeningFilm = GameOption.Film.IsDue;
        return first;
    }

    uint? SeenOrStarted(dg.dungeon.Index dungeon) => GetDungeonEventFlag(dungeon) | startedScenes.GetValueOrDefault(dungeon);

    static bool IsInArea(ScenarioEvent story, uint area) => story.area_ >= 0 && story.area_ == area;
    static bool IsSeen(uint seenBits, ScenarioEvent story) => BitOf(story) is { } bit && (seenBits & 1u << bit) != 0;

    /// <summary>Returns the number of the bit that marks a scene as seen; null for scenes that are played each time.</summary>
    static int? BitOf(ScenarioEvent story) => story.trigger_ switch
    {
        ID_OPEN_DUNGEON => (int)SpecialFlag.FLAG_OPEN_DUNGEON,
        ID_ENTER_DUNGEON => (int)SpecialFlag.FLAG_ENTER_DUNGEON,
        ID_OPEN_AREA => (int)SpecialFlag.FLAG_OPEN_AREA,
        ID_ENTER_AREA => (int)SpecialFlag.FLAG_ENTER_AREA,
        ID_ENTER_FLOOR => (int)SpecialFlag.FLAG_ENTER_FLOOR + story.floor_,
        ID_APPEAR_BOSS => (int)SpecialFlag.FLAG_BOSS_FLOOR,
        ID_KILL_BOSS => (int)SpecialFlag.FLAG_BOSS_CLEAR,
        ID_CLEAR_DUNGEON => (int)SpecialFlag.FLAG_CLEAR_DUNGEON,
        _ => null,
    };
}
