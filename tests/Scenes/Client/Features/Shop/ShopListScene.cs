using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Shows the four pages of the school shop: buys a single good and several at once, gets new goods, and exchanges posters for a character.</summary>
sealed class ShopListScene : GameScene
{
    int before;
    Engine.SceneObject? shop;

    public ShopListScene()
    {
        Do("read the news", News.Read);
        Do("have jewels", () => Jewels.SetCount(110));
        Do("have money", () => GameData.Instance.AddMoney(3000 - GameData.Instance.GetMoney()));
        Do("have points and posters", () =>
        {
            GameData.Instance.AddRestructurePoint(130);
            EntryPoints.Core.Player.Purse.Materials["POSTER_PIKO"] = 2;
        });
        GoTo("ShopList", () => GroundMain.SetFrame("menu/ShopList"));
        Wait(1);
        Look("the line-up of the day");
        Tap("ShopList/Card/Scroll/Content/Good/Item");
        Until("a tap on its picture tells what it is", () => Engine.Scenes.FindComponent<GroundItemDetailCraft>() != null);
        Wait(0.5f);
        Look("what it is");
        Do("close it", () => ScreenLocker.Unmodal());

        Do("remember what there is", () => before = Goods);
        Tap("ShopList/Card/Scroll/Content/Good/Buy");
        AnswerQuestion("one good");
        LookAndClose("thanks");
        Check("one good less", () => Goods == before - 1);

        Tap("ShopList/Update/Several");
        Wait(0.3f);
        Tap("ShopList/Card/Scroll/Content/Good/Buy");
        Wait(0.3f);
        Look("several goods");
        Tap("ShopList/Bulk/Execute");
        AnswerQuestion("several goods together");
        LookAndClose("thanks again");
        Check("another good less", () => Goods == before - 2);

        Tap("ShopList/Update/Renew");
        AnswerQuestion("another line-up");
        Until("it has come", () => Goods >= before && !UiaData.Instance.IsLocked);
        Check("for jewels", () => GameData.Instance.GetMagicStone() == 100);

        Turn(1, "goods for points");
        Turn(2, "wanted persons");
        Tap("ShopList/Card/Scroll/Content/Person/Execute");
        AnswerQuestion("somebody for posters");
        LookAndClose("somebody new");
        Look("the next one takes more");
        Turn(3, "room and strength");
        GoTo("OtherTop", () => GroundMain.SetFrame("menu/OtherTop"));
        GoTo("ShopList", () => GroundMain.Back());
        Check("it is as it was left", () => GroundMain.Instance!.CurrentFrame!.Get<GroundShopList>()!.Tabs.currentTab == 3);
        Do("spend all money", () => GameData.Instance.AddMoney(-GameData.Instance.GetMoney()));
        Turn(0, "too little money");
        Do("spend all jewels", () => Jewels.SetCount(0));
        Do("remember the shop", () => shop = GroundMain.Instance!.CurrentFrame);
        Turn(3, "");
        Tap("ShopList/Card/Scroll/Content/Good/Buy");
        AnswerQuestion("too few jewels");
        Check("points buy what helps as well", () => GroundMain.Instance!.CurrentFrame == shop && shop!.Get<GroundShopList>()!.Tabs.currentTab == 1);
        Do("sell out", () => UiaData.Instance.Player.DailyShop.ItemList.Clear());
        Do("look again", () => UiaData.Instance.GetPaymentProductDailyShop());
        Turn(1, "");
        Turn(0, "sold out");
        Do("midnight passes", () =>
        {
            Requests.Running!.Clock = () => Fate.UtcNow.AddDays(1);
            UiaData.Instance.BrennikTimeOffset += 24 * 60 * 60;
        });
        Until("there are other goods", () => Goods > 0 && !UiaData.Instance.IsLocked);
        Wait(0.5f);
        Look("a new day");
    }

    static int Goods => UiaData.Instance.Player.DailyShop.ItemList.Count;

    void GoTo(string screen, Action way)
    {
        Do($"go to {screen}", way);
        Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == screen && !ScreenLocker.IsLocked);
    }

    void Turn(int tab, string name)
    {
        Tap($"ShopList/Tabs/CommonTab/Strip/Tab{tab + 1}");
        Wait(0.7f);
        if (name != "") Look(name);
    }
}
