using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>The points of events. Those spent on lotteries are stored nowhere, so they are computed from the number of draws.</summary>
public sealed class EventPoints(UiaData server)
{
    /// <summary>Returns how many points the player can spend on a lottery.</summary>
    public int LeftFor(int gachaId)
    {
        // The game core must know how many points were spent on lotteries, because the player pays for goods with the same points.
        SendSpentPointsToCore();
        if (SkMasterData.Instance.GetGachaCtrl(gachaId) is not { EventArea: > 0 } gacha) return 0;
        var pointsByArea = GameData.Instance.ReadInnerEventPointAll();
        int areaPosition = Array.IndexOf(pointsByArea.areaId, (uint)gacha.EventArea);
        if (areaPosition < 0) return 0;
        // The game core returns the points without subtracting those spent on lotteries, so subtract them here.
        int pointsBeforeLottery = pointsByArea.value[areaPosition];
        return Math.Max(0, pointsBeforeLottery - PointsSpentOn(gacha));
    }

    /// <summary>Informs the game core how many points the player has ever spent on the lottery of each event.</summary>
    public void SendSpentPointsToCore()
    {
        var used = new KorvoUsedEventPointParameter();
        var eventLotteries = SkMasterData.Instance.GetGachaCtrl().Where(gacha => gacha.EventArea != 0);
        const int MaxLotteries = KorvoUsedEventPointParameter.LC;
        foreach (var (position, gacha) in eventLotteries.Take(MaxLotteries).Index())
        {
            used.areaIndex[position] = (uint)gacha.EventArea;
            used.usedPoint[position] = PointsSpentOn(gacha);
        }
        GameData.Instance.WriteUsedEventPoint(used);
    }

    /// <summary>Returns how many points the player has spent on a lottery: the number of used draws times the price of a draw.</summary>
    int PointsSpentOn(SkMasterData.CMstGachaCtrl gacha)
    {
        var drawsLeft = server.Player.GetBrennikEventPoint(gacha.VcType);
        if (drawsLeft == null) return 0;
        // VcDefaultAmount is the number of draws that the player had at the beginning of the event.
        int usedDraws = gacha.VcDefaultAmount - drawsLeft.Total;
        return gacha.SinglePrice * usedDraws;
    }

    /// <summary>Claims the draws that the player gets for each event lottery. Skips lotteries for which he has some draws left.</summary>
    public async Routine _ClaimAll()
    {
        await _GetEventVc(VIRTUAL_CURRENCY_EVENT_POINT_01);
        await _GetEventVc(VIRTUAL_CURRENCY_EVENT_POINT_02);
    }

    async Routine _GetEventVc(int vcType)
    {
        // "Vc" is a virtual currency. Each event lottery has its own, which counts the draws that the player has left.
        var gacha = SkMasterData.Instance.GetGachaCtrl().Find(row => row.VcType == vcType);
        int drawsLeft = server.Player.GetBrennikEventPoint(vcType)?.Total ?? 0;
        if (gacha?.VcAchievementKey is { } key && drawsLeft == 0) await _Claim(key);
    }

    /// <summary>Gets a prize from the server. The server gives each prize only once, even if it is asked again.</summary>
    public async Routine _Claim(string achievementKey) =>
        await server._SaveWith(sections => server.sk.ClaimAchievementPrizesAndSaveIgnoreKeyErrors([achievementKey], true, sections));
}
