/*
 * Builds a lit camera, a panel and a Walk, and starts a run in the first dungeon with a fixed
 * seed. The steps in the constructor then play it: first by key, touch and taps, later through
 * Let, which hands over to automatic play until a condition holds. CheckPlaces compares the views
 * with the rules in between. Each step builds on the state that the earlier ones left, so moving
 * one changes what the rest will meet.
 */
using System.Numerics;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>
/// A real run through a dungeon, for a person to play: arrow keys or taps to walk and strike, buttons for the rest.
/// Its steps play a little by hand and let automatic play finish.
/// </summary>
sealed class DungeonWalkScene : ClientScene
{
    const ulong Seed = 4;

    static readonly GameTables tables = GameTables.From(Path.Combine(Repository.Folder!, "content", "tables"));

    /// <summary>
    /// Set in Open, so Run and the steps can be used only after that.
    /// </summary>
    Walk walk = null!;

    public override bool TakesArrows => true;

    Run Run => walk.Current;

    protected override void Open()
    {
        base.Open();
        var camera = Stage.Light(Vector3.Zero, down: 52, fieldOfView: 44);
        var air = Scenes.FindComponent<Atmosphere>()!;
        (air.FogColor, air.FogStart, air.FogEnd) = (Theme.Color("night"), 17, 30);
        var rig = new SceneObject("Rig");
        camera.Object.SetParent(rig);
        camera.Object.Position = new(0, 13.2f, -10.6f);
        var panel = Layouts.Create("ground/DungeonWalk", Canvas);
        walk = (Walk)Canvas.Add(new Walk(tables, Canvas, panel, camera));
        // Comes last, because the run needs the camera and the panel to be ready.
        walk.Run(walk.Play(tables.Dungeons[0], Seed));
    }

    public DungeonWalkScene()
    {
        Wait(0.6f);
        Look("arrival");
        Do("walk by keys", () => Steer(0, 1));
        Check("the party has moved", () => Run.Clock.Rounds > 1);
        Do("point at a cell", () => Touch(walk.Shown.Leader!.At.Step(Direction.North, 2)));
        Wait(0.8f);
        CheckPlaces();
        Tap("Bag");
        Look("bag");
        // Three lists follow one another here: the first thing, the first thing to do with it, and
        // the first one to receive it.
        Tap("Choice0");
        Look("a thing");
        Tap("Choice0");
        Look("for whom");
        Tap("Choice0");
        Wait(0.4f);
        Check("it was used", () => Run.Tally.ItemsUsed == 1);
        Let("somebody comes", AutoPlay.Fast, () => Run.Floor.Beings.Any(being => being.Side == Side.Monsters && being.At.To(Run.Party.Leader.At) <= 2 && Run.Floor.Sees(Run.Party.Leader.At, being.At)));
        Look("a meeting");
        Tap("Skills");
        Look("skills");
        Tap("Decline");
        Let("blows fall", AutoPlay.On, () => Canvas.Find("Popups")!.Children.Count > 0);
        Wait(0.2f);
        Look("a fight");
        Let("somebody falls", AutoPlay.On, () => Run.Tally.Defeats > 0);
        CheckPlaces();
        Let("something lies near", AutoPlay.Fast, () => Run.Floor.Items.Any(item => item.IsSeen && item.At.To(Run.Party.Leader.At) is 2 or 3));
        Wait(0.3f);
        Look("a find");
        Let("the party goes down", AutoPlay.Fast, () => Run.FloorNumber > 1);
        Wait(0.5f);
        CheckPlaces();
        Look("the second floor");
        Let("the guardian is near", AutoPlay.Fast, () => Run.FoesInSight().Any(foe => foe.Species.Boss && foe.At.To(Run.Party.Leader.At) <= 3));
        Let("it strikes", AutoPlay.On, () => Run.Tally.BossWounds > 0);
        Look("the guardian");
        Let("the run is over", AutoPlay.Fast, () => Run.Ending != null);
        Wait(0.3f);
        // A cleared run must end on the last floor. With any other ending, only helpers may still
        // be alive, or nobody.
        Check("it ended by its rules", () => Run.Ending == Outcome.Clear ? Run.FloorNumber == Run.Dungeon.Floors : Run.Party.Living.All(Run.Party.IsHelper));
    }

    async Routine Steer(int x, int y)
    {
        Player.Steer(x, y);
        // Engine.Wait is written out because Wait alone means the scene's own step.
        await Engine.Wait.Seconds(0.5f);
        Player.Steer(0, 0);
        await Engine.Wait.Seconds(0.3f);
    }

    async Routine Touch(Cell cell)
    {
        // From cell to world, from world to screen pixel, and from there to the canvas, where
        // presses are counted.
        var pixel = Scenes.FindComponent<Camera>()!.WorldToScreen(BeingView.PlaceOf(cell));
        Player.Press(Screen.ToCanvas(new(pixel.X, pixel.Y)));
        // Press and lift fall into different frames, so that a frame passes with the finger down.
        await Engine.Wait.NextFrame;
        Player.Lift();
        await Engine.Wait.NextFrame;
    }

    /// <summary>Lets automatic play go on until something has come about.</summary>
    void Let(string name, AutoPlay pace, Func<bool> isDone) => Do($"play until {name}", async () =>
    {
        walk.Controls.Auto = pace;
        // The end of the run also ends the wait, or a condition that can no longer come true would
        // hold the scene up. So a step may finish without its event.
        await Engine.Wait.For(() => isDone() || Run.Ending != null);
        walk.Controls.Auto = AutoPlay.Off;
        // Turning automatic play off does not finish the turn under way. The next step may act
        // only when the controls wait for the player again.
        await Engine.Wait.For(() => walk.Controls.IsWaiting || Run.Ending != null);
    });

    /// <summary>
    /// Call it when nothing moves: a figure more than 0.05 from the middle of its cell fails.
    /// </summary>
    void CheckPlaces() => Do("everybody stands where the rules say", () =>
    {
        foreach (var being in Run.Floor.Beings)
            if (walk.Shown.Beings.GetValueOrDefault(being.Id) is not { } shown) throw new SceneFailure($"{being.Species} is not there.");
            else if (shown.At != being.At || Vector3.Distance(shown.Object.Position, BeingView.PlaceOf(being.At)) > 0.05f)
                throw new SceneFailure($"{being.Species} stands at {shown.At}, {shown.Object.Position}, not at {being.At}.");
        // Each being of the rules has a view by now, so a higher count can only mean views left
        // over.
        if (walk.Shown.Beings.Count > Run.Floor.Beings.Count) throw new SceneFailure("Somebody is there who should not be.");
    });
}
