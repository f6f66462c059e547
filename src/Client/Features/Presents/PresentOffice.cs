using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Presents;

/// <summary>The present box lies at the server. The game core hands its goods over, and the save that has them says that they were received.</summary>
public sealed class PresentOffice(UiaData server)
{
    /// <summary>The page that was loaded last.</summary>
    public UiaCacheInventory Box { get; } = new();

    /// <summary>The last presents that were received, the oldest first.</summary>
    public IReadOnlyList<UiaPlayer.CPresentReceivedHistory.CRecord> History => server.Player.PresentReceivedHistory.Records;

    /// <param name="page">From 1 on.</param>
    public Promise Load(int page, int ipp) => server._WithRetry(() => _Load(page, ipp, onlyUnreceived: true));

    /// <summary>Those that were received too.</summary>
    public Promise LoadWithReceived(int page, int ipp) => server._waitUntilUnlock(() => _Load(page, ipp, onlyUnreceived: false));

    /// <summary>So that the home screen can tell how many wait.</summary>
    public Routine _LoadFirst() => _Load(1, UiaCacheInventory.MAX_INVENTORY_VIEW_COUNT, onlyUnreceived: true);

    /// <summary>Takes as many of the presents as there is room for. The others stay in the box, and the player hears why.</summary>
    public Promise Receive(IReadOnlyList<UiaCacheInventory.CInventory> list)
    {
        return server.Run(Work()).AsPromise();

        async Routine Work()
        {
            // The room can have changed since the page was loaded.
            var chosen = UiaCacheInventory.CInventory.FindRoom(list);
            if (chosen.Count > 0 && !await Take([.. chosen.Select(present => present.Id)])) return;
            if (chosen.Count < list.Count) server.DialogNotice(PRESENT_BOX_WINDOW__DIALOG_ERROR_HOMEITEM_FULL);
            await Wait.NextFrame;
        }
    }

    async Routine _Load(int page, int ipp, bool onlyUnreceived)
    {
        Box.SetRecords(await server.sk.GetInventoriesForPresent(page, ipp, onlyUnreceived));
        // The server offers them until a save has told it of them.
        Box.Records.RemoveAll(present => server.Receipts.Contains(present.Id));
    }

    /// <returns>False when some of them cannot be had any more. Then nothing has happened, and the player has heard of it.</returns>
    async Routine<bool> Take(long[] ids)
    {
        ScreenLocker.Lock();
        try
        {
            var reply = await server.sk.GetInventoryRecords(ids);
            if (SkUtil.HasErrorDetail(reply))
            {
                await TellLoss(reply);
                return false;
            }
            var presents = reply["inventories"];
            var received = HandOver(presents);
            // From now on no save goes without word of them, so that they cannot be received twice.
            server.Receipts.UnionWith(ids);
            server.Player.PresentReceivedHistory.Add(presents);
            GameData.Instance.MissionProgressPresentBox();
            await server._WithRetry(() => server._SavePlayerData());
            WriteDown(received);
            NotificationWindow.Current?.ShowMessage(Words.Of(PRESENT_BOX_WINDOW__RECEIVED, ("n0", ids.Length)));
            return true;
        }
        finally
        {
            if (ScreenLocker.IsValid) ScreenLocker.Unlock();
            // The player hears of what goes wrong.
            server._WithRetry(_LoadFirst).Catch(_ => { });
        }
    }

    static Promise<int> TellLoss(SkJsonNode reply)
    {
        bool isTooLate = reply["error_code"].AsString == nameof(BrennikErrorId.INVENTORY_NOT_FOUND);
        return CommonDialog.Open(UiaData.ErrorNotice, isTooLate ? Words.Of(PRESENT_BOX_WINDOW__DIALOG_ERROR_TIMELIMIT_OVER)
            : Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", reply["error_code"].AsString ?? "")));
    }

    /// <summary>Currency comes from the server, with the save.</summary>
    static List<UiaCacheInventory.CInventory> HandOver(SkJsonNode presents)
    {
        List<UiaCacheInventory.CInventory> received = [.. presents.Select(present => new UiaCacheInventory.CInventory(present))];
        var goods = new UiaUtilKorvoShopGoods();
        goods.Add(received.Select(present => present.KorvoShopGoodsParam));
        goods.Exec(SkConst.EMoneyType.Gold, 0);
        foreach (var (present, result) in received.Zip(goods.ReadResult(received.Count))) present.Result = result;
        return received;
    }

    void WriteDown(IReadOnlyList<UiaCacheInventory.CInventory> received)
    {
        var results = received.Select(present => present.Result!).ToList();
        var characters = results.FindAll(result => result.creatureXID != 0);
        var items = results.FindAll(result => result.creatureXID == 0 && result.itemXID != 0);
        if (characters.Count > 0) server.SendLogCharacterGet(characters, AcquisitionRoute.PRESENT);
        if (items.Count > 0) server.SendLogItemGet(items, AcquisitionRoute.PRESENT);
        server.SendLogGetPresent(received);
    }
}
