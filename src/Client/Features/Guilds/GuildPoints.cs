using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>What members earn for their guild. The game core keeps all of it until the server has it.</summary>
public sealed class GuildPoints(UiaData server)
{
    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>What the guild has yet to get.</summary>
    public int Waiting => SumOf(GameData.Instance.ReadAndClearBrennikGiftItemForGuildPoints());

    /// <summary>Members can hand over what the server has granted them, and no more.</summary>
    public async Routine _ClaimAndDonate()
    {
        if (!Guild.IsMember || GameData.Instance.ReadAndClearBrennikGiftItemForGuildPoints() is not { Count: > 0 } earned) return;
        int points = 0;
        List<KorvoBrennikGiftItem> paid = [];
        try
        {
            // The server grants one at a time, and only so many a day. What is left waits for the next one.
            int owed = SumOf(earned);
            while (Guild.MyStatus.Point < owed && await UiaData._Retry(_Claim)) { }
            foreach (var gift in earned.OrderBy(gift => gift.value))
            {
                if (points + gift.value > Guild.MyStatus.Point) break;
                points += (int)gift.value;
                paid.Add(gift);
            }
            if (points > 0)
            {
                await UiaData._Retry(_LoadRecord);
                await _Donate(points);
            }
        }
        catch (SkError) { return; }
        foreach (var gift in paid) GameData.Instance.ClearBrennikGiftItem(gift);
    }

    /// <returns>Whether the server has granted one more for today.</returns>
    public async Routine<bool> _Claim()
    {
        if (!Guild.IsMember) return false;
        var reply = await server.sk.ClaimGuildPointIgnoreErrorPointLimitOver();
        if (SkUtil.HasErrorDetail(reply)) return false;
        Guild.SetPointByClaimResult(reply);
        return true;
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

    static int SumOf(List<KorvoBrennikGiftItem> gifts) => gifts.Sum(gift => (int)gift.value);

    async Routine _LoadRecord() => Guild.SetGuildRecord(await server.sk.GetMyGuildRecord());
}
