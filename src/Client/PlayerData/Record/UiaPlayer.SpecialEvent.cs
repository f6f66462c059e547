using System.Text.Json.Serialization;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("special_event")] public CSpecialEvent SpecialEvent { get; private set; } = new();

    /// <summary>How often the player has had each good that the shop of an area's event gives for points.</summary>
    public sealed class CSpecialEvent
    {
        public List<CSpecialEventRecord> Records { get; private set; } = [];

        /// <summary>Nothing for an event that is over, unless the player took part.</summary>
        public CSpecialEventRecord? GetEventRecord(int areaIndex)
        {
            var known = Records.Find(record => record.AreaIndex == areaIndex);
            var now = GameData.GetNow();
            known?.Prolong();
            var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)areaIndex);
            // An area that is gone has no date.
            var end = area.Index == 0 ? default : area.GetPointEndDateTime;
            // The same event can have come again, and then begins anew.
            if (end <= now || known?.EndsAt >= now) return known;
            if (known != null) Records.Remove(known);
            var record = new CSpecialEventRecord(areaIndex, end) { IsChanged = true };
            Records.Add(record);
            return record;
        }

        /// <summary>Forgets events that are over.</summary>
        /// <returns>Whether there were any.</returns>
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

            /// <summary>It has something that is not saved yet.</summary>
            [JsonIgnore] public bool IsChanged { get; set; }

            /// <summary>An update may have made the event longer since the record began.</summary>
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

            /// <param name="id">The good's row in the shop's table.</param>
            public sealed class CExchangeInfo(int id, int count)
            {
                public CExchangeInfo() : this(0, 0) { }

                public int Id { get; private set; } = id;
                public int Count { get; internal set; } = count;
            }
        }
    }
}
