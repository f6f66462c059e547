using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using static Quorlane.Client.Story.CutsceneSystem;
using static Quorlane.Client.lunet.ModelCommands;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for story scenes, cut-scenes, hints, guides and the windows of scripts.</summary>
static class StoryCommands
{
    public static IEnumerable<Receiver> Receivers =>
    [
        PRODUCTION_SCRIPT__CALL.To(BMEffect.ExecuteProductionScript),
        DRAMA__REQUEST_PLAY.To(PlayStory),

        CUTSCENE__REQUEST_LOAD.To(LoadCutscene),
        CUTSCENE__REQUEST_PLAY.To((id, skippable) => CutsceneSystem.Instance.RequestPlayFromNative(id, skippable)),
        CUTSCENE__REQUEST_STOP.To(id => CutsceneSystem.Instance.RequestSkipFromNative(id)),
        CUTSCENE__REQUEST_CLEANUP.To(() => CutsceneSystem.Instance.ClearProductionInfo()),
        CUTIN__REQUEST_PLAY.To((id, upper, under, deletes) => Find<CharacterModel>(id)?.PlayCutin(upper, under, deletes)),
        CUTIN__REQUEST_REMOVE.To(id => Find<CharacterModel>(id)?.RemoveCutin()),

        HINT__REQUEST_DIALOG.To((id, hint) => HintManager.Instance.ExecuteDialogForNative(hint, id)),
        GUIDE__REQUEST.To((id, symbol) => ScenarioEventManager.Current?.SetEventGuide(symbol, id, false)),
        WINDOW__REQUEST_DIALOG.To((id, text) => ScenarioEventManager.Current?.SetEventSystemDialog(text, null, id)),
        WINDOW__REQUEST_SELECT_DIALOG.To((id, text, choices) =>
            ScenarioEventManager.Current?.SetEventSystemDialog(
                text, [.. choices.Select(item => new ScenarioEventManager.SelectItem(item.text, item.result, item.greyed))], id)),
    ];

    /// <summary>Starts the story scene for an event in a dungeon. If there is none, tells the game core that it is over.</summary>
    static void PlayStory(string trigger, uint dungeon, int floor)
    {
        if (ScenarioEventManager.Current?.GetValidScenarioEventInDungeon(trigger, (dg.dungeon.Index)dungeon, floor) is not { } story)
        {
            const int NothingPlayed = 0;
            ToNativeController.Instance.MakeCommand_DramaFinished(NothingPlayed);
            return;
        }
        // The run screen plays the scene that it finds in dramaEvent.
        ScenarioEventManager.Instance.dramaEvent = story;
        // Take a screenshot of the dungeon, which the scene can show instead of the 3D world.
        if (!MainCamera.Instance.IsExistDramaScreenShotTexture) MainCamera.Instance.RequestDramaScreenShot();
    }

    static void LoadCutscene(int id, string file, bool atPlayer, bool boss, CutsceneActor[] actors, int map)
    {
        var system = CutsceneSystem.Instance;
        system.ClearProductionInfo();
        foreach (var actor in actors)
        {
            system.AddProductionCharacterFromNative(actor.controlId, actor.symbol);
            if (actor.hits.Length > 0) system.AddProductionActorDamage(actor.symbol, DamageOf(actor));
        }
        system.SetProductionMapFromNative(map);
        system.RequestLoadFromNative(id, file, fDelay: 0, boss ? CutsceneType.BOSS : CutsceneType.SKILL, atPlayer);
    }

    static ActorDamage DamageOf(CutsceneActor actor)
    {
        var damage = new ActorDamage(actor.symbol);
        foreach (int[] hit in actor.hits.Where(hit => hit.Length > 0))
        {
            var list = new DamageList();
            foreach (int value in hit) list.AddValue(value);
            damage.AddDamageList(list);
        }
        return damage;
    }
}
