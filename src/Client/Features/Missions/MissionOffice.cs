using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Missions;

/// <summary>Loads the player's missions from the game core, and receives their rewards.</summary>
public sealed class MissionOffice(UiaData server)
{
    public MissionList OfDay { get; } = new(MissionList.ListType.Daily);
    public MissionList Achievements { get; } = new(MissionList.ListType.Achieve);
    public MissionList OfGuild { get; } = new(MissionList.ListType.Guild);
    public MissionList GuildRewards { get; } = new(MissionList.ListType.GuildReward);
    public MissionList OfTutorial { get; } = new(MissionList.ListType.Tutorial);
    public MissionList OfEvents { get; } = new(MissionList.ListType.Event);

    /// <summary>Loads all lists that the mission screen shows.</summary>
    public Promise Load() => server._WithRetry(async () =>
    {
        await _Refresh();
        foreach (var list in (MissionList[])[OfDay, Achievements, OfGuild, OfEvents, OfTutorial]) await list.Update();
    });

    /// <summary>Called when the player leaves the mission screen. Updates the missions and the numbers on the badges of the home screen.</summary>
    public Promise Leave() => server._WithRetry(_Refresh, _CountNews);

    /// <summary>Receives the reward of a mission, and saves.</summary>
    /// <returns>The received reward. If the player cannot receive it, a dialog tells why, and the promise is rejected.</returns>
    public Promise<KorvoGiftRewardResult> Receive(int missionStateXid) => server._waitUntilUnlock(async () =>
    {
        // Send any request first. The reply corrects the game's clock, and the mission may have ended at midnight.
        await UiaData._Retry(async () => await server.sk.GetBrennikUser());
        int hindrance = GameData.Instance.GiftMissionReward(missionStateXid, out var reward);
        if (hindrance != 0)
        {
            await server.DialogNotice(SkMessage.ConvertKorvoResultToMessageId(hindrance), ("msg", $"({hindrance})"));
            throw new OperationCanceledException($"The reward cannot be had: {hindrance}.");
        }
        await server.MissionPrizes._SettleAndSave();
        return reward;
    });

    public async Routine _Refresh()
    {
        await _Update();
        await server.MissionPrizes._ClaimJewels();
        await server._SavePlayerData();
    }

    public async Routine _Update() => await NaData.Instance.UpdateMissionState();

    /// <summary>Counts the rewards of missions and of bingo cards that the player can take now, for the badges on the home screen.</summary>
    public async Routine _CountNews()
    {
        int[] numbers = await NaData.Instance.ReadMissionStateAttentionNumber();
        server.Player.Mission.HomeBadgeCount = numbers[0];
        server.Player.Mission.HomeBadgeBingoCount = numbers[1];
    }
}
