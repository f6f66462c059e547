using Quorlane.Client.Backend;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.PlayerData;

// The game core counts the points that are earned in the areas of events, and takes the price of goods from them. How many were spent on draws, the server
// knows: each draw lowers a currency of which every player gets the same amount once.
public sealed partial class UiaData
{
    /// <summary>What the player can spend on a lottery.</summary>
    public int GetEventPoint(int gachaId)
    {
        SendUsedEventPointToNative();
        if (SkMasterData.Instance.GetGachaCtrl(gachaId) is not { EventArea: > 0 } gacha) return 0;
        var earned = GameData.Instance.ReadInnerEventPointAll();
        int at = Array.IndexOf(earned.areaId, (uint)gacha.EventArea);
        return at < 0 ? 0 : Math.Max(0, earned.value[at] - PointsDrawnFor(gacha));
    }

    public int GetEventPoint(world.area.Index areaIndex) => GetEventPoint(SkMasterData.Instance.GetTargetGachaId(areaIndex));

    /// <summary>0 for a lottery that is not part of an event.</summary>
    public int GetEventAreaIndex(int gachaId) => SkMasterData.Instance.GetGachaCtrl(gachaId)?.EventArea ?? 0;

    /// <summary>Tells the game core which event points have been spent on draws, all there ever were.</summary>
    public void SendUsedEventPointToNative()
    {
        var used = new KorvoUsedEventPointParameter();
        foreach (var (at, gacha) in SkMasterData.Instance.GetGachaCtrl().Where(gacha => gacha.EventArea != 0).Take(KorvoUsedEventPointParameter.LC).Index())
            (used.areaIndex[at], used.usedPoint[at]) = ((uint)gacha.EventArea, PointsDrawnFor(gacha));
        GameData.Instance.WriteUsedEventPoint(used);
    }

    /// <summary>Whoever has no draws yet has used none.</summary>
    int PointsDrawnFor(SkMasterData.CMstGachaCtrl gacha) =>
        Player.GetBrennikEventPoint(gacha.VcType) is { } draws ? gacha.SinglePrice * (gacha.VcDefaultAmount - draws.Total) : 0;

    /// <summary>Gets the draws for each event that the player has not had yet.</summary>
    public async Routine _UpdateBrennikEventPointForHome()
    {
        await _GetEventVc(VIRTUAL_CURRENCY_EVENT_POINT_01);
        await _GetEventVc(VIRTUAL_CURRENCY_EVENT_POINT_02);
    }

    async Routine _GetEventVc(int vcType)
    {
        var gacha = SkMasterData.Instance.GetGachaCtrl().Find(row => row.VcType == vcType);
        if (gacha?.VcAchievementKey is { } key && Player.GetBrennikEventPoint(vcType) is null or { Total: 0 }) await ClaimDraws(key);
    }

    public Promise _UpdateBrennikEventPoint(string achievementKey) => _WithRetry(() => ClaimDraws(achievementKey));

    /// <summary>The server gives them once, however often it is asked.</summary>
    async Routine ClaimDraws(string achievementKey) =>
        await _SaveWith(sections => sk.ClaimAchievementPrizesAndSaveIgnoreKeyErrors([achievementKey], true, sections));
}
