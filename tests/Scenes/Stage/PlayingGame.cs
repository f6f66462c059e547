using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.lunet;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>The game as a screen finds it: a new player's core, and the managers with all that the client has at hand. Each start makes them anew.</summary>
public static class PlayingGame
{
    /// <param name="equip">Gives the player more than everybody begins with.</param>
    public static void Start(Action? equip = null)
    {
        KeyValueStore.Shared.Clear();
        UiaData.SetVoiceDownloadState(true);
        EntryPoints.Core = new();
        UiSetup.Prepare();
        Bootstrap.LoadResidentBundles();
        UiaData.CreateInstance(true);
        NaData.CreateInstance(true);
        SkData.Open();
        UiaData.Instance.sk.RegistBrennik();
        UiaData.Instance.Player.SetPlayer(new());
        SkAssetInfo.CreateInstance(true);
        SkMasterData.CreateInstance(true);
        UiaData.Instance.sk.GetMasterData().Done(SkMasterData.Instance.Store);
        SkData.Finish();
        SoundSystem.CreateInstance(true);
        StartSounds();
        ScreenLocker.CreateInstance(true);
        NotificationWindow.CreateInstance("System/NotificationWindow", true);
        End();
        GraphicsSystem.CreateInstance();
        SceneObjectManager.CreateInstance();
        GameData.CreateInstance();
        Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.InitializeGameData, new(20), 1);
        GraphicsSystem.Instance.AllGetCharacterMotionDataFromNativeDatabase();
        KnowTheSchool();
        equip?.Invoke();
        GameData.Instance.Initialize();
        GameData.Instance.UpdatePartyWarehouse(true);
        GameData.Instance.RefreshWarehouse();
        ScenarioScriptManager.Startup();
    }

    /// <summary>The opening is over, and everything is open.</summary>
    static void KnowTheSchool()
    {
        const int LowMarks = 0, Opening = 1, HighMarks = 3;
        foreach (int marks in (int[])[LowMarks, HighMarks]) GameData.Instance.WriteExOptionData(marks, -1);
        GameData.Instance.WriteExOptionData(Opening, (int)GameOption.OpeningIsOver);
    }

    /// <summary>Ends what does not live on scene objects, and so would outlast them.</summary>
    public static void End()
    {
        ScenarioScriptManager.DeleteInstance();
        GameData.DeleteInstance();
        SceneObjectManager.DeleteInstance();
        GraphicsSystem.DeleteInstance();
    }

    static async Routine StartSounds()
    {
        await Engine.Wait.For(SoundSystem.Instance.IsReady);
        SoundSystem.Instance.InitializeGameMainMode();
        await SoundAulo.Instance.StartGame();
    }
}
