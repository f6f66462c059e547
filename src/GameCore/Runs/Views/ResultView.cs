using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the part of the client's result record that is about the run itself. The record stays empty until the run is over.</summary>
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
        view.dungeonIndex = run.Dungeon.Key();
        view.worldAreaIndex = run.Dungeon.Data()?.AreaId ?? 0;
        view.floorIndex = Short(run.FloorNumber);
        ShowScore(run, result.Score, view);
        ShowTally(run, result, view);
        view.carryVellinCount = result.Money;
        view.boostMultipleVellin = Short(setup.MoneyRate);
        view.boostMultipleBossDrop = Short(setup.BossDropRate);
        view.rescueExecFlag = (byte)(setup.RescueFloor > 0 ? 1 : 0);
        for (int place = 0; place < result.Members.Count; place++) ShowMember(run.Party.Members[place], result.Members[place], view, place);
        ShowGear(run, view);
        ShowItems(run, result, view);
        view.everyClearRewardDoubleFlag = (byte)(result.IsPerfect ? 1 : 0);
        foreach (var prize in result.Prizes) PrizeView.Show(prize, run, view);
        return view;
    }

    static void ShowScore(Run run, Score score, KorvoDungeonResultViewParameter view)
    {
        // The first score includes the bonuses for the dungeon's extra tasks, and the second one does not.
        view.SetScores(score.Sum, score.Parts.Sum());
        foreach (var (at, part) in score.Parts.Index()) view.scoreParameter[at] = part;
        foreach (var (at, isMet) in score.BonusesMet.Take(3).Index()) view.scoreBonusHit[at] = (short)(isMet ? 1 : 0);
        view.starPoint = (byte)score.Stars;
        // "Babel" is the client's word for the tower.
        view.babelScoreFlag = (byte)(run.Dungeon.IsTower() ? 1 : 0);
    }

    static void ShowTally(Run run, Result result, KorvoDungeonResultViewParameter view)
    {
        var party = run.Setup.Party;
        view.scoreCheckDamageCount = run.Tally.Wounds;
        view.scoreCheckDeadCount = run.Tally.Falls;
        view.scoreCheckKillCount = run.Tally.Defeats;
        view.scoreCheckAverageRarity100 = party.Sum(member => member.Species.Rarity) * 100 / party.Count;
        view.scoreCheckExperience = result.Members.Sum(member => member.Experience - member.ExperienceBefore);
    }

    static void ShowGear(Run run, KorvoDungeonResultViewParameter view)
    {
        foreach (var (place, gear) in GearPlaces.Of(run))
        {
            view.partiesEquipIndex[place] = gear.Type.Key();
            view.partiesEquipLevel[place] = Short(gear.Level);
            gear.Type.Name.Write(view.partiesEquipName, place);
        }
    }

    static void ShowItems(Run run, Result result, KorvoDungeonResultViewParameter view)
    {
        uint capsule = GameTables.Shared.Items["CAPSULE"].Key();
        // A bundle of stones has a row for each stone, because the player can sell them one by one.
        var pieces = run.Bag.Items.Concat(run.Party.Haul).SelectMany(item => Enumerable.Repeat(item, item.Type.Kind == ItemKind.Stone ? item.Count : 1));
        foreach (var (row, item) in pieces.Take(KorvoDungeonResultViewParameter.CARRY).Index())
        {
            view.carryItemIndex[row] = (int)item.Type.Key();
            view.carryItemXID[row] = item.Id;
            view.carryItemLostMode[row] = result.Lost.Contains(item) ? Lost : (byte)0;
            // The haul is what the party has sent home. The results show these items as capsules at first.
            if (run.Party.Haul.Contains(item))
            {
                view.carryItemCapsuleFlag[row] = 1;
                view.carryItemBoxedIndex[row] = (int)capsule;
            }
            item.Type.Name.Write(view.carryItemName, row);
        }
    }

    static void ShowMember(Being member, MemberResult result, KorvoDungeonResultViewParameter view, int place)
    {
        view.partiesExp[place, 0] = result.ExperienceBefore;
        view.partiesExp[place, 1] = result.Experience;
        view.partiesLevel[place, 0] = Short(result.LevelBefore);
        view.partiesLevel[place, 1] = Short(result.Level);
        view.partiesHp[place] = Short(member.Hp);
        view.partiesMaxHp[place] = Short(member.MaxHp);
        view.partiesSp[place] = Short(member.Sp);
        member.Species.Name.Write(view.partiesName, place);
    }
}
