using Quorlane.Client;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>
/// Plays the daily round of a player: from home over the map into a dungeon, where the player gives up, and back to the list of dungeons.
/// </summary>
sealed class RoundScene : GameScene
{
    const string Row = "MapDungeonList/Scroll/Content/Item/Panel";

    public RoundScene()
    {
        Do("read all news", News.Read);
        Tap("SchoolTop/Ui/DungeonButton");
        Arrive("MapMain");
        Look("the map");
        Tap("MapMain/Next");
        Arrive("MapDungeonList");
        Tap($"{Row}/TopPanel");
        Wait(1);
        Look("the next dungeon");
        Tap($"{Row}/BottomPanelHolder/DungeonListItemBottom/Buttons/StartOnlyOne");
        Arrive("MapFriendSelect");
        Look("a helper");
        Tap("MapFriendSelect/Next");
        Arrive("MapDungeon");
        Look("ready");
        Tap("MapDungeon/Go");
        Until("the story begins", () => DramaLogManager.Current is { IsDramaStarted: true });
        Do("skip it", Reader.Skip);
        Until("the next scene begins", () => DramaLogManager.Instance is { IsDramaStarted: true });
        Do("skip it as well", Reader.Skip);
        Until("the run begins", () => GameData.Instance.dungeon is { IsInputEnable: true } && !ScreenLocker.IsLocked);
        Do("know already what the lamp explains", () => HintManager.Instance.AllOpenFlag());
        Wait(2);
        Look("in the dungeon");
        Do("open the menu", async () =>
        {
            // Press the button again until the menu opens. The game ignores it while other things are happening.
            for (; !Find("PanelMenu").Active; await Engine.Wait.Seconds(1)) GameData.Instance.dungeon!.OnClickMenuButton();
        });
        Wait(0.3f);
        Tap("PanelMenu/Card/Buttons/Button(Retire)");
        Until("it asks", () => Scenes.FindComponent<CommonDialog>() != null && Scenes.FindObject("YesButton") != null);
        Wait(0.5f);
        Tap("YesButton");
        Do("see what it brought", Return);
        Check("the map waits", () => GroundMain.Instance!.CurrentFrame!.Name == "MapDungeonList");
        Look("back again");
    }

    /// <summary>Closes all results and news until the hub is open again.</summary>
    static async Routine Return()
    {
        for (; GroundMain.Instance == null; await Engine.Wait.Frames(10)) Homecomer.CloseNextScreen();
        while (GroundMain.Instance.CurrentFrame == null || ScreenLocker.IsLocked) await Engine.Wait.NextFrame;
        await News.Read();
    }
}
