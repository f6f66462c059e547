using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Features.Shop;

/// <summary>A counter of the shop: what it offers, and how the player gets it.</summary>
abstract class ShopCounter(GroundShopList shop, GroundShopList.Mode mode, ShopCounter.ModeInfo info)
{
    /// <param name="Currency">What the player pays with; null if he pays with items.</param>
    /// <param name="MessageHasBanner">What the shopkeeper says if the counter has a banner.</param>
    public sealed record ModeInfo(SkConst.EShopBannerLabel BannerLabel, MESSAGE_MD_COMMON MessageHasBanner, MESSAGE_MD_COMMON MessageNoBanner, MESSAGE_MD_COMMON WhenEmpty,
        MESSAGE_MD_COMMON? Currency = null, string Icon = "");

    public GroundShopList.Mode Mode => mode;
    public ModeInfo Info => info;

    /// <summary>How much the player can spend at this counter.</summary>
    public virtual int Balance => 0;

    protected GroundShopList Shop => shop;
    protected static UiaData Server => UiaData.Instance;

    public abstract IReadOnlyCollection<object> GetItems();

    /// <param name="item">One of the elements that <see cref="GetItems"/> returns.</param>
    public abstract SceneObject CreateRow(object item);

    /// <summary>Plays a voice of the shopkeeper.</summary>
    protected static void Say(string voice) => SoundSystem.Instance.GroundPlayVoice(voice);
}
