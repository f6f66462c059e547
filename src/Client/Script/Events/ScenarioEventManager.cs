using Quorlane.Client.PlayerData;
using static Quorlane.Client.Script.ScenarioEvent.EventTrigger;

namespace Quorlane.Client.Script;

/// <summary>Knows which story scene is due, and which have been seen. It also holds what the run screen shall play next: a story, a guide and a window, one of each.</summary>
public sealed partial class ScenarioEventManager : Singleton<ScenarioEventManager>
{
    /// <summary>Bits of a dungeon's word that the game core keeps: what its stories have told.</summary>
    public enum SpecialFlag
    {
        FLAG_OPEN_DUNGEON, FLAG_ENTER_DUNGEON, FLAG_OPEN_AREA, FLAG_ENTER_AREA,
        /// <summary>The first of the floors. From the twelfth on, they share bits with the others.</summary>
        FLAG_ENTER_FLOOR,
        FLAG_CLEAR_DUNGEON = 16, FLAG_BOSS_FLOOR, FLAG_BOSS_CLEAR, FLAG_MAX,
    }

    /// <summary>Scenes that have begun. They count as seen only when they are over, so that they come again if the game ends in their midst.</summary>
    readonly Dictionary<dg.dungeon.Index, uint> begun = [];

    /// <summary>What plays next.</summary>
    public ScenarioEvent? dramaEvent { get; set; }

    /// <summary>Plays the story scene of a place in the hub, if one is due.</summary>
    public async Routine CheckAndExecDrama(string triggerName, uint param)
    {
        if (GetValidScenarioEventInGround(triggerName, param) is { } story) await Play(story);
    }

    /// <summary>Plays a scene that is due. A broken one comes again when the game has been started anew.</summary>
    public async Routine Play(ScenarioEvent story)
    {
        await ScenarioScriptManager.Instance.ExecuteDrama(story.dramaLabel_, true, false);
        if (!ScenarioScriptManager.Instance.HasPlayedWhole || BitOf(story) is not { } bit) return;
        SetDungeonEventFlag(story.dungeon_, bit);
        await UiaData.Instance.KeepWhatIsDone();
    }

    /// <param name="param">The area that it is about.</param>
    public ScenarioEvent? GetValidScenarioEventInGround(string triggerName, uint param) =>
        Begin(ScenarioEvent.GetByEventTrigger(ScenarioEvent.GetEventTriggerByName(triggerName)), (story, seen) => story.trigger_ switch
        {
            ID_OPEN_AREA or ID_ENTER_AREA => IsOf(story, param) && !Has(seen, story),
            ID_CLEAR_AREA => IsOf(story, param),
            ID_ESCAPE_PORTAL => true,
            _ => false,
        });

    public ScenarioEvent? GetValidScenarioEventInDungeon(string triggerName, dg.dungeon.Index dungeonIndex, int floor) =>
        GetValidScenarioEventInDungeon(ScenarioEvent.GetEventTriggerByName(triggerName), dungeonIndex, floor);

    public ScenarioEvent? GetValidScenarioEventInDungeon(ScenarioEvent.EventTrigger trigger, dg.dungeon.Index dungeonIndex, int floor) =>
        Begin(ScenarioEvent.GetByDungeon(dungeonIndex, trigger), (story, seen) => story.trigger_ switch
        {
            ID_NONE or ID_OPEN_AREA or ID_ENTER_AREA or ID_CLEAR_AREA or ID_ESCAPE_PORTAL => false,
            // A dungeon that has told something cannot begin any more.
            ID_ENTER_DUNGEON => seen == 0,
            ID_ENTER_FLOOR => story.floor_ == floor && !Has(seen, story),
            _ => story.trigger_ == trigger && !Has(seen, story),
        });

    /// <summary>What the stories of a dungeon have told; none if the game core cannot say.</summary>
    public uint? GetDungeonEventFlag(dg.dungeon.Index dungeonIndex) => GameData.Instance.ReadDungeonBookState(dungeonIndex);

    public void SetDungeonEventFlag(dg.dungeon.Index dungeonIndex, int eventBit)
    {
        if (GetDungeonEventFlag(dungeonIndex) is { } told)
            GameData.Instance.ModifyDungeonBookState(dungeonIndex, (int)(told | 1u << eventBit), KorvoConst.ModifyDungeonBookStateMethod.Scenario);
    }

    ScenarioEvent? Begin(List<ScenarioEvent> candidates, Func<ScenarioEvent, uint, bool> isDue)
    {
        var story = candidates.Find(story => GetDungeonEventFlag(story.dungeon_) is { } told && isDue(story, told | begun.GetValueOrDefault(story.dungeon_)));
        if (story == null) return null;
        if (BitOf(story) is { } bit) begun[story.dungeon_] = begun.GetValueOrDefault(story.dungeon_) | 1u << bit;
        if (story is { trigger_: ID_KILL_BOSS, dungeon_: (dg.dungeon.Index)Const.DungeonIndex.D01050 } && GameOption.Instance.OpeningFilm == GameOption.Film.None)
            GameOption.Instance.OpeningFilm = GameOption.Film.IsDue;
        return story;
    }

    static bool IsOf(ScenarioEvent story, uint area) => story.area_ >= 0 && story.area_ == area;
    static bool Has(uint told, ScenarioEvent story) => BitOf(story) is { } bit && (told & 1u << bit) != 0;

    /// <summary>What notes that a scene was seen; none if it comes each time.</summary>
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
