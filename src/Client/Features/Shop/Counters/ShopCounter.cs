using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Features.Shop;

/// <summary>One side of the shop: what is offered there, and how it changes hands.</summary>
abstract class ShopCounter(GroundShopList shop, GroundShopList.Mode mode, ShopCounter.ModeInfo info)
{
    /// <param name="Currency">What the player pays with; none where things are exchanged.</param>
    /// <param name="MessageHasBanner">What the keeper says beside a banner, and without one.</param>
    public sealed record ModeInfo(SkConst.EShopBannerLabel BannerLabel, MESSAGE_MD_COMMON MessageHasBanner, MESSAGE_MD_COMMON MessageNoBanner, MESSAGE_MD_COMMON WhenEmpty,
        MESSAGE_MD_COMMON? Currency = null, string Icon = "");

    public GroundShopList.Mode Mode => mode;
    public ModeInfo Info => info;

    /// <summary>What the player can spend.</summary>
    public virtual int Balance => 0;

    protected GroundShopList Shop => shop;
    protected static UiaData Server => UiaData.Instance;

    public abstract IReadOnlyCollection<object> GetItems();

    /// <param name="item">One of <see cref="GetItems"/>.</param>
    public abstract SceneObject CreateRow(object item);

    /// <summary>Lets the keeper say something.</summary>
    protected static void Say(string voice) => SoundSystem.Instance.GroundPlayVoice(voice);
}
