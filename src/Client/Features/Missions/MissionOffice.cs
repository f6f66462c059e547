using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Missions;

/// <summary>Missions as the game core counts them, and the rewards that it gives for them.</summary>
public sealed class MissionOffice(UiaData server)
{
    public MissionList OfDay { get; } = new(MissionList.ListType.Daily);
    public MissionList Achievements { get; } = new(MissionList.ListType.Achieve);
    public MissionList OfGuild { get; } = new(MissionList.ListType.Guild);
    public MissionList GuildRewards { get; } = new(MissionList.ListType.GuildReward);
    public MissionList OfTutorial { get; } = new(MissionList.ListType.Tutorial);
    public MissionList OfEvents { get; } = new(MissionList.ListType.Event);

    /// <summary>Fills all lists that the mission screen shows.</summary>
    public Promise Load() => server._WithRetry(async () =>
    {
        await _Refresh();
        foreach (var list in (MissionList[])[OfDay, Achievements, OfGuild, OfEvents, OfTutorial]) await list.Update();
    });

    /// <summary>Home is to know what is new when the player comes back from there.</summary>
    public Promise Leave() => server._WithRetry(_Refresh, _CountNews);

    /// <summary>Gives the player what a mission has earned, and saves.</summary>
    /// <returns>Rejects, after the player has heard why, when it cannot be had.</returns>
    public Promise<KorvoGiftRewardResult> Receive(int missionStateXid) => server._waitUntilUnlock(async () =>
    {
        // By the server's clock the day may be over.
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

    /// <summary>How many missions and bingo cards have something new.</summary>
    public async Routine _CountNews()
    {
        int[] numbers = await NaData.Instance.ReadMissionStateAttentionNumber();
        server.Player.Mission.HomeBadgeCount = numbers[0];
        server.Player.Mission.HomeBadgeBingoCount = numbers[1];
    }
}
