using Quorlane.Client.Backend;
using Quorlane.Client.Features.Gacha;
using CProduct = Quorlane.Client.Features.Shop.UiaCachePaymentProduct.CProduct;

namespace Quorlane.Client.PlayerData;

// Lotteries. Screens call these members. Most of them only pass the call on to the classes in Features/Gacha.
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

    /// <summary>Asks the player, and then draws from a lottery.</summary>
    /// <param name="bannerObject">A copy of the lottery's banner, which the question shows.</param>
    public Promise PaymentPurchaseAtGacha(CProduct p, int quantity, SceneObject? bannerObject) => Draw(LotteryDraw.Of(this, p, quantity)!, bannerObject);
    public Promise PurchaseBoxGacha(CProduct p, int quantity, SceneObject? bannerObject) => Draw(new DrawFromBox(this, p, quantity), bannerObject);
    public Promise LotteryRedrawGacha(CProduct p, int quantity, SceneObject? bannerObject) => Draw(new DrawToSee(this, p, quantity), bannerObject);
    public Promise SaveRedrawGacha(CProduct p, int quantity) => Redraws.Keep(p, quantity);

    /// <summary>Gives the player the premium currency for the first draw. The server gives it only once.</summary>
    public Promise GetTutorialGachaMagicStone() => _WithRetry(() => EventPoints._Claim(TutorialPrize));

    /// <summary>Returns whether the player has ever drawn or bought anything, and so has finished the draw in the tutorial.</summary>
    public Promise<bool> IsTutorialGachaFinished() =>
        sk.GetInventories(1, 1, new PresentCriteria(false, [SkConst.INV_ID_VC_PURCHASED_ITEM])).Then(reply => reply["inventories"].AsList2.Count > 0);

    /// <summary>Forgets the lotteries. They differ between players, and an interrupted draw may have changed them.</summary>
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
