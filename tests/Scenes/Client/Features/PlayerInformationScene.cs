using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Writes a profile text, and chooses another character that other players can borrow.</summary>
sealed class PlayerInformationScene : GameScene
{
    int lent;

    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;

    public PlayerInformationScene()
    {
        Do("read all news", News.Read);
        Do("have a title", () => EntryPoints.Core.Player.Purse.Title = EntryPoints.Core.Player.Purse.Titles.First());
        Do("touch the level", () => GroundMain.Instance!.header.OnLevelClick());
        Arrive("PlayerInformationBase");
        Look("the player");
        Do("ask the guide", () => GroundMain.Instance!.header.OnInfoButtonClick());
        Until("it answers", () => Scenes.FindComponent<DialogHelpMenu>() != null && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("the guide");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("write", () => Player.Tap(Screen.FindPath("Card/Profile")!));
        Do("a long line", () => Screen.FindPath("Card/Profile")!.Get<TextInput>()!.Text = "地下の弁を、夜明けまで守っています。鍋と地図と、静かな図書室が好きです。困ったときは、ランタンを三回ふってください。どうぞ、よろしく。");
        Do("go back", Player.PressBack);
        Arrive("SchoolTop");
        Until("it is kept", () => UiaData.Instance.Player.PublicData.ProfileText.StartsWith("地下") && !ScreenLocker.IsLockedOrModal);
        Do("look at it", () => GroundMain.Instance!.header.OnLevelClick());
        Arrive("PlayerInformationBase");
        Look("written");
        Do("look for somebody else", () => Player.Tap(Screen.FindPath("Lent/Row/LoupeIcon")!));
        Arrive("CharcterSelectBaseBorad");
        Look("who else");
        Do("choose", () => GroundMain.Back(lent = GameData.Instance.GetPartyWarehouse().First(one => one.GetUniqueId() != GameData.Instance.ReadTransferSuketto()).GetUniqueId()));
        Arrive("PlayerInformationBase");
        Check("somebody else is lent", () => GameData.Instance.ReadTransferSuketto() == lent);
        Look("somebody else");
        Do("look at a weapon", () => Player.Tap(Screen.FindPath("Lent/Row/WeaponPlace")!));
        Arrive("GroundItemList");
        Do("go back", Player.PressBack);
        Arrive("PlayerInformationBase");
        Do("touch the lock of the ring", () => Player.Tap(Screen.FindPath("Lent/Row/RingPlace")!));
        Until("it is told", () => Scenes.FindComponent<CommonDialog>() != null);
        Wait(0.5f);
        Look("no ring yet");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("ask about the bag", () => Player.Tap(Screen.FindPath("Values/List/Bag/Info")!));
        Until("it is told", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.3f);
        Look("a word on the bag");
        Do("close it", () => Scenes.FindComponent<TipsDialog>()!.OnClick());
        Wait(0.5f);
        Do("look at the level", () => Player.Tap(Screen.FindPath("Buttons/Support")!));
        Arrive("SupportLevelInfomationBase");
        Look("what the school gives");
        Do("ask for more room", () => Player.Tap(Screen.FindPath("Expand/Warehouse")!));
        Until("it asks", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.5f);
        Look("more room");
        Do("rather not", Player.PressBack);
        Until("it is over", () => !ScreenLocker.IsLockedOrModal);
        Do("hear what help has brought", () => { SupportPointDialogCtrl.Open(new(3, 1, 120)); });
        Until("it is told", () => ScreenLocker.IsModaled && !ScreenLocker.IsLocked);
        Wait(0.5f);
    }
}
