using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.Const.ResultCode;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>What all who sell something have in common. Nobody pays without having seen what it costs and what is left then.</summary>
static class Sale
{
    public static readonly KorvoXStringTag noMessage = ("msg", "");

    /// <summary>What the player can spend.</summary>
    public static int Jewels => GameData.Instance.GetMagicStone();

    /// <summary>Ends a sale, as soon as the player has read why.</summary>
    public static async Routine Refuse(Promise<int> notice, string reason)
    {
        await notice;
        throw new OperationCanceledException(reason);
    }

    /// <summary>Lets the player decide. Time goes on while somebody thinks, so what speaks against a sale is looked for before the question and after the answer.</summary>
    /// <param name="check">Fails when the player cannot have it.</param>
    /// <param name="question">Fails when the player declines.</param>
    public static async Routine Decide(Func<Routine> check, Func<Routine> question)
    {
        await check();
        await question();
        await check();
    }

    /// <summary>Shows an amount with what there is before and after. Fails when the player declines.</summary>
    public static Routine ConfirmSpending(CommonDialogConsumeKozeni.Kind kind, int amount, int before, string question) => Agree(CommonDialogConsumeKozeni.Layout,
        new CommonDialogConsumeKozeni.Param { Kind = kind, Amount = amount, Before = before, After = before - amount }, question);

    /// <summary>Fails when the player declines.</summary>
    public static async Routine Agree<T>(string layout, T param, string question) =>
        Heed(await DialogContent<T>.Open(layout, param, question, CommonDialog.Option.CONFIRM_YES_NO) == 0);

    public static void Heed(bool isWanted)
    {
        if (!isWanted) throw new OperationCanceledException("The player does not want to pay.");
    }

    /// <summary>Fails when the game core keeps goods, most often for want of room.</summary>
    /// <param name="area">An area whose points pay, in place of the money; 0 for none.</param>
    public static async Routine CheckRoom(UiaData server, IReadOnlyCollection<KorvoShopGoodsParameter> goods, EMoneyType money, int area = 0)
    {
        int result = Judge(server, goods, money, area);
        if (result == 0) return;
        bool lacksRoom = (Const.ResultCode)result is GiftShopError_HomeItemFull or GiftShopError_ItemWarehouseFull;
        await Refuse(!lacksRoom ? server.DialogNotice(SkMessage.ConvertKorvoResultToMessageId(result), noMessage)
            : server.DialogNotice(goods.Distinct().Count() > 1 ? SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG_PLURAL
                : (Const.ResultCode)result == GiftShopError_HomeItemFull ? SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG_HOME_ITEM : SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG),
            $"The game core keeps it: {result}.");
    }

    /// <summary>How many of a good the player can pay for and carry, up to as many as go together.</summary>
    public static int CountAvailable(UiaData server, KorvoShopGoodsParameter good, EMoneyType money) =>
        Enumerable.Range(1, UiaUtilKorvoShopGoods.SEND_LIMIT).TakeWhile(count => Judge(server, Enumerable.Repeat(good, count), money) == 0).LastOrDefault();

    /// <summary>Has the game core hand goods over for their price, and saves that. When either refuses, everything is as it was.</summary>
    /// <param name="note">Notes in the player's record what was sold.</param>
    public static Routine HandOver(UiaData server, IReadOnlyCollection<KorvoShopGoodsParameter> goods, EMoneyType money, Action note, int area = 0) =>
        server._ChangeAndSave(() =>
        {
            server.UiaUtilKorvoShopGoods.Add(goods);
            server.UiaUtilKorvoShopGoods.Exec(money, area);
            note();
        });

    /// <returns>0 if the game core would hand them over.</returns>
    static int Judge(UiaData server, IEnumerable<KorvoShopGoodsParameter> goods, EMoneyType money, int area = 0)
    {
        server.UiaUtilKorvoShopGoods.Add(goods);
        int result = server.UiaUtilKorvoShopGoods.Validation(money, area);
        server.UiaUtilKorvoShopGoods.Clear();
        return result;
    }

    /// <summary>What a shop of the game itself has handed over, as the server would tell of it.</summary>
    public static SkJsonNode Received(CProduct p, string label, int amount)
    {
        long now = SkUtil.ToUnixTime(GameData.GetNow());
        return new(new JsonObject
        {
            ["id"] = p.Id, ["message"] = "", ["item_name"] = label, ["item_count"] = amount, ["created_at"] = now, ["closed_at"] = now,
            ["received_at"] = now,
        });
    }
}
