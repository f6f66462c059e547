using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A new player's first way into a dungeon and home again.</summary>
sealed class JourneyScene : GameScene
{
    public JourneyScene()
    {
        Look("home");
        Do("read all news", News.Read);
        Tap("DungeonButton");
        Answer("where to go", "YesButton");
        Until("the floor is there", () => GameData.Instance.dungeon is { IsFloorPlayable_: true });
        Wait(2);
        Look("first floor");
        Tap("Button(Menu)");
        Until("the menu is open", () => Find("PanelMenu").Active);
        Wait(0.3f);
        Tap("PanelMenu/Card/Buttons/Button(Retire)");
        Answer("whether to give up", "YesButton");
        Answer("what the run has brought", "OkButton");
        Until("home", () => GroundMain.Instance != null);
        Wait(1);
        Look("home again");
    }

    void Answer(string question, string button)
    {
        Until(question, () => Scenes.FindComponent<CommonDialog>() != null && Scenes.FindObject(button) != null);
        Wait(0.5f);
        Look(question);
        Tap(button);
    }
}
