using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Waits for a task on other threads, and reports its progress to the boot screen.</summary>
static class Following
{
    /// <param name="state">Returns the current progress. Called once per frame.</param>
    public static async Routine Follow(this Task work, Func<LoadingProgressInfo> state)
    {
        while (!work.IsCompleted)
        {
            var now = state();
            UiaData.Instance.UpdateProgress(now.Total, now.Current, now.Message);
            await Wait.NextFrame;
        }
        await work;
    }
}
