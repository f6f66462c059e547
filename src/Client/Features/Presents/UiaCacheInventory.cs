using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoShopGoodsParameter;

namespace Quorlane.Client.Features.Presents;

/// <summary>Things that the server keeps until the player takes them: a page of presents, or the result of a purchase or a lottery.</summary>
public sealed class UiaCacheInventory : UiaCachePagedBase<UiaCacheInventory.CInventory>
{
    /// <summary>The number of presents on a page.</summary>
    public const int MAX_INVENTORY_VIEW_COUNT = 30;

    const int RareFrom = 4;

    public void SetRecords(SkJsonNode reply) =>
        StoreRecords(reply, [.. Read(reply, "inventories").Where(present => present.ItemValue != SkConst.REWARD_TYPE_FRIEND_LIMIT_UP)]);

    /// <summary>Stores the characters that were drawn in a lottery. Moves the first rare character to the end, to show it last.</summary>
    public void SetRecordsForGacha(SkJsonNode reply, string keyname) => SetLotteryPrizes(reply, keyname, Type_Creature);

    /// <summary>Stores the characters and items that were drawn from a box. Moves the first rare character to the end, to show it last.</summary>
    public void SetRecordsForBoxGacha(SkJsonNode reply, string keyname) => SetLotteryPrizes(reply, keyname, Type_Creature, Type_Item);

    /// <summary>Returns the number of presents as a badge shows it, such as "5" or "30+"; empty if there are none.</summary>
    public string GetPresentBatchCount()
    {
        bool hasOtherPages = PreviousPage != 0 || NextPage != 0;
        if (hasOtherPages) return $"{MAX_INVENTORY_VIEW_COUNT}+";
        return Records.Count > 0 ? $"{Records.Count}" : "";
    }

    public List<KorvoGiftRewardResult?> GetKorvoGiftRewardResult() => Records.ConvertAll(present => present.Result);
    public List<long> GetInventoryIds() => Records.ConvertAll(present => present.Id);
    public List<KorvoShopGoodsParameter> GetShopGoodsParameter() => Records.ConvertAll(present => present.KorvoShopGoodsParam);

    void SetLotteryPrizes(SkJsonNode reply, string keyname, params short[] wantedTypes)
    {
        var prizes = Read(reply, keyname).Where(good => wantedTypes.Contains(good.KorvoShopGoodsParam.type)).ToList();
        var firstRare = prizes.Find(IsRareCharacter);
        // Move the first rare character to the end, so that it is shown last.
        if (firstRare != null)
        {
            prizes.Remove(firstRare);
            prizes.Add(firstRare);
        }
        StoreRecords(reply, prizes);
    }

    static bool IsRareCharacter(CInventory good) =>
        good.KorvoShopGoodsParam.type == Type_Creature && GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)good.GetIndex()).Rarity >= RareFrom;

    static IEnumerable<CInventory> Read(SkJsonNode reply, string keyname) => reply[keyname].Select(record => new CInventory(record));

    void StoreRecords(SkJsonNode reply, List<CInventory> records)
    {
        _untieFirstAcquisitionFlag(records);
        Set(reply, () => records);
    }

    /// <summary>If a draw contains a new character several times, only the first one keeps its "new" mark.</summary>
    static void _untieFirstAcquisitionFlag(List<CInventory> records)
    {
        var newCharacters = records.Where(record => record.FirstAcquisitionFlag).GroupBy(record => (record.KorvoShopGoodsParam.type, record.GetIndex()));
        foreach (var equalCharacters in newCharacters)
            foreach (var copy in equalCharacters.Skip(1)) copy.FirstAcquisitionFlag = false;
    }

    /// <summary>A present, or a result of a purchase or a lottery, that the server keeps for the player.</summary>
    public sealed class CInventory
    {
        public CInventory(SkJsonNode record)
        {
            Id = record["id"].AsLong;
            Message = record["message"].AsString;
            ItemName = record["item_name"].AsString;
            ItemValue = record["item_value"].AsInt;
            ItemCount = record["item_count"].AsInt;
            ItemType = record["item_type"].AsInt;
            Type = record["type"].AsInt;
            ItemSetNameForApi = record["item_set_name_for_api"].AsString;
            CreatedAt = record["created_at"].AsDateTime;
            ClosedAt = record["closed_at"].AsDateTime;
            ReceivedAt = record["received_at"].AsDateTime;
            KorvoShopGoodsParam = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameter(record, price: 0);
            bool playerHasRoom = ChooseFitting([this]).Count == 1;
            ReceivableFlag = playerHasRoom;
            FirstAcquisitionFlag = KorvoShopGoodsParam.type == Type_Creature && GameData.Instance.IsNewPartyMember(GetIndex());
        }

        public long Id { get; }
        /// <summary>The text that tells the player why he gets the contents of this record.</summary>
        public string? Message { get; }
        public string? ItemName { get; }
        public int ItemValue { get; }
        public int ItemCount { get; }
        public int ItemType { get; }
        /// <summary>Where the contents come from, such as a login bonus or a purchase.</summary>
        public int Type { get; }
        public string? ItemSetNameForApi { get; }
        public DateTime CreatedAt { get; }
        /// <summary>The time until which the player can take the contents. If it is not later than <see cref="CreatedAt"/>, there is no limit.</summary>
        public DateTime ClosedAt { get; }
        public DateTime ReceivedAt { get; }
        public KorvoShopGoodsParameter KorvoShopGoodsParam { get; set; }

        /// <summary>Whether the player had room for the contents when the client read this record.</summary>
        public bool ReceivableFlag { get; }
        /// <summary>Whether the record contains a character that the player has never had before.</summary>
        public bool FirstAcquisitionFlag { get; set; }
        /// <summary>What the player has received; null as long as he has not taken the contents.</summary>
        public KorvoGiftRewardResult? Result { get; set; }

        public uint GetIndex() => KorvoShopGoodsParam.index;
        public int GetKorvoShopGoodsParameterType() => KorvoShopGoodsParam.type;

        /// <summary>Whether the contents take up room. Jewels do not, because the server keeps them. Support points do not either.</summary>
        bool NeedsRoom
        {
            get
            {
                bool isSupportPoint = KorvoShopGoodsParam.type == Type_Item && GetIndex() == Const.ItemIndex.RECONSTRUCTION_POINT;
                return KorvoShopGoodsParam.type != Type_Magic && !isSupportPoint;
            }
        }

        /// <summary>Returns the presents that the player has room for, if he takes them in the given order.</summary>
        public static List<CInventory> ChooseFitting(IReadOnlyList<CInventory> presents)
        {
            // Pretend that the player buys the presents, because the game core can only check the free space for goods of the shop.
            var pretendedPurchase = new UiaUtilKorvoShopGoods();
            var fitting = new List<CInventory>();
            foreach (var present in presents)
            {
                bool fits = !present.NeedsRoom || AddIfItFits(present, pretendedPurchase);
                if (fits) fitting.Add(present);
            }
            // Cancel the pretended purchase, which has only served to check the free space.
            pretendedPurchase.Clear();
            return fitting;
        }

        /// <summary>Adds a present to the goods if the player has room for all of them together. Returns whether he has.</summary>
        static bool AddIfItFits(CInventory present, UiaUtilKorvoShopGoods goods)
        {
            goods.Add(present.KorvoShopGoodsParam);
            // The kind of money does not matter, because presents have the price 0.
            bool hasRoomForAll = goods.Validation(SkConst.EMoneyType.Gold, areaIndex: 0) == 0;
            if (!hasRoomForAll) goods.ShopGoodsList.RemoveAt(goods.ShopGoodsList.Count - 1);
            return hasRoomForAll;
        }
    }
}
