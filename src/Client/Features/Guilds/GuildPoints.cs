using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>Gives the guild the points that the player earns for it. Until then, the game core stores them.</summary>
public sealed class GuildPoints(UiaData server)
{
    UiaPlayer.CGuild Guild => server.Player.Guild;

    /// <summary>The number of points that the player has earned, but that the guild has not received yet.</summary>
    public int Waiting => SumOf(EarnedPortions);

    /// <summary>The points that the player has earned for the guild, in portions. Despite its name, the method does not clear them.</summary>
    static List<KorvoBrennikGiftItem> EarnedPortions => GameData.Instance.ReadAndClearBrennikGiftItemForGuildPoints();

    /// <summary>Gives the guild the points that the player has earned.</summary>
    public async Routine _ClaimAndDonate()
    {
        if (!Guild.IsMember) return;
        // Read the earned points. The game core stores them in portions, which cannot be divided.
        var earnedPortions = EarnedPortions;
        if (earnedPortions.Count == 0) return;
        List<KorvoBrennikGiftItem> donatedPortions;
        // Donate as many portions as possible. The server limits how many points a player can donate each day.
        try { donatedPortions = await _DonateUpToLimit(earnedPortions); }
        // After an error, all points stay in the game core, and are donated later.
        catch (SkError) { return; }
        foreach (var portion in donatedPortions) GameData.Instance.ClearBrennikGiftItem(portion);
    }

    /// <summary>Gives the guild as many portions of points as the server allows today, and returns these portions.</summary>
    async Routine<List<KorvoBrennikGiftItem>> _DonateUpToLimit(List<KorvoBrennikGiftItem> earnedPortions)
    {
        // The guild only takes points that the server has granted the player before.
        await _AskServerToGrantPoints(SumOf(earnedPortions));
        int grantedPoints = Guild.MyStatus.Point;
        var donatedPortions = ChoosePortionsToDonate(earnedPortions, grantedPoints);
        int pointsToGive = SumOf(donatedPortions);
        if (pointsToGive > 0)
        {
            // _Donate needs the current points of the guild, to see later whether the donation has arrived.
            await UiaData._Retry(_LoadGuildRecord);
            await _Donate(pointsToGive);
        }
        return donatedPortions;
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

    /// <summary>Chooses the portions to donate: the smallest first, as long as their sum does not exceed the granted points.</summary>
    static List<KorvoBrennikGiftItem> ChoosePortionsToDonate(List<KorvoBrennikGiftItem> earnedPortions, int grantedPoints)
    {
        List<KorvoBrennikGiftItem> chosen = [];
        // The server lets the player donate only the granted points, and a portion cannot be divided. So begin with the smallest portions.
        foreach (var portion in earnedPortions.OrderBy(portion => portion.value))
        {
            bool exceedsGrantedPoints = SumOf(chosen) + portion.value > grantedPoints;
            if (exceedsGrantedPoints) break;
            chosen.Add(portion);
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

    static int SumOf(List<KorvoBrennikGiftItem> portions) => portions.Sum(portion => (int)portion.value);

    async Routine _LoadGuildRecord() => Guild.SetGuildRecord(await server.sk.GetMyGuildRecord());
}
