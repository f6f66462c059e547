using Quorlane.Client.Graphics;

namespace Quorlane.Client.Dungeon;

// How the party takes the stairs to the next floor.
public sealed partial class DungeonMain
{
    const float MaxBannerTime = 3;
    /// <summary>Tells the game core which part of the client sends the answer.</summary>
    const int CallingPlace = 193;

    bool isTakingStairs;

    /// <summary>Takes the stairs to the next floor. If the banner is still revealing the name of the current floor, waits until it is readable.</summary>
    public void SetNextFloorWait()
    {
        if (isTakingStairs) return;
        isTakingStairs = true;
        Run(TakeStairs());

        async Routine TakeStairs()
        {
            double end = Clock.Now + MaxBannerTime;
            await Wait.For(() => !IsBannerAppearing() || Clock.Now > end);
            isTakingStairs = false;
            // With this answer, the game core takes the party to the next floor.
            GameData.AnswerYesNo(isYes: true, CallingPlace);
        }

        static bool IsBannerAppearing() => Banner.Current is { IsNextFloorAnimation: true };
    }

    /// <summary>
    /// Returns whether the party is about to take the stairs. Meanwhile, the banner with the name of the floor covers the screen, so the client ignores the
    /// fades that the game core requests.
    /// </summary>
    public bool CheckNextFloorAnimation() => isTakingStairs;
}
