using Quorlane.Client;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class GameOptionTests : GameTest
{
    static GameOption Options => GameOption.Instance;

    public GameOptionTests() => EnterGame();

    [Fact]
    public void Options_outlive_the_program()
    {
        Options.SoundVolumeBGM = 2;
        Options.GeneralQuality = 0;
        Options.DungeonCameraDir = 2;
        Options.AutoBattle = 0;
        Options.UiUnlockFlag = 0;
        Options.SetUiUnlock(GameOption.UiUnlock.DungeonBabel, true);
        UiaData.Instance.SaveGameDataJSONtoServer();

        GameLoop.Reset();
        Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.InitializeGameData, new());
        EnterGame();
        Assert.Equal((2, 0, 2u, 0u), (Options.SoundVolumeBGM, Options.GeneralQuality, Options.DungeonCameraDir, Options.AutoBattle));
        Assert.Equal((5, 0x200000000ul), (Options.SoundVolumeSE, Options.UiUnlockFlag));
        Assert.Equal((0.4f, 1), (SoundSystem.Instance.GetAllVolume(AudioPlayer.Type.BGM), SoundSystem.Instance.GetAllVolume(AudioPlayer.Type.SE)));
    }

    [Fact]
    public void Damaged_settings_keep_nobody_from_playing()
    {
        KeyValueStore.Shared.Set("ConfigSoundBGMVolume", -3);
        KeyValueStore.Shared.Set("ConfigGeneralQuality", 77);
        KeyValueStore.Shared.Set("Player.stamina", "{\"max\":");
        KeyValueStore.Shared.Set("player_enquete", "{\"1\":[],\"1\":[]}");
        GameLoop.Reset();
        EnterGame();
        Assert.Equal((0, 2, 1u), (Options.SoundVolumeBGM, Options.GeneralQuality, Options.AutoBattle));
    }

    [Fact]
    public void The_camera_shares_its_word_with_the_zoom()
    {
        Options[Const.GameOptionIndex.CameraZoomSave] = 0x25;
        Options.DungeonCameraDir = 3;
        Assert.Equal((0x35u, 3u), (GameData.Instance.ReadGameOption()[(int)Const.GameOptionIndex.CameraZoomSave], Options.DungeonCameraDir));
    }

    [Fact]
    public void Only_the_partys_options_change_with_the_page()
    {
        void Turn(int page)
        {
            Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.WriteGameOptionPage, new(), page);
            Options.Refresh();
        }

        Turn(1);
        Options.AutoItem = 7;
        Options.DungeonGrid = 8;
        Turn(0);
        Assert.Equal((1u, 8u), (Options.AutoItem, Options.DungeonGrid));
        Turn(1);
        Assert.Equal((7u, 8u), (Options.AutoItem, Options.DungeonGrid));
    }

    [Fact]
    public void Marks_of_progress_leave_their_neighbours_alone()
    {
        Options.UiUnlockFlag = ulong.MaxValue;
        Options.SetUiUnlock(GameOption.UiUnlock.DungeonBabel, false);
        Options.SetUiUnlock(GameOption.UiUnlock.None, false);
        Assert.Equal(~0x200000001ul, Options.UiUnlockFlag);
        Options.ReviewRequestFinished = true;
        Options.ReviewRequestStar5 = true;
        Options.ReviewRequestStar5 = false;
        Assert.Equal((true, false), (Options.ReviewRequestFinished, Options.ReviewRequestStar5));
    }
}
