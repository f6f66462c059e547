using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the first news that a new player gets at home, and then the present box.</summary>
sealed class PresentBoxScene : GameScene
{
    const string Filling = "FOOD_RICE_1";

    static GameCore.Player Owner => EntryPoints.Core.Player;

    public PresentBoxScene()
    {
        Until("the day brings something", () => Engine.Scenes.FindComponent<Client.Features.Presents.LoginBonus2>() != null && !ScreenLocker.IsLocked);
        Wait(1);
        Look("home in the morning");
        Do("take it and read all news", News.Read);
        Look("presents wait");
        Do("open the box", () => GroundMain.SetFrame("menu/PresentBoxBase"));
        Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == "PresentBoxBase" && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
        Look("presents");
        Tap("PresentBoxScrool/Content/Present:1/Get");
        Asked();
        Look("a question");
        SayYes();
        Received(1);
        Look("one received");
        Do("put the notice away that lies over the tabs", () => Player.Tap(NotificationWindow.Instance.Panel));
        Tap("Tabs/CommonTab/Strip/Tab2/Disable");
        Wait(0.3f);
        Check("what was received is there", () => !Find("Tabs/CommonTab/Strip/Tab2/Disable").ActiveInTree);
        Look("history");
        Tap("Tabs/CommonTab/Strip/Tab1/Disable");
        Do("fill the warehouse", () => { while (Owner.FreeRoomForItems > 0) Owner.Receive(new(RewardSort.Item, Filling)); });
        Tap("Bulk");
        Asked();
        SayYes();
        Wait(1.5f);
        Look("no room");
        Do("close it", Player.PressBack);
        Do("make room", () => { foreach (var item in Owner.Items.Where(item => item.Code == Filling).ToArray()) Owner.Items.Remove(item); });
        Wait(1);
        Tap("Bulk");
        Asked();
        SayYes();
        Until("nothing is left", () => UiaData.Instance.CacheInventory.Records.Count == 0);
        Wait(0.7f);
        Look("empty");
    }

    void Asked()
    {
        Until("it asks", () => ScreenLocker.IsOpenCommonDialog && !ScreenLocker.IsLocked);
        Wait(0.5f);
    }

    void SayYes() => Tap("CommonDialogStairCtrl/Content/Buttons/YesButton");

    void Received(int count)
    {
        Until("it is received", () => UiaData.Instance.GetReceivedHistory().Count == count && !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
    }
}
