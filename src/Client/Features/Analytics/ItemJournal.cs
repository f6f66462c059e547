using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Writes log entries about changes to items. The caller passes how much money and junk the player had before the change.</summary>
public sealed class ItemJournal(UiaData server)
{
    const int SalePrice = 1;

    public void Craft(xd.SynthItemRecipe.DataInfo recipe, int beforeKozeni, int beforeGarakuta)
    {
        var used = Pairs(recipe.materialIndex, recipe.materialCount);
        int money = (int)recipe.vellinCount, junk = (int)recipe.garbageCount;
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

    public void Grow(KorvoItemEnhanceLevelResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) => Grow(itemId,
        excuteResult.itemXID, Pairs(excuteResult.materialIndex, excuteResult.materialCount), excuteResult.vellinCount, beforeKozeni, beforeGarakuta,
        excuteResult.nowItemLevel, excuteResult.newItemLevel);

    public void Grow(KorvoItemEnhanceLevelExResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) => Grow(itemId,
        excuteResult.itemXID, Pairs(excuteResult.needMaterialIndex, excuteResult.needMaterialCount), excuteResult.needVellinCount, beforeKozeni, beforeGarakuta,
        excuteResult.nowItemLevel, excuteResult.newItemLevel);

    /// <param name="crystal">The crystal that was used up in addition to the materials.</param>
    public void LimitBreak(KorvoItemEnhanceMaxLevelResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta, dg.item.Index crystal)
    {
        var used = Pairs([.. excuteResult.materialIndex, (uint)crystal], [.. excuteResult.materialCount, 1]);
        server.Journal.Write(
        [
            Create(EPlayLog.ITEM_LIMIT_BREAK, new
            {
                item_id = itemId, resource_id = excuteResult.itemXID, use_resource = used.Select(item => item.Index), use_resource_num = used.Select(item => item.Count),
                use_kozeni = excuteResult.vellinCount, before_kozeni = beforeKozeni, after_kozeni = beforeKozeni - excuteResult.vellinCount,
                // Raising an item's highest level never costs junk.
                use_garakuta = 0, before_garakuta = 0, after_garakuta = 0,
                before_max_level = excuteResult.nowItemMaxLevel, after_max_level = excuteResult.newItemMaxLevel,
            }),
            .. Lost(AcquisitionRoute.ITEM_LIMIT_BREAK, used),
        ]);
    }

    /// <param name="itemIndex">The kind of item that it was before the awakening.</param>
    public void Awake(dg.item.Index itemIndex, uint xid, KorvoItemEnhanceAwakeResult skillLevelParam, int beforeKozeni, int beforeGarakuta)
    {
        var used = Pairs(skillLevelParam.materialIndex, skillLevelParam.materialCount);
        server.Journal.Write(
        [
            Create(EPlayLog.ITEM_AWAKE, new
            {
                item_id = skillLevelParam.itemIndex, resource_id = skillLevelParam.itemXID,
                use_resource = used.Select(item => item.Index), use_resource_num = used.Select(item => item.Count),
                use_kozeni = skillLevelParam.vellinCount, before_kozeni = beforeKozeni, after_kozeni = beforeKozeni - skillLevelParam.vellinCount,
                use_garakuta = skillLevelParam.garbageCount, before_garakuta = beforeGarakuta, after_garakuta = beforeGarakuta - skillLevelParam.garbageCount,
                awake_skill = skillLevelParam.newUpperSkill, attribute_id = (int)skillLevelParam.newTz,
            }),
            CreateItemGet(skillLevelParam.itemIndex, 1, AcquisitionRoute.ITEM_AWAKE), CreateItemLost(AcquisitionRoute.ITEM_AWAKE, (uint)itemIndex, 1, xid),
            .. Lost(AcquisitionRoute.ITEM_AWAKE, used),
        ]);
    }

    /// <param name="breakList">What the player got for each item, in the same order as the items.</param>
    public void Disassembly(IReadOnlyList<Item> itemList, IReadOnlyList<KorvoItemBreakResult> breakList, int beforeGarakuta)
    {
        int junk = beforeGarakuta;
        server.Journal.Write(itemList.Zip(breakList, (item, result) =>
        {
            var got = Yields(result);
            int before = junk;
            junk += result.garbageCount;
            return Create(EPlayLog.ITEM_DISASSEMBLY, new
            {
                item_id = item.Id, resource_id = result.orgXID, resource_num = 1,
                get_resource = got.Select(yield => yield.Index), get_resource_num = got.Select(yield => yield.Count),
                get_garakuta = result.garbageCount, before_garakuta = before, after_garakuta = junk,
            });
        }));
    }

    /// <param name="sellResultList">The materials that the player got in addition to the money.</param>
    public void Sell(IReadOnlyList<Item> sellItemList, IReadOnlyList<KorvoItemBreakResult> sellResultList, int beforeKozeni)
    {
        int money = beforeKozeni;
        server.Journal.Write(
        [
            .. sellItemList.GroupBy(item => item.Id).SelectMany(kind =>
            {
                uint[] ids = [.. kind.Select(item => item.XId)];
                int before = money, income = (int)GameData.Instance.ReadItemDataInfo(kind.Key).Price[SalePrice] * ids.Length;
                money += income;
                return (UsageLog[])
                [
                    Create(EPlayLog.ITEM_SELL, new
                    {
                        item_id = kind.Key, resource_id = ids, resource_num = ids.Length, get_kozeni = income, before_kozeni = before, after_kozeni = money,
                    }),
                    CreateItemLost(AcquisitionRoute.ITEM_SELL, (uint)kind.Key, ids.Length, ids),
                ];
            }),
            .. sellResultList.SelectMany(Yields).Select(yield => CreateItemGet(yield.Index, yield.Count, AcquisitionRoute.ITEM_SELL)),
        ]);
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
                use_garakuta = 0, before_garakuta = garakuta, after_garakuta = garakuta, before_level = beforeLevel, after_level = afterLevel,
            }),
            .. Lost(AcquisitionRoute.ITEM_GROW, used),
        ]);

    static IEnumerable<UsageLog> Lost(AcquisitionRoute route, List<(uint Index, int Count)> used) => used.Select(item => CreateItemLost(route, item.Index, item.Count));

    /// <summary>Returns each item with its count. Leaves out entries whose item or count is 0.</summary>
    static List<(uint Index, int Count)> Pairs(IEnumerable<uint> items, IEnumerable<uint> counts) =>
        [.. items.Zip(counts, (item, count) => (Index: item, Count: (int)count)).Where(pair => pair is { Index: not 0, Count: not 0 })];

    static List<(uint Index, int Count)> Yields(KorvoItemBreakResult result) =>
        Pairs([result.dstItemIndex, .. result.bonusItemIndex], [(uint)result.dstItemCount, .. result.bonusItemCount.Select(count => (uint)count)]);
}
