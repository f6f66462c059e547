/*
 * Answers a product query with an empty page and a total of 0, whatever the criteria.
 */
using Quorlane.Records;

namespace Quorlane.BackendService.Shop;

/// <summary>What can be bought.</summary>
[Pending]
sealed class Goods : Area
{
    public object GetPaymentProduct(ProductCriteria criteria, int page, int ipp) => Page("products", 0, page, ipp, []);
}
