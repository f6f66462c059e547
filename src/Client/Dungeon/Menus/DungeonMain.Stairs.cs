using Quorlane.Client.Graphics;

namespace Quorlane.Client.Dungeon;

// The way to the next floor.
public sealed partial class DungeonMain
{
    const float BannerLimit = 3;

    bool isTakingStairs;

    /// <summary>The party takes the stairs as soon as the bands have closed around the floor's name.</summary>
    public void SetNextFloorWait()
    {
        if (isTakingStairs) return;
        isTakingStairs = true;
        Run(TakeStairs());

        async Routine TakeStairs()
        {
            double end = Clock.Now + BannerLimit;
            await Wait.For(() => Banner.Current is not { IsNextFloorAnimation: true } || Clock.Now > end);
            isTakingStairs = false;
            GameData.AnswerYesNo(true, 193);
        }
    }

    /// <summary>The closing bands are the curtain. The next one belongs to the new floor.</summary>
    public bool CheckNextFloorAnimation() => isTakingStairs;
}
