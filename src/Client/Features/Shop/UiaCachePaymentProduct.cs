using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Shop;

/// <summary>The products of one shop, in the order in which screens show them.</summary>
public sealed class UiaCachePaymentProduct
{
    public List<CProduct> Records { get; set; } = [];

    public void Clear() => Records.Clear();

    /// <param name="sjn">The reply of the server.</param>
    public void SetRecords(SkJsonNode sjn)
    {
        Clear();
        Add(sjn);
    }

    public void Add(SkJsonNode sjn) => Records.AddRange(sjn["products"].Select(product => new CProduct(product)));

    /// <summary>Removes unknown and sold-out products. The extension of the friend list always stays, so that the player sees when it is sold out.</summary>
    public void Adjust(List<SkMasterData.CMstShopPayCtrl> mstList)
    {
        foreach (var product in Records) product.shopPayCtrl = mstList.Find(row => row.UniqueKey == product.Description);
        var knownProducts = Records.Where(product => product.shopPayCtrl != null);
        var shownProducts = knownProducts.Where(product => !product.IsLimitOver || product.Label == SkConst.EPaymentLabel.FRIEND_EXTENSION);
        Records = [.. shownProducts.OrderBy(product => product.shopPayCtrl!.SortId)];
    }

    /// <summary>Returns when the newest product came on sale; <see cref="DateTime.MinValue"/> if there are no products.</summary>
    public DateTime GetLatestProductDate() => Records.Select(product => product.OpenedAt).DefaultIfEmpty().Max();

    /// <summary>A product of a shop, for any currency.</summary>
    /// <param name="sjn">The data of the product. Missing numbers are read as 0.</param>
    public sealed class CProduct(SkJsonNode sjn)
    {
        const int TenTimes = 10;

        Dictionary<string, CItemSet>? _ItemSets;

        public int Id { get; } = sjn["id"].AsInt;
        public string? Name { get; } = sjn["name"].AsString;
        public int Price { get; } = sjn["price"].AsInt;
        /// <summary>Despite its name, the key of the product's row in the shop table. This row is <see cref="shopPayCtrl"/>.</summary>
        public string? Description { get; } = sjn["description"].AsString;
        public string? ImageUrl { get; } = sjn["imageUrl"].AsString;
        /// <summary>How many pieces the player can buy in total; 0 if there is no limit.</summary>
        public int BuyLimit { get; } = sjn["buy_limit"].AsInt;
        public int BoughtQuantity { get; } = sjn["bought_quantity"].AsInt;
        public SkConst.EPaymentLabel Label { get; } = (SkConst.EPaymentLabel)sjn["label"].AsInt;
        /// <summary>The lottery to which the product belongs.</summary>
        public int GroupKey { get; } = sjn["group_key"].AsInt;
        /// <summary>The names of the sets of prizes from which a lottery draws. A draw gives one prize from each set.</summary>
        public List<string> ItemSetNameForApi { get; } = sjn["item_set_name_for_api"].AsList2.ConvertAll(name => name.AsString!);
        public DateTime OpenedAt { get; } = sjn["opened_at"].AsDateTime;
        public DateTime ClosedAt { get; } = sjn["closed_at"].AsDateTime;

        // A product has one of the next four rows, from the table of its shop. The other three are null.
        public SkMasterData.CMstShopPayCtrl? shopPayCtrl { get; set; }
        public SkMasterData.CMstShopDaily? shopDaily { get; set; }
        public SkMasterData.CMstShopSupport? shopSupport { get; set; }
        public SkMasterData.CMstShopEvent? shopSpecialEvent { get; set; }

        /// <summary>The purpose of the purchase, such as <see cref="PurchaseQuestions.ForDungeon"/>. It changes the question before the sale.</summary>
        public string ExtensionInfo { get; set; } = "";

        public bool IsLimitOver => BuyLimit >= 1 && BoughtQuantity >= BuyLimit;

        public bool IsGacha => Label is SkConst.EPaymentLabel.STONE_GACHA or SkConst.EPaymentLabel.FREE_GACHA or SkConst.EPaymentLabel.REDRAW_GACHA
            or SkConst.EPaymentLabel.EVENT_POINT_BOX_GACHA;
        public bool IsSingleGacha => IsGacha && ItemSetNameForApi.Count == 1;
        public bool IsTenTimesGacha => IsGacha && ItemSetNameForApi.Count == TenTimes;

        public SkConst.EPaymentLabel GetPaymentLabel() => Label;

        /// <summary>The sets of prizes from which lotteries draw, by name. Must be set before the first call of <see cref="GetItemSets"/>.</summary>
        public Dictionary<string, SkJsonNode> _ItemSetDict { get; private set; } = [];
        public void SetItemSetDict(Dictionary<string, SkJsonNode> itemSetSjnDict) => _ItemSetDict = itemSetSjnDict;

        /// <summary>Returns the sets of possible prizes, by name, if the product is a lottery draw. They are only read at the first call.</summary>
        public Dictionary<string, CItemSet> GetItemSets() => _ItemSets ??= ItemSetNameForApi.Distinct().Where(_ItemSetDict.ContainsKey)
            .ToDictionary(name => name, name => new CItemSet(_ItemSetDict[name]));

        public sealed class CItemSet(SkJsonNode sjn)
        {
            public List<CItem> Items { get; } = sjn["items"].AsList2.ConvertAll(item => new CItem(item));
            /// <summary>The probability of each rarity, as a text that the server has sent.</summary>
            public Dictionary<string, string> ProbabilityPerGroupKey { get; } =
                sjn["probability_per_group_key"].AsDictionary2.ToDictionary(group => group.Key, group => group.Value.AsString ?? "");

            public sealed class CItem(SkJsonNode sjn)
            {
                public string? Name { get; } = sjn["name"].AsString;
                /// <summary>Despite its name, this is the type of the prize, as a <see cref="SkConst.PRESENT_TYPE"/>.</summary>
                public int Value { get; } = sjn["value"].AsInt;
                public int Quantity { get; } = sjn["quantity"].AsInt;
                /// <summary>The probability of the prize, as a text that the server has sent.</summary>
                public string? Probability { get; } = sjn["probability"].AsString;
                /// <summary>The rarity of the prize, such as "5". Empty or null if it has none.</summary>
                public string? GroupKey { get; } = sjn["group_key"].AsString;
                public KorvoShopGoodsParameter ShopGoodsParam { get; } = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameterForItemSet(sjn);

                public int GetIndex() => (int)ShopGoodsParam.index;
            }
        }
    }
}
