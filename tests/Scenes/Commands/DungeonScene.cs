/*
 * Sends a party of three into a dungeon and waits until the run's screen is open. A derived
 * scene's constructor runs after this one, so its steps follow these.
 */
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Rules;

namespace Quorlane.TestScenes;

/// <summary>A party in a dungeon of the whole game.</summary>
abstract class DungeonScene : GameScene
{
    const int Seed = 3;

    /// <summary>
    /// Null until the "set out" step has run, so derived scenes should read it inside their steps
    /// and not in their constructors.
    /// </summary>
    protected Run? Run { get; private set; }

    protected DungeonScene()
    {
        Do("set out", () =>
        {
            Member[] party = [Join(1, "minato", "QUELLAN"), Join(2, "akari", "FIGHTER"), Join(3, "haruka", "PRIEST")];
            Run = Run.Begin(Core.Rules, new(Core.Rules.Dungeons["D11001"], Seed) { Party = party });
            EntryPoints.Core.Runs.Begin(new(0), Run);
            GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
        });
        Until("the dungeon is there", () => EntryPoints.Core.RunScreen.IsOpen);
    }

    static Member Join(int id, string species, string calling) =>
        new(id, Core.Rules.Species[species], 3) { Gear = [new(10 + id, Core.Rules.Items[calling + "_ARMS_01_00"], Level: 1)] };
}
