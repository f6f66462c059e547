using Quorlane.Client.Graphics;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

// The way to the next floor.
public sealed partial class DungeonMain
{
    const float BannerLimit = 3, CurtainTime = 1;

    double startNextFloorTime = double.NegativeInfinity;
    bool isTakingStairs;

    /// <summary>The party takes the stairs as soon as the floor's name has been shown.</summary>
    public void SetNextFloorWait()
    {
        if (isTakingStairs) return;
        (isTakingStairs, startNextFloorTime) = (true, Clock.Now);
        Run(TakeStairs());

        async Routine TakeStairs()
        {
            double end = Clock.Now + BannerLimit;
            await Wait.For(() => !Banner.Instance.IsNextFloorAnimation || Clock.Now > end);
            (isTakingStairs, startNextFloorTime) = (false, Clock.Now);
            GameData.AnswerYesNo(true, 193);
        }
    }

    /// <summary>The name of the floor serves as the curtain.</summary>
    public bool CheckNextFloorAnimation() => Clock.Now < startNextFloorTime + CurtainTime;
}
