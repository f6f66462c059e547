using Quorlane.Client.Features.Shop;
using static Quorlane.Client.Features.Shop.Sale;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.SkConst.EDungeonRestrictionState;

namespace Quorlane.Client.PlayerData;

// Dungeons with a daily limit. The player can enter them only a few times a day.
public sealed partial class UiaData
{
    public SkConst.EDungeonRestrictionState GetEnteringRestrictionStatus(dg.dungeon.Index dungeonIndex)
    {
        var terms = GameData.Instance.ReadDungeonJCostDataInfo(dungeonIndex);
        if (!terms.IsEnable() || terms.GetCount() < 1) return NONE;
        if (Player.RestrictionDungeon.GetTodayCount(dungeonIndex) < terms.GetCount()) return AVAILABLE;
        return terms.GetMode() == DungeonJCostConst.Mode.PayVestrel30 ? AVAILABLE_VESTREL : UNAVAILABLE;
    }

    /// <summary>Returns how many entries to a dungeon are left today; 0 also if its entry conditions set no daily limit, and -1 without conditions.</summary>
    public int GetRestrictionDungeonRemainingCountToday(dg.dungeon.Index dungeonIndex)
    {
        var terms = GameData.Instance.ReadDungeonJCostDataInfo(dungeonIndex);
        return terms.IsEnable() ? Math.Max(0, terms.GetCount() - Player.RestrictionDungeon.GetTodayCount(dungeonIndex)) : -1;
    }

    /// <summary>Checks whether the daily limit allows to enter a dungeon. If not, tells the player and rejects the promise.</summary>
    /// <param name="isDungeonEnter">Whether the party enters now. Only then does the entry count, and can the player buy new ones.</param>
    /// <param name="alreadyScreenLocked">Whether the caller has locked the screen.</param>
    public Promise CheckEnteringRestriction(dg.dungeon.Index dungeonIndex, bool isDungeonEnter, bool alreadyScreenLocked)
    {
        return Run(Check()).AsPromise();

        async Routine Check()
        {
            var state = GetEnteringRestrictionStatus(dungeonIndex);
            if (state == UNAVAILABLE) await ShowRefusalAndThrow(alreadyScreenLocked);
            bool hasDailyLimit = state != NONE;
            bool countsEntry = isDungeonEnter && hasDailyLimit;
            if (!countsEntry) return;
            // No free entry is left today, but the player can buy new ones for Vestrel, the premium currency.
            if (state == AVAILABLE_VESTREL) await PaymentPurchaseDungeonEnter(dungeonIndex, alreadyScreenLocked);
            Player.RestrictionDungeon.IncrementEnteringInfo(dungeonIndex);
        }
    }

    static async Routine ShowRefusalAndThrow(bool alreadyScreenLocked)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        option.Unlock = alreadyScreenLocked;
        await CommonDialog.Open(option, Words.Of(MAP_BABEL_AREA__DIALOG_CHALLENGE_ERROR));
        throw new OperationCanceledException("The dungeon has been entered often enough today.");
    }

    /// <summary>Offers to reset today's entries to a dungeon for premium currency. Rejects the promise if the player declines.</summary>
    /// <param name="alreadyScreenLocked">Whether the caller has locked the screen.</param>
    public Promise PaymentPurchaseDungeonEnter(dg.dungeon.Index dungeonIndex, bool alreadyScreenLocked) => _waitUntilUnlock(async () =>
    {
        var product = await _Retry(() => Catalogue._Find(SkConst.EPaymentLabel.DUNGEON_ENTER));
        if (product?.Label != SkConst.EPaymentLabel.DUNGEON_ENTER) throw new OperationCanceledException("Nobody sells entries.");
        // Decide checks the purchase before and after the question, because the answer can take long.
        await WithUnlockedScreen(() => Decide(Check, () => ConfirmSpending(CommonDialogConsumeKozeni.Kind.Vestrel, product.Price, Jewels,
            Words.Of(MAP_BABEL_AREA__DIALOG_VESTREL_USE, ("n0", product.Price)))));
        await _RunOrBackToTitle(() =>
        {
            Player.RestrictionDungeon.ResetEnteringInfo(dungeonIndex);
            return _SavePlayerDataAndPurchase(product.Id, 1, SkConst.VIRTUAL_CURRENCY_MAIN);
        });
        SendLogReleaseDungeon(dungeonIndex, SkConst.VIRTUAL_CURRENCY_MAIN, product.Price);
        Sound.SoundSystem.Instance.PlaySe("SE_ST_HEAL_HARA");
        await WithUnlockedScreen(async () => await DialogNotice(MAP_BABEL_AREA__DIALOG_VESTREL_COMPLETE));

        async Routine Check()
        {
            if (GetEnteringRestrictionStatus(dungeonIndex) != AVAILABLE_VESTREL)
                await ThrowAfterNotice(DialogNotice(MAP_BABEL_AREA__DIALOG_VESTREL_ERROR), "The dungeon is open.");
            if (!PurchaseChecks.HasJewels(product, 1))
                await ThrowAfterNotice(DialogShortageVC(MAP_BABEL_AREA__DIALOG_VESTREL, ("n0", product.Price), noDetails), "The player has too few jewels.");
        }

        async Routine WithUnlockedScreen(Func<Routine> dialogs)
        {
            if (alreadyScreenLocked) ScreenLocker.Unlock();
            try { await dialogs(); }
            finally { if (alreadyScreenLocked) ScreenLocker.Lock(); }
        }
    });
}
