using Quorlane.Client.Backend;
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Native;

namespace Quorlane.Client.PlayerData;

// Missions, and what they bring. The game core grants rewards; what only the server can give, it keeps until the server has given it.
public sealed partial class UiaData
{
    public MissionList DailyMissionlist { get; } = new(MissionList.ListType.Daily);
    public MissionList AchieveMissionlist { get; } = new(MissionList.ListType.Achieve);
    public MissionList GuildMissionlist { get; } = new(MissionList.ListType.Guild);
    public MissionList GuildRewardlist { get; } = new(MissionList.ListType.GuildReward);
    public MissionList TutorialMissionlist { get; } = new(MissionList.ListType.Tutorial);
    public MissionList EventMissionlist { get; } = new(MissionList.ListType.Event);

    /// <summary>Fills all lists that the mission screen shows.</summary>
    public Promise UpdateMissionInfoForGroundMissionSelectSystem() => _WithRetry(async () =>
    {
        await _UpdateMissionInfo();
        foreach (var list in (MissionList[])[DailyMissionlist, AchieveMissionlist, GuildMissionlist, EventMissionlist, TutorialMissionlist]) await list.Update();
    });

    public Promise UpdateMissionInfoForExitGroundMissionSelectSystem() => _WithRetry(_UpdateMissionInfo, _UpdateMissionInfoForHome);

    public async Routine _UpdateMissionInfo()
    {
        await NaData.Instance.UpdateMissionState();
        await _SavePlayerData();
    }

    /// <summary>Gives the player what a mission has earned, and saves.</summary>
    /// <returns>Rejects, after the player has heard why, when it cannot be had.</returns>
    public Promise<KorvoGiftRewardResult> GetMissionReward(int missionStateXid) => _waitUntilUnlock(async () =>
    {
        // By the server's clock the day may be over.
        await _Retry(async () => await sk.GetBrennikUser());
        int hindrance = GameData.Instance.GiftMissionReward(missionStateXid, out var reward);
        if (hindrance != 0)
        {
            await DialogNotice(SkMessage.ConvertKorvoResultToMessageId(hindrance), ("msg", $"({hindrance})"));
            throw new OperationCanceledException($"The reward cannot be had: {hindrance}.");
        }
        await _AchievementAndGuildPoint();
        await _Retry(() => _SavePlayerData());
        return reward;
    });

    /// <summary>To be called after rewards were given by the game core alone.</summary>
    public Promise SaveAndAchievementAndGuild() => _waitUntilUnlock(async () =>
    {
        await _AchievementAndGuildPoint();
        await _Retry(() => _SavePlayerData());
    });

    /// <summary>Settles with the server what the game core has promised in its name.</summary>
    public async Routine _AchievementAndGuildPoint()
    {
        await GuildNews._Recall();
        await _ClaimAndDonateGuildPoint();
        await _SendGuildEventPoint();
        await _ClaimAchievementMagicStone();
    }

    async Routine _ClaimAchievementMagicStone()
    {
        var prizes = GameData.Instance.ReadAndClearBrennikGiftItemForMagics();
        // From here on the server knows what is owed, so that a game that ends now can neither lose nor repeat it.
        if (prizes.Count > 0) await _Retry(() => _SavePlayerData());
        for (; prizes.Count > 0; prizes = GameData.Instance.ReadAndClearBrennikGiftItemForMagics())
        {
            foreach (var prize in prizes)
            {
                // What the server refuses for now is asked for again the next time; nobody loses a run over it.
                try { await _ClaimAchievementPrize($"{prize.value}"); }
                catch (SkError) { return; }
                GameData.Instance.ClearBrennikGiftItem(prize);
            }
        }
    }

    /// <summary>The server knows each key once. A prize whose reply was lost waits in the present box.</summary>
    async Routine _ClaimAchievementPrize(string key)
    {
        List<long> ids = [];
        await _Retry(async () =>
        {
            var reply = await sk.ClaimAchievementPrizesIgnoreKeyErrors([key]);
            if (!SkUtil.HasErrorDetail(reply)) ids = [.. reply["achievement_prizes"].SelectMany(prize => prize["inventory_ids"]).Select(id => id.AsLong)];
        });
        if (ids.Count == 0) return;
        int before = Player.GetVestrel()?.Total ?? 0;
        await _Retry(async () => Player.SetVirtualCurrency(await sk.ReceiveVirtualCurrencyFromInventory(ids)));
        SendLogGetPresentForMissionClear(ids[0], (Player.GetVestrel()?.Total ?? 0) - before);
    }
}
