using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Surrounds the leader with enemies. Checks that no plate or button hides an enemy, however the player sets the camera.</summary>
sealed class SurroundedScene : DungeonScene
{
    /// <summary>
    /// Parts of the interface that may cover enemies, because they belong to the figures, disappear soon, or are larger than their visible part.
    /// </summary>
    static readonly string[] others = ["PopupDamage", "Gauges", "LogWindow", "AutoMapImage"];

    public SurroundedScene()
    {
        Wait(3);
        Do("be surrounded", () =>
        {
            var middle = Run.Floor.Ground.Cells().First(cell => Around(cell).Append(cell).All(Run.Floor.CanHoldItem));
            foreach (var being in Run.Floor.Beings.Where(being => being != Run.Party.Leader && being.At.StepsTo(middle) <= 2).ToArray()) Run.Floor.Remove(being);
            Run.Warp(Run.Party.Leader, middle);
            foreach (var cell in Around(middle)) Run.Spawn(GameTables.Shared.Species["slime"], 1, cell);
            Run.LookAround();
            EntryPoints.Core.RunScreen.Director.Play(Run, [.. Run.TakeEvents().Select(happened => new LoggedEvent(happened, null))]);
        });
        Until("everybody has seen it", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Do("look south", () => EntryPoints.Core.Runs.Play!.Do(new(Act.Face, Facing: Direction.South)));
        // Check fewer cells from nearby, because only the closest cells are then visible between the plates.
        foreach (var (zoom, cells, hasRing) in ((int, int, bool)[])[(50, 3, false), (50, 3, true), (0, 1, false), (100, 3, false)])
        {
            Do($"look from {zoom}", () =>
            {
                EntryPoints.Core.Options.Value.Zoom = zoom;
                GameData.Instance.dungeon!.SetRingMode(hasRing);
            });
            Wait(1.5f);
            Look($"zoom {zoom}{(hasRing ? " with the ring" : "")}");
            Check("nobody is lost", () =>
            {
                var sight = new Sight();
                return SceneObjectManager.Instance.GetCharacterModelList()
                    .Where(who => who is { IsMonster: true, IsVisibled: true } && CellOf(who).StepsTo(Run.Party.Leader.At) <= cells).All(who => IsSeen(who, sight));
            });
        }
    }

    static IEnumerable<Cell> Around(Cell middle) =>
        Directions.All.Select(way => middle.Step(way)).Concat([middle.Step(Direction.East, 2), middle.Step(Direction.South, 2), middle.Step(Direction.South, 3)]);

    static Cell CellOf(CharacterModel who) => GameCore.Presentation.Grid.CellAt(who.TransformObject.Position.X, who.TransformObject.Position.Z);

    static bool IsSeen(CharacterModel who, Sight sight)
    {
        var (min, max) = who.BoundsOnCanvas;
        string screen = GameData.Instance.dungeon!.Object.Path;
        return !sight.IsHidden((min + max) / 2, picture => picture.Path.StartsWith(screen) && !Array.Exists(others, picture.Path.Contains));
    }
}
