using System.Collections.ObjectModel;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("present_received_history")] public CPresentReceivedHistory PresentReceivedHistory { get; private set; } = [];

    /// <summary>The presents that the player last took out of the present box, the oldest first.</summary>
    public sealed class CPresentReceivedHistory : Collection<CPresentReceivedHistory.CRecord>
    {
        /// <summary>Replaces a saved date that cannot be read. Presents with this date are left out of the list.</summary>
        static readonly DateTime never = default;

        public IReadOnlyList<CRecord> Records => this;

        /// <summary>Adds presents that the player has received.</summary>
        /// <param name="r">The presents in a reply of the server.</param>
        public void Add(SkJsonNode r)
        {
            foreach (var present in r) Add(present.As<CRecord>());
        }

        protected override void InsertItem(int index, CRecord item)
        {
            if (item.ReceivedAt == never) return;
            if (Count >= SkConst.PRESENT_RECEIVED_HISTORY_COUNT) RemoveAt(0);
            base.InsertItem(this.Count(record => record.ReceivedAt <= item.ReceivedAt), item);
        }

        public sealed class CRecord
        {
            public long Id { get; private set; }
            public string? Message { get; private set; }

            /// <summary>The id of the item or character. The server sends it as a string that also contains "__" and a name after the id.</summary>
            [JsonConverter(typeof(NumberInFront))] public int ItemName { get; private set; }
            public int ItemValue { get; private set; }
            public int ItemCount { get; private set; }
            public int ItemType { get; private set; }
            public int Type { get; private set; }

            /// <summary>When the player received the present. If the server sends 0, this has just happened.</summary>
            [JsonConverter(typeof(DateAsText))] public DateTime ReceivedAt { get; private set; } = GameData.GetNow();

            public int GetIndex() => ItemName;
            public SkConst.PRESENT_TYPE GetPresentType() => (SkConst.PRESENT_TYPE)ItemValue;

            public int GetKorvoShopGoodsParameterType() => GetPresentType() switch
            {
                SkConst.PRESENT_TYPE.PRESENT_TYPE_ITEM => KorvoShopGoodsParameter.Type_Item,
                SkConst.PRESENT_TYPE.PRESENT_TYPE_CREATURE => KorvoShopGoodsParameter.Type_Creature,
                SkConst.PRESENT_TYPE.PRESENT_TYPE_RECIPE => KorvoShopGoodsParameter.Type_Recipe,
                // All these names stand for the premium currency.
                SkConst.PRESENT_TYPE.PRESENT_TYPE_MAGIC or SkConst.PRESENT_TYPE.PRESENT_TYPE_VIRTUAL_MAGIC_STONE => KorvoShopGoodsParameter.Type_Magic,
                _ => 0,
            };
        }

        sealed class NumberInFront : JsonConverter<int>
        {
            public override int Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            {
                // The text consists of an id, "__" and a name. Only the id is needed.
                string? id = SkJson.ReadText(ref reader)?.Split("__")[0];
                return int.TryParse(id, CultureInfo.InvariantCulture, out int number) ? number : 0;
            }

            public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
        }

        sealed class DateAsText : JsonConverter<DateTime>
        {
            public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            {
                string? text = SkJson.ReadText(ref reader);
                // The server sends 0 for a present that has just been received.
                if (text == "0") return GameData.GetNow();
                return DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date) ? date : never;
            }

            public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => writer.WriteStringValue(SkUtil.ToYYYYMMDDHHMMSS(value));
        }
    }
}
