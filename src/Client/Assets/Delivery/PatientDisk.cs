using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>Repeats file operations that fail. Another program, such as a virus scanner, may have locked the file for a moment.</summary>
sealed class PatientDisk
{
    /// <summary>Milliseconds between two attempts.</summary>
    const int PauseMilliseconds = 500;

    readonly int maxAttempts = 1 + SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.BOOT_LOADING_ERROR_RETRY_COUNT);

    public void Try(Action work)
    {
        for (int attemptsLeft = maxAttempts; ; attemptsLeft--)
            try
            {
                work();
                return;
            }
            catch (Exception problem) when (Storage.IsProblem(problem) && attemptsLeft > 1) { Thread.Sleep(PauseMilliseconds); }
    }
}
