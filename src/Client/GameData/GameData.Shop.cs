using Quorlane.Client.Backend;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// What the shop sells.
public sealed partial class GameData
{
    /// <summary>The server's word, without which the game core gives nothing out.</summary>
    public void WriteGiftShopGoodsSignature(int sig) => Send(MsgV8.WriteShopGoodsSignature, 3335, sig);
    public void ResetGiftShopGoodsSignature() => WriteGiftShopGoodsSignature(0);

    /// <summary>Whether the player can have these goods.</summary>
    public int ValidateGiftShopGoods(KorvoShopGoodsParameter[] param, int moneyType) =>
        Send(MsgV8.GiftShopGoods, 3197, param, GiftShopGoodsMode.CheckOnly, GetNowQelTime(), moneyType);
    public void SendGiftShopGoods(KorvoShopGoodsParameter[] param, int moneyType) =>
        Check(Send(MsgV8.GiftShopGoods, 3336, param, GiftShopGoodsMode.Execute, GetNowQelTime(), moneyType), "MsgV8.GiftShopGoods");

    /// <summary>Tells what the last purchase has given.</summary>
    /// <param name="resultLists">One place for each of the goods.</param>
    public void ReadShopGoodsResult(KorvoGiftRewardResult[] resultLists) => Send(MsgV8.ReadShopGoodsResult, 3200, resultLists);

    /// <summary>The key of a row by its name.</summary>
    public int ConvertIndexByLabel(string label)
    {
        var parameter = new KorvoConvertIndexParameter();
        SkUtil.SetKorvoCharArray(label.ToCharArray(), parameter.name);
        return Send(MsgV8.ConvertIndexByLabel24, 3196, parameter);
    }
}
