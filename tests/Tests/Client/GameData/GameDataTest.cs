using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.TestScenes;
using GameData = Quorlane.Client.GameData;
using Player = Quorlane.GameCore.Player;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>A test with a new player, whose data the client has already loaded.</summary>
public abstract class GameDataTest : CoreTest
{
    /// <param name="day">
    /// The first day of the test, for things that exist only on certain days. The game's time never goes back, so it must begin on this day.
    /// </param>
    protected GameDataTest(string? day = null)
    {
        if (day != null) SetDay.Begin(day);
        PlayingGame.Start();
    }

    protected static GameData Data => GameData.Instance;
    private protected static Player Player => EntryPoints.Core.Player;
    protected static PartyStatus[] Roster => [.. Data.GetPartyWarehouse()];
    protected static string Saved => Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);
    protected static uint Key<T>(string code) => MasterTables.Shared.Key<T>(code);

    /// <summary>Returns whether the screen at the given address agrees to open.</summary>
    protected static bool Opens(string path, object? param = null)
    {
        var address = new Uri(GroundMain.SCHEME + path);
        return ResourceCache.LoadSync<SceneObject>(address.LocalPath[1..])!.Get<FrameBase>()!
            .Opens(new() { Uri = address, UriParam = GroundMain.ParseQuery(address.Query), Param = param });
    }

    public override void Dispose()
    {
        PlayingGame.End();
        base.Dispose();
    }

    /// <summary>Saves the player's data as for the server, and loads it into a new game.</summary>
    protected static void Restart() => Restart(Saved);

    protected static void Restart(string saved)
    {
        EntryPoints.Core = new();
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, here, saved));
    }
}
