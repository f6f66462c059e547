using Quorlane.Client.Assets;
using Quorlane.Client.Characters;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.KorvoConst;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>A test with a new player, whose things the client has at hand.</summary>
public abstract class GameDataTest : CoreTest
{
    protected static GameData Data => GameData.Instance;
    protected static PartyStatus[] Roster => [.. Data.GetPartyWarehouse()];

    protected GameDataTest()
    {
        KeyValueStore.Shared.Clear();
        UiSetup.Prepare();
        ResourceCache.CreateInstance(true);
        ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource("system", Bundles.Load("system")));
        ScreenLocker.CreateInstance(true);
        SoundSystem.CreateInstance(true);
        UiaData.CreateInstance(true);
        GraphicsSystem.CreateInstance();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, here, 1);
        GameData.DeleteInstance();
        GameData.CreateInstance();
        Data.Initialize();
        Data.UpdatePartyWarehouse(true);
        Data.RefreshWarehouse();
    }

    public override void Dispose()
    {
        GameData.DeleteInstance();
        GraphicsSystem.DeleteInstance();
        base.Dispose();
    }
}
