using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The points that the player earns for the guild. The game core keeps them until the server has received them.</summary>
public sealed class GuildPoints(UiaData server)
{
    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>The number of points that the player has earned and the guild has not received yet.</summary>
    public int Waiting => SumOf(GameData.Instance.ReadAndClearBrennikGiftItemForGuildPoints());

    /// <summary>Gives the guild the points that the player has earned. The server accepts only points that it has granted the player before.</summary>
    public async Routine _ClaimAndDonate()
    {
        if (!Guild.IsMember) return;
        // In spite of its name, this method clears nothing. ClearBrennikGiftItem removes a gift after the guild has received it.
        var earnedGifts = GameData.Instance.ReadAndClearBrennikGiftItemForGuildPoints();
        if (earnedGifts.Count == 0) return;
        List<KorvoBrennikGiftItem> givenGifts;
        try
        {
            await _ClaimUpTo(SumOf(earnedGifts));
            givenGifts = ChooseGifts(earnedGifts, Guild.MyStatus.Point);
            int pointsToGive = SumOf(givenGifts);
            if (pointsToGive > 0)
            {
                await UiaData._Retry(_LoadRecord);
                await _Donate(pointsToGive);
            }
        }
        catch (SkError) { return; }
        foreach (var gift in givenGifts) GameData.Instance.ClearBrennikGiftItem(gift);
    }

    /// <summary>
    /// Asks the server to grant the player points until he has this number. The server grants one point per request, and only a few each day. Earned points
    /// that it does not grant today wait in the game core.
    /// </summary>
    async Routine _ClaimUpTo(int points)
    {
        while (Guild.MyStatus.Point < points)
        {
            bool isGranted = await UiaData._Retry(_Claim);
            if (!isGranted) break;
        }
    }

    /// <summary>Chooses as many gifts as the granted points are enough for, the smallest first. A gift cannot be divided.</summary>
    static List<KorvoBrennikGiftItem> ChooseGifts(List<KorvoBrennikGiftItem> gifts, int grantedPoints)
    {
        List<KorvoBrennikGiftItem> chosen = [];
        foreach (var gift in gifts.OrderBy(gift => gift.value))
        {
            if (SumOf(chosen) + gift.value > grantedPoints) break;
            chosen.Add(gift);
        }
        return chosen;
    }

    /// <returns>Whether the server has granted the player another point. False without a guild, or once the limit of the day is reached.</returns>
    public async Routine<bool> _Claim()
    {
        if (!Guild.IsMember) return false;
        var reply = await server.sk.ClaimGuildPointIgnoreErrorPointLimitOver();
        if (SkUtil.HasErrorDetail(reply)) return false;
        Guild.SetPointByClaimResult(reply);
        return true;
    }

    /// <summary>
    /// Gives points to the guild. If the reply gets lost, the guild's new total shows
    /// whether the points have arrived, so that they are not given twice.
    /// </summary>
    async Routine _Donate(int points)
    {
        int pointsBefore = Guild.GuildRecord.Point;
        do
        {
            try
            {
                var reply = await server.sk.DonateGuildPointIgnoreErrorPoint(points);
                if (!SkUtil.HasErrorDetail(reply)) Guild.SetPointByDonateResult(reply);
                return;
            }
            catch (SkError error) when (error.IsRetriable) { }
            // The reply was lost. Load the guild's points: if they have not grown, give the points again.
            await UiaData._Retry(_LoadRecord);
        }
        while (Guild.GuildRecord.Point <= pointsBefore);
    }

    static int SumOf(List<KorvoBrennikGiftItem> gifts) => gifts.Sum(gift => (int)gift.value);

    async Routine _LoadRecord() => Guild.SetGuildRecord(await server.sk.GetMyGuildRecord());
}
