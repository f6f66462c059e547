using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>Those who came to help the player's last party that called, the first rescuer before all others.</summary>
public sealed class UiaCacheRescueWorker : List<UiaCacheRescueWorker.CRescueWorker>
{
    public IReadOnlyList<CRescueWorker> Records => this;

    public void SetRecords(IReadOnlyList<UiaOtherPlayer> players, UiaPlayer.CRescueRequestHistory.CRecord record)
    {
        Clear();
        AddRange(record.Workers.Select((worker, place) => new CRescueWorker(worker, players.FirstOrDefault(player => player.PlayerId == worker.PlayerId), place)));
    }

    /// <param name="player">None when the server knows nothing of them any more.</param>
    /// <param name="place">From 0 on.</param>
    public sealed class CRescueWorker(UiaPlayer.CRescueRequestHistory.CRecord.CWorker worker, UiaOtherPlayer? player, int place)
    {
        public int PlayerId => worker.PlayerId;
        public bool Succeed => worker.Succeed;
        public DateTime UpdatedAt => worker.UpdatedAt;
        public UiaOtherPlayer? OtherPlayer => player;

        /// <summary>The thanks are on their way.</summary>
        public bool IsSent => worker.IsSent;
        public bool RewardSendable => Succeed && !IsSent && place == 0;
    }
}
