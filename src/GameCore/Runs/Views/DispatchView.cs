using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the result screens for a dispatch: a trip of a party that the player does not play.</summary>
static class DispatchView
{
    public static KorvoDungeonResultViewParameter Of(DispatchHaul haul)
    {
        var view = new KorvoDungeonResultViewParameter
        {
            enableFlag = 1,
            dungeonIndex = haul.Dungeon.Key(),
            worldAreaIndex = haul.Dungeon.Data()!.AreaId,
            // "Vellin" is money.
            carryVellinCount = haul.Money,
            boostMultipleVellin = (short)haul.MoneyRate,
        };
        foreach (var (reason, reward) in haul.EarnedRewards) PrizeView.Show(reason, reward, status: KorvoConst.RewardStatus.NormalGet, view);
        // Add what is only known after the player has received the rewards: the ID of a new character, or that there was no room for an item.
        foreach (var (reason, receivedReward) in haul.ReceivedRewards) PrizeView.ShowReceived(reason, receivedReward, view);
        return view;
    }

    /// <summary>Lists the items that the party has found.</summary>
    public static KorvoDungeonDeathPenaltyParameter FindsOf(DispatchHaul haul)
    {
        // Despite its name, this record also lists what a dispatch has found. After a defeat, it lists the lost items.
        var view = new KorvoDungeonDeathPenaltyParameter { enableFlag = 1 };
        foreach (var (place, itemType) in haul.Finds.Index())
        {
            view.itemBagIndex[place] = itemType.Key();
            // Some items are found several at a time. A dispatch always finds the lowest number that is possible for the type.
            int count = itemType.Bunch.Low;
            view.itemBagFlags[place] = (uint)count << KorvoConst.ItemFlag.CountShift;
            itemType.Name.Write(view.itemBagName, place);
        }
        return view;
    }
}
