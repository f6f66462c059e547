/*
 * Moves the game's clock to chosen days and checks which boosts, events and places are open then,
 * and what boost items do to a run. The day is set through the time offset in UiaData, so SetDay
 * comes first in a test, before anything is read or a dungeon is entered. The item tests put
 * potions into the player's materials, tell the core which ones to use with WriteDungeonBoostItem,
 * and then start a run with Enter, which is when the potions are spent.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Tests days on which players get more than usual, and items that have the same effect for one run.</summary>
public sealed class BoostTests : GameDataTest
{
    static Dictionary<string, int> Materials => Player.Purse.Materials;
    /// <summary>
    /// Hides the inherited method, which returns a uint, and gives the enum value that the client's
    /// methods take. A uint cannot be cast directly to an open type parameter, hence Enum.ToObject.
    /// </summary>
    static new T Key<T>(string code) where T : Enum => (T)Enum.ToObject(typeof(T), MasterTables.Shared.Key<T>(code));

    /// <summary>
    /// Aims at noon, which keeps the time well away from the change of day on either side.
    /// </summary>
    static void SetDay(string day) => UiaData.Instance.BrennikTimeOffset = (int)(DateTime.Parse(day).AddHours(12) - GameData.GetNow()).TotalSeconds;

    /// <summary>Checks which boosts are active on a day. The first day is a Monday.</summary>
    [Theory]
    [InlineData("2026-07-06", "", "night_school", "CHARA_EXP")]
    [InlineData("2026-07-06", "MARKET", "night_school", "")]
    [InlineData("2026-07-11", "MARKET", "night_school market_day", "AREA_KOZENI EVENT_POINT")]
    [InlineData("2027-01-02", "MARKET", "night_school market_day new_year", "AREA_KOZENI EVENT_POINT AREA_UNLOCK_KEY")]
    [InlineData("2026-07-08", "", "night_school study_week", "CHARA_EXP MERGE_DAISEIKOU")]
    public void Each_day_has_its_boosts(string day, string area, string rows, string effects)
    {
        SetDay(day);
        Assert.Equal(rows.Split(' '), Data.GetActiveBoostData().Select(row => MasterTables.Shared.Of<xd.Boost.DataInfo>().CodeOf(row.index)));
        // Without an area the default index is asked for, and the answer differs: on the Monday,
        // night_school gives CHARA_EXP there but nothing for MARKET.
        var inForce = Data.ReadBoostExecute(area == "" ? default : Key<world.area.Index>(area));
        Assert.Equal(effects, string.Join(' ', inForce.Select(boost => $"{(DungeonBoost.EffectIndex)boost.effectIndex}"["BOOST_".Length..])));
        Assert.Equal(rows.Contains("study"), Data.IsBoostEventInSession());
    }

    /// <summary>At New Year, the market is open on every day of the week.</summary>
    [Theory]
    [InlineData("2026-04-07", "2026-04-07 23:59:59")]
    [InlineData("2026-04-08", null)]
    [InlineData("2027-01-01", "2027-01-03 23:59:59")]
    [InlineData("2028-01-03", "2028-01-03 23:59:59")]
    public void Events_open_all_days(string day, string? end)
    {
        SetDay(day);
        var open = Data.ReadOpenDailyEventExecute();
        // A null end means that no event is open, so the list must be empty and MARKET closed, as
        // on Wednesday 2026-04-08, one day after an event ended.
        Assert.Equal(end == null ? [] : [DateTime.Parse(end)], open.Select(one => GameData.QelDateTimeToSystem((uint)one.endDate)));
        Assert.Equal(end != null, GroundMapEventArea.GetCurrentActiveAreas(GameData.GetNow()).Any(area => area.Index == MasterTables.Shared.Key<world.area.Index>("MARKET")));
    }

    /// <summary>
    /// PEBBLES and MARKET end at the midnight after their last day: seen from Saturday the 11th,
    /// MARKET ends as Monday the 13th begins. LANTERNS ends one second before midnight.
    /// </summary>
    [Theory]
    [InlineData("2026-07-08", "PEBBLES", "2026-07-09")]
    [InlineData("2026-07-11", "MARKET", "2026-07-13")]
    [InlineData("2026-12-16", "LANTERNS", "2027-01-15 23:59:59")]
    public void Places_close_when_their_last_day_is_over(string day, string area, string end)
    {
        SetDay(day);
        Assert.Equal(DateTime.Parse(end), MapEventAreaItem.EndOf(Data.GetWorldAreaDataInfo(Key<world.area.Index>(area))));
    }

    static void Enter(string dungeon) =>
        Data.EnterDungeon(Key<dg.dungeon.Index>(dungeon), 0, "0123456789abcdef0123", 5, 1, usePortal: false, checkOnly: false, isRescue: false);

    /// <summary>A run uses up only those boost items that help in its dungeon. They work for this run alone.</summary>
    [Fact]
    public void Boost_items_work_for_one_run()
    {
        SetDay("2026-07-11");
        string[] codes = ["KOZENI_POTION_01", "BOSS_DROP_POTION_01", "GAKUEN_EXP_POTION_01"];
        foreach (string code in codes) Materials[code] = 2;
        var dungeon = Key<dg.dungeon.Index>("D13005");
        Assert.Equal([1, 0, 1], Data.ReadBoostItem(dungeon).Select(item => (int)item.usefulFlag));
        Assert.All(Data.ReadBoostItem(Key<dg.dungeon.Index>("D13007")), item => Assert.Equal((2, 0), (item.count, item.usefulFlag)));

        // The fourth potion is one the test gave the player none of. Choosing it must not disturb
        // the others, and the panel shows only the two that help here.
        Data.WriteDungeonBoostItem(Key<world.area.Index>("MARKET"), [.. codes.Append("CHARA_EXP_POTION_01").Select(Key<dg.item.Index>)]);
        Enter("D13005");
        Assert.Equal([1, 2, 1], codes.Select(code => Materials[code]));
        var play = EntryPoints.Core.Runs.Play!;
        // The money rate is 200 with the potion and 150 in the second run without it, so the
        // potion adds 50 to what the day gives.
        Assert.Equal((200, 100, 100), (play.Run.Setup.MoneyRate, play.Run.Setup.BossDropRate, play.Run.Setup.ExperienceRate));
        Assert.Equal([(uint)Key<dg.item.Index>(codes[0]), (uint)Key<dg.item.Index>(codes[2])], play.Panel.boostItemIndex.Where(item => item != 0));

        play.Run.End(Outcome.Clear);
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ExitDungeon, here);
        var view = new KorvoDungeonResultViewParameter();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadDungeonResultView, here, view);
        Assert.Equal((150, 200, 150), (view.boostMultipleUserExperience, view.boostMultipleVellin, view.boostMultipleEventPoint));
        Assert.Equal(view.carryEventPointAll, Player.EventPointsLeft("MARKET"));

        // No items are chosen this time. The earlier choice must be forgotten, or the counts would
        // fall again.
        Enter("D13005");
        Assert.Equal([1, 2, 1], codes.Select(code => Materials[code]));
        Assert.Equal(150, EntryPoints.Core.Runs.Play!.Run.Setup.MoneyRate);
    }

    [Fact]
    public void What_was_told_for_a_run_that_never_began_does_not_count_for_the_next()
    {
        SetDay("2026-07-11");
        Materials["KOZENI_POTION_01"] = 2;
        var goBack = NaData.Instance.Remember();
        Data.WriteRescueExecute(new() { signature = 7, startFloorIndex = 1, deadFloorIndex = 2 });
        Data.WriteDungeonBoostItem(Key<world.area.Index>("MARKET"), [Key<dg.item.Index>("KOZENI_POTION_01")]);
        // Takes back the rescue and the boost item written since Remember, so the next run starts
        // at rescue floor 0 and both potions remain.
        goBack();
        Enter("D13005");
        Assert.Equal((2, 0), (Materials["KOZENI_POTION_01"], EntryPoints.Core.Runs.Play!.Run.Setup.RescueFloor));
    }
}
