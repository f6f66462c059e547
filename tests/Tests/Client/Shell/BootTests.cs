using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.Tests;

/// <summary>Starts of the game with player's data that it cannot simply take.</summary>
public sealed class BootTests : GameTest
{
    const int Again = 1, BeginAnew = 2;

    readonly KeyValueStore store = KeyValueStore.Shared;
    readonly Core core = EntryPoints.Core;
    readonly string folder = Directory.CreateTempSubdirectory("boot").FullName, usual = Storage.Folder;

    string Settings => Path.Combine(folder, "settings.json");
    string RunFile => Path.Combine(folder, "runs", "party0.run");

    /// <summary>There is a game with some money in it, and a party that rests in a dungeon.</summary>
    public BootTests()
    {
        Storage.Folder = folder;
        Restart();
        EnterGame();
        EntryPoints.Core.Player.Purse.Money[0] = 777;
        EntryPoints.Core.Player.Parties.All[0].Status = Const.PartyUnitPlayingStatus.SuspendPlay;
        Client.PlayerData.UiaData.Instance.SaveGameDataJSONtoServer();
        Directory.CreateDirectory(Path.GetDirectoryName(RunFile)!);
        File.WriteAllText(RunFile, "a run");
    }

    public override void Dispose()
    {
        GameLoop.Reset();
        (KeyValueStore.Shared, EntryPoints.Core, Storage.Folder) = (store, core, usual);
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    /// <param name="damage">What befalls the settings meanwhile.</param>
    void Restart(Func<string, string>? damage = null)
    {
        GameLoop.Reset();
        if (damage != null) File.WriteAllText(Settings, damage(File.ReadAllText(Settings)));
        (KeyValueStore.Shared, EntryPoints.Core) = (new(Settings), new());
    }

    static int Money => EntryPoints.Core.Player.Purse.Money[0];

    [Fact]
    public void Damaged_data_comes_back_from_its_copy()
    {
        Restart(saved => saved.Replace("moneystorage", "money\\"));
        EnterGame();
        Assert.Equal(777, Money);
        TakeErrors();
    }

    [Fact]
    public void Data_that_another_program_holds_is_read_when_it_is_free()
    {
        Restart();
        using (File.Open(Settings, FileMode.Open, FileAccess.ReadWrite, FileShare.None)) AnswerAtTitle(Again);
        AnswerAtTitle(Again);
        FramesUntil(() => GroundMain.Instance != null);
        Assert.Equal(777, Money);
        Assert.Empty(Directory.GetFiles(folder, "*.damaged*"));
        TakeErrors();
    }

    [Theory]
    [InlineData("Version\\u0022:1", "Version\\u0022:9")]
    [InlineData("Experience\\u0022:0", "Experience\\u0022:-9")]
    [InlineData("{", "")]
    public void Nobody_begins_anew_without_being_asked(string whole, string foreign)
    {
        File.Delete(Settings + ".good");
        Restart(saved => saved.Replace(whole, foreign));
        string damaged = File.ReadAllText(Settings);
        AnswerAtTitle(Again);
        AnswerAtTitle(BeginAnew);
        FramesUntil(() => GroundMain.Instance != null);
        Assert.NotEqual(777, Money);
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(Directory.GetFiles(folder, "*.damaged*"))));
        Assert.Equal("a run", File.ReadAllText(Assert.Single(Directory.GetFiles(Path.GetDirectoryName(RunFile)!))));
        TakeErrors();
    }

    static void AnswerAtTitle(int button)
    {
        if (BootstrapBase.Instance == null)
        {
            Scenes.Load("BootstrapMain");
            FramesUntil(() => BootstrapBase.Instance is Bootstrap { TitlePanel.Active: true });
            ((Bootstrap)BootstrapBase.Instance!).OnGameStartClick();
        }
        FramesUntil(() => Scenes.FindObject("Button2") != null);
        var dialog = Scenes.FindObject("CommonDialogStairCtrl")!.Parent!;
        dialog.Get<CommonDialog>()!.Close(button);
        FramesUntil(() => !dialog.IsAlive);
    }
}
