using Quorlane.Client.Graphics;

namespace Quorlane.Client.Dungeon;

// How the party takes the stairs to the next floor.
public sealed partial class DungeonMain
{
    const float MaxBannerTime = 3;

    bool isTakingStairs;

    /// <summary>Takes the stairs, as soon as the banner with the number of the floor has covered the screen.</summary>
    public void SetNextFloorWait()
    {
        if (isTakingStairs) return;
        isTakingStairs = true;
        Run(TakeStairs());

        async Routine TakeStairs()
        {
            double end = Clock.Now + MaxBannerTime;
            await Wait.For(() => Banner.Current is not { IsNextFloorAnimation: true } || Clock.Now > end);
            isTakingStairs = false;
            GameData.AnswerYesNo(true, 193);
        }
    }

    /// <summary>Returns whether the party is taking the stairs. The banner covers the screen then, so other fades of the game core are ignored.</summary>
    public bool CheckNextFloorAnimation() => isTakingStairs;
}
