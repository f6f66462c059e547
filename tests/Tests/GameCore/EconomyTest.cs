using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>A test with the things of a new player, as screens ask for them.</summary>
public abstract class EconomyTest : CoreTest
{
    protected EconomyTest() => Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);

    protected Client.GameData Data { get; } = new();
    private protected static Player Player => EntryPoints.Core.Player;
    protected static string Saved => Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);
    protected static uint Key<T>(string code) => MasterTables.Shared.Key<T>(code);

    /// <summary>The way to the server and back, into a new core.</summary>
    protected static void Restart()
    {
        string saved = Saved;
        EntryPoints.Core = new();
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, saved));
        Assert.Equal(saved, Saved);
    }
}
