using System.Text.Json.Serialization;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("special_event")] public CSpecialEvent SpecialEvent { get; private set; } = new();

    /// <summary>How many times the player has bought each product in the shops that take event points.</summary>
    public sealed class CSpecialEvent
    {
        public List<CSpecialEventRecord> Records { get; private set; } = [];

        /// <summary>Returns the player's purchases in the shop of an area's event; null if there are none and the event is over.</summary>
        public CSpecialEventRecord? GetEventRecord(int areaIndex)
        {
            var existingRecord = Records.Find(record => record.AreaIndex == areaIndex);
            var now = GameData.GetNow();
            // Update the end date in the record, because a new version of the game may have made the event longer.
            existingRecord?.AdoptLaterEnd();
            var end = EndOfEvent(areaIndex);
            bool isEventOver = end <= now;
            bool isRecordOfThisEvent = existingRecord?.EndsAt >= now;
            if (isEventOver || isRecordOfThisEvent) return existingRecord;
            // Remove a record of the last time when this event took place. The player can buy each product again.
            if (existingRecord != null) Records.Remove(existingRecord);
            var record = new CSpecialEventRecord(areaIndex, end) { IsChanged = true };
            Records.Add(record);
            return record;
        }

        /// <summary>Returns when the event of an area ends. If the area no longer exists, returns the earliest date, so that the event is over.</summary>
        static DateTime EndOfEvent(int areaIndex)
        {
            var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)areaIndex);
            return area.Index == 0 ? default : area.GetPointEndDateTime;
        }

        /// <summary>Removes the records of events that are over.</summary>
        /// <returns>Whether any records were removed.</returns>
        public bool AdjustEventInfo()
        {
            Records.ForEach(record => record.AdoptLaterEnd());
            return Records.RemoveAll(record => record.EndsAt < GameData.GetNow()) > 0;
        }

        public sealed class CSpecialEventRecord(int areaIndex, DateTime endsAt)
        {
            public CSpecialEventRecord() : this(0, default) { }

            public int AreaIndex { get; private set; } = areaIndex;
            [JsonPropertyName("exchange_info")] public List<CExchangeInfo> ExchangeInfoList { get; private set; } = [];
            public DateTime EndsAt { get; private set; } = endsAt;

            /// <summary>Whether the record or one of its entries is new, and was not saved yet.</summary>
            [JsonIgnore] public bool IsChanged { get; set; }

            /// <summary>Updates the end date if a new version of the game has made the running event longer.</summary>
            public void AdoptLaterEnd()
            {
                var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)AreaIndex);
                bool doesAreaExist = area.Index != 0;
                if (!doesAreaExist) return;
                // Players can collect event points in the area between these two dates.
                var eventStart = area.GetPointStartDateTime;
                var eventEnd = area.GetPointEndDateTime;
                bool isEventOfThisRecord = eventStart <= EndsAt;
                if (isEventOfThisRecord && eventEnd > EndsAt) EndsAt = eventEnd;
            }

            /// <summary>Returns the entry for a product in the event's shop. Adds the entry if the player has not bought the product yet.</summary>
            public CExchangeInfo GetCExchangeInfo(int id)
            {
                if (ExchangeInfoList.Find(info => info.Id == id) is { } known) return known;
                var info = new CExchangeInfo(id, 0);
                ExchangeInfoList.Add(info);
                IsChanged = true;
                return info;
            }

            public void IncrementCount(int id) => GetCExchangeInfo(id).Count++;

            /// <summary>How many times the player has bought a product for event points.</summary>
            /// <param name="id">The id of the product in the shop's table.</param>
            public sealed class CExchangeInfo(int id, int count)
            {
                public CExchangeInfo() : this(0, 0) { }

                public int Id { get; private set; } = id;
                public int Count { get; internal set; } = count;
            }
        }
    }
}
