using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The purchase of goods from a shop, or the handing over of goods that the server has granted. The player gets all of them or none.</summary>
/// <param name="currency">The number of a <see cref="MoneySlot"/>, or the key of an area whose event points are the money. Negative if the goods are free.</param>
sealed class Purchase(Player player, KorvoShopGoodsParameter[] goods, int currency) : Change(player)
{
    const int MaxGoods = 30;

    readonly Award?[] gifts = Array.ConvertAll(goods, GiftOf);
    readonly string? area = MasterTables.Shared.Of<world.area.DataInfo>().CodeOf((uint)currency);

    /// <summary>What the player has received, with an entry for each of the goods.</summary>
    public KorvoGiftRewardResult[] Results { get; private set; } = [];

    static dg.reward.RewardType? SortOf(KorvoShopGoodsParameter good) => good.type switch
    {
        KorvoShopGoodsParameter.Type_Item => dg.reward.RewardType.REWARD_TYPE_ITEM,
        KorvoShopGoodsParameter.Type_Creature => dg.reward.RewardType.REWARD_TYPE_CREATURE,
        KorvoShopGoodsParameter.Type_Recipe => dg.reward.RewardType.REWARD_TYPE_RECIPE,
        KorvoShopGoodsParameter.Type_Magic => dg.reward.RewardType.REWARD_TYPE_MAGIC,
        KorvoShopGoodsParameter.Type_Nothing => dg.reward.RewardType.REWARD_TYPE_NONE,
        _ => null,
    };

    static Award? GiftOf(KorvoShopGoodsParameter good) => Gift.Of(SortOf(good) ?? default, good.index, good.Amount, good.level);

    long Sum => goods.Sum(good => (long)good.price);

    bool IsCurrency => currency < 0 ? Sum == 0 : area != null || currency is (int)MoneySlot.Money or (int)MoneySlot.Restructure;

    int Funds => currency < 0 ? 0 : area == null ? Player.Purse.Money[currency] : Player.EventPointsLeft(area);

    protected override ResultCode Hindrance
    {
        get
        {
            if (goods.Length > MaxGoods) return ResultCode.GiftShopError_CountOver;
            if (Array.Exists(goods, good => SortOf(good) == null)) return ResultCode.GiftShopError_InvalidType;
            if (goods.Zip(gifts).Any(pair => pair.Second == null && pair.First.type != KorvoShopGoodsParameter.Type_Nothing))
                return ResultCode.GiftShopError_InvalidIndex;
            if (gifts.Any(gift => gift is { Count: 0, Sort: not RewardSort.Jewels })) return ResultCode.GiftShopError_CountOver;
            if (Array.Exists(goods, good => good.price < 0)) return ResultCode.GiftShopError_InvalidPrice;
            if (!IsCurrency) return ResultCode.GiftShopError_IllegalPayType;
            if (Sum > Funds) return ResultCode.GiftShopError_ShortMoney;
            return Gift.LackOfRoom(Player, Wanted) switch
            {
                Lack.Materials => ResultCode.GiftShopError_HomeItemFull,
                Lack.Items => ResultCode.GiftShopError_ItemWarehouseFull,
                Lack.Characters => ResultCode.GiftShopError_PartyWarehouseFull,
                _ => HasRecipe ? ResultCode.GiftShopError_UnlockRecipeAlready : ResultCode.NoError,
            };
        }
    }

    IEnumerable<Award> Wanted => gifts.OfType<Award>();

    bool HasRecipe => Wanted.Where(gift => gift.Sort == RewardSort.Recipe).GroupBy(recipe => recipe.What)
        .Any(copies => copies.Count() > 1 || Player.Purse.Recipes.Contains(copies.Key));

    /// <summary>
    /// Fills <see cref="Results"/> with what the player would receive. If the same thing comes several times, only the first one is marked as new to the
    /// player.
    /// </summary>
    public void Forecast()
    {
        Results = Array.ConvertAll(gifts, gift => Gift.Announce(Player, gift));
        foreach (var again in Results.GroupBy(result => (result.itemIndex, result.creatureIndex)).SelectMany(alike => alike.Skip(1)))
            again.itemFirstTimeFlag = again.creatureFirstTimeFlag = 0;
    }

    protected override void Apply()
    {
        if (area != null) Player.EarnEventPoints(area, -(int)Sum);
        else if (currency >= 0) Player.Earn((MoneySlot)currency, -(int)Sum);
        Results = Array.ConvertAll(gifts, gift => Gift.Give(Player, gift));
    }
}
