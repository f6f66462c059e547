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

/// <summary>Prepares everything that a screen needs: a game core with a new player, and the managers with the data that the client has loaded.</summary>
public static class PlayingGame
{
    /// <summary>Creates the game core and all managers anew.</summary>
    /// <param name="equip">Gives the player things that a new player does not have; null for none.</param>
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

    /// <summary>Marks the opening as finished, and unlocks everything at school.</summary>
    static void KnowTheSchool()
    {
        const int LowMarks = 0, Opening = 1, HighMarks = 3;
        foreach (int marks in (int[])[LowMarks, HighMarks]) GameData.Instance.WriteExOptionData(marks, -1);
        GameData.Instance.WriteExOptionData(Opening, (int)GameOption.OpeningIsOver);
    }

    /// <summary>Deletes the managers that do not belong to a scene object. They would still exist in the next scene.</summary>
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
