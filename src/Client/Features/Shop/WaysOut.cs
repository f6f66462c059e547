using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Features.Shop;

/// <summary>Opens dialogs that tell the player that he lacks room or money, and offer ways to get more.</summary>
public sealed class WaysOut(UiaData server)
{
    /// <summary>Tells the player that he has no room for items. Offers to buy more room, to sell items, or to take them apart.</summary>
    public Promise<int> OfferRoomForItems(MESSAGE_MD_COMMON message, params KorvoXStringTag[] tags) =>
        OfferMoreRoom(Words.Of(message, tags), SkConst.EPaymentLabel.ITEM_EXTENSION, (Words.Of(BRENNIK_BUTTON_CAPTION_SELL), "menu/GroundItemList?mode=sell"),
            (Words.Of(MESSAGE_MD_COMMON.ITEM_LIST_DISASSNBLE__CAPTION), "menu/GroundItemList?mode=disassemble"));
    /// <summary>Tells the player that he has no room for characters. Offers to buy more room, or to let characters leave.</summary>
    public Promise<int> OfferRoomForCharacters(MESSAGE_MD_COMMON message, params KorvoXStringTag[] tags) =>
        OfferMoreRoom(Words.Of(message, tags), SkConst.EPaymentLabel.CHARA_EXTENSION,
            (Words.Of(BRENNIK_BUTTON_CAPTION_EXPULSION), "menu/CharcterSelectBaseBorad?SetSelectMode=SelectTypeCharcterSale"));

    /// <summary>Tells the player that he has too few jewels. Offers to open the shop tab where he can pay with support points instead.</summary>
    public Promise<int> OfferGoodsForSupportPoints(MESSAGE_MD_COMMON message, params KorvoXStringTag[] tags)
    {
        var option = CommonDialog.Option.CONFIRM_YES_NO;
        option.ButtonOk = Words.Of(BRENNIK_BUTTON_CAPTION_BUY);
        // "Iie" means no.
        option.ButtonCancel = Words.Of(BRENNIK_BUTTON_CAPTION_IIE);
        return CommonDialog.Open(option, Words.Of(message, tags)).Then(button =>
        {
            bool wantsToBuy = button == 0;
            if (wantsToBuy) OpenTabForSupportPoints();
            return button;
        });
    }

    static void OpenTabForSupportPoints()
    {
        const GroundShopList.Mode ShopTab = GroundShopList.Mode.PointExchange;
        if (GroundMain.Instance?.CurrentFrame?.Get<GroundShopList>() is { } openShop)
        {
            openShop.SetTab(ShopTab);
            return;
        }
        // The time makes the address unique. Otherwise, the hub might ignore it as the address of the open screen.
        long now = Backend.SkUtil.ToUnixTime(GameData.GetNow());
        GroundMain.SetFrame($"menu/ShopList?Mode={ShopTab}&dt={now}");
    }

    /// <param name="freeWays">The buttons for making room without paying: their captions, and the screens that they open.</param>
    Promise<int> OfferMoreRoom(string text, SkConst.EPaymentLabel extension, params (string Caption, string Screen)[] freeWays)
    {
        var option = new CommonDialog.Option
        {
            Mode = CommonDialog.Mode.CUSTOM, PrefabName = "System/CommonDialogMulti",
            ButtonTexts = [Words.Of(BRENNIK_BUTTON_CAPTION_CLOSE), Words.Of(BRENNIK_BUTTON_CAPTION_EXTENSION), .. freeWays.Select(way => way.Caption)],
        };
        return CommonDialog.Open(option, text).Then(button =>
        {
            // Button 0 only closes the dialog. Button 1 sells more room, and the buttons after it open other screens.
            if (button == 1) server.Run(Extend(extension));
            if (button > 1) GroundMain.SetFrame(freeWays[button - 2].Screen);
            return button;
        });
    }

    /// <summary>Lets the player buy more room for characters or items without leaving the current screen.</summary>
    public async Routine Extend(SkConst.EPaymentLabel extension)
    {
        if (await server.GetMagicStoneProductsByPaymentLabel(extension) is { } product) await server.PaymentPurchase(product, 1).Settled();
    }
}
