using Quorlane.Client.Backend;
using Quorlane.Client.Features.Gacha;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.PlayerData;

// What lotteries do lies in Features/Gacha. Here are the names by which everybody asks for it.
public sealed partial class UiaData
{
    const string TutorialPrize = "tutorial_vestrel";

    public Lotteries Lotteries => field ??= new(this);
    public LotBoxes LotBoxes => field ??= new(this);
    public Redraws Redraws => field ??= new(this);

    public UiaCachePaymentProductGacha CachePaymentProductStoneGacha => Lotteries.ForJewels;
    public UiaCachePaymentProductGacha CachePaymentProductFreeGacha => Lotteries.ForPoints;
    public UiaCachePaymentProductGacha CachePaymentProductRedrawGacha => Lotteries.Hidden;
    public UiaCachePaymentProductGacha CachePaymentProductBoxGacha => Lotteries.Boxes;
    public Promise LoadGachaProductList() => Lotteries.Load();
    public Promise LoadGachaProductListClearCache() => Lotteries.LoadAnew();
    public void ResetGachaListLastUpdateDate() => Lotteries.Forget();

    public Dictionary<int, UiaCacheLotBox> CacheLotBoxDic => LotBoxes.All;
    public Promise GetLotBox(int lotBoxId) => LotBoxes.Load(lotBoxId);
    public Promise UpgradeBoxGacha(int lotBoxId) => LotBoxes.Renew(lotBoxId);

    /// <param name="bannerObject">A copy of the lottery's banner for the question.</param>
    public Promise PaymentPurchaseAtGacha(CProduct p, int quantity, SceneObject? bannerObject) => Draw(LotteryDraw.Of(this, p, quantity)!, bannerObject);
    public Promise PurchaseBoxGacha(CProduct p, int quantity, SceneObject? bannerObject) => Draw(new DrawFromBox(this, p, quantity), bannerObject);
    public Promise LotteryRedrawGacha(CProduct p, int quantity, SceneObject? bannerObject) => Draw(new DrawToSee(this, p, quantity), bannerObject);
    public Promise SaveRedrawGacha(CProduct p, int quantity) => Redraws.Keep(p, quantity);

    /// <summary>The jewels for the first draw. They come once, however often they are asked for.</summary>
    public Promise GetTutorialGachaMagicStone() => _WithRetry(() => EventPoints._Claim(TutorialPrize));

    /// <summary>Whoever has ever drawn or bought anything has made the first draw.</summary>
    public Promise<bool> IsTutorialGachaFinished() =>
        sk.GetInventories(1, 1, new PresentCriteria(false, [SkConst.INV_ID_VC_PURCHASED_ITEM])).Then(reply => reply["inventories"].AsList2.Count > 0);

    /// <summary>What is left to draw is another matter for each player, and for the same one after a draw that broke off.</summary>
    void ForgetLotteries()
    {
        Lotteries.Forget();
        LotBoxes.All.Clear();
    }

    Promise Draw(LotteryDraw draw, SceneObject? bannerObject) => _waitUntilUnlock(async () =>
    {
        gachaBannerObject = bannerObject;
        try { await draw.Run(); }
        finally { gachaBannerObject = null; }
    });
}
