using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>The banners on the boards of the home screen, the most important first: news of all kinds, and open lotteries.</summary>
public sealed class UiaCacheHomeBanner
{
    /// <summary>A banner on the boards of the home screen.</summary>
    /// <param name="Banner">The name of the banner's picture.</param>
    /// <param name="NextPage">The path of a screen of the hub, or the key of a web page.</param>
    public sealed record CHomeBanner(int Priority, string Banner, DateTime ClosedAt, string NextPage, bool IsWebView = false);

    public List<CHomeBanner> HomeBanner { get; private set; } = [];
    public List<CHomeBanner> GachaHomeBanner { get; private set; } = [];

    public void Initialize()
    {
        SetHomeBanner();
        SetGachaHomeBanner();
    }

    public void SetHomeBanner() => HomeBanner = Sort([.. Shops(), .. News(), .. Boosts(), .. Areas()]);
    public void SetGachaHomeBanner() => GachaHomeBanner = Sort(Lotteries());

    /// <summary>Sorts banners by priority. Leaves out repeated pictures, because a tap identifies a banner by its picture.</summary>
    static List<CHomeBanner> Sort(IEnumerable<CHomeBanner> banners) =>
        [.. banners.Where(banner => banner.Banner != "").OrderBy(banner => banner.Priority).DistinctBy(banner => banner.Banner)];

    static GameData Data => GameData.Instance;

    static bool IsOpen(GameOption.UiUnlock part) => GameOption.Instance.GetUiUnlock(part);

    static IEnumerable<CHomeBanner> Shops() => SkMasterData.Instance.GetShopBanner()
        .Where(row => row.HomeViewFlag && IsOpen(GameOption.UiUnlock.Shop) && SkUtil.IsActiveDay(row.OpenedAt, row.ClosedAt))
        .Select(row => new CHomeBanner(row.Priority, row.BannerPath, row.ClosedAt, "Menu/" + row.NextPage));

    /// <summary>Returns the banners with news. The first one welcomes new players. The others are shown once events are unlocked.</summary>
    static IEnumerable<CHomeBanner> News() => Data.GetActiveHomeBannerArray().Where((_, place) => place == 0 || IsOpen(GameOption.UiUnlock.DungeonEvent)).Select(row =>
        new CHomeBanner(row.Priority, Data.ConvertKorvoString(row.HomeBanner), GameData.QelDateTimeToSystem(row.EndDate), Data.ConvertKorvoString(row.TargetText), true));

    static IEnumerable<CHomeBanner> Boosts() => Data.GetActiveBoostData().Select(row =>
        new CHomeBanner((int)row.priority, Data.ConvertKorvoString(row.bannerText), GameData.QelDateTimeToSystem(row.endDate), Data.ConvertKorvoString(row.targetText), true));

    static IEnumerable<CHomeBanner> Areas() => Data.GetActiveWorldArea()
        .Where(row => row.IsAnnounced)
        .Where(row => row.WorldId != Const.WorldIndex.EVENT || IsOpen(GameOption.UiUnlock.DungeonEvent))
        .Select(row => new CHomeBanner(row.Priority, row.EventBannerExtended != 0 ? row.RevivalBannerText : row.EventBannerImage, row.EndDateTime,
            $"menu/MapDungeonList?Area={(int)row.Index}&Difficulty=0"));

    static IEnumerable<CHomeBanner> Lotteries()
    {
        var finished = UiaData.Instance.Player.PlayerTemplate.GetDrawnGachaList();
        return SkMasterData.Instance.GetHomeBanner()
            .Where(row => IsOpen(GameOption.UiUnlock.Gacha) && SkUtil.IsActiveDay(row.OpenedAt, row.ClosedAt))
            .Where(row => !finished.Contains(row.Id) && !IsShut(row.Id))
            .Select(row => new CHomeBanner(row.Priority, row.HomeBanner, row.ClosedAt, $"Gacha/GachaLottery2?gachaId={row.Id}"));

        static bool IsShut(int id) => SkMasterData.Instance.GetGachaCtrl().Find(lottery => lottery.Id == id)?.IsShut == true;
    }
}

public sealed partial class UiaData
{
    [NotAuthored] public UiaCacheHomeBanner CacheHomeBanner { get; private set; } = new();

    /// <summary>Reads all banners again.</summary>
    public Promise GetHomeBanner() => PromiseFactory.StartDelay(0).Then(() =>
    {
        CacheHomeBanner = new();
        CacheHomeBanner.Initialize();
    });
}
