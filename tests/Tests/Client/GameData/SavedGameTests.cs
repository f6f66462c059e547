using System.Text.Json.Nodes;
using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.Rules;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests that all data of a player is the same after it was saved on the server and loaded into a new game.</summary>
public sealed class SavedGameTests : GameDataTest
{
    static JsonObject Sections => JsonNode.Parse(Saved)!.AsObject();

    /// <summary>The names of the player's sections. Leaves out sections with numbers from 100 on, because they only continue long lists.</summary>
    static IEnumerable<string> Names => new Core().Save.Changed.Select(section => section.Name).Where(name => !name.EndsWith("00"));

    static void Load(string saved)
    {
        Restart(saved);
        Data.InitializeParameter();
        Data.RefreshWarehouse();
    }

    [Fact]
    public void Whatever_has_changed_comes_back()
    {
        var before = Sections;
        var item = Data.GetItemWarehouse()[0];
        Data.WriteGameOption((int)Const.GameOptionIndex.AutoWalkItemFlag, 0);
        Data.AddMoney(100);
        Data.currentPrisetNo = 2;
        Data.GetItemBagSet(3)!.AddItem(item.XId, (uint)item.Id, 1);
        Data.GetItemBagSet(3)!.UpdateBagSetToNative();
        Data.ModifyDungeonBookState((dg.dungeon.Index)Const.DungeonIndex.D11001, 2, ModifyDungeonBookStateMethod.StarPoint);
        Data.ClearItemBookNewIconFlag();
        Data.MissionProgressLogin(false);
        Data.MissionProgressGachaSingle();
        Data.JoinGuild();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.WriteHintValue, here, 3, 1);
        Data.UpdateWantedPersonState(GameData.GetNow());
        Data.SetItemCheckStatus(item.XId, true);
        Data.GiftRewardByIndex((dg.reward.Index)Const.RewardIndex.TUTORIAL_CHAR_STRENGTHING_CHAR);

        var after = Sections;
        foreach (string name in Names) Assert.False(JsonNode.DeepEquals(before[name], after[name]), $"{name} is as it was.");
        string saved = Saved;
        Load(saved);
        Assert.Equal(saved, Saved);
    }
}
