/*
 * Walks through the change from one floor to the next, as steps listed in the constructor. It
 * enters D11003 at floor 2, fills in the tally, leaves by the stairs, and then waits in turn for
 * the result view, the reward dialog and the Next button. The order matters, because each tap
 * needs what the wait before it has seen appear.
 */
using Quorlane.Client.Dungeon;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.TestScenes;

/// <summary>Completes one stage of a dungeon, shows its results, and goes on to the next stage.</summary>
sealed class StageResultScene : GameScene
{
    /// <summary>
    /// Searched for anew at each read, so the steps can use null both before the view has come and
    /// after it has gone.
    /// </summary>
    static DungeonStageResultManager? Result => Scenes.FindComponent<DungeonStageResultManager>();

    public StageResultScene()
    {
        Do("enter the dungeon, whose first floor the player has passed", () =>
        {
            EntryPoints.Core.Player.Progress.RecordOf("D11003").FloorsPassed = 1;
            FirstDungeon.Enter("D11003", 2, _ => true);
        });
        Until("its floor is there", () => GameData.Instance.dungeon is { IsInputEnable: true });
        Do("go on to the next floor", () =>
        {
            var run = EntryPoints.Core.Runs.Play!.Run;
            // No floor is really played here, so the tally is filled in by hand before the floor
            // is left.
            run.Tally.FloorsPassed = 2;
            run.Tally.Defeats = 18;
            Homecomer.LeaveFloor(ItemKind.Stairs);
        });
        Until("the stage is done", () => Result != null);
        Wait(1.2f);
        Look("what the party has managed");
        Until("there is a reward", () => Scenes.FindComponent<DialogRewardGet>() != null);
        Wait(0.6f);
        Look("a reward");
        Tap("OkButton");
        Until("all is counted", () => Result!.Next.Active);
        Wait(0.4f);
        Look("all is counted");
        Tap("Panel/Next");
        Until("the run goes on", () => Result == null && !ScreenLocker.IsModaled && EntryPoints.Core.Runs.Play!.OpenMenu == null);
        // The run began on floor 2, so 3 means that exactly one floor was gained.
        Check("the party stands on the next floor", () => EntryPoints.Core.Runs.Play!.Run.FloorNumber == 3);
        Do("go home", FirstDungeon.Leave);
        Wait(1);
    }
}
