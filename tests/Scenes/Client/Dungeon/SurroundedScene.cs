using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Foes all around the leader, and more behind them. Nobody is lost behind a plate or a button, wherever the player likes to look from.</summary>
sealed class SurroundedScene : DungeonScene
{
    /// <summary>Who shines through something less solid than this is seen.</summary>
    const float Solid = 0.6f;

    /// <summary>What belongs to the figures, passes soon, or reaches beyond what is seen of it.</summary>
    static readonly string[] others = ["PopupDamage", "Gauges", "LogWindow", "AutoMapImage"];

    public SurroundedScene()
    {
        Wait(3);
        Do("be surrounded", () =>
        {
            var middle = Run.Floor.Ground.Cells().First(cell => Around(cell).All(Run.Floor.HasRoomFor));
            foreach (var being in Run.Floor.Beings.Where(being => being != Run.Party.Leader && being.At.To(middle) <= 2).ToArray()) Run.Floor.Remove(being);
            Run.Warp(Run.Party.Leader, middle);
            foreach (var cell in Around(middle)) Run.Spawn(GameTables.Shared.Species["slime"], 1, cell);
            Run.LookAround();
            EntryPoints.Core.RunScreen.Director.Play(Run, [.. Run.TakeEvents().Select(happened => new Told(happened, null))]);
        });
        Until("everybody has seen it", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Do("look south", () => EntryPoints.Core.Runs.Play!.Do(new(Act.Face, Facing: Direction.South)));
        // From nearby only the next cells fit between the plates.
        foreach (var (zoom, cells) in ((int, int)[])[(50, 2), (0, 1), (100, 2)])
        {
            Do($"look from {zoom}", () => EntryPoints.Core.Options.Value.Zoom = zoom);
            Wait(1.5f);
            Look($"zoom {zoom}");
            Check("nobody is lost", () => SceneObjectManager.Instance.GetCharacterModelList()
                .Where(who => who is { IsMonster: true, IsVisibled: true } && CellOf(who).To(Run.Party.Leader.At) <= cells).All(IsSeen));
        }
    }

    static IEnumerable<Cell> Around(Cell middle) => Directions.All.Select(way => middle.Step(way)).Concat([middle.Step(Direction.East, 2), middle.Step(Direction.South, 2)]);

    static Cell CellOf(CharacterModel who) => GameCore.Presentation.Grid.CellAt(who.TransformObject.Position.X, who.TransformObject.Position.Z);

    static bool IsSeen(CharacterModel who)
    {
        var (min, max) = who.OnCanvas;
        var middle = (min + max) / 2;
        return !GameData.Instance.dungeon!.Object.GetBelow<Graphic>().Any(part => part.Object.ActiveInTree && Contains(part, middle) && StrengthOf(part) >= Solid);
    }

    static bool Contains(Graphic part, Vector2 at)
    {
        var local = part.Object.FromWorld(new(at, 0));
        return part.Object.WorldScale.X > 0 && part.Rect.Contains(new(local.X, local.Y));
    }

    static float StrengthOf(Graphic part)
    {
        float strength = part.Color.A;
        for (var at = part.Object; at != null; at = at.Parent)
        {
            if (others.Contains(at.Name)) return 0;
            strength *= at.Get<AlphaGroup>()?.Alpha ?? 1;
        }
        return strength;
    }
}
