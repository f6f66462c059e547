namespace Quorlane.BackendService.Lotteries;

/// <summary>What the service needs of a row of content/tables/server/gacha_ctrl.tsv.</summary>
/// <param name="FixedCount">So many of ten draws are of this rarity at least.</param>
/// <param name="PickupCreatures">Characters that come more often.</param>
/// <param name="VcType">A currency of which each player gets an amount once, by the key of an achievement.</param>
sealed record Lottery(
    int Id, string BannerText, int FixedCount, int FixedRarity, bool Redrawable, string[] PickupCreatures, int VcType, string VcAchievementKey, int VcDefaultAmount)
{
    static readonly Lazy<Lottery[]> all = new(() => TableReader.Read<Lottery>("server/gacha_ctrl"));

    public static IReadOnlyList<Lottery> All => all.Value;
}
