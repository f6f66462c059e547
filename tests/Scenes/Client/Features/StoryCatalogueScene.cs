using Quorlane.Client.Hub;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Opens the story catalogue of a player who has seen most of the story, and plays a scene again.</summary>
sealed class StoryCatalogueScene : GameScene
{
    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;

    public StoryCatalogueScene()
    {
        Do("read all news", News.Read);
        Do("open the catalogue", () => GroundMain.SetFrame("menu/CatalogStoryAreaList"));
        Arrive("CatalogStoryAreaList");
        Look("nothing yet");
        Do("go back", Player.PressBack);
        Arrive("SchoolTop");
        Do("have been nearly everywhere", () =>
        {
            foreach (var dungeon in Story.Dungeons.Take(20)) Clear(MasterTables.Shared.Of<dg.dungeon.DataInfo>().CodeOf(dungeon.Index)!);
            foreach (string code in (string[])["D21001", "D12001", "D12002", "D12004", "D13001", "D13005", "D13010", "D13007", "D14001"]) Clear(code);
        });
        Do("open the catalogue", () => GroundMain.SetFrame("menu/CatalogStoryAreaList"));
        Arrive("CatalogStoryAreaList");
        Look("the main story");
        Tap("Tab2/Disable");
        Wait(0.4f);
        Look("feasts");
        Tap("Tab3/Disable");
        Wait(0.4f);
        Look("favours");
        Tap("Tab1/Disable");
        Wait(0.4f);
        Tap("CatalogStoryAreaList/Scroll/Content/Item");
        Arrive("CatalogStoryDungeonList");
        Look("an area");
        Tap("CatalogStoryDungeonList/Scroll/Content/Item/Head");
        Until("it is open", () => !ScreenLocker.IsLocked);
        Wait(0.4f);
        Look("its scenes");
        Tap("CatalogStoryDungeonList/Scroll/Content/Item/Content/Scene/Play");
        Until("it plays", () => DramaLogManager.Current is { IsDramaStarted: true, mainObject: not null });
        Wait(1.5f);
        Look("a scene");
        Do("skip it", () => DramaLogManager.Instance.OnClickReturnButton());
        AnswerQuestion("enough of it");
        Until("it is over", () => GroundMain.Instance!.header.Object.Active && DramaLogManager.Current is not { IsDramaStarted: true });
        Wait(0.7f);
        Look("back again");
        Do("choose another kind", () => Player.Tap(Screen.Part("Tab3").Part("Disable")));
        Arrive("CatalogStoryAreaList");
        Look("another kind");
        Tap("CatalogStoryAreaList/Scroll/Content/Item");
        Arrive("CatalogStoryDungeonList");
        Tap("CatalogStoryDungeonList/Area/Banner");
        Arrive("CatalogStoryAreaList");
    }

    static void Clear(string dungeon) => EntryPoints.Core.Player.Progress.RecordOf(dungeon).Clears = 1;
}
