/*
 * Checks the lines in which `Narrator` tells the player what happens in a run. The table pairs
 * single events with their lines, and the last test tells several events in a row to one narrator,
 * because there the wording depends on what came before.
 */
using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.Tests;

public class NarratorTests : DungeonTest
{
    /// <summary>
    /// Being 1 is Minato and 2 is Akari, in the order in which they enter. `By: 0` names no
    /// attacker, so the arrow is left out. Money that goes from 50 to 20 is told as 30 paid.
    /// </summary>
    public static TheoryData<Event, string> Lines => new()
    {
        { new Wounded(2, 7, 30, By: 1, Critical: false), "ミナト → アカリに7のダメージ　残り30" },
        { new Wounded(2, 7, 30, By: 1, Critical: true), "ミナト → アカリに7のダメージ（会心）　残り30" },
        { new Wounded(2, 7, 30, By: 0, Critical: false), "アカリに7のダメージ　残り30" },
        { new ItemTaken(1, 9, "FOOD_RICE_1", 1), "おにぎりを拾った" },
        { new ItemTaken(1, 9, "FOOD_RICE_1", 3), "おにぎり×3を拾った" },
        { new MoneyChanged(50, 20), "30ベリンを払った" },
        { new Opened(1, 9, "TREASURE_NORMAL_1"), "宝箱が開いた" },
        { new Opened(1, 9, "TREASURE_NORMAL_3"), "宝箱に罠がしかけてあった！" },
        { new Opened(1, 9, "NEREUSIUM_1"), "むらさきの鉱脈がくだけた" },
        { new TrapsCleared(2), "まわりの罠が2個消えた" },
        { new TrapsCleared(0), "まわりに罠はなかった" },
        { new Seethed(2, BossRagePhase.Began, Gauge: 40, Turns: 5), "アカリの体から蒸気が噴き出した！\n5ターン以内に40のダメージで止まる" },
        { new Ended(Outcome.Clear), "── 踏破！ ──" },
    };

    [Theory, MemberData(nameof(Lines))]
    public void What_happens_is_told_in_a_line(Event happened, string line) =>
        Assert.Equal(line, new Narrator(Enter("minato", "akari")).Tell(happened));

    [Fact]
    public void What_a_thing_is_comes_as_a_surprise()
    {
        var run = Enter("minato", "akari");
        var scroll = run.Tables.Items["SCROLL_MAP"];
        var guise = run.Tables.Guises.First(look => look.Kind == ItemKind.Scroll);
        // The same scroll is used twice, with its discovery in between, so its name must change
        // from the guise to the real one.
        Event[] events = [new ItemUsed(1, 9, scroll.Code), new Identified(scroll.Code, guise.Code), new ItemUsed(1, 9, scroll.Code)];
        Assert.Equal([$"ミナトは{guise.Name}を使った", $"{guise.Name}は{scroll.Name}だった！", $"ミナトは{scroll.Name}を使った"],
            new Narrator(run).Tell(events).Select(told => told.Line));
    }
}
