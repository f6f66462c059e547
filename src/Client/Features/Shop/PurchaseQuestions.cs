using Quorlane.Client.Features.Friends;
using Quorlane.Client.PlayerData;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst.EPaymentLabel;

namespace Quorlane.Client.Features.Shop;

/// <summary>Asks the player to confirm a purchase before he pays.</summary>
sealed class PurchaseQuestions(UiaData server)
{
    /// <summary>The value of <see cref="CProduct.ExtensionInfo"/> if the player buys stamina because he has too little to enter a dungeon.</summary>
    public const string ForDungeon = "dungeon_enter";

    /// <summary>Asks the player to confirm the price and, for some products, to choose the quantity. Fails if he declines.</summary>
    public async Routine<int> _PaymentPurchase_Confirm(CProduct product, int quantity)
    {
        int price = product.Price * quantity;
        int jewels = Jewels;
        KorvoXStringTag[] priceTags = [("vcAmount", price), ("vcBefore", jewels), ("vcAfter", jewels - price), noDetails];
        switch (product.Label)
        {
            case STAMINA:
                await Spend(Words.Of(product.ExtensionInfo == ForDungeon ? BRENNIK_DIALOG_MSG_STAMINA_RECOVER_CONFIRM_FOR_DUNGEON_ENTER
                    : BRENNIK_DIALOG_MSG_STAMINA_RECOVER_CONFIRM, priceTags));
                break;
            case ITEM_LIST_UPDATE:
                await Spend(Words.Of(BRENNIK_DIALOG_MSG_ITEM_LIST_UPDATE_CONFIRM, priceTags));
                break;
            case CHARA_EXTENSION or ITEM_EXTENSION:
                var (room, step) = PurchaseChecks.RoomOf(product.Label);
                var questionAboutRoom =
                    product.Label == CHARA_EXTENSION ? BRENNIK_DIALOG_MSG_CHARA_EXTENSION_CONFIRM : BRENNIK_DIALOG_MSG_ITEM_EXTENSION_CONFIRM;
                return await ChooseQuantity(questionAboutRoom, PurchaseChecks.CountExtensions(product.Label),
                    ("before", room.nowsize), ("after", room.nowsize + quantity * step),
                    ("maxCount", room.playingUsefulMaxSize), ("limit", room.playingUsefulMaxSize));
            case FRIEND_EXTENSION:
                int limit = server.Player.Friend.Limit;
                int remain = PurchaseChecks.CountExtensions(product);
                return await ChooseQuantity(BRENNIK_DIALOG_MSG_FRIEND_EXTENSION_CONFIRM, remain,
                    ("before", limit), ("after", limit + quantity * FriendRoom.FriendsPerExtension),
                    ("remainCount", remain), ("limit", limit + remain * FriendRoom.FriendsPerExtension));
            case QUEST_RETURN:
                const int GoOn = 1;
                var option = new CommonDialog.Option
                {
                    Mode = CommonDialog.Mode.CUSTOM, PrefabName = "System/CommonDialogConfirmVestrel",
                    MessageTexts = [$"{price}", $"{jewels}", $"{jewels - price}"], backKeyCloseType = 0,
                };
                int button = await CommonDialog.Open(option, Words.Of(BRENNIK_DIALOG_MSG_QUEST_RETURN_CONFIRM, priceTags));
                CheckAgreement(button == GoOn);
                break;
            case STONE_ITEM or RESCUE_LIST_UPDATE or GUEST_LIST_UPDATE:
                var question = product.Label switch
                {
                    STONE_ITEM => BRENNIK_DIALOG_MSG_STONE_ITEM_CONFIRM,
                    RESCUE_LIST_UPDATE => BRENNIK_DIALOG_MSG_RESCUE_LIST_UPDATE_CONFIRM,
                    _ => BRENNIK_DIALOG_MSG_GUEST_LIST_UPDATE_CONFIRM,
                };
                CheckAgreement(await server.DialogConfirm(question, [.. priceTags, ("product", product.Name ?? "")]) == 0);
                break;
            default:
                await ThrowAfterNotice(server.DialogNotice(BRENNIK_DIALOG_MSG_SHOP_PRODUCT_NOT_FOUND, ("msg", $"confirm productLabel:{product.Label}")),
                    $"Products with the label \"{product.Label}\" cannot be sold.");
                break;
        }
        return quantity;

        Routine Spend(string question) => ConfirmSpending(CommonDialogConsumeKozeni.Kind.Vestrel, price, jewels, question);

        async Routine<int> ChooseQuantity(MESSAGE_MD_BOOTSTRAP question, int maxQuantity, params KorvoXStringTag[] limitTags)
        {
            int maxAffordable = price > 0 ? jewels / price : maxQuantity;
            // "Kozeni" is money, but the dialog can also ask for jewels ("Vestrel"). It first shows the purchase of a single piece.
            var purchase = new CommonDialogConsumeKozeni.Param
            {
                Kind = CommonDialogConsumeKozeni.Kind.Vestrel, Amount = price, Before = jewels, After = jewels - price, Product = product, MultiPrice = price,
                MultiMaxValue = Math.Min(maxQuantity, maxAffordable),
            };
            // The question contains the price, and how much the purchase raises a limit, such as the maximum number of friends.
            string text = Words.Of(question, [.. priceTags, .. limitTags]);
            // With this layout, the dialog has a slider for the quantity, and stores the player's choice in ResultValue.
            await Agree(CommonDialogConsumeKozeni.ChoosingLayout, purchase, text);
            int chosenQuantity = purchase.ResultValue;
            return chosenQuantity;
        }
    }
}
