using Quorlane.Client;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>A test scene that starts the whole game and takes a party into a dungeon.</summary>
public abstract class DungeonScene : GameScene
{
    protected static Run Run => EntryPoints.Core.Runs.Play!.Run;

    protected DungeonScene(int floor = 1)
    {
        Do("enter the dungeon", () => FirstDungeon.Enter(floor));
        Until("its floor is there", () => GameData.Instance.dungeon is { IsFloorPlayable_: true });
    }
}
