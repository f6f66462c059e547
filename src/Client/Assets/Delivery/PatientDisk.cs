using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Tries work with a file again, as another program may hold it for a moment, such as one that looks for viruses.</summary>
sealed class PatientDisk
{
    /// <summary>Milliseconds.</summary>
    const int HoldTime = 500;

    readonly int tries = 1 + SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.BOOT_LOADING_ERROR_RETRY_COUNT);

    public void Try(Action work)
    {
        for (int left = tries; ; left--)
            try
            {
                work();
                return;
            }
            catch (Exception problem) when (Storage.IsProblem(problem) && left > 1) { Thread.Sleep(HoldTime); }
    }
}
