/*
 * Adds the steps of a run on the last floor that play camera rides and take pictures of them. The
 * leader is first moved near the boss so that the cutscene starts, then the rides "Arrival" and
 * "Stairs" are played by name, and finally the party leaves and the "Triumph" clip must play. Each
 * part waits for the one before to end, because a ride or the director that is still busy would
 * mix with the next look.
 */
using System.Numerics;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>
/// Moves the camera around the boss on the last floor, and then on every other path that the game has. Checks that it returns after the arrival and the
/// stairs.
/// </summary>
sealed class CameraRidesScene : DungeonScene
{
    static CameraAnimationController Rides => MainCamera.Instance.CameraAnimationCtrl;
    static SceneObject Lens => MainCamera.Instance.GetMainCamera().Object;

    /// <summary>
    /// Position of the lens just before a ride. The step that starts the ride writes it, and the
    /// check after the same ride reads it.
    /// </summary>
    Vector3 before;

    public CameraRidesScene() : base(FirstDungeon.LastFloor)
    {
        Until("all have arrived", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Do("go to where somebody great is", () =>
        {
            var floor = Run.Floor;
            var boss = Run.Floor.Beings.First(being => being.Species.Boss);
            // Takes the first cell of the boss's room that no being stands on and that is 3 or 4
            // steps from the boss. First throws if the room has no such cell.
            floor.Move(Run.Party.Leader, floor.Ground.CellsOf(floor.Ground.RoomAt(boss.At)!).First(cell => floor.BeingAt(cell) == null && cell.StepsTo(boss.At) is > 2 and < 5));
            Run.LookAround();
            EntryPoints.Core.Runs.Play!.Do(new(Act.Wait));
        });
        Until("he enters", () => Client.Story.CutsceneSystem.Current!.IsPlaying());
        Wait(0.6f);
        Look("somebody great");
        Wait(0.8f);
        Look("around him");
        Until("the party may act", () => !Rides.IsPlaying && !EntryPoints.Core.RunScreen.Director.IsBusy);
        Wait(1.5f);
        Look("the usual view");
        // The loop runs while steps are added, so all steps for "Arrival" come before those for
        // "Stairs". Each pass has its own ride variable, which the step reads when it runs.
        foreach (string ride in (string[])["Arrival", "Stairs"])
        {
            Do(ride, () =>
            {
                before = Lens.WorldPosition;
                Rides.PlayFromFileName(ride, 0, new(0, 180, 0), CameraAnimationController.WrapMode.Default);
            });
            Wait(0.45f);
            Look(ride);
            Until("it is over", () => !Rides.IsPlaying);
            Wait(0.5f);
            Check("the camera is back", () => Vector3.Distance(before, Lens.WorldPosition) < 0.05f);
        }
        Do("leave by the last way out", () =>
        {
            // ToArray copies the bosses first, so that the loop doesn't depend on the floor's list
            // while beings are hurt.
            foreach (var boss in Run.Floor.Beings.Where(being => being.Species.Boss).ToArray()) boss.Hurt(10000, null);
            // The exit lies in the leader's own cell, so that the party needn't walk before the
            // Leave act.
            Run.Place(Run.NewItem(Run.Tables.Items["STAIRS_EXIT"]), Run.Party.Leader.At);
            EntryPoints.Core.Runs.Play!.Do(new(Act.Leave));
        });
        Until("it asks", () => Scenes.FindObject("Button1") is { ActiveInTree: true } && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("embers where somebody great was");
        Tap("Button1");
        Until("the camera turns to the party", () => Rides.IsPlayingClip("Triumph"));
        Wait(1);
        Look("the run is won");
        Until("the result is there", () => Scenes.FindComponent<DungeonResultManager>() != null);
    }
}
