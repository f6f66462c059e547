namespace Quorlane.Client.Backend;

// Banners with advertisements on the home screen and in the shop.
public sealed partial class SkMasterData
{
    public List<CMstHomeBanner> GetHomeBanner() => Read<CMstHomeBanner>("home_banner");
    public List<CMstShopBanner> GetShopBanner() => Read<CMstShopBanner>("shop_banner");

    /// <summary>Returns the banner for a place in the shop, even if the banner is not shown today.</summary>
    public CMstShopBanner? GetShopBanner(SkConst.EShopBannerLabel label) => GetShopBanner().Find(banner => banner.ViewPosition == (int)label);

    /// <summary>A banner on the home screen for a lottery. It disappears when the player has drawn there.</summary>
    public sealed class CMstHomeBanner : MasterRow
    {
        /// <summary>The number of the lottery.</summary>
        public int Id { get; private set; }
        public int Priority { get; private set; }
        public string HomeBanner { get; private set; } = "";
        public DateTime OpenedAt { get; private set; }
        public DateTime ClosedAt { get; private set; }
    }

    public sealed class CMstShopBanner : MasterRow
    {
        /// <summary>The place of the banner in the shop: a value of <see cref="SkConst.EShopBannerLabel"/>.</summary>
        public int ViewPosition { get; private set; }
        public string BannerPath { get; private set; } = "";
        public int Priority { get; private set; }
        public DateTime OpenedAt { get; private set; }
        public DateTime ClosedAt { get; private set; }

        /// <summary>Whether the banner also appears on the home screen, where it opens the screen in <see cref="NextPage"/>.</summary>
        public bool HomeViewFlag { get; private set; }
        public string NextPage { get; private set; } = "";
    }
}
