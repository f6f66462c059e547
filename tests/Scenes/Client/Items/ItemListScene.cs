using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>What players do with their things: look, sort, lock, and choose what somebody wears.</summary>
sealed class ItemListScene : GameScene
{
    static GameData Data => GameData.Instance;

    public ItemListScene()
    {
        Do("read all news", News.Read);
        Do("get more things", () => Riches.Receive(160));
        Do("open the list", () => GroundMain.Instance!.OnOpenItemList());
        Arrive("GroundItemList");
        Look("equipment");
        Tap("Tabs/CommonTab/Strip/Tab2/Disable");
        Wait(0.3f);
        Look("consumables");
        Do("choose for a party member", () => GroundMain.SetFrame($"menu/GroundItemList?mode=equip_party&target=0?uniqueid={Data.GetPartyWarehouse()[0].GetUniqueId()}"));
        Arrive("GroundItemList");
        Look("what somebody could wear");
    }

    void Arrive(string screen)
    {
        Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == screen && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
    }
}
