using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Quorlane.Client.Backend;
using static Quorlane.Client.Backend.SkMasterData.CMstShopDailyCtrl;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("daily_shop")] public CDailyShop DailyShop { get; private set; } = new();

    /// <summary>What the daily shop has for the player. It is drawn once a day, and stays the same wherever the player goes on.</summary>
    public sealed class CDailyShop
    {
        /// <summary>The line-up's name in the shop's tables.</summary>
        public string DisplayLabel { get; private set; } = "";
        public DateTime LastUpdated { get; private set; } = SkUtil.GetDateTimeLongAgo();

        /// <summary>The goods by their rows in the shop's table. What is sold goes away.</summary>
        [JsonConverter(typeof(GoodsForm))] public List<int> ItemList { get; private set; } = [];

        public bool IsOfToday => SkUtil.IsSameDay(LastUpdated, GameData.GetNow());

        /// <summary>Each good of a line-up is there once.</summary>
        public void TakeOut(int id) => ItemList.RemoveAll(good => good == id);

        /// <param name="force">The player has paid for another line-up.</param>
        /// <returns>Whether there is a new one.</returns>
        public bool Renew(bool force = false)
        {
            if (!force && IsOfToday) return false;
            var now = GameData.GetNow();
            var rows = SkMasterData.Instance.GetShopDailyCtrl().OrderByDescending(row => row.HomeLevelMin).ToList();
            if (rows.Count == 0) return false;

            var row = rows.Find(row => row.HomeLevelMin <= GameData.Instance.GetUserLevel()) ?? rows[^1];
            ItemList.Clear();
            (int Category, int Weight)[] chances =
                [(CATEGORY_BASIC, row.BasicWeight), (CATEGORY_MATERIAL, row.MaterialWeight), (CATEGORY_CHARA, row.CharaWeight), (CATEGORY_RARE, row.RareWaight)];
            if (chances.All(chance => chance.Weight < 1)) return false;

            Draw(row.ListCount, [.. chances.Where(chance => chance.Weight > 0).Select(chance => (chance.Weight, GoodsOf(chance.Category)))]);
            ItemList.AddRange(GoodsOf(CATEGORY_FIXED));
            LastUpdated = now;
            DisplayLabel = row.DisplayLabel;
            return true;

            List<int> GoodsOf(int category) => SkMasterData.Instance.GetShopDailyForCreateShopList(row.DisplayLabel, category, now).ConvertAll(good => good.Id);
        }

        /// <summary>Each good is its number as a text, or an object that has it.</summary>
        sealed class GoodsForm : JsonConverter<List<int>>
        {
            public override List<int> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
                [.. new SkJsonNode(JsonNode.Parse(ref reader)).Select(good => good.AsObject is JsonObject ? good["id"].AsInt : good.AsInt)];

            public override void Write(Utf8JsonWriter writer, List<int> goods, JsonSerializerOptions options) =>
                JsonSerializer.Serialize(writer, goods.ConvertAll(good => $"{good}"), options);
        }

        /// <summary>Nothing comes twice, so there may be too little for a full line-up.</summary>
        void Draw(int count, List<(int Weight, List<int> Goods)> shelves)
        {
            for (; count > 0; count--)
            {
                shelves.RemoveAll(shelf => shelf.Goods.Count == 0);
                if (shelves.Count == 0) return;
                int drawn = Fate.Dice().Next(shelves.Sum(shelf => shelf.Weight));
                var goods = shelves.First(shelf => (drawn -= shelf.Weight) < 0).Goods;
                int at = Fate.Dice().Next(goods.Count);
                ItemList.Add(goods[at]);
                goods.RemoveAt(at);
            }
        }
    }
}
