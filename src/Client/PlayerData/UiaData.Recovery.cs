using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Gestures;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.PlayerData;

// Refills of stamina. Each adds the player's maximum to his current stamina, for a potion or premium currency.
public sealed partial class UiaData
{
    const int FramesOfTap = 2;

    /// <summary>Offers a refill if the player has too little stamina for a dungeon. If the dungeon costs more than his maximum, only tells him so.</summary>
    public Promise<int> DialogShortageStamina(int useStamina)
    {
        if (Player.Stamina.Max < useStamina) return DialogNotice(MAP_DUNGEON_LIST_DETAILS__DIALOG_WARRNING_STAMINA);
        bool hasEnough = Player.Stamina.GetCurrent() >= useStamina;
        return hasEnough ? Promise.Resolved(0) : DialogConfirmRestoreStamina();
    }

    public Promise<int> DialogConfirmRestoreStamina() => Run(OfferStamina(isDungeonEnter: true)).AsPromise();

    /// <summary>Offers a refill of stamina after a tap on the plus button in the header. If there is no room for a refill, only tells the player so.</summary>
    public Promise<int> DialogConfirmRestoreStaminaFromHeader()
    {
        return HasRoomForRefill ? Run(Offer()).AsPromise() : DialogNotice(SHOP_FANCTION_STAMINA_FULL__WARNING_DIALOG);

        async Routine<int> Offer() => await _WaitDialogConfirmRestoreStaminaFromHeader(FramesOfTap) ? await OfferStamina(isDungeonEnter: false) : 0;
    }

    /// <summary>Uses up an item for a refill of stamina. Rejects the promise if this would exceed the highest possible stamina.</summary>
    public Promise StaminaRecoverByHomeItem(dg.item.Index itemIndex)
    {
        if (!HasRoomForRefill)
        {
            DialogNotice(BRENNIK_DIALOG_MSG_STAMINA_RECOVER_NOT_NECESSARY, noDetails);
            return Promise.Rejected<int>(new OperationCanceledException("There would be too much stamina."));
        }
        return _waitUntilUnlock(() => _RefillWithItem(itemIndex));
    }

    async Routine _RefillWithItem(dg.item.Index itemIndex)
    {
        // Send any request, because each reply corrects the game's clock. The current stamina depends on the time.
        await _Retry(async () => await sk.GetBrennikUser());
        // Check again, because the player may have refilled the stamina in the meantime.
        if (!HasRoomForRefill || GameData.Instance.GetHomeItemNum(itemIndex) < 1)
            await ThrowAfterNotice(DialogNotice(BRENNIK_DIALOG_MSG_STAMINA_RECOVER_NOT_NECESSARY, noDetails),
                "There is nothing left to use, or no need for it.");
        int before = Player.Stamina.GetCurrent();
        await _ChangeAndSave(() =>
        {
            GameData.Instance.DeleteHomeItem([new() { index = (uint)itemIndex, count = 1 }]);
            Player.Stamina.AddStamina(Player.Stamina.Max);
        });
        SendLogRecoverStamina((int)itemIndex, 1, before, Player.Stamina.GetCurrent());
        SoundSystem.Instance.PlaySe("SE_ST_HEAL_HARA");
        await DialogNotice(MAP_DUNGEON_LIST_DETAILS__DIALOG_STAMINA_FULL);
    }

    /// <summary>Whether the stamina stays within its limit if a refill adds the player's maximum stamina to it.</summary>
    bool HasRoomForRefill => Player.Stamina.GetCurrent() + Player.Stamina.Max <= UiaPlayer.CStamina.Limit;

    /// <summary>Returns whether a refill can be offered after a tap in the header: false if the player is holding another control for a long tap.</summary>
    static async Routine<bool> _WaitDialogConfirmRestoreStaminaFromHeader(int frameCount)
    {
        // Despite its name, this method opens no dialog. It watches for some frames whether the player is holding a control.
        ScreenLocker.Lock();
        try
        {
            for (int i = 0; i < frameCount; i++)
            {
                // AnyUsed tells whether the player is holding a control that reacts to long taps, such as the icon of an item.
                bool isLongPress = LongTapable.AnyUsed;
                if (isLongPress) return false;
                await Wait.NextFrame;
            }
            return true;
        }
        finally { ScreenLocker.Unlock(); }
    }

    /// <summary>Offers a refill of stamina. Always returns 0, so callers check the stamina again afterwards.</summary>
    async Routine<int> OfferStamina(bool isDungeonEnter)
    {
        const dg.item.Index Potion = (dg.item.Index)Const.ItemIndex.STAMINA_POTION_01;
        bool hasPotion = GameData.Instance.GetHomeItemNum(Potion) > 0;
        if (hasPotion) await GameData.Instance.ExcuteItemStaminaPotion(Item.FromIndex((int)Potion), isDungeonEnter);
        else await OfferForJewels(isDungeonEnter);
        // The result has no meaning. Callers check the stamina again.
        return 0;
    }

    /// <summary>Offers to refill the stamina for jewels, the premium currency. If the player has too few jewels, a dialog says so.</summary>
    async Routine OfferForJewels(bool isDungeonEnter)
    {
        // In some names, the jewels are called "Vestrel" or "VC", which stands for virtual currency.
        int priceInJewels = SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.STAMINA_RECOVER_VESTREL_PRICE);
        if (Jewels < priceInJewels) await DialogShortageVC(MAP_DUNGEON_LIST_DETAILS__DIALOG_STAMINA_NO_VESTREL, noDetails);
        else await _DialogShortageStaminaForVC(isDungeonEnter);
    }

    async Routine _DialogShortageStaminaForVC(bool isDungeonEnter)
    {
        if (await GetMagicStoneProductsByPaymentLabel(SkConst.EPaymentLabel.STAMINA) is not { } product) return;
        if (isDungeonEnter) product.ExtensionInfo = PurchaseQuestions.ForDungeon;
        await PaymentPurchase(product, 1).Settled();
    }
}
