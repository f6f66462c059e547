using Quorlane.Client.Features.Shop;

namespace Quorlane.Client.PlayerData;

// What the shops sell.
public sealed partial class UiaData
{
    public UiaUtilKorvoShopGoods UiaUtilKorvoShopGoods { get; } = new();
}
