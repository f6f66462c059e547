namespace Quorlane.Client.Backend;

// The tables of the advertising banners on the home screen and in the shop.
public sealed partial class SkMasterData
{
    public List<CMstHomeBanner> GetHomeBanner() => Read<CMstHomeBanner>("home_banner");
    public List<CMstShopBanner> GetShopBanner() => Read<CMstShopBanner>("shop_banner");

    /// <summary>Returns the banner for this position in the shop, even if its period is over or has not begun.</summary>
    public CMstShopBanner? GetShopBanner(SkConst.EShopBannerLabel label) => GetShopBanner().Find(banner => banner.ViewPosition == (int)label);

    /// <summary>A banner on the home screen that advertises a lottery. It disappears after the player has used that lottery.</summary>
    public sealed class CMstHomeBanner : MasterRow
    {
        /// <summary>The id of the lottery.</summary>
        public int Id { get; private set; }
        public int Priority { get; private set; }
        public string HomeBanner { get; private set; } = "";
        public DateTime OpenedAt { get; private set; }
        public DateTime ClosedAt { get; private set; }
    }

    public sealed class CMstShopBanner : MasterRow
    {
        /// <summary>The position of the banner in the shop, a value of <see cref="SkConst.EShopBannerLabel"/>.</summary>
        public int ViewPosition { get; private set; }
        public string BannerPath { get; private set; } = "";
        public int Priority { get; private set; }
        public DateTime OpenedAt { get; private set; }
        public DateTime ClosedAt { get; private set; }

        /// <summary>Whether the banner also appears on the home screen. A tap on it there opens <see cref="NextPage"/>.</summary>
        public bool HomeViewFlag { get; private set; }
        public string NextPage { get; private set; } = "";
    }
}
