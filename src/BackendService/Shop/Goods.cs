using Quorlane.Records;

namespace Quorlane.BackendService.Shop;

/// <summary>What can be bought, and what waits in the present box.</summary>
[Pending]
sealed class Goods : Area
{
    public object GetPaymentProduct(ProductCriteria criteria, int page, int ipp) => Page("products", 0, page, ipp, []);
    public object GetInventories(int page, int ipp, PresentCriteria criteria) => Page("inventories", 0, page, ipp, []);
}
