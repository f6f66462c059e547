using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the result screens for a dispatch, which is a trip that a party makes on its own.</summary>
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
        foreach (var (merit, reward) in haul.Prizes) PrizeView.Show(merit, reward, KorvoConst.RewardStatus.NormalGet, view);
        foreach (var (merit, gift) in haul.Gifts) PrizeView.Complete(merit, gift, view);
        return view;
    }

    /// <summary>Lists the items that the party has found. The client shows them in the same list as the losses of a defeat.</summary>
    public static KorvoDungeonDeathPenaltyParameter FindsOf(DispatchHaul haul)
    {
        var view = new KorvoDungeonDeathPenaltyParameter { enableFlag = 1 };
        foreach (var (place, find) in haul.Finds.Index())
        {
            view.itemBagIndex[place] = find.Key();
            // The party always brings home the smallest number of pieces in which the item is found.
            uint count = (uint)find.Bunch.Low;
            // The upper bits of the flags are the number of pieces.
            view.itemBagFlags[place] = count << KorvoConst.ItemFlag.CountShift;
            find.Name.Write(view.itemBagName, place);
        }
        return view;
    }
}
