using Quorlane.Client.PlayerData;
using static Quorlane.Client.Script.ScenarioEvent.EventTrigger;

namespace Quorlane.Client.Script;

/// <summary>Decides which scene of the story is played next, and knows which scenes the player has seen.</summary>
public sealed partial class ScenarioEventManager : Singleton<ScenarioEventManager>
{
    /// <summary>The bits that mark a scene as seen. For each dungeon, the game core saves 32 bits.</summary>
    public enum SpecialFlag
    {
        FLAG_OPEN_DUNGEON, FLAG_ENTER_DUNGEON, FLAG_OPEN_AREA, FLAG_ENTER_AREA,
        /// <summary>Floor 0. Each higher floor uses the next bit, up to floor 11. The bits after that are the flags below.</summary>
        FLAG_ENTER_FLOOR,
        FLAG_CLEAR_DUNGEON = 16, FLAG_BOSS_FLOOR, FLAG_BOSS_CLEAR, FLAG_MAX,
    }

    /// <summary>The scenes, as bits, that have started since the game was opened. The game core only saves those that have ended.</summary>
    readonly Dictionary<dg.dungeon.Index, uint> startedScenes = [];

    /// <summary>The scene that the screen of the dungeon should play next; null for none.</summary>
    public ScenarioEvent? dramaEvent { get; set; }

    /// <summary>Plays the scene that an event in the hub triggers, if there is one now.</summary>
    public async Routine CheckAndExecDrama(string triggerName, uint param)
    {
        if (GetValidScenarioEventInGround(triggerName, param) is { } story) await Play(story);
    }

    /// <summary>Plays a scene, and saves that the player has seen it. After an error, it is played again at the next start.</summary>
    public async Routine Play(ScenarioEvent story)
    {
        await ScenarioScriptManager.Instance.ExecuteDrama(story.dramaLabel_, _bDebug: true, bEpisode: false);
        if (!ScenarioScriptManager.Instance.HasPlayedWhole || BitOf(story) is not { } bit) return;
        SetDungeonEventFlag(story.dungeon_, bit);
        await UiaData.Instance.SaveFinishedChanges();
    }

    /// <param name="param">The id of the area in which the event has happened.</param>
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
            // The scene for entering a dungeon is only played if the player has not seen any scene of this dungeon yet.
            ID_ENTER_DUNGEON => seen == 0,
            ID_ENTER_FLOOR => story.floor_ == floor && !IsSeen(seen, story),
            _ => story.trigger_ == trigger && !IsSeen(seen, story),
        });

    /// <summary>Returns the bit flags of the scenes that the player has seen in a dungeon; null if the game core cannot read them.</summary>
    public uint? GetDungeonEventFlag(dg.dungeon.Index dungeonIndex) => GameData.Instance.ReadDungeonBookState(dungeonIndex);

    public void SetDungeonEventFlag(dg.dungeon.Index dungeonIndex, int eventBit)
    {
        if (GetDungeonEventFlag(dungeonIndex) is { } seen)
            GameData.Instance.ModifyDungeonBookState(dungeonIndex, (int)(seen | 1u << eventBit), KorvoConst.ModifyDungeonBookStateMethod.Scenario);
    }

    /// <summary>Returns the first scene that should be played now, and remembers that it has started; null if there is none.</summary>
    /// <param name="isDue">
    /// Returns whether a scene should be played now. The second argument contains the bit flags of all scenes of the dungeon that were seen or have started.
    /// </param>
    ScenarioEvent? StartFirst(List<ScenarioEvent> candidates, Func<ScenarioEvent, uint, bool> isDue)
    {
        var first = candidates.Find(CanStart);
        if (first == null) return null;
        // Remember that the scene has started. Scenes that are played every time have no bit, and are not remembered.
        if (BitOf(first) is { } bit)
        {
            uint startedFlags = startedScenes.GetValueOrDefault(first.dungeon_);
            startedScenes[first.dungeon_] = startedFlags | 1u << bit;
        }
        RequestFilmAfterFirstBoss(first);
        return first;

        bool CanStart(ScenarioEvent story)
        {
            // If the game core cannot tell which scenes the player has seen, do not play any.
            if (SeenOrStarted(story.dungeon_) is not { } seenFlags) return false;
            return isDue(story, seenFlags);
        }
    }

    /// <summary>Lets the hub show the opening film once, if this is the scene after the defeat of the first boss.</summary>
    static void RequestFilmAfterFirstBoss(ScenarioEvent story)
    {
        const dg.dungeon.Index FirstDungeon = (dg.dungeon.Index)Const.DungeonIndex.D01050;
        bool isFirstBossDefeated = story.trigger_ == ID_KILL_BOSS && story.dungeon_ == FirstDungeon;
        if (isFirstBossDefeated && GameOption.Instance.OpeningFilm == GameOption.Film.None) GameOption.Instance.OpeningFilm = GameOption.Film.IsDue;
    }

    uint? SeenOrStarted(dg.dungeon.Index dungeon) => GetDungeonEventFlag(dungeon) | startedScenes.GetValueOrDefault(dungeon);

    static bool IsInArea(ScenarioEvent story, uint area) => story.area_ >= 0 && story.area_ == area;
    static bool IsSeen(uint seenBits, ScenarioEvent story) => BitOf(story) is { } bit && (seenBits & 1u << bit) != 0;

    /// <summary>Returns the position of the bit flag that marks a scene as seen; null for scenes that are played every time.</summary>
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
