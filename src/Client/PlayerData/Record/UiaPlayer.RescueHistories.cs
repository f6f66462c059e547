using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Social;
using Quorlane.Client.Hub;

namespace Quorlane.Client.PlayerData;

// The last rescues of the player's own parties, and the last rescues in which the player has helped others.
public sealed partial class UiaPlayer
{
    [Section("rescue_request_history")] public CRescueRequestHistory RescueRequestHistory { get; private set; } = [];
    [Section("rescue_work_history")] public CRescueWorkHistory RescueWorkHistory { get; private set; } = [];

    /// <summary>The player's own requests for rescue, the newest first.</summary>
    public sealed class CRescueRequestHistory : List<CRescueRequestHistory.CRecord>
    {
        public IReadOnlyList<CRecord> Records => this;

        /// <summary>Adds a request that the player has just made.</summary>
        /// <param name="sjn">The server's reply to the request.</param>
        public void Add(SkJsonNode sjn)
        {
            var record = new CRecord(sjn["shared_resource"]["id"].AsInt);
            var others = this.Where(other => other.RescueId != record.RescueId);
            var newestFirst = others.Prepend(record).OrderByDescending(each => each.CreatedAt);
            ReplaceAll(this, newestFirst.Take(SkConst.RESCUE_REQUEST_HISTORY_COUNT));
        }

        public CRecord? GetRecord(int rescueId) => Find(record => record.RescueId == rescueId);

        public sealed class CRecord(int rescueId)
        {
            public CRecord() : this(0) { }

            public int RescueId { get; private set; } = rescueId;
            public DateTime CreatedAt { get; private set; } = GameData.GetNow();

            /// <summary>The players who have answered the request. If the rescue has succeeded, the successful player is the first.</summary>
            public List<CWorker> Workers { get; private set; } = [];

            /// <summary>Adds a player who has tried to rescue the party, or updates that player's entry.</summary>
            /// <param name="mq">The message that the rescue has started or succeeded.</param>
            public void AddWorker(SkMessageQueue mq, bool succeed)
            {
                var others = Workers.Where(other => other.PlayerId != mq.FromPlayerId);
                var all = others.Append(new(mq, succeed));
                var successfulFirst = all.OrderByDescending(worker => worker.Succeed).ThenBy(worker => worker.UpdatedAt);
                ReplaceAll(Workers, successfulFirst.Take(SkConst.RESCUE_REQUEST_HISTORY_WORKER_COUNT));
            }

            public List<int> GetWorkersPlayerIds() => Workers.ConvertAll(worker => worker.PlayerId);

            public sealed class CWorker
            {
                public CWorker() { }

                public CWorker(SkMessageQueue mq, bool succeed)
                {
                    PlayerId = mq.FromPlayerId;
                    UpdatedAt = mq.CreatedAt;
                    Succeed = succeed;
                }

                public int PlayerId { get; private set; }
                public DateTime UpdatedAt { get; private set; }
                public bool Succeed { get; private set; }
                /// <summary>Whether the rescuer has been sent a reward.</summary>
                public bool IsSent { get; set; }
            }
        }
    }

    /// <summary>Other players' requests for rescue that the player has answered, the newest first.</summary>
    public sealed class CRescueWorkHistory : List<CRescueWorkHistory.CTarget>
    {
        public IReadOnlyList<CTarget> Records => this;

        public void Add(UiaCacheRescueCall.CRescueCall urrcr)
        {
            var target = new CTarget(urrcr);
            var others = this.Where(other => other.RescueId != target.RescueId);
            var newestFirst = others.Prepend(target).OrderByDescending(each => each.UpdatedAt);
            ReplaceAll(this, newestFirst.Take(SkConst.RESCUE_WORK_HISTORY_COUNT));
        }

        public CTarget? GetRecord(int rescueId) => Find(target => target.RescueId == rescueId);

        public sealed class CTarget
        {
            public CTarget() { }

            public CTarget(UiaCacheRescueCall.CRescueCall c)
            {
                RescueId = c.RescueRequest.RescueId;
                PlayerId = c.PlayerId;
                UpdatedAt = GameData.GetNow();
            }

            public int RescueId { get; private set; }
            /// <summary>The id of the player who asked for rescue.</summary>
            public int PlayerId { get; private set; }
            /// <summary>The time when the rescue started. Despite the name, later changes to this entry do not update the time.</summary>
            public DateTime UpdatedAt { get; private set; }
            public bool Succeed { get; private set; }

            public void Finish(bool succeed) => Succeed = succeed;
        }
    }

    static void ReplaceAll<T>(List<T> records, IEnumerable<T> newRecords)
    {
        // Copy the new records first, because they can come from the list that is cleared.
        T[] copy = [.. newRecords];
        records.Clear();
        records.AddRange(copy);
    }
}
