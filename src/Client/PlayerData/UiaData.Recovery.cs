using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Gestures;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.PlayerData;

// A refill is always a whole bar of stamina. It costs a potion, or premium currency when there is none.
public sealed partial class UiaData
{
    const int FramesOfTap = 2;

    /// <summary>Says that a dungeon costs more stamina than there is, and offers a refill.</summary>
    public Promise<int> DialogShortageStamina(int useStamina) => Player.Stamina.Max < useStamina ? DialogNotice(MAP_DUNGEON_LIST_DETAILS__DIALOG_WARRNING_STAMINA)
        : Player.Stamina.GetCurrent() >= useStamina ? Promise.Resolved(0) : DialogConfirmRestoreStamina();

    public Promise<int> DialogConfirmRestoreStamina() => Run(OfferStamina(isDungeonEnter: true)).AsPromise();

    /// <summary>A press that goes on, to read about the header, opens nothing.</summary>
    public Promise<int> DialogConfirmRestoreStaminaFromHeader()
    {
        return HasRoomForBar ? Run(Offer()).AsPromise() : DialogNotice(SHOP_FANCTION_STAMINA_FULL__WARNING_DIALOG);

        async Routine<int> Offer() => await _WaitDialogConfirmRestoreStaminaFromHeader(FramesOfTap) ? await OfferStamina(isDungeonEnter: false) : 0;
    }

    /// <summary>Uses up an item for a whole bar of stamina. Fails when there would be too much of it.</summary>
    public Promise StaminaRecoverByHomeItem(dg.item.Index itemIndex)
    {
        if (!HasRoomForBar)
        {
            DialogNotice(BRENNIK_DIALOG_MSG_STAMINA_RECOVER_NOT_NECESSARY, noMessage);
            return Promise.Rejected<int>(new OperationCanceledException("There would be too much stamina."));
        }
        return _waitUntilUnlock(async () =>
        {
            await _Retry(async () => await sk.GetBrennikUser());
            // Another refill can have come first.
            if (!HasRoomForBar || GameData.Instance.GetHomeItemNum(itemIndex) < 1)
                await Refuse(DialogNotice(BRENNIK_DIALOG_MSG_STAMINA_RECOVER_NOT_NECESSARY, noMessage), "There is nothing left to use, or no need for it.");
            int before = Player.Stamina.GetCurrent();
            await _ChangeAndSave(() =>
            {
                GameData.Instance.DeleteHomeItem([new() { index = (uint)itemIndex, count = 1 }]);
                Player.Stamina.AddStamina(Player.Stamina.Max);
            });
            SendLogRecoverStamina((int)itemIndex, 1, before, Player.Stamina.GetCurrent());
            SoundSystem.Instance.PlaySe("SE_ST_HEAL_HARA");
            await DialogNotice(MAP_DUNGEON_LIST_DETAILS__DIALOG_STAMINA_FULL);
        });
    }

    bool HasRoomForBar => Player.Stamina.GetCurrent() + Player.Stamina.Max <= UiaPlayer.CStamina.Limit;

    static async Routine<bool> _WaitDialogConfirmRestoreStaminaFromHeader(int frameCount)
    {
        ScreenLocker.Lock();
        try
        {
            for (int i = 0; i < frameCount; i++)
            {
                if (LongTapable.AnyUsed) return false;
                await Wait.NextFrame;
            }
            return true;
        }
        finally { ScreenLocker.Unlock(); }
    }

    /// <returns>0, whatever comes of it. Who asked looks at the stamina again.</returns>
    async Routine<int> OfferStamina(bool isDungeonEnter)
    {
        const dg.item.Index Potion = (dg.item.Index)Const.ItemIndex.STAMINA_POTION_01;
        if (GameData.Instance.GetHomeItemNum(Potion) > 0) await GameData.Instance.ExcuteItemStaminaPotion(Item.FromIndex((int)Potion), isDungeonEnter);
        else if (Jewels < SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.STAMINA_RECOVER_VESTREL_PRICE))
            await DialogShortageVC(MAP_DUNGEON_LIST_DETAILS__DIALOG_STAMINA_NO_VESTREL, noMessage);
        else await _DialogShortageStaminaForVC(isDungeonEnter);
        return 0;
    }

    async Routine _DialogShortageStaminaForVC(bool isDungeonEnter)
    {
        if (await GetMagicStoneProductsByPaymentLabel(SkConst.EPaymentLabel.STAMINA) is not { } product) return;
        if (isDungeonEnter) product.ExtensionInfo = PurchaseQuestions.ForDungeon;
        await PaymentPurchase(product, 1).Settled();
    }
}
