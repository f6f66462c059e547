using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Writes log entries about changes to items. The caller passes how much money and junk the player had before the change.</summary>
public sealed class ItemJournal(UiaData server)
{
    const int SalePrice = 1;

    public void Craft(xd.SynthItemRecipe.DataInfo recipe, int beforeKozeni, int beforeGarakuta)
    {
        var used = WithCounts(recipe.materialIndex, recipe.materialCount);
        // "Vellin" and "kozeni" are money. "Garbage" and "garakuta" are junk.
        int money = (int)recipe.vellinCount;
        int junk = (int)recipe.garbageCount;
        server.Journal.Write(
        [
            Create(EPlayLog.ITEM_CRAFT, new
            {
                resource_id = recipe.itemIndex, use_resource = used.Select(item => item.Index), use_resource_num = used.Select(item => item.Count),
                use_kozeni = money, before_kozeni = beforeKozeni, after_kozeni = beforeKozeni - money,
                use_garakuta = junk, before_garakuta = beforeGarakuta, after_garakuta = beforeGarakuta - junk,
            }),
            CreateItemGet(recipe.itemIndex, 1, AcquisitionRoute.ITEM_CRAFT), .. Lost(AcquisitionRoute.ITEM_CRAFT, used),
        ]);
    }

    public void Grow(KorvoItemEnhanceLevelResult result, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) => Grow(itemId,
        result.itemXID, WithCounts(result.materialIndex, result.materialCount), result.vellinCount, beforeKozeni, beforeGarakuta,
        result.nowItemLevel, result.newItemLevel);

    public void Grow(KorvoItemEnhanceLevelExResult result, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) => Grow(itemId,
        result.itemXID, WithCounts(result.needMaterialIndex, result.needMaterialCount), result.needVellinCount, beforeKozeni, beforeGarakuta,
        result.nowItemLevel, result.newItemLevel);

    /// <param name="crystal">The crystal that was used up in addition to the materials.</param>
    public void LimitBreak(KorvoItemEnhanceMaxLevelResult result, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta, dg.item.Index crystal)
    {
        uint[] usedItems = [.. result.materialIndex, (uint)crystal];
        uint[] usedCounts = [.. result.materialCount, 1];
        var used = WithCounts(usedItems, usedCounts);
        int money = result.vellinCount;
        server.Journal.Write(
        [
            Create(EPlayLog.ITEM_LIMIT_BREAK, new
            {
                item_id = itemId, resource_id = result.itemXID, use_resource = used.Select(item => item.Index), use_resource_num = used.Select(item => item.Count),
                use_kozeni = money, before_kozeni = beforeKozeni, after_kozeni = beforeKozeni - money,
                // Raising an item's highest level never costs junk ("garakuta"), so the log does not get the player's amount.
                use_garakuta = 0, before_garakuta = 0, after_garakuta = 0,
                before_max_level = result.nowItemMaxLevel, after_max_level = result.newItemMaxLevel,
            }),
            .. Lost(AcquisitionRoute.ITEM_LIMIT_BREAK, used),
        ]);
    }

    /// <param name="itemIndex">The table index that the item had before the awakening changed it.</param>
    public void Awake(dg.item.Index itemIndex, uint xid, KorvoItemEnhanceAwakeResult result, int beforeKozeni, int beforeGarakuta)
    {
        // "Kozeni" and "vellin" are money. "Garakuta" and "garbage" are junk.
        int money = result.vellinCount;
        int junk = result.garbageCount;
        var used = WithCounts(result.materialIndex, result.materialCount);
        // Awakening turns the item into another one, with a new index in the table of items.
        uint indexBefore = (uint)itemIndex;
        var indexAfter = result.itemIndex;
        server.Journal.Write(
        [
            Create(EPlayLog.ITEM_AWAKE, new
            {
                item_id = indexAfter, resource_id = result.itemXID,
                use_resource = used.Select(item => item.Index), use_resource_num = used.Select(item => item.Count),
                use_kozeni = money, before_kozeni = beforeKozeni, after_kozeni = beforeKozeni - money,
                use_garakuta = junk, before_garakuta = beforeGarakuta, after_garakuta = beforeGarakuta - junk,
                // "Tz" is the terrain that the item has got by awakening.
                awake_skill = result.newUpperSkill, attribute_id = (int)result.newTz,
            }),
            CreateItemGet(indexAfter, 1, AcquisitionRoute.ITEM_AWAKE), CreateItemLost(AcquisitionRoute.ITEM_AWAKE, indexBefore, 1, xid),
            .. Lost(AcquisitionRoute.ITEM_AWAKE, used),
        ]);
    }

    /// <param name="breakList">What the player got for each item, in the same order as the items.</param>
    public void Disassembly(IReadOnlyList<Item> itemList, IReadOnlyList<KorvoItemBreakResult> breakList, int beforeGarakuta)
    {
        var entries = new List<UsageLog>();
        // "Garakuta" is junk. The player gets some for each item that he takes apart.
        int junk = beforeGarakuta;
        foreach (var (item, result) in itemList.Zip(breakList))
        {
            var materials = MaterialsFrom(result);
            entries.Add(Create(EPlayLog.ITEM_DISASSEMBLY, new
            {
                item_id = item.Id, resource_id = result.orgXID, resource_num = 1,
                get_resource = materials.Select(material => material.Index), get_resource_num = materials.Select(material => material.Count),
                get_garakuta = result.garbageCount, before_garakuta = junk, after_garakuta = junk + result.garbageCount,
            }));
            junk += result.garbageCount;
        }
        server.Journal.Write(entries);
    }

    /// <param name="sellResultList">The materials that the player got in addition to the money.</param>
    public void Sell(IReadOnlyList<Item> sellItemList, IReadOnlyList<KorvoItemBreakResult> sellResultList, int beforeKozeni)
    {
        var entries = new List<UsageLog>();
        int money = beforeKozeni;
        foreach (var itemsOfKind in sellItemList.GroupBy(item => item.Id))
        {
            uint[] ids = [.. itemsOfKind.Select(item => item.XId)];
            int income = (int)GameData.Instance.ReadItemDataInfo(itemsOfKind.Key).Price[SalePrice] * ids.Length;
            entries.Add(Create(EPlayLog.ITEM_SELL, new
            {
                item_id = itemsOfKind.Key, resource_id = ids, resource_num = ids.Length, get_kozeni = income, before_kozeni = money, after_kozeni = money + income,
            }));
            entries.Add(CreateItemLost(AcquisitionRoute.ITEM_SELL, (uint)itemsOfKind.Key, ids.Length, ids));
            money += income;
        }
        var materials = sellResultList.SelectMany(MaterialsFrom);
        entries.AddRange(materials.Select(material => CreateItemGet(material.Index, material.Count, AcquisitionRoute.ITEM_SELL)));
        server.Journal.Write(entries);
    }

    public void ResourceUnion(uint useResourceId, int useResourceNum, uint resultResourceId, int resultResourceNum) => server.Journal.Write(
    [
        Create(EPlayLog.RESOURCE_UNION, new
        {
            common = server.PlayLog._CreateCommonLogObj(0, false), use_resource_id = useResourceId, use_resource_num = useResourceNum,
            get_resource_id = resultResourceId, get_resource_num = resultResourceNum,
        }),
        CreateItemLost(AcquisitionRoute.RESOURCE_UNION, useResourceId, useResourceNum),
        CreateItemGet(resultResourceId, resultResourceNum, AcquisitionRoute.RESOURCE_UNION),
    ]);

    void Grow(dg.item.Index itemId, uint xid, List<(uint Index, int Count)> used, int money, int beforeKozeni, int garakuta, int beforeLevel, int afterLevel) =>
        server.Journal.Write(
        [
            Create(EPlayLog.ITEM_GROW, new
            {
                item_id = itemId, resource_id = xid, use_resource = used.Select(item => item.Index), use_resource_num = used.Select(item => item.Count),
                use_kozeni = money, before_kozeni = beforeKozeni, after_kozeni = beforeKozeni - money,
                // Raising an item's level never costs junk ("garakuta").
                use_garakuta = 0, before_garakuta = garakuta, after_garakuta = garakuta, before_level = beforeLevel, after_level = afterLevel,
            }),
            .. Lost(AcquisitionRoute.ITEM_GROW, used),
        ]);

    static IEnumerable<UsageLog> Lost(AcquisitionRoute route, List<(uint Index, int Count)> used) => used.Select(item => CreateItemLost(route, item.Index, item.Count));

    /// <summary>Returns each item with its count. Leaves out entries whose item or count is 0.</summary>
    static List<(uint Index, int Count)> WithCounts(IEnumerable<uint> items, IEnumerable<uint> counts) =>
        [.. items.Zip(counts, (item, count) => (Index: item, Count: (int)count)).Where(entry => entry.Index != 0 && entry.Count != 0)];

    static List<(uint Index, int Count)> MaterialsFrom(KorvoItemBreakResult result) =>
        WithCounts([result.dstItemIndex, .. result.bonusItemIndex], [(uint)result.dstItemCount, .. result.bonusItemCount.Select(count => (uint)count)]);
}
