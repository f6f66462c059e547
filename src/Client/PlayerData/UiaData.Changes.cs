using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// Changes that are undone if the server cannot save them.
public sealed partial class UiaData
{
    /// <summary>Changes the player's data and saves the change. If the game core or the server refuses the change, undoes it.</summary>
    /// <param name="change">Makes the change. Must throw an exception if the game core refuses.</param>
    /// <param name="save">Saves the change. Called again after a temporary error. Null to save the changed sections as usual.</param>
    public Promise ChangeAndSave(Action change, Func<Routine>? save = null) => _waitUntilUnlock(() => _ChangeAndSave(change, save));

    /// <summary>Does the same as <see cref="ChangeAndSave"/> for callers that already hold the lock for server calls.</summary>
    public async Routine _ChangeAndSave(Action change, Func<Routine>? save = null)
    {
        var restoreState = RememberState();
        try
        {
            change();
            await _Retry(save ?? (() => _SavePlayerData()));
        }
        catch (Exception refusal) when (refusal is not RoutineStoppedException)
        {
            restoreState();
            throw;
        }
    }

    Action RememberState()
    {
        var restoreRecord = Player.Remember();
        var restoreCore = NaData.Instance.Remember();
        return () =>
        {
            restoreCore();
            restoreRecord();
            // Read the restored data from the game core again.
            GameData.Instance.InitializeParameter();
        };
    }
}
