using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// The game core moves first, since it knows what there is to save then. Some steps must not stand unless the server knows of them.
public sealed partial class UiaData
{
    /// <summary>Changes something and saves it. If either is refused, the game core and the player's record are where they were.</summary>
    /// <param name="change">A refusal of the core is an exception.</param>
    /// <param name="save">Tried again as a whole; none for the usual save.</param>
    public Promise ChangeAndSave(Action change, Func<Routine>? save = null) => _waitUntilUnlock(() => _ChangeAndSave(change, save));

    /// <summary>The same for whoever has the lock already.</summary>
    public async Routine _ChangeAndSave(Action change, Func<Routine>? save = null)
    {
        var goBack = Remember();
        try
        {
            change();
            await _Retry(save ?? (() => _SavePlayerData()));
        }
        catch (Exception refusal) when (refusal is not RoutineStoppedException)
        {
            goBack();
            throw;
        }
    }

    Action Remember()
    {
        var own = Player.Remember();
        var core = NaData.Instance.Remember();
        return () =>
        {
            core();
            own();
            GameData.Instance.InitializeParameter();
        };
    }
}
