namespace Quorlane.BackendService.Lotteries;

/// <summary>The part of a row of server/gacha_ctrl.tsv that the service needs.</summary>
/// <param name="FixedCount">How many of ten draws at once give a character of at least the rarity FixedRarity.</param>
/// <param name="PickupCreatures">The codes of the featured characters, which are drawn more often.</param>
/// <param name="VcType">The currency that pays for draws from a box.</param>
/// <param name="VcAchievementKey">The achievement for which a player gets some of this currency, once; empty for none.</param>
/// <param name="VcDefaultAmount">How much of this currency the player gets for the achievement.</param>
sealed record Lottery(
    int Id, string BannerText, int FixedCount, int FixedRarity, bool Redrawable, string[] PickupCreatures, int VcType, string VcAchievementKey, int VcDefaultAmount)
{
    static readonly Lazy<Lottery[]> all = new(() => TableReader.Read<Lottery>("server/gacha_ctrl"));

    public static IReadOnlyList<Lottery> All => all.Value;
}
