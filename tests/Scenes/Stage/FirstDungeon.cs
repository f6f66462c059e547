using Quorlane.Client.Native;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Starts a run of three members at level 3. Without arguments it is always the same dungeon, which has a boss on its last floor.</summary>
public static class FirstDungeon
{
    const int Seed = 3;
    public const int LastFloor = 3;

    public static void Enter() => Enter(1);

    public static void Enter(int floor) => Enter("D11001", floor, _ => true);

    /// <summary>Starts a run on the given floor of a dungeon. Tries one random seed after another until the run fits the scene.</summary>
    /// <param name="waiting">The code of the character who waits for rescue on this floor; empty for none.</param>
    public static void Enter(string dungeon, int floor, Func<Run, bool> isFitting, string waiting = "")
    {
        Member[] party = [Join(1, "minato", "QUELLAN"), Join(2, "akari", "FIGHTER"), Join(3, "haruka", "PRIEST")];
        Provision[] packed = [.. EntryPoints.Core.Player.Parties.All[0].Bag.Select(thing => new Provision(thing.Id, GameTables.Shared.Items[thing.Code]))];
        bool wasCleared = EntryPoints.Core.Player.Progress.RecordOf(dungeon).Clears > 0;
        var runs = Enumerable.Range(Seed, 1000).Select(seed => Run.Begin(GameTables.Shared,
            new(GameTables.Shared.Dungeons[dungeon], (ulong)seed)
            {
                Party = party, Bag = packed, FirstFloor = floor, BossDropRate = 1000, WasCleared = wasCleared,
                RescueFloor = waiting == "" ? 0 : floor, RescueLeader = GameTables.Shared.Species.Find(waiting),
            }));
        EntryPoints.Core.Runs.Begin(new(0), runs.First(isFitting));
        // Remove all screen locks, because this party starts while news at home may still be open.
        ScreenLocker.UnlockAll();
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
    }

    public static void Leave()
    {
        Bind.MainFiber_GotoSceneChangeIdle();
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.GROUND);
    }

    static Member Join(int id, string species, string calling) =>
        new(id, GameTables.Shared.Species[species], 3) { Gear = [new(10 + id, GameTables.Shared.Items[calling + "_ARMS_01_00"], Level: 1)] };
}
