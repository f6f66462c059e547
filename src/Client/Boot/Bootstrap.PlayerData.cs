using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Boot;

// Opens the player's data. If it cannot be read, the player chooses how to continue.
public sealed partial class Bootstrap
{
    /// <summary>Checks that the player's data can be read. Returns false if the player quits the game instead.</summary>
    async Routine<bool> OpenPlayerData() => await RetryUntilSuccessful(UiaData.Instance.CheckServerData);

    /// <summary>Loads or creates the player's data. Returns false if the player quits the game instead.</summary>
    async Routine<bool> LoadPlayer()
    {
        if (SelectFixedData)
        {
            int preparedPlayer = await FixedDataStartDialog.Open();
            if (preparedPlayer > FixedDataStartDialog.None) NaData.Instance.FixedPlayerDataNo = preparedPlayer;
        }
        return await RetryUntilSuccessful(UiaData.Instance.LoadOrCreateData);
    }

    /// <summary>Repeats an attempt to open the player's data until it succeeds. Returns false if the player quits the game.</summary>
    /// <param name="attempt">Returns the question for the player; null if the attempt was successful.</param>
    async Routine<bool> RetryUntilSuccessful(Func<Routine<MESSAGE_MD_COMMON?>> attempt)
    {
        while (await attempt() is { } problem)
            switch (await BootstrapDataDialog.Open(problem))
            {
                case BootstrapDataDialog.Quit:
                    OnQuitClick();
                    return false;
                case BootstrapDataDialog.BeginAnew when problem == MESSAGE_MD_COMMON.SAVE_READ_ONLY:
                    // Nothing can be saved, so keep everything in memory.
                    SkData.OpenInMemory();
                    break;
                case BootstrapDataDialog.BeginAnew:
                    UiaData.Instance.StartWithNewData();
                    break;
                default:
                    UiaData.Instance.ReopenFiles();
                    break;
            }
        return true;
    }
}
