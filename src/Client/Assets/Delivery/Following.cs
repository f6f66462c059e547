using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Waits for work on other threads, of which the boot screen shows how far it is.</summary>
static class Following
{
    /// <param name="state">Asked once a frame.</param>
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
