using Quorlane.Client.Backend;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>Keeps the client's data about the player's guild up to date, which other players can change at any time.</summary>
public sealed class GuildNews(UiaData server)
{
    static readonly TimeSpan checkInterval = TimeSpan.FromMinutes(1);

    DateTime nextCheck;

    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>Loads everything that the top screen for guilds shows.</summary>
    public Promise Load() => server._WithRetry(async () =>
    {
        await server.GuildOffice._LoadPolicies();
        await _LoadGuild();
        if (!Guild.IsMember) return;
        Guild.GuildRecord.SetGuildMaster((await server._GetOtherPlayerList([Guild.GuildRecord.MasterPlayerId])).FirstOrDefault());
        await server._UpdateMissionInfo();
    });

    /// <summary>Loads whether the player is in a guild, and the data of the guild.</summary>
    public async Routine _LoadGuild()
    {
        Guild.SetMyStatus(await server.sk.GetMyGuildStatus());
        if (Guild.IsMember) Guild.SetGuildRecord(await server.sk.GetMyGuildRecord());
        InformCoreOfMembership();
        if (Guild.IsMember)
        {
            await server._CheckGuildEvent();
            // "Native" is the game core.
            server._WriteGuildRankAndEventPointToNative();
        }
        if (Guild.IsMaster) await server.GuildRoster._LoadAllApplicants();
        else server.GuildRoster.ForgetApplicants();
    }

    /// <summary>Checks once a minute whether a guild has answered the player's request to join. Ignores errors of the check.</summary>
    public void LookForAnswer()
    {
        bool isRequestOpen = Guild.MyStatus.Status == UiaOtherPlayer.EGuildStatus.SENT;
        if (!isRequestOpen || GroundMain.Instance == null) return;
        var now = GameData.GetNow();
        if (now < nextCheck) return;
        nextCheck = now + checkInterval;
        server.sk.GetMyGuildStatusIgnoreError().Done(reply =>
        {
            if (!reply.Contains("status")) return;
            bool isStillOpen = reply.As<UiaPlayer.CGuild.CGuildMyStatus>().Status == UiaOtherPlayer.EGuildStatus.SENT;
            if (isStillOpen) return;
            server._WithRetry(_LoadGuild).Done(GroundMain.TellNews, _ => { });
        });
    }

    /// <summary>Loads the player's guild if this was not done yet. This happens if a run continues right after the start of the game.</summary>
    public async Routine _Recall()
    {
        if (Guild.IsMember || !GameData.Instance.HasGuild()) return;
        try { await UiaData._Retry(_LoadGuild); }
        catch (SkError) { }
    }

    /// <summary>Tells the game core and the play log that the player has joined or left a guild.</summary>
    void InformCoreOfMembership()
    {
        if (Guild.IsMember == GameData.Instance.HasGuild()) return;
        if (Guild.IsMember)
        {
            // A new member who is the master has founded the guild himself. That has already been logged.
            if (!Guild.IsMaster)
            {
                server.SendLogGuildJoin(isCreate: false, Guild.MyStatus.GuildId);
                NotificationWindow.Current?.ShowMessage(Words.Of(MESSAGE_MD_COMMON.GUILD_NEWS__LET_IN, ("name", Guild.GuildRecord.Name ?? "")));
            }
            GameData.Instance.JoinGuild();
        }
        else
        {
            server.SendLogGuildLeave(id: 0, (int)Guild.MyStatus.LatestLeftReason);
            GameData.Instance.LeaveGuild();
        }
    }
}
