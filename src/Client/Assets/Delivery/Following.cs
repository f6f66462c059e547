using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Waits for a task on other threads, and reports its progress to the boot screen.</summary>
static class Following
{
    /// <param name="getProgress">Returns the current progress. Called once per frame.</param>
    public static async Routine WaitWithProgress(this Task work, Func<LoadingProgressInfo> getProgress)
    {
        while (!work.IsCompleted)
        {
            var progress = getProgress();
            UiaData.Instance.UpdateProgress(progress.Total, progress.Current, progress.Message);
            await Wait.NextFrame;
        }
        await work;
    }
}
