using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.GameCore;
using static Quorlane.Records.KorvoConst;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>A test of what the player has from day to day, and after a restart. It begins in the morning of 1 January 2027.</summary>
public abstract class DaysTest : CoreTest
{
    protected static GameData Data => GameData.Instance;
    private protected static Player Player => EntryPoints.Core.Player;

    protected DaysTest()
    {
        KeyValueStore.Shared.Clear();
        UiaData.CreateInstance(true);
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);
        GameData.DeleteInstance();
        GameData.CreateInstance();
        BeginDay(1);
    }

    public override void Dispose()
    {
        GameData.DeleteInstance();
        base.Dispose();
    }

    /// <summary>Sets the clock, and renews the missions as the client does then.</summary>
    protected static void BeginDay(int day, int month = 1)
    {
        UiaData.Instance.BrennikTimeOffset = 0;
        UiaData.Instance.BrennikTimeOffset = (int)(new DateTime(2027, month, day, 9, 10, 0) - GameData.GetNow()).TotalSeconds;
        Bind.KorvoCall_EdiAPI_V8(MsgV8.UpdateMissionState, here, new KorvoMissionDateParameter { datetime = GameData.GetNowQelTime() });
    }

    /// <summary>The player's data goes to the server, and comes back to a new game.</summary>
    protected static void Restart()
    {
        string saved = Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);
        EntryPoints.Core = new();
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, saved));
    }
}
