using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>Gives the guild the points that the player earns for it. Until then, the game core stores them.</summary>
public sealed class GuildPoints(UiaData server)
{
    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>The number of points that the player has earned, but that the guild has not received yet.</summary>
    public int Waiting => SumOf(EarnedGifts);

    /// <summary>The gifts of points that wait in the game core. In spite of its name, the method that reads them does not clear them.</summary>
    static List<KorvoBrennikGiftItem> EarnedGifts => GameData.Instance.ReadAndClearBrennikGiftItemForGuildPoints();

    /// <summary>Gives the guild the points that the player has earned.</summary>
    public async Routine _ClaimAndDonate()
    {
        if (!Guild.IsMember) return;
        var earnedGifts = EarnedGifts;
        if (earnedGifts.Count == 0) return;
        List<KorvoBrennikGiftItem> givenGifts;
        try { givenGifts = await _GiveGrantedPoints(earnedGifts); }
        // After an error, the earned points stay in the game core, and are given to the guild later.
        catch (SkError) { return; }
        foreach (var gift in givenGifts) GameData.Instance.ClearBrennikGiftItem(gift);
    }

    /// <summary>Gives the guild as many gifts as the server allows today, and returns them.</summary>
    async Routine<List<KorvoBrennikGiftItem>> _GiveGrantedPoints(List<KorvoBrennikGiftItem> earnedGifts)
    {
        // The guild only takes points that the server has granted the player before.
        await _AskServerToGrantPoints(SumOf(earnedGifts));
        int grantedPoints = Guild.MyStatus.Point;
        var givenGifts = ChooseGifts(earnedGifts, grantedPoints);
        int pointsToGive = SumOf(givenGifts);
        if (pointsToGive > 0)
        {
            // _Donate needs the current points of the guild, to see later whether the donation has arrived.
            await UiaData._Retry(_LoadGuildRecord);
            await _Donate(pointsToGive);
        }
        return givenGifts;
    }

    /// <summary>Asks the server to grant the player this many points. It grants one per request, and only a few each day.</summary>
    async Routine _AskServerToGrantPoints(int points)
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

    /// <summary>Gives points to the guild. If the reply gets lost, checks the guild's total, so that they are not given twice.</summary>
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
            await UiaData._Retry(_LoadGuildRecord);
        }
        while (Guild.GuildRecord.Point <= pointsBefore);
    }

    static int SumOf(List<KorvoBrennikGiftItem> gifts) => gifts.Sum(gift => (int)gift.value);

    async Routine _LoadGuildRecord() => Guild.SetGuildRecord(await server.sk.GetMyGuildRecord());
}
