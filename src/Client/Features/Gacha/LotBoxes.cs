using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>Loads the prize boxes of events. The ID of a box is the ID of the product that the player buys for a draw.</summary>
public sealed class LotBoxes(UiaData server)
{
    /// <summary>The boxes that are loaded, by their IDs.</summary>
    public Dictionary<int, UiaCacheLotBox> All { get; } = [];

    /// <summary>Returns a box; an empty one if the box is not loaded.</summary>
    public UiaCacheLotBox.CLotBox Find(int id) => All.GetValueOrDefault(id)?.GetLotBox() ?? new();

    /// <summary>Loads a box, unless it is loaded already.</summary>
    public Promise Load(int id) => All.ContainsKey(id) ? Promise.Resolved() : server._WithRetry(() => _Load(id));

    public async Routine _Load(int id)
    {
        var box = All.GetValueOrDefault(id) ?? new();
        box.SetPlayerData((await server.sk.GetLotBoxForPlayer(id))["player_box"]);
        int round = box.PlayerData!.Round;
        if (box.BaseData == null || box.BaseData.Round < round) box.SetBaseData((await server.sk.GetLotBoxMaster(id, round))["box_master"]);
        All[id] = box;
    }

    /// <summary>Called when a box is empty. Tells the player, and then replaces the box with the next one if there is one.</summary>
    public Promise Renew(int id) => server._waitUntilUnlock(async () =>
    {
        bool isLast = Find(id).IsLastRound;
        var notice = CommonDialog.Option.NOTICE_YES.Unasked();
        // The calling screen has blocked all touches. Allow touches while this dialog is open, so that the player can close it.
        notice.UnlockForErrorDialog = true;
        await CommonDialog.Open(notice, Words.Of(isLast ? GACHA_MAIN_EVENT__DIALOG_NO_BOX : GACHA_MAIN_EVENT__DIALOG_EMPTY));
        if (isLast) return;
        await server._RunOrBackToTitle(() => _Upgrade(id));
        await UiaData._Retry(() => _Load(id));
    });

    public async Routine _Upgrade(int id)
    {
        var reply = await server.sk.UpgradeLotBoxForPlayer(id);
        server.SendLogUpgradeLotBox(id, reply["player_box"]["round"].AsInt);
    }
}
