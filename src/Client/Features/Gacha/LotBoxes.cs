using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>The player's boxes, by the numbers of their products.</summary>
public sealed class LotBoxes(UiaData server)
{
    public Dictionary<int, UiaCacheLotBox> All { get; } = [];

    /// <summary>An empty view for a box that has not come.</summary>
    public UiaCacheLotBox.CLotBox Find(int id) => All.GetValueOrDefault(id)?.GetLotBox() ?? new();

    /// <summary>A box that is there is left as it is.</summary>
    public Promise Load(int id) => All.ContainsKey(id) ? Promise.Resolved() : server._WithRetry(() => _Load(id));

    public async Routine _Load(int id)
    {
        var box = All.GetValueOrDefault(id) ?? new();
        box.SetPlayerData((await server.sk.GetLotBoxForPlayer(id))["player_box"]);
        int round = box.PlayerData!.Round;
        if (box.BaseData == null || box.BaseData.Round < round) box.SetBaseData((await server.sk.GetLotBoxMaster(id, round))["box_master"]);
        All[id] = box;
    }

    /// <summary>The box is empty: the player hears of it, and gets the next one if there is one.</summary>
    public Promise Renew(int id) => server._waitUntilUnlock(async () =>
    {
        bool isLast = Find(id).IsLastRound;
        var notice = CommonDialog.Option.NOTICE_YES.Unasked();
        // Screens ask while they are locked.
        notice.UnlockForErrorDialog = true;
        await CommonDialog.Open(notice, Words.Of(isLast ? GACHA_MAIN_EVENT__DIALOG_NO_BOX : GACHA_MAIN_EVENT__DIALOG_EMPTY));
        if (isLast) return;
        await server._OrBackToTitle(() => _Upgrade(id));
        await UiaData._Retry(() => _Load(id));
    });

    public async Routine _Upgrade(int id)
    {
        var reply = await server.sk.UpgradeLotBoxForPlayer(id);
        server.SendLogUpgradeLotBox(id, reply["player_box"]["round"].AsInt);
    }
}
