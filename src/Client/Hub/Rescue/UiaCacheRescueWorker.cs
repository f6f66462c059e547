using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>The players who have answered the player's last call for rescue. The player who has rescued the party comes first.</summary>
public sealed class UiaCacheRescueWorker : List<UiaCacheRescueWorker.CRescueWorker>
{
    public IReadOnlyList<CRescueWorker> Records => this;

    public void SetRecords(IReadOnlyList<UiaOtherPlayer> players, UiaPlayer.CRescueRequestHistory.CRecord record)
    {
        Clear();
        AddRange(record.Workers.Select((worker, place) => new CRescueWorker(worker, players.FirstOrDefault(player => player.PlayerId == worker.PlayerId), place)));
    }

    /// <param name="player">The data of the player who has helped; null if the server does not know this player any more.</param>
    /// <param name="place">The index of this helper in the list of helpers.</param>
    public sealed class CRescueWorker(UiaPlayer.CRescueRequestHistory.CRecord.CWorker worker, UiaOtherPlayer? player, int place)
    {
        public int PlayerId => worker.PlayerId;
        public bool Succeed => worker.Succeed;
        public DateTime UpdatedAt => worker.UpdatedAt;
        public UiaOtherPlayer? OtherPlayer => player;

        /// <summary>Whether the player has already thanked this helper.</summary>
        public bool IsSent => worker.IsSent;
        /// <summary>Whether the player can still send a reward to this helper. Only the first helper in the list gets a reward.</summary>
        public bool RewardSendable => Succeed && !IsSent && place == 0;
    }
}
