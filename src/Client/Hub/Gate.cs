using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The way from the home page into a dungeon. Until there is a map to choose from, the story goes on, or else its last dungeon is open again.</summary>
[Pending]
public static class Gate
{
    static GameData Data => GameData.Instance;

    /// <summary>The map is of no use while nobody can change the party.</summary>
    public static bool IsNeeded => ResourceCache.LoadSync<SceneObject>("menu/CharcterPartyEdit") == null;

    /// <returns>Resolves when the player has decided.</returns>
    public static Promise Open()
    {
        Data.UpdatePartyWarehouse(true);
        var parties = Data.ReadPartyUnitAll();
        if (parties.FirstOrDefault(party => GameData.IsSuspend((PartyUnitPlayingStatus)party.status)) is { } resting) return AskToGoOn(resting.unitIndex);
        if (parties.FirstOrDefault(party => party.status == (byte)PartyUnitPlayingStatus.Request) is { } fallen) return AskToBringHome(fallen.unitIndex);
        return AskToSetOut();
    }

    static Promise AskToGoOn(int party) => Ask(Words.Of(GATE__DIALOG_GO_ON), () =>
    {
        if (Data.EnterDungeon_Suspend(party) == ResultCode.NoError) Go();
    });

    static Promise AskToBringHome(int party) =>
        Ask(Words.Of(GATE__DIALOG_BRING_HOME), () =>
        {
            Data.ExitDungeonGiveupRescue(party);
            UiaData.Instance.SaveGameDataJSONtoServer();
        });

    static Promise AskToSetOut()
    {
        var story = Data.GetSenarilDungeonIndexList().ConvertAll(Data.ReadDungeonDataInfo);
        var dungeon = story.Find(row => row.DungeonCondition == DungeonCondition.StatusScenario) ?? story[^1];
        return Ask(Words.Of(GATE__DIALOG_SET_OUT, ("dungeon", dungeon.Name), ("floors", dungeon.MaxFloor), ("level", dungeon.RightLevel)), () => SetOut(dungeon));
    }

    /// <summary>Nothing can be sold yet, so that a full warehouse keeps nobody at home. Who goes, and with what, the party settles by itself.</summary>
    static void SetOut(dg.dungeon.DataInfo dungeon)
    {
        Data.SetupPartyUnitRecommended(0, dungeon.DungeonIndex);
        Data.SetupEquipItemRecommended(0, dungeon.DungeonIndex);
        if (Enter(checkOnly: true) != ResultCode.NoError)
        {
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GATE__DIALOG_CLOSED));
            return;
        }
        Enter(checkOnly: false);
        UiaData.Instance.SaveGameDataJSONtoServer();
        Go();

        ResultCode Enter(bool checkOnly) => Data.EnterDungeon(
            dungeon.DungeonIndex, 0, Guid.NewGuid().ToString("N")[..20], (uint)Random.Shared.Next(), 1, false, checkOnly, false);
    }

    static Promise Ask(string question, Action act) => CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, question).Then(answer =>
    {
        if (answer == 0) act();
    });

    static void Go() => GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
}
