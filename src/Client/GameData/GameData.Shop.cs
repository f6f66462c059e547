using Quorlane.Client.Backend;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Goods that the shop or the server hands over.
public sealed partial class GameData
{
    /// <summary>Sends the server's signature for the goods to the game core, which accepts it but does not check it.</summary>
    public void WriteGiftShopGoodsSignature(int sig) => Send(MsgV8.WriteShopGoodsSignature, callSite: 3335, sig);
    public void ResetGiftShopGoodsSignature() => WriteGiftShopGoodsSignature(0);

    /// <summary>Returns 0 if the player can receive these goods now; otherwise the error code of the reason.</summary>
    public int ValidateGiftShopGoods(KorvoShopGoodsParameter[] param, int moneyType) =>
        Send(MsgV8.GiftShopGoods, callSite: 3197, param, GiftShopGoodsMode.CheckOnly, GetNowQelTime(), moneyType);
    public void SendGiftShopGoods(KorvoShopGoodsParameter[] param, int moneyType) =>
        Check(Send(MsgV8.GiftShopGoods, callSite: 3336, param, GiftShopGoodsMode.Execute, GetNowQelTime(), moneyType), "MsgV8.GiftShopGoods");

    /// <summary>Reads what the player got from the last purchase.</summary>
    /// <param name="resultLists">Filled with the results. Needs one element for each of the goods.</param>
    public void ReadShopGoodsResult(KorvoGiftRewardResult[] resultLists) => Send(MsgV8.ReadShopGoodsResult, callSite: 3200, resultLists);

    /// <summary>Returns the index for the name of a table row. It is a hash of the name, so the row need not exist.</summary>
    public int ConvertIndexByLabel(string label)
    {
        var parameter = new KorvoConvertIndexParameter();
        SkUtil.SetKorvoCharArray(label.ToCharArray(), parameter.name);
        return Send(MsgV8.ConvertIndexByLabel24, callSite: 3196, parameter);
    }
}
