using Quorlane.Client.Backend;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>
/// Puts goods together, and has the game core hand them over for their price: all of them, or none for nothing. What the server keeps itself, such as
/// premium currency, may be among them and is left to it.
/// </summary>
public sealed partial class UiaUtilKorvoShopGoods
{
    /// <summary>So many go together at most.</summary>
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

    /// <summary>Changes nothing.</summary>
    /// <param name="areaIndex">An area whose points pay, in place of the money; 0 for none.</param>
    /// <returns>0 if the player can have all that was added, or else a <see cref="Const.ResultCode"/>.</returns>
    public int Validation(EMoneyType moneyType, int areaIndex) => GameData.Instance.ValidateGiftShopGoods([.. ShopGoodsList], CurrencyOf(moneyType, areaIndex));

    /// <summary>Fails when the player cannot have all of it. Either way the next goods begin anew.</summary>
    public void Exec(EMoneyType moneyType, int areaIndex)
    {
        try
        {
            // Nothing takes the place of what the server keeps, so that each result still stands where its good does.
            KorvoShopGoodsParameter[] goods = [.. ShopGoodsList.Select(good => IsKeptByServer(good) ? new() { type = KorvoShopGoodsParameter.Type_Nothing } : good)];
            GameData.Instance.SendGiftShopGoods(goods, CurrencyOf(moneyType, areaIndex));
        }
        finally { Clear(); }
        GameData.Instance._ResetTopLeftParameter();
        GameData.Instance.UpdateBookState();
    }

    /// <returns>As <see cref="Validation"/>. The goods are handed over only if it is 0.</returns>
    public int ExecWithValidation(EMoneyType moneyType, int areaIndex)
    {
        int result = Validation(moneyType, areaIndex);
        if (result == 0) Exec(moneyType, areaIndex);
        else Clear();
        return result;
    }

    /// <summary>Lets <see cref="ReadResult"/> tell what goods would be.</summary>
    public void FakeExec(List<KorvoShopGoodsParameter> dsgpList)
    {
        Add(dsgpList);
        Validation(EMoneyType.Gold, 0);
        Clear();
    }

    /// <summary>What came of each of the last goods.</summary>
    public List<KorvoGiftRewardResult> ReadResult(int count)
    {
        var results = ABS_UTIL.NewArray<KorvoGiftRewardResult>(count);
        GameData.Instance.ReadShopGoodsResult(results);
        return [.. results];
    }

    public bool IsNewPartyMember(uint creatureIndex) => GameData.Instance.IsNewPartyMember(creatureIndex);

    public void ResetMoney() => GameData.Instance.AddMoney(-GameData.Instance.GetMoneyForLog());
    public void ResetRestructurePoint() => GameData.Instance.AddRestructurePoint(-GameData.Instance.GetRestructurePointForUse());

    static bool IsKeptByServer(KorvoShopGoodsParameter good) => good.type == KorvoShopGoodsParameter.Type_Magic;
    static int CurrencyOf(EMoneyType moneyType, int areaIndex) => areaIndex >= 1 ? areaIndex : (int)moneyType;
}
