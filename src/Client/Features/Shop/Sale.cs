using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.Const.ResultCode;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>The steps that all shops share. The player always sees the price, and what he will have left, before he pays.</summary>
static class Sale
{
    /// <summary>Replaces the placeholder "{msg}", in which some messages show details, by an empty text.</summary>
    public static readonly KorvoXStringTag noDetails = ("msg", "");

    /// <summary>The number of jewels that the player has.</summary>
    public static int Jewels => GameData.Instance.GetMagicStone();

    /// <summary>Waits until the player has closed a notice, and then throws an exception, which ends the sale.</summary>
    public static async Routine ThrowAfterNotice(Promise<int> notice, string reason)
    {
        await notice;
        throw new OperationCanceledException(reason);
    }

    /// <summary>Asks the player to confirm a sale. Then checks it again, because it may have become impossible in the meantime.</summary>
    public static async Routine Decide(Func<Routine> check, Func<Routine> question)
    {
        await check();
        await question();
        await check();
    }

    /// <summary>Shows the price, and how much the player has before and after paying it. Fails if he declines.</summary>
    public static Routine ConfirmSpending(CommonDialogConsumeKozeni.Kind kind, int amount, int before, string question) => Agree(CommonDialogConsumeKozeni.Layout,
        new CommonDialogConsumeKozeni.Param { Kind = kind, Amount = amount, Before = before, After = before - amount }, question);

    /// <summary>Asks the player in a dialog. Fails if he declines.</summary>
    public static async Routine Agree<T>(string layout, T param, string question) =>
        CheckAgreement(await DialogContent<T>.Open(layout, param, question, CommonDialog.Option.CONFIRM_YES_NO) == 0);

    public static void CheckAgreement(bool isWanted)
    {
        if (!isWanted) throw new OperationCanceledException("The player does not want to pay.");
    }

    /// <summary>Fails if the game core refuses to hand out the goods, usually for lack of room. Tells the player why.</summary>
    /// <param name="area">The area whose event points pay for the goods; 0 to pay with <paramref name="money"/>.</param>
    public static async Routine CheckRoom(UiaData server, IReadOnlyCollection<KorvoShopGoodsParameter> goods, EMoneyType money, int area = 0)
    {
        int refusal = FindRefusal(server, goods, money, area);
        if (refusal == 0) return;
        const MESSAGE_MD_COMMON NoRoomForAllGoods = SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG_PLURAL;
        // "Home items" are materials.
        const MESSAGE_MD_COMMON NoRoomForMaterial = SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG_HOME_ITEM;
        const MESSAGE_MD_COMMON NoRoomForItem = SHOP_MONEY_OVER_LIMIT__WARNING_DIALOG;
        bool hasSeveralGoods = goods.Distinct().Count() > 1;
        var notice = (Const.ResultCode)refusal switch
        {
            GiftShopError_HomeItemFull or GiftShopError_ItemWarehouseFull when hasSeveralGoods => server.DialogNotice(NoRoomForAllGoods),
            GiftShopError_HomeItemFull => server.DialogNotice(NoRoomForMaterial),
            GiftShopError_ItemWarehouseFull => server.DialogNotice(NoRoomForItem),
            // All other messages have a placeholder for details, which stays empty here.
            _ => server.DialogNotice(SkMessage.ConvertKorvoResultToMessageId(refusal), noDetails),
        };
        await ThrowAfterNotice(notice, $"The game core refuses the sale with the error {refusal}.");
    }

    /// <summary>Returns how many pieces of an article the player can pay for and carry, up to the maximum of one sale.</summary>
    public static int CountAvailable(UiaData server, KorvoShopGoodsParameter article, EMoneyType money)
    {
        int count = 0;
        while (count < UiaUtilKorvoShopGoods.SEND_LIMIT && FindRefusal(server, Enumerable.Repeat(article, count + 1), money) == 0) count++;
        return count;
    }

    /// <summary>Sells goods to the player and saves the game. If the game core or the server refuses, everything is undone.</summary>
    /// <param name="note">Notes the sale in the player's data before they are saved.</param>
    public static Routine HandOver(UiaData server, IReadOnlyCollection<KorvoShopGoodsParameter> goods, EMoneyType money, Action note, int area = 0) =>
        server._ChangeAndSave(() =>
        {
            server.UiaUtilKorvoShopGoods.Add(goods);
            server.UiaUtilKorvoShopGoods.Exec(money, area);
            note();
        });

    /// <returns>0 if the game core would hand out the goods, or else its error code.</returns>
    static int FindRefusal(UiaData server, IEnumerable<KorvoShopGoodsParameter> goods, EMoneyType money, int area = 0)
    {
        server.UiaUtilKorvoShopGoods.Add(goods);
        int result = server.UiaUtilKorvoShopGoods.Validation(money, area);
        server.UiaUtilKorvoShopGoods.Clear();
        return result;
    }

    /// <summary>Creates the record of goods that the game core has sold, in the format that the server uses for its own sales.</summary>
    public static SkJsonNode CreateReceipt(CProduct product, string label, int amount)
    {
        long now = SkUtil.ToUnixTime(GameData.GetNow());
        return new(new JsonObject
        {
            ["id"] = product.Id, ["message"] = "", ["item_name"] = label, ["item_count"] = amount, ["created_at"] = now, ["closed_at"] = now,
            ["received_at"] = now,
        });
    }
}
