using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The purchase of goods, or the handing over of goods from the server. The player gets all of them or none.</summary>
/// <param name="currency">A <see cref="MoneySlot"/>, or the key of an area to pay with its event points. Negative if the goods are free.</param>
sealed class Purchase(Player player, KorvoShopGoodsParameter[] goods, int currency) : Change(player)
{
    const int MaxGoods = 30;

    readonly Award?[] gifts = Array.ConvertAll(goods, GiftOf);
    readonly string? area = MasterTables.Shared.Of<world.area.DataInfo>().CodeOf((uint)currency);

    /// <summary>For each of the goods, what the player has received, or would receive after <see cref="Forecast"/>.</summary>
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

    long TotalPrice => goods.Sum(good => (long)good.price);

    /// <summary>Whether the goods must be free, because the caller has named no currency.</summary>
    bool HasNoCurrency => currency < 0;

    bool IsCurrencyValid
    {
        get
        {
            if (HasNoCurrency) return TotalPrice == 0;
            return area != null || currency is (int)MoneySlot.Money or (int)MoneySlot.Restructure;
        }
    }

    /// <summary>How much the player has of the currency in which he pays.</summary>
    int Funds
    {
        get
        {
            if (HasNoCurrency) return 0;
            return area == null ? Player.Purse.Money[currency] : Player.EventPointsLeft(area);
        }
    }

    protected override ResultCode Hindrance
    {
        get
        {
            if (goods.Length > MaxGoods) return ResultCode.GiftShopError_CountOver;
            if (Array.Exists(goods, good => SortOf(good) == null)) return ResultCode.GiftShopError_InvalidType;
            for (int i = 0; i < goods.Length; i++)
                if (gifts[i] == null && goods[i].type != KorvoShopGoodsParameter.Type_Nothing) return ResultCode.GiftShopError_InvalidIndex;
            if (gifts.Any(gift => gift is { Count: 0, Sort: not RewardSort.Jewels })) return ResultCode.GiftShopError_CountOver;
            if (Array.Exists(goods, good => good.price < 0)) return ResultCode.GiftShopError_InvalidPrice;
            if (!IsCurrencyValid) return ResultCode.GiftShopError_IllegalPayType;
            if (TotalPrice > Funds) return ResultCode.GiftShopError_ShortMoney;
            return Gift.LackOfRoom(Player, KnownGifts) switch
            {
                Lack.Materials => ResultCode.GiftShopError_HomeItemFull,
                Lack.Items => ResultCode.GiftShopError_ItemWarehouseFull,
                Lack.Characters => ResultCode.GiftShopError_PartyWarehouseFull,
                _ => IsRecipeKnown ? ResultCode.GiftShopError_UnlockRecipeAlready : ResultCode.NoError,
            };
        }
    }

    IEnumerable<Award> KnownGifts => gifts.OfType<Award>();

    /// <summary>Whether the player already has one of the recipes, or would get the same recipe twice.</summary>
    bool IsRecipeKnown => KnownGifts.Where(gift => gift.Sort == RewardSort.Recipe).GroupBy(recipe => recipe.What)
        .Any(copies => copies.Count() > 1 || Player.Purse.Recipes.Contains(copies.Key));

    /// <summary>Fills <see cref="Results"/> with what the player would receive.</summary>
    public void Forecast()
    {
        Results = Array.ConvertAll(gifts, gift => Gift.Describe(Player, gift));
        // If the player gets the same thing several times, only the first one is new to him.
        var repetitions = Results.GroupBy(result => (result.itemIndex, result.creatureIndex)).SelectMany(sameThings => sameThings.Skip(1));
        foreach (var repetition in repetitions)
        {
            repetition.itemFirstTimeFlag = 0;
            repetition.creatureFirstTimeFlag = 0;
        }
    }

    protected override void Apply()
    {
        if (area != null) Player.AddEventPoints(area, -(int)TotalPrice);
        else if (!HasNoCurrency) Player.AddMoney((MoneySlot)currency, -(int)TotalPrice);
        Results = Array.ConvertAll(gifts, gift => Gift.Give(Player, gift));
    }
}
