using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Quorlane.Client.Backend;
using static Quorlane.Client.Backend.SkMasterData.CMstShopDailyCtrl;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("daily_shop")] public CDailyShop DailyShop { get; private set; } = new();

    /// <summary>The goods that the daily shop offers to the player. They are saved, to be the same on another device.</summary>
    public sealed class CDailyShop
    {
        /// <summary>The name of the table row whose chances decided which goods are on offer.</summary>
        public string DisplayLabel { get; private set; } = "";
        public DateTime LastUpdated { get; private set; } = SkUtil.GetDateTimeLongAgo();

        /// <summary>The offered goods, as ids in the shop's table. A product is removed when the player buys it.</summary>
        [JsonConverter(typeof(GoodsForm))] public List<int> ItemList { get; private set; } = [];

        public bool IsOfToday => SkUtil.IsSameDay(LastUpdated, GameData.GetNow());

        /// <summary>Removes a product that the player has bought.</summary>
        public void TakeOut(int id) => ItemList.RemoveAll(good => good == id);

        /// <summary>Draws new goods, once a day.</summary>
        /// <param name="force">Whether to draw even if this has already happened today. The player can pay for this.</param>
        /// <returns>Whether new goods were drawn.</returns>
        public bool Renew(bool force = false)
        {
            if (!force && IsOfToday) return false;
            var now = GameData.GetNow();
            if (FindRowForPlayer() is not { } row) return false;
            ItemList.Clear();
            if (!DrawGoods(row, now)) return false;
            ItemList.AddRange(GoodsOf(row, CATEGORY_FIXED, now));
            LastUpdated = now;
            DisplayLabel = row.DisplayLabel;
            return true;
        }

        /// <summary>Returns the table row for the highest level that the player has reached; null if the table is empty.</summary>
        static SkMasterData.CMstShopDailyCtrl? FindRowForPlayer()
        {
            var rows = SkMasterData.Instance.GetShopDailyCtrl().OrderByDescending(row => row.HomeLevelMin).ToList();
            if (rows.Count == 0) return null;
            return rows.Find(row => row.HomeLevelMin <= GameData.Instance.GetUserLevel()) ?? rows[^1];
        }

        /// <summary>Draws goods with the chances in the row. Returns false if no category has a chance.</summary>
        bool DrawGoods(SkMasterData.CMstShopDailyCtrl row, DateTime now)
        {
            (int Category, int Weight)[] chances =
            [
                (CATEGORY_BASIC, row.BasicWeight), (CATEGORY_MATERIAL, row.MaterialWeight),
                (CATEGORY_CHARA, row.CharaWeight), (CATEGORY_RARE, row.RareWaight),
            ];
            if (chances.All(chance => chance.Weight < 1)) return false;
            var possible = chances.Where(chance => chance.Weight > 0);
            var categories = possible.Select(chance => (chance.Weight, GoodsOf(row, chance.Category, now)));
            Draw(row.ListCount, [.. categories]);
            return true;
        }

        static List<int> GoodsOf(SkMasterData.CMstShopDailyCtrl row, int category, DateTime now) =>
            SkMasterData.Instance.GetShopDailyForCreateShopList(row.DisplayLabel, category, now).ConvertAll(good => good.Id);

        /// <summary>Reads and writes the list of goods. Each is saved as a string with its id.</summary>
        sealed class GoodsForm : JsonConverter<List<int>>
        {
            public override List<int> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
                [.. new SkJsonNode(JsonNode.Parse(ref reader)).Select(good => good.AsObject is JsonObject ? good["id"].AsInt : good.AsInt)];

            public override void Write(Utf8JsonWriter writer, List<int> goods, JsonSerializerOptions options) =>
                JsonSerializer.Serialize(writer, goods.ConvertAll(good => $"{good}"), options);
        }

        /// <summary>Draws goods at random. No product is drawn twice, so there can be fewer goods than asked for.</summary>
        void Draw(int count, List<(int Weight, List<int> Goods)> categories)
        {
            for (; count > 0; count--)
            {
                categories.RemoveAll(category => category.Goods.Count == 0);
                if (categories.Count == 0) return;
                var goods = DrawCategory(categories);
                int index = Fate.Dice().Next(goods.Count);
                ItemList.Add(goods[index]);
                goods.RemoveAt(index);
            }
        }

        /// <summary>Chooses a category at random and returns its goods. The probability of a category is proportional to its weight.</summary>
        static List<int> DrawCategory(List<(int Weight, List<int> Goods)> categories)
        {
            int drawn = Fate.Dice().Next(categories.Sum(category => category.Weight));
            int index = 0;
            // Find the category to which the drawn number belongs. Each category has as many numbers as its weight.
            while (drawn >= categories[index].Weight)
            {
                drawn -= categories[index].Weight;
                index++;
            }
            return categories[index].Goods;
        }
    }
}
