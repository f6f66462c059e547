namespace Quorlane.Client.Backend;

// The tables of the goods that the shops sell.
public sealed partial class SkMasterData
{
    public List<CMstShopDailyCtrl> GetShopDailyCtrl() => Read<CMstShopDailyCtrl>("shop_daily_ctrl");
    public List<CMstShopDaily> GetShopDaily() => Read<CMstShopDaily>("shop_daily");
    public List<CMstShopEvent> GetShopEvent() => Read<CMstShopEvent>("shop_event");
    public List<CMstShopSupport> GetShopSupport() => Read<CMstShopSupport>("shop_support");
    public List<CMstShopPayCtrl> GetShopPayCtrl() => Read<CMstShopPayCtrl>("shop_pay_ctrl");

    /// <summary>Returns the goods that the shop can offer in its daily selection at this time.</summary>
    public List<CMstShopDaily> GetShopDailyForCreateShopList(string displayLabel, int category, DateTime now) =>
        GetShopDaily().FindAll(good => good.DisplayLabel == displayLabel && good.Category == category && good.OpenedAt <= now && now <= good.ClosedAt);

    public CMstShopDaily GetShopDailyById(int id) => GetShopDaily().First(good => good.Id == id);

    /// <summary>The rules for selecting the shop's daily goods. Each row applies to players from a certain level on.</summary>
    public sealed class CMstShopDailyCtrl : MasterRow
    {
        /// <summary>The categories of daily goods. CATEGORY_FIXED is always on sale, and CATEGORY_PAY is not used. The shop draws goods from the others.</summary>
        public const int CATEGORY_BASIC = 1, CATEGORY_MATERIAL = 2, CATEGORY_CHARA = 3, CATEGORY_PAY = 4, CATEGORY_RARE = 5, CATEGORY_FIXED = 6;

        public int Id { get; private set; }

        /// <summary>The label of the goods to which this row applies. It equals <see cref="CMstShopDaily.DisplayLabel"/>.</summary>
        public string DisplayLabel { get; private set; } = "";
        public string Name { get; private set; } = "";
        public string Description { get; private set; } = "";
        public int HomeLevelMin { get; private set; }
        public int ListCount { get; private set; }
        public int BasicWeight { get; private set; }
        public int MaterialWeight { get; private set; }
        public int CharaWeight { get; private set; }
        public int PayWaight { get; private set; }
        public int RareWaight { get; private set; }
    }

    public sealed class CMstShopDaily : MasterRow
    {
        dg.item.DataInfo? item;

        public int Id { get; private set; }
        public string DisplayLabel { get; private set; } = "";
        public int Category { get; private set; }
        public int SortId { get; private set; }
        public int Price { get; private set; }
        public int Classification { get; private set; }
        public int Type { get; private set; }
        /// <summary>The id of the item, as text.</summary>
        public string Label { get; private set; } = "";
        public int Amount { get; private set; }
        public int Level { get; private set; }
        public string MarkLabel { get; private set; } = "";
        public DateTime ClosedAt { get; private set; }
        public DateTime OpenedAt { get; private set; }
        public uint Magic0 { get; private set; }
        public uint Magic1 { get; private set; }
        public uint Magic2 { get; private set; }
        public uint Magic3 { get; private set; }

        public bool IsValid => IsOnSale(OpenedAt, ClosedAt);
        public dg.item.DataInfo ItemDateInfo => item ??= ItemOf(Label);
    }

    /// <summary>Goods that players buy with the event points of an area.</summary>
    public sealed class CMstShopEvent : MasterRow
    {
        /// <summary>The value of <see cref="Type"/> for characters. All other values stand for items.</summary>
        public const int Character = 2;

        public int Id { get; private set; }
        public string DisplayLabel { get; private set; } = "";
        /// <summary>The name of the area in the tables.</summary>
        public string AreaSymbol { get; private set; } = "";
        public int SortId { get; private set; }
        public int Price { get; private set; }
        public int Type { get; private set; }
        public string Label { get; private set; } = "";
        public int Amount { get; private set; }
        public int Level { get; private set; }
        /// <summary>How often one player can buy this; 0 or less for no limit.</summary>
        public int Limit { get; private set; }
        public DateTime ClosedAt { get; private set; }
        public DateTime OpenedAt { get; private set; }
        public uint Magic0 { get; private set; }
        public uint Magic1 { get; private set; }
        public uint Magic2 { get; private set; }
        public uint Magic3 { get; private set; }

        public bool IsValid => IsOnSale(OpenedAt, ClosedAt);

        /// <summary>Returns the values of all columns for logs. "area_symbol" is called "areaSymbol", as in older logs.</summary>
        public override OrderedDictionary<string, object?> ToDictionary()
        {
            var values = base.ToDictionary();
            int position = values.IndexOf("area_symbol");
            values.RemoveAt(position);
            values.Insert(position, "areaSymbol", AreaSymbol);
            return values;
        }
    }

    /// <summary>Goods that players buy with restructure points, which they earn by helping others.</summary>
    public sealed class CMstShopSupport : MasterRow
    {
        dg.item.DataInfo? item;

        public int Id { get; private set; }
        public string DisplayLabel { get; private set; } = "";
        public int Price { get; private set; }
        public int Type { get; private set; }
        /// <summary>The id of the item, as text.</summary>
        public string Label { get; private set; } = "";
        public int Amount { get; private set; }
        public uint Magic0 { get; private set; }
        public uint Magic1 { get; private set; }
        public uint Magic2 { get; private set; }
        public uint Magic3 { get; private set; }

        public dg.item.DataInfo ItemDateInfo => item ??= ItemOf(Label);
    }

    /// <summary>How the shop displays a product that the player buys through the server.</summary>
    public sealed class CMstShopPayCtrl : MasterRow
    {
        public int Id { get; private set; }
        /// <summary>The key that connects this row with a product on the server. The product has this key in its description field.</summary>
        public string UniqueKey { get; private set; } = "";
        public int SortId { get; private set; }
        public string Thumbnail { get; private set; } = "";
        /// <summary>The amount of currency that the player receives.</summary>
        public int VcCount { get; private set; }
    }

    static bool IsOnSale(DateTime opens, DateTime closes)
    {
        var now = GameData.GetNow();
        return opens <= now && now <= closes;
    }

    static dg.item.DataInfo ItemOf(string label) => GameData.Instance.ReadItemDataInfo((dg.item.Index)int.Parse(label));
}
