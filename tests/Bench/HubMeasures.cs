using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>
/// Measures how long screens of the hub need to open, until the player can touch them. Nothing is drawn meanwhile. Also measures a list that scrolls.
/// </summary>
static class HubMeasures
{
    const int Icons = 60, InRow = 10;
    const string Near = "OtherTop", Far = "MissionSelectSystem";

    sealed class Hub : GameScene;

    static readonly Lazy<bool> hub = new(() =>
    {
        ScenePlayer.Play(new Hub());
        Open(Near);
        return true;
    });

    /// <summary>Opens a screen of the hub. The other column is the way back from this screen.</summary>
    public static (Action, Action) Opening()
    {
        _ = hub.Value;
        return (() => Open(Far), GoBack);
    }

    public static (Action, Action) Returning()
    {
        _ = hub.Value;
        Open(Far);
        return (GoBack, () => Open(Far));
    }

    /// <summary>Opens the home room, which is created anew each time.</summary>
    public static (Action, Action) ComingHome()
    {
        _ = hub.Value;
        return (() => Open("SchoolTop"), () => Open(Near));
    }

    /// <summary>Opens the map with its tiles and signs.</summary>
    public static (Action, Action) OpeningMap()
    {
        _ = hub.Value;
        return (() => Open("MapMain"), () => Open(Near));
    }

    /// <summary>Opens the shop with all goods that it sells today.</summary>
    public static (Action, Action) OpeningShop()
    {
        _ = hub.Value;
        return (() => Open("ShopList"), () => Open(Near));
    }

    /// <summary>Shows a frame of a character list that scrolls so fast that each frame has a new row.</summary>
    public static (Action, Action) Thumbnails()
    {
        GameLoop.Reset();
        PlayingGame.Start();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>().Order = int.MaxValue;
        var people = GameData.Instance.GetPartyWarehouse();
        var icons = Enumerable.Range(0, Icons).Select(i =>
        {
            var icon = new SceneObject("Icon", canvas).Add<CharacterThumbnail>();
            icon.Object.Scale = new(0.5f, 0.5f, 1);
            icon.Object.Position = new(i % InRow * 70 - 315, 300 - i / InRow * 80, 0);
            icon.PartyStatus = people[i % people.Count];
            return icon;
        }).ToArray();
        int frame = 0;
        return (() =>
        {
            frame++;
            for (int i = 0; i < InRow; i++) icons[(frame * InRow + i) % Icons].PartyStatus = people[(frame + i) % people.Count];
            Window.ShowFrame(1 / 60f);
        }, InterfaceMeasures.PlainQuads());
    }

    static void Open(string screen)
    {
        GroundMain.SetFrame($"menu/{screen}");
        Arrive(screen);
    }

    static void GoBack()
    {
        GroundMain.Back();
        Arrive(Near);
    }

    /// <summary>Lets frames pass until the given screen is open and the player can touch it.</summary>
    public static void Arrive(string screen) => Measure.PassUntil(() => GroundMain.Instance!.CurrentFrame?.Name == screen && !ScreenLocker.IsLocked);
}
