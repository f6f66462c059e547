using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Native;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests what a cleared dungeon brings, and what the player and the journal are told about it.</summary>
public sealed class WinningTests : GameDataTest
{
    static KorvoDungeonResultViewParameter ResultOfClear(string dungeon)
    {
        foreach (var earlier in GameTables.Shared.Dungeons.Where(one => one.Code != dungeon)) Player.Progress.RecordOf(earlier.Code).Clears = 1;
        Data.EnterDungeon((dg.dungeon.Index)Key<dg.dungeon.Index>(dungeon), 0, "0123456789abcdef0123", 5, 1, usePortal: false, checkOnly: false, isRescue: false);
        var run = EntryPoints.Core.Runs.Play!.Run;
        run.End(Outcome.Clear);
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ExitDungeon, here);
        var view = new KorvoDungeonResultViewParameter();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadDungeonResultView, here, view);
        return view;
    }

    /// <summary>Returns the money that the table pays for every clear.</summary>
    static int PayOf(string dungeon) => GameTables.Shared.Dungeons[dungeon].Every!.Count;

    /// <summary>
    /// Checks the rewards for every clear and for the first one. In D11009 the party meets all conditions, so it gets the first of them twice.
    /// </summary>
    [Theory]
    [InlineData("D11002", 1, "お目ざめの薬 POTION_RESURRECTION 1")]
    [InlineData("D11006", 1, "クロエ Lv22")]
    [InlineData("D11009", 2, "門番の大盾")]
    [InlineData("D11010", 1, "竜の目覚まし")]
    public void Each_reward_has_a_name_and_what_is_counted_is_written_down(string dungeon, int times, string first)
    {
        var won = RunReward.AllOf(ResultOfClear(dungeon));
        Assert.Equal([$"お金 MONEY_EN {times * PayOf(dungeon)}", first], new[] { won[0], won[2] }.Select(Tell));

        static string Tell(RunReward winning)
        {
            var icon = new SceneObject("Reward").Add<RewardThumbnail>();
            icon.Show(winning.Gift!);
            if (winning.Gift!.creatureLevel is > 0 and var level) return $"{icon.GetRewardGiftName()} Lv{level}";
            var row = winning.Row!;
            return row.itemCount == 0 ? icon.GetRewardGiftName() : $"{icon.GetRewardGiftName()} {MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(row.itemIndex)} {row.itemCount}";
        }
    }

    /// <summary>The last condition of this dungeon is a number of defeated monsters.</summary>
    [Theory]
    [InlineData(-1, false, 1)]
    [InlineData(0, true, 2)]
    public void Whoever_meets_all_conditions_gets_the_reward_twice(int more, bool isDoubled, int times)
    {
        var run = Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons["D11002"], 1) { Party = [new(1, GameTables.Shared.Species["minato"], 3)] });
        run.Tally.Defeats = run.Dungeon.Bonuses.OfType<Defeats>().Single().Count + more;
        run.End(Outcome.Clear);
        var every = RunReward.AllOf(ResultView.Of(run))[0];
        Assert.Equal((isDoubled, times * PayOf("D11002")), (every.IsDoubled, every.Gift!.vellin));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1000, false)]
    public void Whoever_beats_a_boss_in_vain_is_told_that_it_was_luck(int rate, bool isMissed)
    {
        var setup = new Setup(GameTables.Shared.Dungeons["D11002"], 1) { Party = [new(1, GameTables.Shared.Species["minato"], 3)], BossDropRate = rate };
        var run = Run.Begin(GameTables.Shared, setup);
        run.Tally.BossesDefeated = 1;
        run.End(Outcome.Clear);
        var treasure = RunReward.AllOf(ResultView.Of(run))[1];
        Assert.Equal((isMissed, !isMissed), (treasure.IsMissed, treasure.IsNew));
    }

    /// <summary>Armour that belongs to the terrain of the dungeon brings more event points. ARMOR_04_00 belongs to the terrain of D13007.</summary>
    [Theory]
    [InlineData("D13005", "ARMOR_04_00", 100, 20)]
    [InlineData("D13007", "ARMOR_04_00", 110, 66)]
    [InlineData("D13007", "ARMOR_01_00", 100, 60)]
    public void Clothes_of_the_land_bring_more_points_of_its_event(string dungeon, string clothes, int dress, int points)
    {
        var member = new Member(1, GameTables.Shared.Species["minato"], 3) { Gear = [new(2, GameTables.Shared.Items[clothes])] };
        var run = Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons[dungeon], 1) { Party = [member] });
        run.End(Outcome.Clear);
        var reward = EventReward.Of(run, 100)!;
        Assert.Equal((dress, points, points), (reward.CostumeRate, reward.Points, PanelView.Of(run).eventPoint));
    }
}
