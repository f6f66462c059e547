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
            carryVellinCount = haul.Money,
            boostMultipleVellin = (short)haul.MoneyRate,
        };
        // A merit is what the party gets a reward for, such as its first victory in this dungeon.
        foreach (var (merit, earnedReward) in haul.Prizes) PrizeView.Show(merit, earnedReward, KorvoConst.RewardStatus.NormalGet, view);
        // Gifts tell what became of these rewards: a character's ID, or whether there was room for an item.
        foreach (var (merit, receivedReward) in haul.Gifts) PrizeView.Complete(merit, receivedReward, view);
        return view;
    }

    /// <summary>Lists the items that the party has found.</summary>
    public static KorvoDungeonDeathPenaltyParameter FindsOf(DispatchHaul haul)
    {
        // The client reads the finds of a dispatch from the record that otherwise contains the items lost after a defeat.
        var view = new KorvoDungeonDeathPenaltyParameter { enableFlag = 1 };
        foreach (var (place, find) in haul.Finds.Index())
        {
            view.itemBagIndex[place] = find.Key();
            // A dispatch always finds the smallest bundle. The upper bits of this field contain the number of pieces.
            view.itemBagFlags[place] = (uint)find.Bunch.Low << KorvoConst.ItemFlag.CountShift;
            find.Name.Write(view.itemBagName, place);
        }
        return view;
    }
}
