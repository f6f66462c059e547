using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoShopGoodsParameter;

namespace Quorlane.Client.Features.Presents;

/// <summary>What the server keeps for the player until it is taken: a page of presents, or what came of a purchase or a draw.</summary>
public sealed class UiaCacheInventory : UiaCachePagedBase<UiaCacheInventory.CInventory>
{
    /// <summary>How many presents a page has.</summary>
    public const int MAX_INVENTORY_VIEW_COUNT = 30;

    const int RareFrom = 4;

    public void SetRecords(SkJsonNode reply) => Fill(reply, [.. Read(reply, "inventories").Where(present => present.ItemValue != SkConst.REWARD_TYPE_FRIEND_LIMIT_UP)]);

    /// <summary>The characters of a draw. The first rare one comes last.</summary>
    public void SetRecordsForGacha(SkJsonNode reply, string keyname) => SetDrawn(reply, keyname, Type_Creature);

    /// <summary>The characters and items of a draw from a box, in the same order.</summary>
    public void SetRecordsForBoxGacha(SkJsonNode reply, string keyname) => SetDrawn(reply, keyname, Type_Creature, Type_Item);

    /// <summary>How many presents wait, as a badge shows it; empty for none.</summary>
    public string GetPresentBatchCount() =>
        PreviousPage != 0 || NextPage != 0 ? $"{MAX_INVENTORY_VIEW_COUNT}+" : Records.Count > 0 ? $"{Records.Count}" : "";

    public List<KorvoGiftRewardResult?> GetKorvoGiftRewardResult() => Records.ConvertAll(present => present.Result);
    public List<long> GetInventoryIds() => Records.ConvertAll(present => present.Id);
    public List<KorvoShopGoodsParameter> GetShopGoodsParameter() => Records.ConvertAll(present => present.KorvoShopGoodsParam);

    void SetDrawn(SkJsonNode reply, string keyname, params short[] types)
    {
        var drawn = Read(reply, keyname).Where(good => types.Contains(good.KorvoShopGoodsParam.type)).ToList();
        if (drawn.Find(good => good.KorvoShopGoodsParam.type == Type_Creature
            && GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)good.GetIndex()).Rarity >= RareFrom) is { } best)
        {
            drawn.Remove(best);
            drawn.Add(best);
        }
        Fill(reply, drawn);
    }

    static IEnumerable<CInventory> Read(SkJsonNode reply, string keyname) => reply[keyname].Select(record => new CInventory(record));

    void Fill(SkJsonNode reply, List<CInventory> records)
    {
        _untieFirstAcquisitionFlag(records);
        Set(reply, () => records);
    }

    /// <summary>Only the first of several that are alike is new.</summary>
    static void _untieFirstAcquisitionFlag(List<CInventory> records)
    {
        foreach (var again in records.Where(record => record.FirstAcquisitionFlag)
            .GroupBy(record => (record.KorvoShopGoodsParam.type, record.GetIndex())).SelectMany(alike => alike.Skip(1)))
            again.FirstAcquisitionFlag = false;
    }

    /// <summary>One thing, as the server tells it, and as the game core hands it over.</summary>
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
            KorvoShopGoodsParam = UiaUtilKorvoShopGoods.CreateKorvoShopGoodsParameter(record, 0);
            ReceivableFlag = FindRoom([this]).Count == 1;
            FirstAcquisitionFlag = KorvoShopGoodsParam.type == Type_Creature && GameData.Instance.IsNewPartyMember(GetIndex());
        }

        public long Id { get; }
        /// <summary>Why the player gets it.</summary>
        public string? Message { get; }
        public string? ItemName { get; }
        public int ItemValue { get; }
        public int ItemCount { get; }
        public int ItemType { get; }
        /// <summary>Where it comes from.</summary>
        public int Type { get; }
        public string? ItemSetNameForApi { get; }
        public DateTime CreatedAt { get; }
        /// <summary>Until when it can be received.</summary>
        public DateTime ClosedAt { get; }
        public DateTime ReceivedAt { get; }
        public KorvoShopGoodsParameter KorvoShopGoodsParam { get; set; }

        /// <summary>There was room for it when it was last looked at.</summary>
        public bool ReceivableFlag { get; }
        /// <summary>A character that the player has never had.</summary>
        public bool FirstAcquisitionFlag { get; set; }
        /// <summary>What came of it; none until it was handed over.</summary>
        public KorvoGiftRewardResult? Result { get; set; }

        public uint GetIndex() => KorvoShopGoodsParam.index;
        public int GetKorvoShopGoodsParameterType() => KorvoShopGoodsParam.type;

        /// <summary>The server keeps its currency itself, and points need no room.</summary>
        bool NeedsRoom => KorvoShopGoodsParam.type != Type_Magic && (KorvoShopGoodsParam.type, GetIndex()) != (Type_Item, Const.ItemIndex.RECONSTRUCTION_POINT);

        /// <summary>Those that the player can have together, taken from the front.</summary>
        public static List<CInventory> FindRoom(IReadOnlyList<CInventory> presents)
        {
            var goods = new UiaUtilKorvoShopGoods();
            var fitting = new List<CInventory>();
            foreach (var present in presents)
            {
                if (present.NeedsRoom)
                {
                    goods.Add(present.KorvoShopGoodsParam);
                    if (goods.Validation(SkConst.EMoneyType.Gold, 0) != 0)
                    {
                        goods.ShopGoodsList.RemoveAt(goods.ShopGoodsList.Count - 1);
                        continue;
                    }
                }
                fitting.Add(present);
            }
            goods.Clear();
            return fitting;
        }
    }
}
