/*
 * Takes the party through several floors and brings about a meeting on each of them. EnterFloor
 * leaves the dungeon and enters another whose floor fits a condition; then the leader is warped to
 * the spot that matters, instead of walking there. Changes made directly in the rules go through
 * DoAndLetTurnPass, so that the game shows them. WaitUntilQuiet or TakePictures follows, so that
 * one event has been played before the next begins.
 */
using Quorlane.Client;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows what a party can meet in dungeons: a shop and its angry keeper, a room full of monsters, a boss, and things that lie or fly around.</summary>
sealed class EncountersScene : DungeonScene
{
    public EncountersScene()
    {
        Wait(3);
        Do("become undead", () => DoAndLetTurnPass(() => Run.Party.Leader.AddStatus(GameTables.Shared.Statuses["undead"])));
        WaitUntilQuiet();
        Look("undead");
        Do("walk that way", () => EntryPoints.Core.Runs.Play!.Do(new(Act.Step, Facing: Direction.East)));
        // Short enough to catch the figure in the middle of its step.
        Wait(0.1f);
        Look("walking undead");
        WaitUntilQuiet();
        Do("things come and go", () => DoAndLetTurnPass(() =>
        {
            // Goes into the bag and out again, so that one of the dropped things has come from
            // there.
            var potion = Run.NewItem(GameTables.Shared.Items["POTION_HEAL_1"]);
            Run.Bag.Add(potion);
            Run.Drop(Run.Bag.Take(potion, 1, Run), Beside(2));
            foreach (string found in new[] { "POTION_HEAL_1", "FOOD_RICE_1", "STONE_PEBBLE" }) Run.Drop(Run.NewItem(GameTables.Shared.Items[found]), Beside(2));
            foreach (string fixture in new[] { "TRAP_SPRING", "VALVE_DOOR" })
            {
                var thing = Run.NewItem(GameTables.Shared.Items[fixture]);
                Run.Place(thing, Beside(2));
                // Marks the fixture as seen, so that a trap shows instead of staying hidden.
                thing.IsSeen = true;
            }
            Run.Spawn(GameTables.Shared.Species["bat"], 1, Beside(3));
            // Searches again, because the bat now stands on the cell found before.
            Run.Spawn(GameTables.Shared.Species["owl"], 1, Beside(3));
        }));
        WaitUntilQuiet();
        Look("what flies, moves, and was dropped");
        Do("draw fast", () => GameData.Instance.SetQualityNo(Fast, true));
        Wait(0.3f);
        Look("plain shadows");
        Do("draw beautifully", () => GameData.Instance.SetQualityNo(Beautiful, true));

        EnterFloor("a shop", "D11002", 3, run => run.Shop != null);
        Do("go into the shop", () => DoAndLetTurnPass(() => Run.Warp(Run.Party.Leader, Inside(Run.Shop!.Room))));
        WaitUntilQuiet();
        Look("a shop");
        // Picks up the first unpaid thing on the floor, wherever it lies; the leader need not
        // stand on it.
        Do("take something", () => DoAndLetTurnPass(() => Run.PickUp(Run.Party.Leader, Run.Floor.Items.First(item => item.IsGoods))));
        WaitUntilQuiet();
        Look("not paid yet");
        // Warping into another room with the goods still unpaid is what makes it a theft.
        Do("leave without a word", () => DoAndLetTurnPass(() => Run.Warp(Run.Party.Leader, Inside(Run.Floor.Ground.Rooms.First(room => room != Run.Shop!.Room)))));
        TakePictures("theft");

        EnterFloor("others who wait", "D11002", 1, _ => true, waiting: "kuroe");
        // Near but not adjacent, with a free line of sight, so that the leader sees them without
        // standing beside them.
        Do("come near", () => DoAndLetTurnPass(() => Run.Warp(Run.Party.Leader, Run.Floor.FindNear(Fallen.At, cell =>
            cell.StepsTo(Fallen.At) > 1 && Run.Floor.CanHoldItem(cell) && Run.Floor.Sees(cell, Fallen.At))!.Value)));
        WaitUntilQuiet();
        Look("others who wait");

        EnterFloor("a den", "D11003", 4, run => run.Floor.MonsterHouse != null);
        Do("go into the den", () => DoAndLetTurnPass(() => Run.Warp(Run.Party.Leader, Inside(Run.Floor.MonsterHouse!))));
        TakePictures("a den");

        EnterFloor("the last floor", "D11006", 6, run => run.Floor.Beings.Exists(being => being.Species.Boss));
        Look("a guardian's floor");
        // More than two steps away and in sight: the guardian notices the party, yet there is room
        // between them.
        Do("meet the guardian", () => DoAndLetTurnPass(() => Run.Warp(Run.Party.Leader, Run.Floor.FindNear(Boss.At, cell =>
            cell.StepsTo(Boss.At) > 2 && Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null && Run.Floor.Sees(cell, Boss.At))!.Value)));
        TakePictures("the guardian");
        // Twice the full life, so that one blow is enough.
        Do("fell it", () => DoAndLetTurnPass(() => Boss.Hurt(Boss.MaxHp * 2, Run.Party.Leader)));
        TakePictures("its end");
        Do("find the way out", () => DoAndLetTurnPass(() => Run.Warp(Run.Party.Leader, Run.Floor.Items.First(item => item.Type.IsWayOut).At)));
        // The button may be there while the screen is still locked, and a tap would then be lost.
        Until("it asks", () => Scenes.FindObject("Button1") is { ActiveInTree: true } && !ScreenLocker.IsLocked);
        Wait(0.4f);
        Tap("Button1");
        TakePictures("treasure");
    }

    /// <summary>
    /// Numbers of the drawing qualities, as SetQualityNo takes them.
    /// </summary>
    const int Fast = 0, Beautiful = 2;

    static Being Fallen => Run.Floor.Beings.First(being => being.Species == Run.Tables.FallenParty);
    /// <summary>
    /// Fails when no boss is on the floor, so it must not be used once the guardian has fallen.
    /// </summary>
    static Being Boss => Run.Floor.Beings.First(being => being.Species.Boss);

    /// <summary>
    /// Finds a cell near the leader, at least that many steps away, that can hold a thing and has
    /// nobody on it. Fails if there is none.
    /// </summary>
    static Cell Beside(int steps) => Run.Floor.FindNear(Run.Party.Leader.At, cell =>
        cell.StepsTo(Run.Party.Leader.At) >= steps && Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null)!.Value;

    /// <summary>
    /// Keeps more than two steps from the room's first threshold, so that the leader stands well
    /// inside and not in the doorway.
    /// </summary>
    static Cell Inside(Room room) => Run.Floor.Ground.CellsOf(room).First(cell => cell.StepsTo(room.Thresholds[0]) > 2 && Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null);

    /// <summary>
    /// Carries out an action, and then lets the leader look elsewhere. That costs no turn, but makes the game show the result of the action.
    /// </summary>
    static void DoAndLetTurnPass(Action action)
    {
        action();
        EntryPoints.Core.Runs.Play!.Do(new(Act.Face, Facing: Run.Party.Leader.Facing.Turn(1)));
    }

    /// <summary>
    /// The condition picks a floor that has what the scene wants to show, such as a shop. Whoever
    /// is named as waiting is passed on to the new dungeon.
    /// </summary>
    void EnterFloor(string what, string dungeon, int floor, Func<Run, bool> isFitting, string waiting = "")
    {
        Do($"go home before {what}", () => FirstDungeon.Leave());
        // The old dungeon must be gone first; otherwise the wait for a playable floor below could
        // be met by the floor just left.
        Until("the home page is there", () => Client.Hub.GroundMain.Instance != null && GameData.Instance.dungeon == null);
        Wait(1);
        Do($"go to {what}", () => FirstDungeon.Enter(dungeon, floor, isFitting, waiting));
        Until("its floor is there", () => GameData.Instance.dungeon is { IsFloorPlayable_: true });
        Wait(0.6f);
        Look($"arrival at {what}");
        WaitUntilQuiet();
    }

    void WaitUntilQuiet()
    {
        Until("all was seen", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Wait(0.2f);
    }

    /// <summary>Adds steps that take several pictures, half a second apart, while the game shows something.</summary>
    void TakePictures(string what)
    {
        // Gives the pictures numbers from 1 to 5, over about two and a half seconds. Waiting for
        // quiet comes after them, since they are to show the events while they play.
        for (int i = 1; i <= 5; i++)
        {
            Wait(0.5f);
            Look($"{what} {i}");
        }
        WaitUntilQuiet();
    }
}
