using System.Text.Json.Serialization;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("special_event")] public CSpecialEvent SpecialEvent { get; private set; } = new();

    /// <summary>How many times the player has taken each product in the shops where goods cost event points.</summary>
    public sealed class CSpecialEvent
    {
        public List<CSpecialEventRecord> Records { get; private set; } = [];

        /// <summary>
        /// Returns what the player has taken in the shop of an area's event. Starts a new record for a new event. Returns null for an event that is
        /// over if the player did not take part.
        /// </summary>
        public CSpecialEventRecord? GetEventRecord(int areaIndex)
        {
            var known = Records.Find(record => record.AreaIndex == areaIndex);
            var now = GameData.GetNow();
            known?.Prolong();
            var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)areaIndex);
            // An area that no longer exists has no end date.
            var end = area.Index == 0 ? default : area.GetPointEndDateTime;
            // Keep the record until its event ends. If the same event takes place again, a new record starts.
            bool isOver = end <= now;
            if (isOver || known?.EndsAt >= now) return known;
            if (known != null) Records.Remove(known);
            var record = new CSpecialEventRecord(areaIndex, end) { IsChanged = true };
            Records.Add(record);
            return record;
        }

        /// <summary>Removes the records of events that are over.</summary>
        /// <returns>Whether any records were removed.</returns>
        public bool AdjustEventInfo()
        {
            Records.ForEach(record => record.Prolong());
            return Records.RemoveAll(record => record.EndsAt < GameData.GetNow()) > 0;
        }

        public sealed class CSpecialEventRecord(int areaIndex, DateTime endsAt)
        {
            public CSpecialEventRecord() : this(0, default) { }

            public int AreaIndex { get; private set; } = areaIndex;
            [JsonPropertyName("exchange_info")] public List<CExchangeInfo> ExchangeInfoList { get; private set; } = [];
            public DateTime EndsAt { get; private set; } = endsAt;

            /// <summary>Whether the record has changes that are not saved yet.</summary>
            [JsonIgnore] public bool IsChanged { get; set; }

            /// <summary>Moves the end of the event, if an update of the game has made the event longer.</summary>
            public void Prolong()
            {
                var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)AreaIndex);
                if (area.Index != 0 && area.GetPointStartDateTime <= EndsAt && area.GetPointEndDateTime > EndsAt) EndsAt = area.GetPointEndDateTime;
            }

            public CExchangeInfo GetCExchangeInfo(int id)
            {
                if (ExchangeInfoList.Find(info => info.Id == id) is { } known) return known;
                var info = new CExchangeInfo(id, 0);
                ExchangeInfoList.Add(info);
                IsChanged = true;
                return info;
            }

            public void IncrementCount(int id) => GetCExchangeInfo(id).Count++;

            /// <summary>How many times the player has taken a product.</summary>
            /// <param name="id">The number of the product's row in the shop's table.</param>
            public sealed class CExchangeInfo(int id, int count)
            {
                public CExchangeInfo() : this(0, 0) { }

                public int Id { get; private set; } = id;
                public int Count { get; internal set; } = count;
            }
        }
    }
}
