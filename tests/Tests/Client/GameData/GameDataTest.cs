using Quorlane.Client;
using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.TestScenes;
using GameData = Quorlane.Client.GameData;
using Player = Quorlane.GameCore.Player;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>A test with a new player, whose things the client has at hand.</summary>
public abstract class GameDataTest : CoreTest
{
    protected GameDataTest() => PlayingGame.Start();

    protected static GameData Data => GameData.Instance;
    private protected static Player Player => EntryPoints.Core.Player;
    protected static PartyStatus[] Roster => [.. Data.GetPartyWarehouse()];
    protected static string Saved => Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);
    protected static uint Key<T>(string code) => MasterTables.Shared.Key<T>(code);

    public override void Dispose()
    {
        PlayingGame.End();
        base.Dispose();
    }

    /// <summary>The player's data goes to the server, and comes back to a new game.</summary>
    protected static void Restart() => Restart(Saved);

    protected static void Restart(string saved)
    {
        EntryPoints.Core = new();
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, saved));
    }
}
