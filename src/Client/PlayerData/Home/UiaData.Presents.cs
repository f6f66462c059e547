using Quorlane.Client.Backend;
using Quorlane.Client.Features.Shop;
using Quorlane.Client.Hub;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.PlayerData;

// The present box lies at the server. The game core hands its goods over, and the save that has them says that they were received.
public sealed partial class UiaData
{
    /// <summary>The page of the present box that was loaded last.</summary>
    public UiaCacheInventory CacheInventory { get; } = new();

    /// <summary>What came of the last purchase or draw.</summary>
    public UiaCacheInventory CachePurchaseResult { get; } = new();

    /// <param name="page">From 1 on.</param>
    public Promise GetPresentList(int page, int ipp) => _WithRetry(() => LoadPresents(page, ipp, onlyUnreceived: true));

    /// <summary>Those that were received too.</summary>
    public Promise GetAllPresentList(int page, int ipp) => _waitUntilUnlock(() => LoadPresents(page, ipp, onlyUnreceived: false));

    /// <summary>So that the home screen can tell how many wait.</summary>
    public Routine UpdatePresentData() => LoadPresents(1, UiaCacheInventory.MAX_INVENTORY_VIEW_COUNT, onlyUnreceived: true);

    /// <summary>The last presents that were received, the oldest first.</summary>
    public IReadOnlyList<UiaPlayer.CPresentReceivedHistory.CRecord> GetReceivedHistory() => Player.PresentReceivedHistory.Records;

    /// <summary>Takes as many of the presents as there is room for. The others stay in the box, and the player hears why.</summary>
    public Promise ReceivePresent(IReadOnlyList<UiaCacheInventory.CInventory> list) => Run(Receive(list)).AsPromise();

    async Routine LoadPresents(int page, int ipp, bool onlyUnreceived)
    {
        CacheInventory.SetRecords(await sk.GetInventoriesForPresent(page, ipp, onlyUnreceived));
        // The server offers them until a save has told it of them.
        CacheInventory.Records.RemoveAll(present => receipts.Contains(present.Id));
    }

    async Routine Receive(IReadOnlyList<UiaCacheInventory.CInventory> list)
    {
        // The room can have changed since the page was loaded.
        var chosen = UiaCacheInventory.CInventory.FindRoom(list);
        if (chosen.Count > 0 && !await Take([.. chosen.Select(present => present.Id)])) return;
        if (chosen.Count < list.Count) DialogNotice(PRESENT_BOX_WINDOW__DIALOG_ERROR_HOMEITEM_FULL);
        await Wait.NextFrame;
    }

    /// <returns>False when some of them cannot be had any more. Then nothing has happened, and the player has heard of it.</returns>
    async Routine<bool> Take(long[] ids)
    {
        ScreenLocker.Lock();
        try
        {
            var reply = await sk.GetInventoryRecords(ids);
            if (SkUtil.HasErrorDetail(reply))
            {
                await TellLoss(reply);
                return false;
            }
            var presents = reply["inventories"];
            var received = _Receive(presents);
            // From now on no save goes without word of them, so that they cannot be received twice.
            receipts.UnionWith(ids);
            Player.PresentReceivedHistory.Add(presents);
            GameData.Instance.MissionProgressPresentBox();
            await _WithRetry(() => _SavePlayerData());
            _SendReceiveLog(received);
            NotificationWindow.Current?.ShowMessage(Words.Of(PRESENT_BOX_WINDOW__RECEIVED, ("n0", ids.Length)));
            return true;
        }
        finally
        {
            if (ScreenLocker.IsValid) ScreenLocker.Unlock();
            Run(UpdatePresentData());
        }
    }

    Promise<int> TellLoss(SkJsonNode reply)
    {
        bool isTooLate = reply["error_code"].AsString == nameof(BrennikErrorId.INVENTORY_NOT_FOUND);
        return CommonDialog.Open(ErrorNotice, isTooLate ? Words.Of(PRESENT_BOX_WINDOW__DIALOG_ERROR_TIMELIMIT_OVER)
            : Words.Of(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", reply["error_code"].AsString ?? "")));
    }

    /// <summary>Hands them over. Currency comes from the server, with the save.</summary>
    List<UiaCacheInventory.CInventory> _Receive(SkJsonNode presents)
    {
        List<UiaCacheInventory.CInventory> received = [.. presents.Select(present => new UiaCacheInventory.CInventory(present))];
        var goods = new UiaUtilKorvoShopGoods();
        goods.Add(received.Select(present => present.KorvoShopGoodsParam));
        goods.Exec(SkConst.EMoneyType.Gold, 0);
        foreach (var (present, result) in received.Zip(goods.ReadResult(received.Count))) present.Result = result;
        return received;
    }

    void _SendReceiveLog(IReadOnlyList<UiaCacheInventory.CInventory> received)
    {
        var results = received.Select(present => present.Result!).ToList();
        var (characters, items) = (results.FindAll(result => result.creatureXID != 0), results.FindAll(result => result.creatureXID == 0 && result.itemXID != 0));
        if (characters.Count > 0) SendLogCharacterGet(characters, AcquisitionRoute.PRESENT);
        if (items.Count > 0) SendLogItemGet(items, AcquisitionRoute.PRESENT);
        SendLogGetPresent(received);
    }
}
