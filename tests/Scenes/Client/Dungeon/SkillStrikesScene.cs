using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;
using Grid = Quorlane.GameCore.Presentation.Grid;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows the cut-scenes of skills, with the first one of each character. The character uses the skill against a few enemies, or for friends.
/// </summary>
sealed class SkillStrikesScene : DungeonScene
{
    const int First = 6000;
    static readonly string[] friends = ["akari", "minato", "gantetsu"];

    static CommandQueue Core => EntryPoints.Core.Commands;

    public SkillStrikesScene()
    {
        Wait(3);
        Do("put the buttons aside", () => MENU__SET_VISIBLE_DUNGEON_HEADER_FOOTER.Write(Core.Next(), false));
        Wait(0.5f);
        var shown = new HashSet<string>();
        foreach (var hero in GameTables.Shared.Species)
            if (hero.Skills.Select(skill => Cues.Find($"Acted {skill.Code}")?.Scene ?? "").FirstOrDefault(scene => scene.StartsWith("skill/")) is { } scene && shown.Add(scene))
                Strike(hero, scene);
        Look("afterwards");
    }

    void Strike(Species hero, string scene)
    {
        string name = scene.Split('/')[1];
        Do(name, () =>
        {
            var leader = Run.Party.Leader;
            Cell[] free = [.. Directions.All.Where((_, at) => at % 2 == 0).Select(way => leader.At.Step(way)).Where(cell => Run.Floor.Ground[cell] != Tile.Wall).Take(3)];
            Show(First, hero, leader.At);
            bool helps = Bundles.Find<Timeline>(scene)!.Tracks.Exists(track => track.Name == "PLAYER_");
            for (int other = 0; other < free.Length; other++) Show(First + 1 + other, GameTables.Shared.Species[helps ? friends[other] : "redslime"], free[other]);
            CutsceneActor[] actors = [new() { symbol = "PLAYER_01", controlId = First, hits = [] },
                .. free.Select((_, other) => new CutsceneActor
                {
                    symbol = helps ? $"PLAYER_{other + 2:00}" : $"ENEMY_{other + 1:00}", controlId = First + 1 + other, hits = helps ? [] : [[48 + 7 * other]],
                })];
            CUTSCENE__REQUEST_LOAD.Write(Core.Next(), First, scene, false, false, actors, EntryPoints.Core.RunScreen.Director.Scenery.FloorModel);
            CUTSCENE__REQUEST_PLAY.Write(Core.Next(), First, true);
        });
        Until("it strikes", () => CutsceneSystem.Instance.IsPlaying());
        Wait(0.6f);
        Look(name);
        Wait(0.8f);
        Look(name + " hits");
        Until("the run goes on", () => !CutsceneSystem.Instance.IsPlaying());
        Do("clear the floor", () =>
        {
            for (int model = First; model < First + 4; model++) DESTROY_MODEL.Write(Core.Next(), model);
        });
    }

    static void Show(int id, Species species, Cell at)
    {
        var look = Looks.Of(species);
        CREATE_MODEL.Write(Core.Next(), id, look.Symbol, "", "", ModelKind.Character, 1, look.Creature);
        MODEL__SET_POSITION.Write(Core.Next(), id, Grid.PositionOf(at));
        MODEL__SET_IGNORE_DEPENDENT_SPOT_SETTING.Write(Core.Next(), id);
        if (species.Class is { } calling && GameTables.Shared.Items.Find($"{calling.Code.ToUpperInvariant()}_ARMS_01_00") is { } weapon)
            foreach (uint held in Looks.InHands(weapon)) MODEL__ADD_EQUIP.Write(Core.Next(), id, held);
    }
}
