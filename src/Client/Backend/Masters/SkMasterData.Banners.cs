namespace Quorlane.Client.Backend;

// What the home screen and the shop advertise.
public sealed partial class SkMasterData
{
    public List<CMstHomeBanner> GetHomeBanner() => Read<CMstHomeBanner>("home_banner");
    public List<CMstShopBanner> GetShopBanner() => Read<CMstShopBanner>("shop_banner");

    /// <summary>Whether or not its time has come.</summary>
    public CMstShopBanner? GetShopBanner(SkConst.EShopBannerLabel label) => GetShopBanner().Find(banner => banner.ViewPosition == (int)label);

    /// <summary>Tells of a lottery until the player has drawn there.</summary>
    public sealed class CMstHomeBanner : MasterRow
    {
        /// <summary>The lottery.</summary>
        public int Id { get; private set; }
        public int Priority { get; private set; }
        public string HomeBanner { get; private set; } = "";
        public DateTime OpenedAt { get; private set; }
        public DateTime ClosedAt { get; private set; }
    }

    public sealed class CMstShopBanner : MasterRow
    {
        /// <summary>One of <see cref="SkConst.EShopBannerLabel"/>.</summary>
        public int ViewPosition { get; private set; }
        public string BannerPath { get; private set; } = "";
        public int Priority { get; private set; }
        public DateTime OpenedAt { get; private set; }
        public DateTime ClosedAt { get; private set; }

        /// <summary>The home screen has it, too, and opens a page of the hub from there.</summary>
        public bool HomeViewFlag { get; private set; }
        public string NextPage { get; private set; } = "";
    }
}
