using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Boot;

// Nobody begins anew over data that only cannot be read now, and nobody waits for data that will never come.
public sealed partial class Bootstrap
{
    /// <summary>False when the player leaves the game instead.</summary>
    async Routine<bool> OpenPlayerData() => await Settle(UiaData.Instance.Reach);

    /// <summary>The same once the game core stands: gives it the player's data, or begins it.</summary>
    async Routine<bool> LoadPlayer()
    {
        if (SelectFixedData && await FixedDataStartDialog.Open() is > FixedDataStartDialog.None and var number) NaData.Instance.FixedPlayerDataNo = number;
        return await Settle(UiaData.Instance.Enter);
    }

    /// <param name="attempt">Gives what the player must decide first; none when all is well.</param>
    async Routine<bool> Settle(Func<Routine<MESSAGE_MD_COMMON?>> attempt)
    {
        while (await attempt() is { } problem)
            switch (await BootstrapDataDialog.Open(problem))
            {
                case BootstrapDataDialog.Quit:
                    OnQuitClick();
                    return false;
                case BootstrapDataDialog.BeginAnew when problem == MESSAGE_MD_COMMON.SAVE_READ_ONLY:
                    SkData.OpenUnkept();
                    break;
                case BootstrapDataDialog.BeginAnew:
                    UiaData.Instance.BeginAnew();
                    break;
                default:
                    UiaData.Instance.LookAgain();
                    break;
            }
        return true;
    }
}
