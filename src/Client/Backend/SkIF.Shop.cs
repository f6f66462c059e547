/*
 * Reads balances, goods, lot boxes and presents, and sends purchases. Purchases use the Buying
 * settings, which change the error id that the game sees, while most other requests keep the usual
 * settings. The present lists pass through a chain of GetInventories overloads that ends in a
 * single call of Ask.
 */
using Quorlane.Client.Backend.Access;
using Sections = System.Collections.Generic.IReadOnlyDictionary<string, System.Text.Json.Nodes.JsonNode>;
using static Quorlane.Client.Backend.BrennikErrorId;

namespace Quorlane.Client.Backend;

// Requests for currencies, goods and presents.
public abstract partial class SkIF
{
    /// <summary>Settings for purchases. Renames temporary errors, so that the game does not repeat the request and the player never pays twice.</summary>
    static SkAccessBase Buying => new() { Rename = id => id is INTERNAL_SERVER_ERROR or NETWORK_ERROR or INTERNAL_CLIENT_ERROR or SESSION_NOT_FOUND ? PURCHASE_FAILED : id };

    public Promise<SkJsonNode> GetVirtualCurrency() => Ask(new { ids = SkConst.VIRTUAL_CURRENCY_IDS }, request: "GetRemainingForCurrencyIds");
    public Promise<SkJsonNode> GetPaymentProduct(ProductCriteria criteria, int page, int ipp) => Ask(new { criteria, page, ipp });
    /// <summary>
    /// A NETWORK_ERROR arrives as PURCHASE_FAILED, while an id outside the renamed four stays as it
    /// is. After a lost reply the server may still have made the purchase, so PURCHASE_FAILED does
    /// not prove that nothing was bought.
    /// </summary>
    public Promise<SkJsonNode> Purchase(int id, int quantity, int currencyId) => Ask(new { id, quantity, currencyId }, Buying);
    /// <summary>
    /// The product argument is called productId here but id in Purchase. The names are part of the
    /// request, so do not unify them.
    /// </summary>
    public Promise<SkJsonNode> PurchaseAndSave(int productId, int quantity, int currencyId, Sections player) =>
        Ask(new { productId, quantity, currencyId, data = DataOf(player) }, Buying);
    public Promise<SkJsonNode> GetLotBoxMaster(int boxId, int round) => Ask(new { boxId, round });
    public Promise<SkJsonNode> GetLotBoxForPlayer(int boxId) => Ask(new { boxId });
    public Promise<SkJsonNode> UpgradeLotBoxForPlayer(int id) => Ask(new { id });

    public Promise<SkJsonNode> GetInventoryOnlyUnreceived(int page, int ipp) => GetInventories(page, ipp, onlyUnreceived: true);
    /// <summary>
    /// Covers presents under INV_ID_ALL; GetInventoriesForPresent differs only in the inventory id.
    /// </summary>
    public Promise<SkJsonNode> GetInventories(int page, int ipp, bool onlyUnreceived) =>
        GetInventories(page, ipp, new PresentCriteria(onlyUnreceived, SkConst.INV_ID_ALL));
    /// <summary>
    /// The other present lists end here, so Ask records the name GetInventories for them too.
    /// Calling Ask directly from one of them would send that method's own name instead.
    /// </summary>
    public Promise<SkJsonNode> GetInventories(int page, int ipp, PresentCriteria criteria) => Ask(new { page, ipp, criteria });
    public Promise<SkJsonNode> ReceiveVirtualCurrencyFromInventory(IReadOnlyList<long> ids) => Ask(new { ids });
    public Promise<SkJsonNode> GetInventoriesForPresent(int page, int ipp, bool onlyUnreceived) =>
        GetInventories(page, ipp, new PresentCriteria(onlyUnreceived, SkConst.INV_ID_FOR_PRESENT));
    /// <summary>
    /// Ids that the server cannot find count as success, so the caller must not expect a record for
    /// each id.
    /// </summary>
    public Promise<SkJsonNode> GetInventoryRecords(IReadOnlyList<long> ids) => Ask(new { ids }, Accept(INVENTORY_NOT_FOUND));

    public Promise<SkJsonNode> GetItemSetRecord(string itemSetName, int itemProbabilityDisplayDigit, int groupKeyProbabilityDisplayDigit) =>
        Ask(new { itemSetName, itemProbabilityDisplayDigit, groupKeyProbabilityDisplayDigit });

    public Promise<SkJsonNode> GetNormalLotItems(int productId, int quantity) => Ask(new { productId, quantity });
}
