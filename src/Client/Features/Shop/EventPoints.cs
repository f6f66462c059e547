using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

/// <summary>
/// The game core counts the points that are earned in the areas of events, and takes the price of goods from them. How many were spent on draws, the server
/// knows: each draw lowers a currency of which every player gets the same amount once.
/// </summary>
public sealed class EventPoints(UiaData server)
{
    /// <summary>What the player can spend on a lottery.</summary>
    public int LeftFor(int gachaId)
    {
        TellSpent();
        if (SkMasterData.Instance.GetGachaCtrl(gachaId) is not { EventArea: > 0 } gacha) return 0;
        var earned = GameData.Instance.ReadInnerEventPointAll();
        int at = Array.IndexOf(earned.areaId, (uint)gacha.EventArea);
        return at < 0 ? 0 : Math.Max(0, earned.value[at] - PointsDrawnFor(gacha));
    }

    /// <summary>Tells the game core which event points have been spent on draws, all there ever were.</summary>
    public void TellSpent()
    {
        var used = new KorvoUsedEventPointParameter();
        foreach (var (at, gacha) in SkMasterData.Instance.GetGachaCtrl().Where(gacha => gacha.EventArea != 0).Take(KorvoUsedEventPointParameter.LC).Index())
        {
            used.areaIndex[at] = (uint)gacha.EventArea;
            used.usedPoint[at] = PointsDrawnFor(gacha);
        }
        GameData.Instance.WriteUsedEventPoint(used);
    }

    /// <summary>Whoever has no draws yet has used none.</summary>
    int PointsDrawnFor(SkMasterData.CMstGachaCtrl gacha) =>
        server.Player.GetBrennikEventPoint(gacha.VcType) is { } draws ? gacha.SinglePrice * (gacha.VcDefaultAmount - draws.Total) : 0;

    /// <summary>Gets the draws for each event that the player has not had yet.</summary>
    public async Routine _ClaimAll()
    {
        await _GetEventVc(VIRTUAL_CURRENCY_EVENT_POINT_01);
        await _GetEventVc(VIRTUAL_CURRENCY_EVENT_POINT_02);
    }

    async Routine _GetEventVc(int vcType)
    {
        var gacha = SkMasterData.Instance.GetGachaCtrl().Find(row => row.VcType == vcType);
        if (gacha?.VcAchievementKey is { } key && server.Player.GetBrennikEventPoint(vcType) is null or { Total: 0 }) await _Claim(key);
    }

    /// <summary>The server gives them once, however often it is asked.</summary>
    public async Routine _Claim(string achievementKey) =>
        await server._SaveWith(sections => server.sk.ClaimAchievementPrizesAndSaveIgnoreKeyErrors([achievementKey], true, sections));
}
