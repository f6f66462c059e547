using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.Features.Shop;

/// <summary>Checks whether the player can pay for a product and use it, before the server is asked to sell it.</summary>
sealed class PurchaseChecks(UiaData server)
{
    public async Routine _PaymentPurchase_Preprocess(CProduct product, int quantity)
    {
        if (FindHindrance(product, quantity) is { } notice) await ThrowAfterNotice(notice, $"The player cannot have \"{product.Name}\".");
    }

    Promise<int>? FindHindrance(CProduct product, int quantity) => product.Label switch
    {
        STAMINA when server.Player.Stamina.GetCurrent() + quantity * server.Player.Stamina.Max > UiaPlayer.CStamina.Limit =>
            server.DialogNotice(SHOP_FANCTION_STAMINA_FULL__WARNING_DIALOG),
        CHARA_EXTENSION when CountExtensions(product.Label) < quantity => server.DialogNotice(SHOP_FANCTION_INN_MAX__WARNING_DIALOG),
        ITEM_EXTENSION when CountExtensions(product.Label) < quantity => server.DialogNotice(SHOP_FANCTION_WAREHOUSE_MAX__WARNING_DIALOG, noDetails),
        // The player pays to replace the goods of the daily shop. On a new day they are replaced for free, so refuse the payment.
        ITEM_LIST_UPDATE when server.Player.DailyShop is { DisplayLabel: not "", IsOfToday: false } =>
            server.DialogNotice(GACHA_MAIN_VESTREL__DIALOG_WARNING_PERIOD, noDetails),
        FRIEND_EXTENSION when CountExtensions(product) < quantity => server.DialogNotice(SHOP_FANCTION_FRIEND_MAX__WARNING_DIALOG, noDetails),
        STONE_ITEM or STAMINA or CHARA_EXTENSION or ITEM_EXTENSION or FRIEND_EXTENSION or RESCUE_LIST_UPDATE or GUEST_LIST_UPDATE or ITEM_LIST_UPDATE or QUEST_RETURN
            => TellShortage(product, quantity),
        _ => server.DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", $"pre productLabel:{product.Label}")),
    };

    /// <summary>Returns whether the player has too little room for more characters.</summary>
    /// <param name="amount">How many characters the player wants to add. The result is also true if he would then have more than any player may have.</param>
    public static bool HasNoRoomForCharacters(int amount)
    {
        int count = GameData.Instance.GetPartyWarehouse().CloneWarehouse().Count;
        return count >= GameData.Instance.GetPartyWarehouseUsefulSize().nowsize || count + amount > Const.GameData.PartyWarehouseUsingMax;
    }

    public static bool HasJewels(CProduct product, int quantity) => (long)product.Price * quantity <= Jewels;

    Promise<int>? TellShortage(CProduct product, int quantity) =>
        HasJewels(product, quantity) ? null : server.DialogShortageVC(GACHA_MAIN_VESTREL__DIALOG_WARNING_VESTREL, ("n0", product.Price), noDetails);

    /// <summary>Returns how many times the player can still buy more room for characters or items.</summary>
    public static int CountExtensions(SkConst.EPaymentLabel label)
    {
        var (room, step) = RoomOf(label);
        return step > 0 ? (room.playingUsefulMaxSize - room.nowsize) / step : 0;
    }

    public static int CountExtensions(CProduct product) => product.BuyLimit - product.BoughtQuantity;

    public static (KorvoUsefulSizeParameter Room, int Step) RoomOf(SkConst.EPaymentLabel label)
    {
        var data = GameData.Instance;
        return label == CHARA_EXTENSION ? (data.GetPartyWarehouseUsefulSize(), data.ReadRewardDataInfoEx(dg.reward.Index.PARTY_INC_10).warehouseCount)
            : (data.GetItemWarehouseUsefulSize(), data.ReadRewardDataInfoEx(dg.reward.Index.ITEM_INC_10).warehouseCount);
    }
}
