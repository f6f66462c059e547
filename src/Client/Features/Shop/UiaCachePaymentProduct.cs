using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Shop;

/// <summary>What one of the shops sells, in the order in which it is shown.</summary>
public sealed class UiaCachePaymentProduct
{
    public List<CProduct> Records { get; set; } = [];

    public void Clear() => Records.Clear();

    /// <param name="sjn">A reply of the server.</param>
    public void SetRecords(SkJsonNode sjn)
    {
        Clear();
        Add(sjn);
    }

    public void Add(SkJsonNode sjn) => Records.AddRange(sjn["products"].Select(product => new CProduct(product)));

    /// <summary>Leaves what the shop knows how to show and the player can still buy. Room for friends stays, to tell that there is no more.</summary>
    public void Adjust(List<SkMasterData.CMstShopPayCtrl> mstList)
    {
        foreach (var product in Records) product.shopPayCtrl = mstList.Find(row => row.UniqueKey == product.Description);
        Records = [.. Records.Where(product => product.shopPayCtrl != null && (!product.IsLimitOver || product.Label == SkConst.EPaymentLabel.FRIEND_EXTENSION))
            .OrderBy(product => product.shopPayCtrl!.SortId)];
    }

    /// <summary>When the newest product came; the first day of all when there are none.</summary>
    public DateTime GetLatestProductDate() => Records.Select(product => product.OpenedAt).DefaultIfEmpty().Max();

    /// <summary>Something for sale, whatever it is paid with.</summary>
    /// <param name="sjn">As the server tells of it, or a shop of its own goods. What is missing is 0.</param>
    public sealed class CProduct(SkJsonNode sjn)
    {
        const int TenTimes = 10;

        Dictionary<string, CItemSet>? _ItemSets;

        public int Id { get; } = sjn["id"].AsInt;
        public string? Name { get; } = sjn["name"].AsString;
        public int Price { get; } = sjn["price"].AsInt;
        /// <summary>The key of <see cref="shopPayCtrl"/>.</summary>
        public string? Description { get; } = sjn["description"].AsString;
        public string? ImageUrl { get; } = sjn["imageUrl"].AsString;
        /// <summary>How many the player can have in all; 0 for any number.</summary>
        public int BuyLimit { get; } = sjn["buy_limit"].AsInt;
        public int BoughtQuantity { get; } = sjn["bought_quantity"].AsInt;
        public SkConst.EPaymentLabel Label { get; } = (SkConst.EPaymentLabel)sjn["label"].AsInt;
        /// <summary>The lottery that it belongs to.</summary>
        public int GroupKey { get; } = sjn["group_key"].AsInt;
        /// <summary>From each of these one thing is drawn.</summary>
        public List<string> ItemSetNameForApi { get; } = sjn["item_set_name_for_api"].AsList2.ConvertAll(name => name.AsString!);
        public DateTime OpenedAt { get; } = sjn["opened_at"].AsDateTime;
        public DateTime ClosedAt { get; } = sjn["closed_at"].AsDateTime;

        // The row that tells how it is shown, or that it was made from.
        public SkMasterData.CMstShopPayCtrl? shopPayCtrl { get; set; }
        public SkMasterData.CMstShopDaily? shopDaily { get; set; }
        public SkMasterData.CMstShopSupport? shopSupport { get; set; }
        public SkMasterData.CMstShopEvent? shopSpecialEvent { get; set; }

        /// <summary>Why it is offered, if that matters for the words.</summary>
        public string ExtensionInfo { get; set; } = "";

        public bool IsLimitOver => BuyLimit >= 1 && BoughtQuantity >= BuyLimit;

        public bool IsGacha => Label is SkConst.EPaymentLabel.STONE_GACHA or SkConst.EPaymentLabel.FREE_GACHA or SkConst.EPaymentLabel.REDRAW_GACHA
            or SkConst.EPaymentLabel.EVENT_POINT_BOX_GACHA;
        public bool IsSingleGacha => IsGacha && ItemSetNameForApi.Count == 1;
        public bool IsTenTimesGacha => IsGacha && ItemSetNameForApi.Count == TenTimes;

        public SkConst.EPaymentLabel GetPaymentLabel() => Label;

        /// <summary>All that the lotteries of a catalogue can give, by the names of the sets. To be told before anybody asks for this product's.</summary>
        public Dictionary<string, SkJsonNode> _ItemSetDict { get; private set; } = [];
        public void SetItemSetDict(Dictionary<string, SkJsonNode> itemSetSjnDict) => _ItemSetDict = itemSetSjnDict;

        /// <summary>What it can give. The sets are large, so they are read when a screen first asks.</summary>
        public Dictionary<string, CItemSet> GetItemSets() => _ItemSets ??= ItemSetNameForApi.Distinct().Where(_ItemSetDict.ContainsKey)
            .ToDictionary(name => name, name => new CItemSet(_ItemSetDict[name]));

        public sealed class CItemSet(SkJsonNode sjn)
        {
            public List<CItem> Items { get; } = sjn["items"].AsList2.ConvertAll(item => new CItem(item));
            /// <summary>The server's words for how likely each rarity is.</summary>
            public Dictionary<string, string> ProbabilityPerGroupKey { get; } =
                sjn["probability_per_group_key"].AsDictionary2.ToDictionary(group => group.Key, group => group.Value.AsString ?? "");

            public sealed class CItem(SkJsonNode sjn)
            {
                public string? Name { get; } = sjn["name"].AsString;
                /// <summary>A <see cref="SkConst.PRESENT_TYPE"/>.</summary>
                public int Value { get; } = sjn["value"].AsInt;
                public int Quantity { get; } = sjn["quantity"].AsInt;
                /// <summary>The server's words for how likely it is.</summary>
                public string? Probability { get; } = sjn["probability"].AsString;
                /// <summary>The rarity.</summary>
                public string? GroupKey { get; } = sjn["group_key"].AsString;
                public KorvoShopGoodsParameter ShopGoodsParam { get; } = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameterForItemSet(sjn);

                public int GetIndex() => (int)ShopGoodsParam.index;
            }
        }
    }
}
