/*
 * Notes the name of each core message while the game starts, to check that the player's own data
 * is asked for before the world's and that a stored graphic level is taken over.
 */
using Quorlane.Client.Shell;
using Quorlane.Engine;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

public sealed class GameDataStartTests : GameTest
{
    protected override object? OnCoreCall(string name, object?[] arguments)
    {
        if (name == "KorvoCall_EdiAPI_V8__") AddNote($"{(MsgV8)(int)arguments[0]!}");
        return null;
    }

    [Fact]
    public void The_players_things_are_read_before_the_worlds()
    {
        KeyValueStore.Shared.Set("InitialGraphicLevel", 3);
        EnterGame();
        string[] order =
        [
            "ReadPartyUnitAll", "ReadPartyWarehouseAll", "ReadItemBagSet", "ReadWorldIndexList", "ReadWorldAreaSummary", "ReadDungeonSummary",
            "ReadWorldAreaDataInfo", "ReadDungeonDataInfo", "ReadDungeonJCostIndexList",
        ];
        // Distinct keeps the first time a message was sent, so later repeats do not count.
        Assert.Equal(order, TakeNotes().Split(' ').Distinct().Where(order.Contains));
        Assert.Equal((2, -1), (GameOption.Instance.GeneralQuality, KeyValueStore.Shared.GetInt("InitialGraphicLevel")));
    }
}
