/*
 * Decides whether a purchase may go on, and shows the player the reason if not. _PaymentPurchase
 * first runs _PaymentPurchase_Preprocess, which asks FindHindrance about price, points and room by
 * the product's label, and then _canPurchase, before the player confirms. A check yields a dialog,
 * or null when nothing stands in the way, and _Refuse waits for that dialog and throws. The event
 * shop uses _Refuse and _IsCharacterLimitOver too.
 */
using Quorlane.Client.Backend;
using CProduct = Quorlane.Client.PlayerData.UiaCachePaymentProduct.CProduct;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.PlayerData;

// What a player cannot pay for or could not use is refused before anything is asked of the server.
public sealed partial class UiaData
{
    const int TenDraws = 10;

    static readonly KorvoXStringTag noMessage = ("msg", "");

    /// <summary>
    /// Read from the game core at each use, so a check sees the present amount.
    /// </summary>
    static int Jewels => GameData.Instance.GetMagicStone();

    /// <summary>Ends a purchase, as soon as the player has read why.</summary>
    static async Routine _Refuse(Promise<int> notice, string reason)
    {
        await notice;
        // It throws every time, so callers need no return after it and may treat what they have
        // checked as given.
        throw new OperationCanceledException(reason);
    }

    async Routine _PaymentPurchase_Preprocess(CProduct p, int quantity)
    {
        if (FindHindrance(p, quantity) is { } notice) await _Refuse(notice, $"The player cannot have \"{p.Name}\".");
    }

    /// <summary>
    /// The first matching arm wins, so the guarded arms must stay above the shared one. STAMINA,
    /// for instance, reaches the price check only when the refill fits: with 20 left, a Max of 100
    /// and a quantity of 2, 220 must not exceed the limit. Null means that nothing hinders the
    /// purchase, and an unknown label is refused.
    /// </summary>
    Promise<int>? FindHindrance(CProduct p, int quantity) => p.Label switch
    {
        STONE_GACHA => TellShortage(p, quantity) ?? TellFullRoster(p, quantity, GACHA_MAIN_VESTREL__DIALOG_WARNING_MEMBER),
        FREE_GACHA when !HasPoints(p, quantity) => DialogNotice(GACHA_MAIN_POINT__DIALOG_WARNING_POINT, noMessage),
        FREE_GACHA => TellFullRoster(p, quantity, GACHA_MAIN_POINT__DIALOG_WARNING_MEMBER),
        STAMINA when Player.Stamina.GetCurrent() + quantity * Player.Stamina.Max > UiaPlayer.CStamina.Limit =>
            DialogNotice(SHOP_FANCTION_STAMINA_FULL__WARNING_DIALOG),
        CHARA_EXTENSION when CountExtensions(p.Label) < quantity => DialogNotice(SHOP_FANCTION_INN_MAX__WARNING_DIALOG),
        ITEM_EXTENSION when CountExtensions(p.Label) < quantity => DialogNotice(SHOP_FANCTION_WAREHOUSE_MAX__WARNING_DIALOG, noMessage),
        FRIEND_EXTENSION when CountExtensions(p) < quantity => DialogNotice(SHOP_FANCTION_FRIEND_MAX__WARNING_DIALOG, noMessage),
        STONE_ITEM or STAMINA or CHARA_EXTENSION or ITEM_EXTENSION or FRIEND_EXTENSION or RESCUE_LIST_UPDATE or GUEST_LIST_UPDATE or ITEM_LIST_UPDATE or QUEST_RETURN
            => TellShortage(p, quantity),
        _ => DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", $"pre productLabel:{p.Label}")),
    };

    /// <summary>Much can have changed since the screen with the goods was opened, so the price is checked again before the question.</summary>
    async Routine _canPurchase(CProduct p, int quantity)
    {
        // Labels without a matching arm give null and pass.
        var notice = p.Label switch
        {
            STONE_GACHA when !HasJewels(p, quantity) => DialogNotice(BRENNIK_DIALOG_MSG_VC_SHORTAGE, noMessage),
            FREE_GACHA when !HasPoints(p, quantity) => DialogNotice(BRENNIK_DIALOG_MSG_FREE_GACHA_POINT_SHORTAGE, noMessage),
            EVENT_POINT_BOX_GACHA when GetEventPoint(p.GroupKey) < (long)(SkMasterData.Instance.GetGachaCtrl(p.GroupKey)?.SinglePrice ?? 0) * quantity =>
                DialogNotice(GACHA_MAIN_EVENT__DIALOG_WARNING_POINT, noMessage),
            STONE_GACHA or FREE_GACHA when GameData.Instance.IsFullSizeMemberWarehouse() => DialogNotice(GACHA_MAIN_VESTREL__DIALOG_WARNING_MEMBER, noMessage),
            _ => null,
        };
        if (notice != null) await _Refuse(notice, $"The player cannot have \"{p.Name}\" any more.");
    }

    /// <summary>Whether so many more characters would find no place.</summary>
    public bool _IsCharacterLimitOver(int amount)
    {
        int count = GameData.Instance.GetPartyWarehouse().CloneWarehouse().Count;
        // Two bounds apply. The roster must not have reached its present size yet, and the new
        // total must not exceed the highest size there is. With 49 of 50 places taken, 10 more
        // pass the first bound, and 59 is then compared only with the second.
        return count >= GameData.Instance.GetPartyWarehouseUsefulSize().nowsize || count + amount > Const.GameData.PartyWarehouseUsingMax;
    }

    /// <summary>
    /// Multiplied as long, since 50,000 times 50,000 would overflow an int and could look
    /// affordable. Having exactly the price is enough.
    /// </summary>
    static bool HasJewels(CProduct p, int quantity) => (long)p.Price * quantity <= Jewels;
    static bool HasPoints(CProduct p, int quantity) => (long)p.Price * quantity <= GameData.Instance.GetRestructurePoint();

    Promise<int>? TellShortage(CProduct p, int quantity) =>
        HasJewels(p, quantity) ? null : DialogShortageVC(GACHA_MAIN_VESTREL__DIALOG_WARNING_VESTREL, ("n0", p.Price), noMessage);

    /// <summary>
    /// A single draw brings as many characters as the quantity; any other draw is reckoned as ten,
    /// whatever the quantity.
    /// </summary>
    Promise<int>? TellFullRoster(CProduct p, int quantity, MESSAGE_MD_COMMON message) =>
        _IsCharacterLimitOver(p.IsSingleGacha ? quantity : TenDraws) ? DialogLimitOverCharacter(message, noMessage) : null;

    /// <summary>How much more room there can be, in steps as the shop sells them.</summary>
    static int CountExtensions(SkConst.EPaymentLabel label)
    {
        var (room, step) = RoomOf(label);
        // Only whole steps count: from 75 to 100 in steps of 10 gives 2. A step of 0 gives 0
        // instead of a division by zero, and so refuses the purchase.
        return step > 0 ? (room.playingUsefulMaxSize - room.nowsize) / step : 0;
    }

    /// <summary>
    /// Room for friends is kept by the server, so what remains comes from the product's own numbers
    /// and not from the game core.
    /// </summary>
    static int CountExtensions(CProduct friends) => friends.BuyLimit - friends.BoughtQuantity;

    static (KorvoUsefulSizeParameter Room, int Step) RoomOf(SkConst.EPaymentLabel label)
    {
        var data = GameData.Instance;
        // These are the same two rewards that BuyRoom grants, so the step matches what a purchase
        // adds. Any label other than CHARA_EXTENSION is taken as room for items.
        return label == CHARA_EXTENSION ? (data.GetPartyWarehouseUsefulSize(), data.ReadRewardDataInfoEx(dg.reward.Index.PARTY_INC_10).warehouseCount)
            : (data.GetItemWarehouseUsefulSize(), data.ReadRewardDataInfoEx(dg.reward.Index.ITEM_INC_10).warehouseCount);
    }
}
