using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The event in which guilds collect points. The player's record keeps them until the server has them.</summary>
public sealed class GuildSeason(UiaData server)
{
    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>Brings the rewards of the guild's event up to date.</summary>
    public Promise LoadRewards() => server._waitUntilUnlock(async () =>
    {
        await server.MissionOffice._Refresh();
        await server.MissionOffice.GuildRewards.Update();
    });

    /// <summary>Points that are earned while there is no event, or no guild, count for nobody.</summary>
    public async Routine _SendPoints()
    {
        int points = server.Player.Mission.GuildEventPoints + GameData.Instance.ReadAndClearGuildEventPoint();
        server.Player.Mission.GuildEventPoints = 0;
        if (points > 0 && Guild is { IsMember: true, GuildEvent.IsActive: true }) await _SaveAndSend(points);
    }

    /// <summary>The points travel with a save that does not have them any more, so that they arrive once.</summary>
    async Routine _SaveAndSend(int points)
    {
        int before = Guild.GuildEvent.Point;
        int resource = Guild.GuildEvent.ResourceId;
        do
        {
            try
            {
                var reply = await server._SaveWith(sections => server.sk.SRSendMessageAndSaveForGuildEventPoint(resource, points, sections));
                if (SkUtil.HasErrorDetail(reply)) return;
                Guild.SetGuildEvent(reply["shared_resource"]);
                TellCore();
                return;
            }
            catch (SkError error) when (!error.IsRetriable)
            {
                server.Player.Mission.GuildEventPoints = points;
                return;
            }
            catch (SkError) { }
            await UiaData._Retry(async () => Guild.SetGuildEvent((await server.sk.SRGetResourcesByIds([resource]))["shared_resources"].FirstOrDefault()));
        }
        while (Guild.GuildEvent is { IsActive: true } season && season.Point <= before);
    }

    /// <summary>Finds the store of the season that runs now. The first member to look makes it.</summary>
    public async Routine _Check()
    {
        if (!Guild.IsMember) return;
        if (await _FindSeason() is not { } season)
        {
            Guild.SetGuildEvent(null);
            return;
        }
        var store = await _FindStore(season);
        if (store == null)
        {
            await server.sk.SRCreateResourceWithUniqueIgnoreErrorKeyAlreadyCreated(
                SkConst.SR_TYPE_GUILD_MISSION, season, SkConst.SR_GUILD_MISSION_STORE, SkConst.SR_GUILD_MISSION_SECONDS);
            store = await _FindStore(season);
        }
        Guild.SetGuildEvent(store);
    }

    /// <summary>Tells the game core, which counts rewards by it.</summary>
    public void TellCore() =>
        GameData.Instance.WriteGuildLevel(Guild.GuildRecord.Rank, Guild.GuildEvent.Point);

    static async Routine<string?> _FindSeason() =>
        (await Native.NaData.Instance.ReadMissionState(KorvoConst.ReadMissionStateMode.GuildReward)) is [var first, ..] ? $"{first.season}" : null;

    async Routine<SkJsonNode?> _FindStore(string season) =>
        (await server.sk.SRGetResourcesByUniqueKeys(SkConst.SR_TYPE_GUILD_MISSION, [season]))["shared_resources"].FirstOrDefault();
}
