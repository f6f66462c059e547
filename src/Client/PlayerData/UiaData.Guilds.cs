using Quorlane.Client.Backend;
using Quorlane.Client.Features.Guilds;

namespace Quorlane.Client.PlayerData;

// What members do for their guild. The game core and the player's record keep all of it until the server has it.
public sealed partial class UiaData
{
    /// <summary>Brings the rewards of the guild's event up to date.</summary>
    public Promise UpdateGuildRewardInfo() => _waitUntilUnlock(async () =>
    {
        await _UpdateMissionInfo();
        await GuildRewardlist.Update();
    });

    /// <summary>Members can hand over what the server has granted them, and no more.</summary>
    public async Routine _ClaimAndDonateGuildPoint()
    {
        if (!Player.Guild.IsMember || GameData.Instance.ReadAndClearBrennikGiftItemForGuildPoints() is not { Count: > 0 } earned) return;
        int points = earned.Sum(gift => (int)gift.value);
        try
        {
            if (points > 0) await _Retry(_ClaimGuildPoint);
            points = Math.Min(points, Player.Guild.MyStatus.Point);
            if (points > 0)
            {
                await _Retry(_GetMyGuildRecord);
                await _DonateGuildPoint(points);
            }
        }
        catch (SkError) { return; }
        foreach (var gift in earned) GameData.Instance.ClearBrennikGiftItem(gift);
    }

    /// <summary>A reply can get lost after the guild has got the points. Then they are not given again.</summary>
    async Routine _DonateGuildPoint(int points)
    {
        int before = Player.Guild.GuildRecord.Point;
        do
        {
            try
            {
                var reply = await sk.DonateGuildPointIgnoreErrorPoint(points);
                if (!SkUtil.HasErrorDetail(reply)) Player.Guild.SetPointByDonateResult(reply);
                return;
            }
            catch (SkError error) when (error.IsRetriable) { }
            await _Retry(_GetMyGuildRecord);
        }
        while (Player.Guild.GuildRecord.Point <= before);
    }

    /// <summary>Points that are earned while there is no event, or no guild, count for nobody.</summary>
    public async Routine _SendGuildEventPoint()
    {
        int points = Player.Mission.GuildEventPoints + GameData.Instance.ReadAndClearGuildEventPoint();
        Player.Mission.GuildEventPoints = 0;
        if (points > 0 && Player.Guild is { IsMember: true, GuildEvent.IsActive: true }) await _SavePlayerDataAndSRSendGuildEventPoint(points);
    }

    /// <summary>The points travel with a save that does not have them any more, so that they arrive once.</summary>
    async Routine _SavePlayerDataAndSRSendGuildEventPoint(int points)
    {
        var (before, resource) = (Player.Guild.GuildEvent.Point, Player.Guild.GuildEvent.ResourceId);
        do
        {
            try
            {
                var reply = await _SaveWith(sections => sk.SRSendMessageAndSaveForGuildEventPoint(resource, points, sections));
                if (SkUtil.HasErrorDetail(reply)) return;
                Player.Guild.SetGuildEvent(reply["shared_resource"]);
                _WriteGuildRankAndEventPointToNative();
                return;
            }
            catch (SkError error) when (!error.IsRetriable)
            {
                Player.Mission.GuildEventPoints = points;
                return;
            }
            catch (SkError) { }
            await _Retry(async () => Player.Guild.SetGuildEvent((await sk.SRGetResourcesByIds([resource]))["shared_resources"].FirstOrDefault()));
        }
        while (Player.Guild.GuildEvent is { IsActive: true } season && season.Point <= before);
    }

    /// <summary>Finds the store of the season that runs now. The first member to look makes it.</summary>
    public async Routine _CheckGuildEvent()
    {
        if (!Player.Guild.IsMember) return;
        if (await _GetCurrentGuildEventSeasonId() is not { } season)
        {
            Player.Guild.SetGuildEvent(null);
            return;
        }
        var store = await _GetGuildEventSharedResource(season);
        if (store == null)
        {
            await sk.SRCreateResourceWithUniqueIgnoreErrorKeyAlreadyCreated(SkConst.SR_TYPE_GUILD_MISSION, season, SkConst.SR_GUILD_MISSION_STORE, SkConst.SR_GUILD_MISSION_SECONDS);
            store = await _GetGuildEventSharedResource(season);
        }
        Player.Guild.SetGuildEvent(store);
    }

    /// <summary>Tells the game core, which counts rewards by it.</summary>
    public void _WriteGuildRankAndEventPointToNative() =>
        GameData.Instance.WriteGuildLevel(Player.Guild.GuildRecord.Rank, Player.Guild.GuildEvent.Point);

    static async Routine<string?> _GetCurrentGuildEventSeasonId() =>
        (await Native.NaData.Instance.ReadMissionState(KorvoConst.ReadMissionStateMode.GuildReward)) is [var first, ..] ? $"{first.season}" : null;

    async Routine<SkJsonNode?> _GetGuildEventSharedResource(string season) =>
        (await sk.SRGetResourcesByUniqueKeys(SkConst.SR_TYPE_GUILD_MISSION, [season]))["shared_resources"].FirstOrDefault();

    async Routine _GetMyGuildRecord() => Player.Guild.SetGuildRecord(await sk.GetMyGuildRecord());

    async Routine _ClaimGuildPoint()
    {
        if (!Player.Guild.IsMember) return;
        var reply = await sk.ClaimGuildPointIgnoreErrorPointLimitOver();
        if (!SkUtil.HasErrorDetail(reply)) Player.Guild.SetPointByClaimResult(reply);
    }
}
