using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>The bag and the equipment, and what a defeat takes from them. Whoever decides about a call for rescue sees it beforehand.</summary>
static class LossView
{
    public static KorvoDungeonDeathPenaltyParameter Of(Run run)
    {
        var view = new KorvoDungeonDeathPenaltyParameter { enableFlag = 1,
            creatureRestoreFlag = (byte)(run.Dungeon.Learning == Learning.Restore ? 1 : 0) };
        var lost = (run.Result ?? new(run, Outcome.Dead)).Lost;
        for (int place = 0; place < Math.Min(run.Bag.Items.Count, KorvoDungeonDeathPenaltyParameter.BAG); place++)
        {
            var item = run.Bag.Items[place];
            (view.itemBagIndex[place], view.itemBagFlags[place], view.itemBagLostFlag[place]) = (item.Type.Key(), item.Flags(run),
                (byte)(lost.Contains(item) ? 1 : 0));
            run.Guises.NameOf(item.Type).Write(view.itemBagName, place);
        }
        foreach (var (place, gear) in GearPlaces.Of(run))
        {
            (view.equipIndex[place], view.equipFlags[place], view.equipLostFlag[place]) = (gear.Type.Key(), gear.Flags(run),
                (byte)(lost.Contains(gear) ? 1 : 0));
            gear.Type.Name.Write(view.equipName, place);
        }
        return view;
    }
}
