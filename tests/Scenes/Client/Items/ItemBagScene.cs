using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.TestScenes;

/// <summary>Goes through the eight bags that the player can prepare: shows the first and the last, renames one, and opens the screen that packs it.</summary>
sealed class ItemBagScene : GameScene
{
    static GroundItemBagManager Screen => GroundMain.Instance!.CurrentFrame!.Get<GroundItemBagManager>()!;

    public ItemBagScene()
    {
        Do("read all news", News.Read);
        Do("open the bags", () => GroundMain.SetFrame("menu/GroundItemBag"));
        Arrive("GroundItemBag");
        Look("the first");
        Check("nothing is packed here", () => !Screen.bagList_.Card.Active);
        Tap("Bag/Head/Edit");
        Wait(0.3f);
        Look("a name");
        Do("write it", () => Screen.inputNameField_.Text = "星めぐり");
        Do("go to the next", () => Player.Tap(Screen.Right.Object));
        Do("go back", () => Player.Tap(Screen.Left.Object));
        Check("it has its name", () => Screen.bagNameText_.Text == "星めぐり");
        Do("go to the last", async () => { for (int i = 0; i < 7; i++) await Player.Tap(Screen.Right.Object); });
        Look("the last");
        Tap("Pack");
        Arrive("GroundItemList");
        Check("it is the last one that is packed", () => GameData.Instance.currentBagNo == 7);
    }
}
