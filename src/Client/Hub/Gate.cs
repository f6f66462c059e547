using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Hub;

/// <summary>The way from the home page into a dungeon. Until there is a map to choose from, the story goes on, or else its last dungeon is open again.</summary>
[Pending]
public static class Gate
{
    static GameData Data => GameData.Instance;

    public static void Open()
    {
        Data.UpdatePartyWarehouse(true);
        if (Data.ReadPartyUnitAll().FirstOrDefault(unit => GameData.IsSuspend((PartyUnitPlayingStatus)unit.status)) is { } away) AskToGoOn(away.unitIndex);
        else AskToSetOut();
    }

    static void AskToGoOn(int party) => CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, "冒険のつづき\n途中で休んでいるパーティがいます。\nつづきから冒険しますか？").Done(answer =>
    {
        if (answer == 0 && Data.EnterDungeon_Suspend(party) == ResultCode.NoError) Go();
    });

    static void AskToSetOut()
    {
        var story = Data.GetSenarilDungeonIndexList().ConvertAll(Data.ReadDungeonDataInfo);
        var dungeon = story.Find(row => row.DungeonCondition == DungeonCondition.StatusScenario) ?? story[^1];
        CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, $"{dungeon.Name}\n全{dungeon.MaxFloor}階　めやすのレベル　{dungeon.RightLevel}\n出発しますか？").Done(answer =>
        {
            if (answer == 0 && Data.IsEnableStatusEnterDungeon()) SetOut(dungeon);
        });
    }

    static void SetOut(dg.dungeon.DataInfo dungeon)
    {
        string key = Guid.NewGuid().ToString("N")[..20];
        Data.EnterDungeon(dungeon.DungeonIndex, 0, key, (uint)Random.Shared.Next(), 1, false, false, false);
        UiaData.Instance.SaveGameDataJSONtoServer();
        Go();
    }

    static void Go() => GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
}
