using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Sells stamina and storage room for jewels when the player does not have enough of them, and goods for event points.</summary>
sealed class ShopScene : GameScene
{
    int before;
    Promise<int> offer = new();

    public ShopScene()
    {
        Do("read the news", News.Read);
        Do("have jewels", () => Jewels.SetCount(260));

        Do("get tired", () => GameData.Instance.ReduceStamina(before = Stamina));
        Tap("Stamina/PlusIcon");
        AnswerQuestion("stamina from the header");
        Closes("stamina is back");
        Check("it cost 50", () => Stamina == before && Have == 210);
        Check("the server knows", () => JewelsAtServer == 210);

        Do("get tired", () => GameData.Instance.ReduceStamina(before));
        Do("want to go out", () => offer = UiaData.Instance.DialogShortageStamina(5));
        AnswerQuestion("stamina for a dungeon", "NoButton");
        Until("it is over", () => offer.IsSettled);
        Check("no is no", () => Stamina == 0 && Have == 210);
        Do("find a potion", () => EntryPoints.Core.Player.Purse.Materials["STAMINA_POTION_01"] = 2);
        Do("want to go out", () => offer = UiaData.Instance.DialogShortageStamina(5));
        AnswerQuestion("a potion for a dungeon");
        Closes("the potion helps");
        Check("it cost a potion", () => Stamina == before && Have == 210 && EntryPoints.Core.Player.Purse.Materials["STAMINA_POTION_01"] == 1);

        Do("fill the warehouse", () =>
        {
            var player = EntryPoints.Core.Player;
            while (player.FreeRoomForItems >= 0) player.Receive(new(Rules.RewardSort.Item, "POTION_HEAL_1", 1, 1));
            before = player.RoomForItems;
        });
        Do("want to go out", () => GameData.Instance.IsEnableStatusEnterDungeon());
        AnswerQuestion("a full warehouse", "Button1");
        LookAtMessage("more room for things");
        Do("take two", () => Engine.Scenes.FindComponent<Client.Features.Shop.CommonDialogConsumeKozeni>()!.OnAddValue());
        Tap("YesButton");
        Until("it asks once more", () => Dialogs.Count() == 2 && !ScreenLocker.IsLocked);
        Do("yes", () => Dialogs.Last(dialog => dialog.m_Option.PrefabName == CommonDialog.StandardLayout).Close(0));
        Closes("the warehouse is larger");
        Check("two for 100", () => EntryPoints.Core.Player.RoomForItems == before + 20 && Have == 110);

        Do("win event points", () => EntryPoints.Core.Player.AddEventPoints("MARKET", 700));
        Do("look at the shop of the event", () =>
            UiaData.Instance.GetPaymentProductSpecialEventShop((int)GameCore.Data.MasterTables.Shared.Key<world.area.Index>("MARKET")).Done(() => { }));
        Until("it has goods", () => UiaData.Instance.CachePaymentProductSpecialEventShop.Records.Count > 0 && !UiaData.Instance.IsLocked);
        Do("want a banknote", () => Exchange("BANKNOTE_1"));
        AnswerQuestion("an exchange for event points");
        Until("it is there", () => !UiaData.Instance.IsLocked);
        Do("want another", () => Exchange("BANKNOTE_1"));
        AnswerQuestion("too few points");
        Until("it is over", () => !UiaData.Instance.IsLocked);
    }

    static int Stamina => GameData.Instance.GetStamina();
    static int Have => GameData.Instance.GetMagicStone();
    static int JewelsAtServer => Requests.Running!.Data.Find<int>("SELECT free FROM balances WHERE currency = 101");

    static void Exchange(string item) => UiaData.Instance.SpecialEventShopPurchase(UiaData.Instance.CachePaymentProductSpecialEventShop.Records
        .Find(good => good.shopSpecialEvent!.Label == $"{GameCore.Data.MasterTables.Shared.Key<dg.item.Index>(item)}")!).Done(() => { }, _ => { });

    void Closes(string name)
    {
        LookAndClose(name);
        Until("it is over", () => !UiaData.Instance.IsLocked && !ScreenLocker.IsLockedOrModal);
    }
}
