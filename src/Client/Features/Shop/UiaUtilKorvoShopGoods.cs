using Quorlane.Client.Backend;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>Hands out several goods through the game core: all of them or none. If jewels are among the goods, the server hands these out.</summary>
public sealed partial class UiaUtilKorvoShopGoods
{
    /// <summary>The maximum number of goods that the game core can hand out to the player in one call.</summary>
    public const int SEND_LIMIT = 30;

    public List<KorvoShopGoodsParameter> ShopGoodsList { get; } = new(SEND_LIMIT);

    public void Add(params IEnumerable<KorvoShopGoodsParameter> param)
    {
        GameData.Instance.WriteGiftShopGoodsSignature(SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.GIFT_SHOP_SIGNATURE));
        ShopGoodsList.AddRange(param);
    }

    public void Clear()
    {
        GameData.Instance.ResetGiftShopGoodsSignature();
        ShopGoodsList.Clear();
    }

    /// <summary>Checks whether the player can have all goods in <see cref="ShopGoodsList"/>. <see cref="ReadResult"/> then tells what he would get.</summary>
    /// <param name="areaIndex">The area whose event points pay for the goods; 0 to pay with <paramref name="moneyType"/>.</param>
    /// <returns>0 if the player can have the goods; otherwise a <see cref="Const.ResultCode"/> with the reason.</returns>
    public int Validation(EMoneyType moneyType, int areaIndex) => GameData.Instance.ValidateGiftShopGoods([.. ShopGoodsList], CurrencyOf(moneyType, areaIndex));

    /// <summary>Hands out the collected goods, and empties the collection. Throws if the player cannot have all of them.</summary>
    public void Exec(EMoneyType moneyType, int areaIndex)
    {
        try
        {
            // Replace jewels with an empty record, because the server hands them out. Each result then still has the same index as its article.
            KorvoShopGoodsParameter[] goods =
                [.. ShopGoodsList.Select(article => IsKeptByServer(article) ? new() { type = KorvoShopGoodsParameter.Type_Nothing } : article)];
            // Let the game core give the goods to the player, and subtract their price from his money or points.
            GameData.Instance.SendGiftShopGoods(goods, CurrencyOf(moneyType, areaIndex));
        }
        finally { Clear(); }
        // Forget the known amounts of money, so that they are read again.
        GameData.Instance._ResetTopLeftParameter();
        // Enter the new goods into the player's picture books.
        GameData.Instance.UpdateBookState();
    }

    /// <returns>The result of <see cref="Validation"/>. The goods are handed out only if it is 0.</returns>
    public int ExecWithValidation(EMoneyType moneyType, int areaIndex)
    {
        int result = Validation(moneyType, areaIndex);
        if (result == 0) Exec(moneyType, areaIndex);
        else Clear();
        return result;
    }

    /// <summary>Makes <see cref="ReadResult"/> return what the player would receive for these goods. Hands out nothing.</summary>
    public void FakeExec(List<KorvoShopGoodsParameter> dsgpList)
    {
        Add(dsgpList);
        // This check also makes the game core store what the player would receive.
        Validation(EMoneyType.Gold, areaIndex: 0);
        Clear();
    }

    /// <summary>Returns one result for each of the last goods: what the player received or, if they were only checked, would receive.</summary>
    public List<KorvoGiftRewardResult> ReadResult(int count)
    {
        var results = ABS_UTIL.NewArray<KorvoGiftRewardResult>(count);
        GameData.Instance.ReadShopGoodsResult(results);
        return [.. results];
    }

    public bool IsNewPartyMember(uint creatureIndex) => GameData.Instance.IsNewPartyMember(creatureIndex);

    public void ResetMoney() => GameData.Instance.AddMoney(-GameData.Instance.GetMoneyForLog());
    public void ResetRestructurePoint() => GameData.Instance.AddRestructurePoint(-GameData.Instance.GetRestructurePointForUse());

    static bool IsKeptByServer(KorvoShopGoodsParameter article) => article.type == KorvoShopGoodsParameter.Type_Magic;
    static int CurrencyOf(EMoneyType moneyType, int areaIndex) => areaIndex >= 1 ? areaIndex : (int)moneyType;
}
