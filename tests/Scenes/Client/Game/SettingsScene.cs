using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the settings of the game, of the party and of stories.</summary>
sealed class SettingsScene : GameScene
{
    Promise<int> closed = new();

    public SettingsScene()
    {
        Do("read all news", News.Read);
        Do("open those of the game", () => Show(GameConfig.Mode.MODE_GAME));
        Wait(0.3f);
        Look("game");
        Change("Setting(Quality)", "おすすめ", "きれい");
        Tap("Setting(BGM)/StatusButton1");
        Until("the volume dialog is there", () => Scenes.FindComponent<DialogSoundVolumeConfig>() != null);
        Wait(0.3f);
        Tap("Less");
        Tap("Less");
        Look("volume");
        Tap("OkButton");
        Check("the music is softer", () => (Label("Setting(BGM)"), GameOption.Instance.SoundVolumeBGM) == ("3", 3));
        for (int i = 0; i < 2; i++) Do("scroll down", () => Player.Drag(Find("Scroll View"), new(0, 600)));
        Wait(1);
        Look("game-end");
        Change("Setting(Favorite)", "オフ", "★4以上");
        Change("Setting(FavoriteCrystalCount)", "オフ", "Lv10以上");
        Tap("CloseButton");
        Until("it is closed", () => closed.IsSettled);

        Do("open those of the party", () => Show(GameConfig.Mode.MODE_PARTY));
        Wait(0.3f);
        Look("party");
        Change("Setting(Auto-Battle)", "オン", "オフ");
        Tap("PresetButton1");
        Check("another page counts", () => Label("Setting(Auto-Battle)") == "オン");
        Look("party-2");
        Do("press back", Player.PressBack);
        Until("it is closed", () => closed is { IsSettled: true, Value: 1 });

        Do("leave the game", () => GameSceneManager.Instance.RestartApplication(false));
        EnterGame();
        Do("read all news", News.Read);
        Do("open those of the party again", () => Show(GameConfig.Mode.MODE_PARTY));
        Wait(0.3f);
        Check("everything is as it was left", () => Label("Setting(Auto-Battle)") == "オン" && Find("PresetButton1").Find("Cursor") != null);
        Tap("PresetButton0");
        Check("also on the first page", () => Label("Setting(Auto-Battle)") == "オフ");
        Tap("CloseButton");
        Until("it is closed", () => closed.IsSettled);

        Do("open those of a story", () => Show(GameConfig.Mode.MODE_DRAMA));
        Wait(0.3f);
        Check("the music is as soft as before", () => Label("Setting(BGM)") == "3");
    }

    void Show(GameConfig.Mode mode) => closed = GameConfig.Open(mode, null);

    void Change(string row, string from, string to)
    {
        Check($"{row} says {from}", () => Label(row) == from);
        Tap($"{row}/StatusButton1");
        Check($"{row} says {to}", () => Label(row) == to);
    }

    string Label(string row) => Find($"{row}/StatusButton1/Text").Get<Label>()!.Text;
}
