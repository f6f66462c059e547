/*
 * Checks that jewels, goods and the server's database still agree when a purchase is cut short.
 * LosePurchase brings the game to the moment when the good has arrived but the payment is refused.
 * One test then goes back through the title, another starts the game anew, and both expect the
 * state from before the purchase. The other tests cover a paid good that does not fit, and a game
 * killed around the server's transaction. TestHook on the running server is the shared tool: it is
 * called with the name of a place in the server's work, and can throw or copy files there.
 */
using Quorlane.BackendService;
using Quorlane.Client.Boot;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.TestScenes;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

public sealed class LostPurchaseTests : GameTest
{
    /// <summary>
    /// Reads the database of the running server directly, so it can differ from GetMagicStone,
    /// which is the game's own count. A server must be running.
    /// </summary>
    static int JewelsAtServer => Requests.Running!.Data.Find<int>("SELECT free FROM balances WHERE currency = 101");

    /// <summary>Buys stamina. The player gets it before the payment is saved, and the payment then fails, as on a full disk.</summary>
    /// <param name="hasPresent">Whether the player has just received a present of which the server does not know yet.</param>
    static void LosePurchase(bool hasPresent)
    {
        EnterGame();
        FramesUntil(() => !UiaData.Instance.IsLocked);
        var jewels = Jewels.SetCount(110);
        FramesUntil(() => jewels.IsDone);
        // With the bar empty, any stamina above 0 later on can only come from the purchase.
        GameData.Instance.ReduceStamina(GameData.Instance.GetStamina());
        // The server must know of the empty bar, because 110 jewels and 0 stamina is the state to
        // which the tests expect to return.
        var saved = UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => saved.IsSettled);
        if (hasPresent)
        {
            UiaData.Instance.DoNotSavePlayerData = true;
            var taken = UiaData.Instance.Run(UiaData.Instance._SavePlayerData([1])).AsPromise();
            FramesUntil(() => taken.IsSettled);
            UiaData.Instance.DoNotSavePlayerData = false;
        }

        UiaData.Instance.DialogConfirmRestoreStamina();
        FramesUntil(() => Dialogs.Any() && !ScreenLocker.IsLocked);
        // Throws only inside the transaction and only once the price is gone from the balance. A
        // plain save still sees 110 jewels there and passes.
        Requests.Running!.TestHook = place => { if (place == "within" && JewelsAtServer < 110) throw new RefusedException("INTERNAL_SERVER_ERROR"); };
        Answer(0);
        // Stamina above 0 shows that the good came although the payment has not succeeded.
        FramesUntil(() => GameData.Instance.GetStamina() > 0);
        // Start another save meanwhile, as other parts of the game can do.
        UiaData.Instance.SaveGameDataJSONtoServer();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_could_not_be_paid_is_not_there_after_the_way_back_from_the_title(bool hasPresent)
    {
        LosePurchase(hasPresent);
        Answer(0);
        // Without this the hook would still be in place for the requests that follow the return to
        // the title.
        Requests.Running!.TestHook = null;
        Assert.Contains("買えませんでした", Assert.Single(TakeErrors()));
        FramesUntil(() => BootstrapBase.Instance != null);
        EnterHub();
        Assert.Equal((110, 110, 0), (JewelsAtServer, GameData.Instance.GetMagicStone(), GameData.Instance.GetStamina()));
        Assert.False(UiaData.Instance.DoNotSavePlayerData);
    }

    [Fact]
    public void What_could_not_be_paid_is_not_there_after_the_end_of_the_game()
    {
        LosePurchase(hasPresent: false);
        GameLoop.Reset();
        // A new Core drops what the old game held in memory, so the stamina that was not paid for
        // cannot survive there.
        EntryPoints.Core = new();
        EnterHub();
        Assert.Equal((110, 0), (JewelsAtServer, GameData.Instance.GetStamina()));
        TakeErrors();
    }

    [Fact]
    public void What_was_paid_and_does_not_fit_waits_in_the_present_box()
    {
        EnterGame();
        FramesUntil(() => !UiaData.Instance.IsLocked);
        var jewels = Jewels.SetCount(110);
        FramesUntil(() => jewels.IsDone);
        var product = UiaData.Instance.GetMagicStoneProductsByPaymentLabel(SkConst.EPaymentLabel.STONE_ITEM);
        FramesUntil(() => product.IsSettled);
        // The purse is full, so the three items of this product find no room.
        EntryPoints.Core.Player.Purse.Materials["DISCHARGE_ONE"] = 9999;
        UiaData.Instance.PaymentPurchase(product.Value!, 1);
        Answer(0);
        Answer(0);
        TakeErrors();
        FramesUntil(() => BootstrapBase.Instance != null);
        EnterHub();
        var service = Requests.Idle;
        // The price of 40 is taken in spite of the full purse: 110 - 40 = 70, at the server and in
        // the game.
        Assert.Equal((70, 70), (JewelsAtServer, GameData.Instance.GetMagicStone()));
        Assert.Equal(3, service.Data.Find<int>("SELECT item_count FROM inventories WHERE type = 108 AND received IS NULL"));
    }

    /// <param name="place">What the server was doing when the game was killed. The names are relative to its transaction.</param>
    [Theory]
    [InlineData("before", false)]
    [InlineData("within", false)]
    [InlineData("after", true)]
    public void A_killed_game_has_a_good_and_its_price_paid_or_neither(string place, bool isBought)
    {
        EnterGame();
        FramesUntil(() => !UiaData.Instance.IsLocked);
        var loaded = UiaData.Instance.GetPaymentProductDailyShop();
        // Adds the difference, which may be negative, so that the player has exactly 1000.
        GameData.Instance.AddMoney(1000 - GameData.Instance.GetMoney());
        var saved = UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => loaded.IsSettled && saved.IsSettled);
        var good = UiaData.Instance.CachePaymentProductDailyShop.Records[0];
        var purchase = UiaData.Instance.DailyShopPurchase(good);
        FramesUntil(() => Dialogs.Any() && !ScreenLocker.IsLocked);
        string left = Path.Combine(Folder, "left");
        // Keeps the database as it is when the place is first reached. Later requests pass the
        // same place, but the folder exists by then and the copy stays as it was.
        Requests.Running!.TestHook = at =>
        {
            if (at == place && !Directory.Exists(left)) Copy(Folder, left);
        };
        Answer(0);
        FramesUntil(() => purchase.IsSettled);
        Assert.True(purchase.IsResolved);

        // The first game finishes its purchase normally. Its end state is then replaced by the
        // copy, after the server is closed, so that the files do not change under it.
        GameLoop.Reset();
        Requests.Close();
        Copy(left, Folder);
        EntryPoints.Core = new();
        EnterHub();
        Assert.Equal((isBought ? 1000 - good.Price : 1000, !isBought), (GameData.Instance.GetMoney(), UiaData.Instance.Player.DailyShop.ItemList.Contains(good.Id)));

        static void Copy(string from, string to)
        {
            Directory.CreateDirectory(to);
            // File.Copy throws if the target exists. Deleting by pattern also removes files beside
            // the database that have no counterpart in the copy.
            foreach (string old in Directory.GetFiles(to, "quorlane.db*")) File.Delete(old);
            foreach (string file in Directory.GetFiles(from, "quorlane.db*")) File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
        }
    }
}
