using Quorlane.Client.Graphics;

namespace Quorlane.Client.Dungeon;

// How the party takes the stairs to the next floor.
public sealed partial class DungeonMain
{
    const float MaxBannerTime = 3;
    /// <summary>Tells the game core which part of the client sends the answer.</summary>
    const int SenderOfAnswer = 193;

    bool isTakingStairs;

    /// <summary>Takes the stairs to the next floor, but only after the banner has revealed the name of the current floor.</summary>
    public void SetNextFloorWait()
    {
        if (isTakingStairs) return;
        isTakingStairs = true;
        Run(TakeStairs());

        async Routine TakeStairs()
        {
            // Let the banner show the name of the current floor first, but do not wait for it too long.
            double end = Clock.Now + MaxBannerTime;
            await Wait.For(() => !IsBannerAppearing() || Clock.Now > end);
            isTakingStairs = false;
            // The game core has asked whether the party takes the stairs. With this answer, it opens the next floor.
            GameData.AnswerYesNo(isYes: true, SenderOfAnswer);
        }

        static bool IsBannerAppearing() => Banner.Current is { IsNextFloorAnimation: true };
    }

    /// <summary>Returns whether the party is about to take the stairs. Fades that the game core requests are then ignored.</summary>
    public bool CheckNextFloorAnimation() => isTakingStairs;
}
