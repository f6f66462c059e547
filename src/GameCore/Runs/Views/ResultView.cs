using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>What a run came to, as far as the run itself knows. It stays empty until the run is over.</summary>
static class ResultView
{
    const byte Lost = 1;

    public static KorvoDungeonResultViewParameter Of(Run run)
    {
        var view = new KorvoDungeonResultViewParameter();
        if (run.Result is not { } result) return view;
        var setup = run.Setup;
        view.enableFlag = 1;
        view.exitResult = result.Outcome switch
        {
            Outcome.Clear => KorvoDungeonResultViewParameter.ExitResultClear,
            Outcome.Success => KorvoDungeonResultViewParameter.ExitResultSuccess,
            _ => KorvoDungeonResultViewParameter.ExitResultNone,
        };
        (view.dungeonIndex, view.worldAreaIndex, view.floorIndex) = (run.Dungeon.Key(), run.Dungeon.Data()?.AreaId ?? 0, Short(run.FloorNumber));
        var score = result.Score;
        view.SetScores(score.Sum, score.Parts.Sum());
        foreach (var (at, part) in score.Parts.Index()) view.scoreParameter[at] = part;
        foreach (var (at, isMet) in score.BonusesMet.Take(3).Index()) view.scoreBonusHit[at] = (short)(isMet ? 1 : 0);
        (view.starPoint, view.babelScoreFlag) = ((byte)score.Stars, (byte)(run.Dungeon.IsTower() ? 1 : 0));
        (view.scoreCheckDamageCount, view.scoreCheckDeadCount, view.scoreCheckKillCount) = (run.Tally.Wounds, run.Tally.Falls, run.Tally.Defeats);
        view.scoreCheckAverageRarity100 = setup.Party.Sum(member => member.Species.Rarity) * 100 / setup.Party.Count;
        view.scoreCheckExperience = result.Members.Sum(member => member.Experience - member.ExperienceBefore);
        view.carryVellinCount = result.Money;
        (view.boostMultipleVellin, view.boostMultipleBossDrop) = (Short(setup.MoneyRate), Short(setup.BossDropRate));
        view.rescueExecFlag = (byte)(setup.RescueFloor > 0 ? 1 : 0);
        for (int place = 0; place < result.Members.Count; place++) Show(run.Party.Members[place], result.Members[place], view, place);
        foreach (var (place, gear) in GearPlaces.Of(run))
        {
            (view.partiesEquipIndex[place], view.partiesEquipLevel[place]) = (gear.Type.Key(), Short(gear.Level));
            gear.Type.Name.Write(view.partiesEquipName, place);
        }
        uint capsule = GameTables.Shared.Items["CAPSULE"].Key();
        int carried = 0;
        // At home each stone of a bundle lies by itself, and can be sold so.
        var pieces = run.Bag.Items.Concat(run.Party.Haul).SelectMany(item => Enumerable.Repeat(item, item.Type.Kind == ItemKind.Stone ? item.Count : 1));
        foreach (var item in pieces.Take(KorvoDungeonResultViewParameter.CARRY))
        {
            (view.carryItemIndex[carried], view.carryItemXID[carried]) = ((int)item.Type.Key(), item.Id);
            view.carryItemLostMode[carried] = result.Lost.Contains(item) ? Lost : (byte)0;
            if (run.Party.Haul.Contains(item)) (view.carryItemCapsuleFlag[carried], view.carryItemBoxedIndex[carried]) = (1, (int)capsule);
            item.Type.Name.Write(view.carryItemName, carried++);
        }
        view.everyClearRewardDoubleFlag = (byte)(result.IsPerfect ? 1 : 0);
        foreach (var prize in result.Prizes) PrizeView.Show(prize, run, view);
        return view;
    }

    static void Show(Being member, MemberResult result, KorvoDungeonResultViewParameter view, int place)
    {
        (view.partiesExp[place, 0], view.partiesExp[place, 1]) = (result.ExperienceBefore, result.Experience);
        (view.partiesLevel[place, 0], view.partiesLevel[place, 1]) = (Short(result.LevelBefore), Short(result.Level));
        (view.partiesHp[place], view.partiesMaxHp[place], view.partiesSp[place]) = (Short(member.Hp), Short(member.MaxHp), Short(member.Sp));
        member.Species.Name.Write(view.partiesName, place);
    }
}
