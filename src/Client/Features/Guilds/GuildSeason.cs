using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The event in which the members of a guild collect points together.</summary>
public sealed class GuildSeason(UiaData server)
{
    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>Updates the missions, and then the list of rewards for the guild's event.</summary>
    public Promise LoadRewards() => server._waitUntilUnlock(async () =>
    {
        await server.MissionOffice._Refresh();
        await server.MissionOffice.GuildRewards.Update();
    });

    /// <summary>Sends the player's new event points to the guild. Points earned without a guild or an event are lost.</summary>
    public async Routine _SendPoints()
    {
        int points = server.Player.Mission.GuildEventPoints + GameData.Instance.ReadAndClearGuildEventPoint();
        server.Player.Mission.GuildEventPoints = 0;
        if (points > 0 && Guild is { IsMember: true, GuildEvent.IsActive: true }) await _SendUntilAnswered(points);
    }

    /// <summary>Sends event points to the guild. If the reply gets lost, sends them again, unless they have arrived.</summary>
    async Routine _SendUntilAnswered(int points)
    {
        int pointsBefore = Guild.GuildEvent.Point;
        int resourceId = Guild.GuildEvent.ResourceId;
        do
        {
            bool isAnswered = await _TrySend(resourceId, points);
            if (isAnswered) return;
            // The reply was lost. Load the guild's points, to see whether they have grown.
            await UiaData._Retry(_LoadPointsOfGuild);
        }
        // Send the player's points again if the points of the guild have not grown.
        while (Guild.GuildEvent.IsActive && Guild.GuildEvent.Point <= pointsBefore);

        async Routine _LoadPointsOfGuild()
        {
            var reply = await server.sk.SRGetResourcesByIds([resourceId]);
            Guild.SetGuildEvent(reply["shared_resources"].FirstOrDefault());
        }
    }

    /// <summary>Sends the points once. Returns false if the reply was lost.</summary>
    async Routine<bool> _TrySend(int resourceId, int points)
    {
        const bool Answered = true, ReplyLost = false;
        try
        {
            // One request sends the points and saves the player's data, in which they are already 0. So the server accepts both or neither.
            var reply = await server._SaveWith(playerData => server.sk.SRSendMessageAndSaveForGuildEventPoint(resourceId, points, playerData));
            // The server refuses the points if the guild would get more than the highest number. In this case, do not send them again.
            if (SkUtil.HasErrorDetail(reply)) return Answered;
            Guild.SetGuildEvent(reply["shared_resource"]);
            InformCoreOfGuild();
            return Answered;
        }
        // After a retriable error, such as a lost connection, it is unknown whether the server has received the points.
        catch (SkError error) when (error.IsRetriable) { return ReplyLost; }
        catch (SkError)
        {
            // The server has not taken the points. Put them back into the player's data, so that a later request sends them.
            server.Player.Mission.GuildEventPoints = points;
            return Answered;
        }
    }

    /// <summary>Finds or creates the shared record in which the server counts the guild's points for the current event.</summary>
    public async Routine _Check()
    {
        if (!Guild.IsMember) return;
        if (await _FindSeason() is not { } seasonKey)
        {
            // Forget the last event, because no event is running now.
            Guild.SetGuildEvent(null);
            return;
        }
        // Find the record with the guild's points, which all members share. If there is none yet, create it.
        var pointsRecord = await _FindPointsRecord(seasonKey);
        if (pointsRecord == null)
        {
            await _CreatePointsRecord(seasonKey);
            pointsRecord = await _FindPointsRecord(seasonKey);
        }
        Guild.SetGuildEvent(pointsRecord);
    }

    /// <summary>Informs the game core of the guild's level and event points. The core needs both to hand out rewards.</summary>
    public void InformCoreOfGuild() =>
        GameData.Instance.WriteGuildLevel(Guild.GuildRecord.Rank, Guild.GuildEvent.Point);

    static async Routine<string?> _FindSeason() =>
        (await Native.NaData.Instance.ReadMissionState(KorvoConst.ReadMissionStateMode.GuildReward)) is [var first, ..] ? $"{first.season}" : null;

    /// <summary>Creates the record for the guild's event points, unless another member has created it in the meantime.</summary>
    async Routine _CreatePointsRecord(string season) => await server.sk.SRCreateResourceWithUniqueIgnoreErrorKeyAlreadyCreated(
        SkConst.SR_TYPE_GUILD_MISSION, season, SkConst.SR_GUILD_MISSION_STORE, SkConst.SR_GUILD_MISSION_SECONDS);

    async Routine<SkJsonNode?> _FindPointsRecord(string season) =>
        (await server.sk.SRGetResourcesByUniqueKeys(SkConst.SR_TYPE_GUILD_MISSION, [season]))["shared_resources"].FirstOrDefault();
}
