using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>What members earn for their guild. The game core keeps all of it until the server has it.</summary>
public sealed class GuildPoints(UiaData server)
{
    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>Members can hand over what the server has granted them, and no more.</summary>
    public async Routine _ClaimAndDonate()
    {
        if (!Guild.IsMember || GameData.Instance.ReadAndClearBrennikGiftItemForGuildPoints() is not { Count: > 0 } earned) return;
        int points = earned.Sum(gift => (int)gift.value);
        try
        {
            if (points > 0) await UiaData._Retry(_Claim);
            points = Math.Min(points, Guild.MyStatus.Point);
            if (points > 0)
            {
                await UiaData._Retry(_LoadRecord);
                await _Donate(points);
            }
        }
        catch (SkError) { return; }
        foreach (var gift in earned) GameData.Instance.ClearBrennikGiftItem(gift);
    }

    public async Routine _Claim()
    {
        if (!Guild.IsMember) return;
        var reply = await server.sk.ClaimGuildPointIgnoreErrorPointLimitOver();
        if (!SkUtil.HasErrorDetail(reply)) Guild.SetPointByClaimResult(reply);
    }

    /// <summary>A reply can get lost after the guild has got the points. Then they are not given again.</summary>
    async Routine _Donate(int points)
    {
        int before = Guild.GuildRecord.Point;
        do
        {
            try
            {
                var reply = await server.sk.DonateGuildPointIgnoreErrorPoint(points);
                if (!SkUtil.HasErrorDetail(reply)) Guild.SetPointByDonateResult(reply);
                return;
            }
            catch (SkError error) when (error.IsRetriable) { }
            await UiaData._Retry(_LoadRecord);
        }
        while (Guild.GuildRecord.Point <= before);
    }

    async Routine _LoadRecord() => Guild.SetGuildRecord(await server.sk.GetMyGuildRecord());
}
