using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Presents;

/// <summary>Loads the list of the player's presents from the server, and gives him those that he accepts.</summary>
public sealed class PresentOffice(UiaData server)
{
    /// <summary>The page of the present box that was loaded last.</summary>
    public UiaCacheInventory Box { get; } = new();

    /// <summary>The presents that the player received last. The oldest comes first.</summary>
    public IReadOnlyList<UiaPlayer.CPresentReceivedHistory.CRecord> History => server.Player.PresentReceivedHistory.Records;

    /// <param name="page">The number of the page, from 1 on.</param>
    public Promise Load(int page, int ipp) => server._WithRetry(() => _Load(page, ipp, onlyUnreceived: true));

    /// <summary>Loads a page of presents, including those that the player has already received.</summary>
    public Promise LoadWithReceived(int page, int ipp) => server._waitUntilUnlock(() => _Load(page, ipp, onlyUnreceived: false));

    /// <summary>Loads the first page, so that the home screen can show how many presents there are.</summary>
    public Routine _LoadFirst() => _Load(1, UiaCacheInventory.MAX_INVENTORY_VIEW_COUNT, onlyUnreceived: true);

    /// <summary>Receives as many presents as the player has room for. The others stay in the box, and a message tells the player why.</summary>
    public Promise Receive(IReadOnlyList<UiaCacheInventory.CInventory> list)
    {
        return server.Run(ReceiveFitting()).AsPromise();

        async Routine ReceiveFitting()
        {
            // Check again which presents fit into the inventory, because the free space may have changed since the page was loaded.
            var fitting = UiaCacheInventory.CInventory.ChooseFitting(list);
            if (fitting.Count > 0)
            {
                bool isTaken = await Take([.. fitting.Select(present => present.Id)]);
                if (!isTaken) return;
            }
            if (fitting.Count < list.Count) server.DialogNotice(PRESENT_BOX_WINDOW__DIALOG_ERROR_HOMEITEM_FULL);
            // Wait a frame, so that the promise is never settled before the caller has it, even if the player has no room for any present.
            await Wait.NextFrame;
        }
    }

    async Routine _Load(int page, int ipp, bool onlyUnreceived)
    {
        Box.SetRecords(await server.sk.GetInventoriesForPresent(page, ipp, onlyUnreceived));
        // Remove presents that the player has received. The server sends them until a save has reported them as received.
        Box.Records.RemoveAll(present => server.Receipts.Contains(present.Id));
    }

    /// <returns>False if one of the presents is no longer available. The player then receives none of them, and sees a message.</returns>
    async Routine<bool> Take(long[] ids)
    {
        ScreenLocker.Lock();
        try
        {
            var reply = await server.sk.GetInventoryRecords(ids);
            if (SkUtil.HasErrorDetail(reply))
            {
                await ShowWhyLost(reply);
                return false;
            }
            var presents = reply["inventories"];
            var received = HandOver(presents);
            CountAsReceived(ids, presents);
            await server._WithRetry(() => server._SavePlayerData());
            LogReceived(received);
            NotificationWindow.Current?.ShowMessage(Words.Of(PRESENT_BOX_WINDOW__RECEIVED, ("n0", ids.Length)));
            return true;
        }
        finally
        {
            if (ScreenLocker.IsValid) ScreenLocker.Unlock();
            // Load the first page again, for the home screen. Ignore errors here, because the player has already seen a message.
            server._WithRetry(_LoadFirst).Catch(_ => { });
        }
    }

    void CountAsReceived(long[] ids, SkJsonNode presents)
    {
        // The next save reports these presents to the server, so that the player cannot receive them twice.
        server.Receipts.UnionWith(ids);
        server.Player.PresentReceivedHistory.Add(presents);
        GameData.Instance.MissionProgressPresentBox();
    }

    static Promise<int> ShowWhyLost(SkJsonNode reply)
    {
        bool isTooLate = reply["error_code"].AsString == nameof(BrennikErrorId.INVENTORY_NOT_FOUND);
        return CommonDialog.Open(UiaData.ErrorNotice, isTooLate ? Words.Of(PRESENT_BOX_WINDOW__DIALOG_ERROR_TIMELIMIT_OVER)
            : Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", reply["error_code"].AsString ?? "")));
    }

    /// <summary>Gives the player the contents of the presents, except for jewels. The server itself adds jewels when it receives the next save.</summary>
    static List<UiaCacheInventory.CInventory> HandOver(SkJsonNode presents)
    {
        List<UiaCacheInventory.CInventory> received = [.. presents.Select(present => new UiaCacheInventory.CInventory(present))];
        var goods = new UiaUtilKorvoShopGoods();
        goods.Add(received.Select(present => present.KorvoShopGoodsParam));
        // Have the game core hand out the contents. Presents have the price 0, so this takes no money.
        goods.Exec(SkConst.EMoneyType.Gold, areaIndex: 0);
        foreach (var (present, result) in received.Zip(goods.ReadResult(received.Count))) present.Result = result;
        return received;
    }

    void LogReceived(IReadOnlyList<UiaCacheInventory.CInventory> received)
    {
        var results = received.Select(present => present.Result!).ToList();
        var characters = results.FindAll(result => result.creatureXID != 0);
        var items = results.FindAll(result => result.creatureXID == 0 && result.itemXID != 0);
        if (characters.Count > 0) server.SendLogCharacterGet(characters, AcquisitionRoute.PRESENT);
        if (items.Count > 0) server.SendLogItemGet(items, AcquisitionRoute.PRESENT);
        server.SendLogGetPresent(received);
    }
}
