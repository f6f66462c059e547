using Quorlane.Client.Backend;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>Keeps what the game knows of the player's guild as the server has it: others let the player in, or out, while nobody plays.</summary>
public sealed class GuildNews(UiaData server)
{
    static readonly TimeSpan lookPause = TimeSpan.FromMinutes(1);

    DateTime nextLook;

    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>All that the guild's own screen shows.</summary>
    public Promise Load() => server._WithRetry(async () =>
    {
        await server.GuildOffice._LoadPolicies();
        await _LoadGuild();
        if (!Guild.IsMember) return;
        Guild.GuildRecord.SetGuildMaster((await server._GetOtherPlayerList([Guild.GuildRecord.MasterPlayerId])).FirstOrDefault());
        await server._UpdateMissionInfo();
    });

    /// <summary>The guild, what it has come to, and for its master those who would like to join.</summary>
    public async Routine _LoadGuild()
    {
        Guild.SetMyStatus(await server.sk.GetMyGuildStatus());
        if (Guild.IsMember) Guild.SetGuildRecord(await server.sk.GetMyGuildRecord());
        TellCore();
        if (Guild.IsMember)
        {
            await server._CheckGuildEvent();
            server._WriteGuildRankAndEventPointToNative();
        }
        if (Guild.IsMaster) await server.GuildRoster._LoadAllApplicants();
        else server.GuildRoster.ForgetApplicants();
    }

    /// <summary>Whoever sits in the school and waits for a guild's answer hears of it when it has come, and nothing of looks that fail.</summary>
    public void LookForAnswer()
    {
        if (Guild.MyStatus.Status != UiaOtherPlayer.EGuildStatus.SENT || GroundMain.Instance == null || GameData.GetNow() is var now && now < nextLook) return;
        nextLook = now + lookPause;
        server.sk.GetMyGuildStatusIgnoreError().Done(reply =>
        {
            if (!reply.Contains("status") || reply.As<UiaPlayer.CGuild.CGuildMyStatus>().Status == UiaOtherPlayer.EGuildStatus.SENT) return;
            server._WithRetry(_LoadGuild).Done(GroundMain.TellNews, _ => { });
        });
    }

    /// <summary>A run can go on before the client has asked for the guild. Until then only the game core knows of it.</summary>
    public async Routine _Recall()
    {
        if (Guild.IsMember || !GameData.Instance.HasGuild()) return;
        try { await UiaData._Retry(_LoadGuild); }
        catch (SkError) { }
    }

    /// <summary>Whoever has founded the guild is in the journal already.</summary>
    void TellCore()
    {
        if (Guild.IsMember == GameData.Instance.HasGuild()) return;
        if (Guild.IsMember)
        {
            if (!Guild.IsMaster)
            {
                server.SendLogGuildJoin(false, Guild.MyStatus.GuildId);
                NotificationWindow.Current?.ShowMessage(Words.Of(MESSAGE_MD_COMMON.GUILD_NEWS__LET_IN, ("name", Guild.GuildRecord.Name ?? "")));
            }
            GameData.Instance.JoinGuild();
        }
        else
        {
            server.SendLogGuildLeave(0, (int)Guild.MyStatus.LatestLeftReason);
            GameData.Instance.LeaveGuild();
        }
    }
}
