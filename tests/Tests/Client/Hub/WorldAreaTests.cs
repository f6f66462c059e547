/*
 * Replaces the answers of the game core with small made-up areas and checks what the client
 * concludes from them. A string with one letter per dungeon describes an area; Prepare turns it
 * into four answers that read this string, and then builds GameData anew. The tests then ask the
 * area for its state, its restoration and its dungeons, so Prepare has to run before the first of
 * these questions.
 */
using Quorlane.Client;
using Quorlane.GameCore;
using AreaState = Quorlane.Records.world.area.AreaState;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.dg.dungeon.DifficultyMode;

namespace Quorlane.Tests;

/// <summary>Tests areas and their dungeons, depending on how far the player has come in each.</summary>
public sealed class WorldAreaTests : CoreTest
{
    const uint Area = 5, First = 100;

    /// <summary>
    /// A dungeon can be closed (-), open for the story (o), open but not cleared (f), or cleared
    /// with two or three star points (2 and 3). The tests share these entries and only read them.
    /// </summary>
    static readonly Dictionary<char, KorvoDungeonTotalState> states = new()
    {
        ['-'] = new(),
        ['o'] = new() { condition = (int)DungeonCondition.StatusScenario },
        ['f'] = new() { condition = (int)DungeonCondition.StatusFree },
        ['2'] = new() { condition = (int)DungeonCondition.StatusFree, state = 0x80, bookStateStarPoint = 2 },
        ['3'] = new() { condition = (int)DungeonCondition.StatusFree, state = 0x80, bookStateStarPoint = 3 },
    };

    readonly world.area.DataInfo area = new() { Index = Area };

    /// <summary>Lets the game core answer with an area of dungeons.</summary>
    /// <param name="dungeons">A letter for the state of each dungeon.</param>
    void Prepare(string dungeons)
    {
        Answers[MsgV8.ReadDungeonSummary] = (in Message message) => message.AnswerList(
            [.. dungeons.Select((_, i) => new KorvoDungeonSummaryResult { areaIndex = Area, dungeonIndex = First + (uint)i })]);
        Answers[MsgV8.ReadDungeonIndexList] = (in Message message) =>
        {
            for (int i = 0; i < dungeons.Length; i++) message.Words[i] = First + (uint)i;
            return dungeons.Length;
        };
        Answers[MsgV8.ReadDungeonDataInfo] = (in Message message) => message.Answer(new dg.dungeon.DataInfo { Index = (uint)message.Argument0, AreaId = Area });
        // Dungeon numbers start at 100, so a question about 101 picks the second letter of the
        // string.
        Answers[MsgV8.ReadDungeonTotalState] = (in Message message) => message.Answer(states[dungeons[message.Argument0 - (int)First]]);
        // GameData is one shared instance, and without a new one the world of an earlier case
        // could still answer. The answers above must be in place before the world cache is set up.
        GameData.DeleteInstance();
        GameData.CreateInstance();
        GameData.Instance.InitWorldCache();
    }

    public override void Dispose()
    {
        GameData.DeleteInstance();
        base.Dispose();
    }

    [Theory]
    [InlineData("", AreaState.Closed, 0, false)]
    [InlineData("---", AreaState.Closed, 0, false)]
    [InlineData("o--", AreaState.New, 0, false)]
    [InlineData("2o-", AreaState.Opened, 22, false)]
    [InlineData("32", AreaState.Cleared, 83, false)]
    [InlineData("33", AreaState.Completed, 100, true)]
    public void An_area_opens_with_its_dungeons(string dungeons, AreaState state, int restored, bool hardIsOpen)
    {
        Prepare(dungeons);
        // Restoration is the share of star points, three for a dungeon, rounded down: "2o-" has 2
        // of 9 and gives 22, "32" has 5 of 6 and gives 83.
        Assert.Equal((state, restored, hardIsOpen),
            (area.GetStateByDifficulty(DIFFICULTY_MODE_NONE), area.GetFukkoudo(DIFFICULTY_MODE_NORMAL), area.GetOpenedByDifficulty(DIFFICULTY_MODE_HARD)));
    }

    [Theory]
    [InlineData(world.area.Category.CATEGORY_SCENARIO, "StatusFree StatusScenario StatusClose")]
    [InlineData(world.area.Category.CATEGORY_WEAPON, "StatusFree StatusScenario StatusClose")]
    public void Dungeons_open_one_after_the_other(world.area.Category category, string expected)
    {
        area.Category = (byte)category;
        // In the story, the game core decides which dungeons are open. In other areas, the player must have cleared the dungeons before.
        Prepare(category == world.area.Category.CATEGORY_SCENARIO ? "fo-" : "3ff");
        // In "3ff", the core reports the last two dungeons as free, but the client goes by the one
        // before: the second follows a cleared dungeon and becomes StatusScenario, the third
        // follows an uncleared one and is closed.
        Assert.Equal(expected, string.Join(' ', area.Dungeons.Select(dungeon => dungeon.GetDungeonCondition(area))));
    }
}
