using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Lists what a defeat takes, also for a player who still decides whether to call for rescue.</summary>
static class LossView
{
    public static KorvoDungeonDeathPenaltyParameter Of(Run run)
    {
        // In some dungeons, defeated characters also lose the experience from the run.
        bool losesExperience = run.Dungeon.Learning == Learning.Restore;
        var view = new KorvoDungeonDeathPenaltyParameter { enableFlag = 1, creatureRestoreFlag = (byte)(losesExperience ? 1 : 0) };
        // While the run is in progress, show what a defeat would take.
        var result = run.Result ?? new Result(run, Outcome.Dead);
        ShowBag(run, result, view);
        ShowGear(run, result, view);
        return view;
    }

    static void ShowBag(Run run, Result result, KorvoDungeonDeathPenaltyParameter view)
    {
        // BAG is the number of items for which the record has room.
        for (int place = 0; place < Math.Min(run.Bag.Items.Count, KorvoDungeonDeathPenaltyParameter.BAG); place++)
        {
            var item = run.Bag.Items[place];
            view.itemBagIndex[place] = item.Type.Key();
            view.itemBagFlags[place] = item.Flags(run);
            view.itemBagLostFlag[place] = (byte)(result.Lost.Contains(item) ? 1 : 0);
            run.KnownNameOf(item.Type).Write(view.itemBagName, place);
        }
    }

    static void ShowGear(Run run, Result result, KorvoDungeonDeathPenaltyParameter view)
    {
        foreach (var (place, gear) in GearPlaces.Of(run))
        {
            view.equipIndex[place] = gear.Type.Key();
            view.equipFlags[place] = gear.Flags(run);
            view.equipLostFlag[place] = (byte)(result.Lost.Contains(gear) ? 1 : 0);
            gear.Type.Name.Write(view.equipName, place);
        }
    }
}
