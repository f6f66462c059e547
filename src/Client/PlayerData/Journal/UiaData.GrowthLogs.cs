/*
 * Reports changes to characters, decks and items to the journal, one public method for each kind
 * of change. Each method builds its main entry from the caller's arguments and hands it to
 * SendHadoopLog, which sends entries in groups of ten. Character methods and the deck change send
 * one entry, while most item methods add an entry for each kind of item gained or lost. Character
 * methods read the money left from GameData, so they must run after the change has reached it;
 * item methods work out the amounts left from the costs or gains. Pairs turns the parallel arrays
 * of items and counts into the lists that the item entries share.
 */
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.PlayerData;

// How characters and items change. What the player had before is told by whoever calls; what there is then is asked for here.
public sealed partial class UiaData
{
    /// <summary>
    /// SalePrice is a position in an item's Price list, not an amount. LoggedMaterials has to match
    /// the use_chara1 to use_chara5 fields, which are written out one by one.
    /// </summary>
    const int LoggedParty = 3, LoggedMaterials = 5, SalePrice = 1;

    /// <summary>
    /// The two statuses must be separate snapshots: if one object were passed twice, both rarities
    /// would come out the same. The id and name are taken from the earlier one.
    /// </summary>
    public void SendLogCharacterRarityUp(PartyStatus beforeStatus, PartyStatus afterStatus, IReadOnlyList<uint> useCharaIds, IReadOnlyList<int> useCharaLevels, int beforeKozeni)
    {
        // Read after the payment, so that before minus after is what was spent: 500 before and 320
        // now gives use_kozeni 180.
        int afterKozeni = GameData.Instance.GetMoneyForLog();
        SendHadoopLog(Create(EPlayLog.CHARACTER_RAIRTY_UP, new
        {
            chara_id = beforeStatus.GetCreatureIndex(), chara_name = NameOf(beforeStatus.GetCreatureIndex()), before_rarity = beforeStatus.GetRarity(),
            after_rarity = afterStatus.GetRarity(), use_chara = useCharaIds, use_chara_level = useCharaLevels,
            use_kozeni = beforeKozeni - afterKozeni, before_kozeni = beforeKozeni, after_kozeni = afterKozeni,
        }));
    }

    /// <param name="materialIndex">The kinds of those who are given away. The first five are written down.</param>
    public void SendLogCharacterGrow(PartyStatus status, KorvoSynthPartyParameter param, KorvoSynthPartyResult result, IReadOnlyList<uint> materialIndex, int beforeKozeni)
    {
        // The cost is not in the result, so it is found as the difference between the caller's
        // amount and this one.
        int afterKozeni = GameData.Instance.GetMoneyForLog();
        // Zeros are appended before cutting to five, so used[0] to used[4] exist however few
        // materials there are. Materials 7 and 9 give 7, 9, 0, 0, 0; a sixth material is dropped.
        uint[] used = [.. materialIndex.Concat(new uint[LoggedMaterials]).Take(LoggedMaterials)];
        // The status only tells who grew. Levels, ranks and experience come from the result, so it
        // doesn't matter whether the status was already updated.
        SendHadoopLog(Create(EPlayLog.CHARACTER_GROW, new
        {
            chara_id = status.GetCreatureIndex(), chara_name = NameOf(status.GetCreatureIndex()), use_chara1 = used[0], use_chara2 = used[1], use_chara3 = used[2],
            use_chara4 = used[3], use_chara5 = used[4], use_kozeni = beforeKozeni - afterKozeni, before_kozeni = beforeKozeni, after_kozeni = afterKozeni,
            get_exp_amount = result.toExp - result.fromExp, before_level = result.fromLevel, after_level = result.toLevel,
            before_rank = result.fromSynthRank, after_rank = result.toSynthRank,
        }));
    }

    /// <summary>
    /// The character is logged under newIndex, the kind it has after awakening, and the name is
    /// looked up for that same kind.
    /// </summary>
    public void SendLogCreateCharacterAwake(KorvoPartyAwakeResult awakeResult, int beforeKozeni)
    {
        int afterKozeni = GameData.Instance.GetMoneyForLog();
        SendHadoopLog(Create(EPlayLog.CHARACTER_AWAKE, new
        {
            chara_id = awakeResult.newIndex, chara_name = NameOf((dg.creature.Index)awakeResult.newIndex), resource_id = awakeResult.materialIndex,
            resource_num = awakeResult.materialCount, use_kozeni = beforeKozeni - afterKozeni, before_kozeni = beforeKozeni, after_kozeni = afterKozeni,
        }));
    }

    /// <summary>Only parties of three are written down.</summary>
    public void SendLogDeckChange(int deckId, IReadOnlyList<PartyStatus> beforePartyList, IReadOnlyList<PartyStatus> afterPartyList)
    {
        // Both parties must pass, or nothing is sent: a deck that goes from two members to three
        // leaves no entry.
        if (!IsLogged(beforePartyList) || !IsLogged(afterPartyList)) return;
        // A dictionary instead of an anonymous object, because the field names are put together in
        // the loop. It keeps the order in which they are added.
        var entry = new OrderedDictionary<string, long> { ["deck_id"] = deckId };
        // Field names join the time, the place counted from 1 and the suffix from IdsOf, such as
        // before_chara1 and after_chara3_weapon. With eight ids a member, two parties of three
        // give 48 fields besides deck_id.
        foreach (var (when, party) in new[] { ("before", beforePartyList), ("after", afterPartyList) })
            foreach (var (place, member) in party.Index())
                foreach (var (name, id) in IdsOf(member)) entry[$"{when}_chara{place + 1}{name}"] = id;
        SendHadoopLog(Create(EPlayLog.DECK_CHANGE, entry));

        // The count is checked first, since All alone would accept an empty party.
        static bool IsLogged(IReadOnlyList<PartyStatus> party) => party.Count == LoggedParty && party.All(member => member.IsCharacterEnable());
    }

    /// <summary>
    /// The party list must still contain the sold characters, while the money in GameData must
    /// already include the sale.
    /// </summary>
    public void SendLogCharacterSell(IReadOnlyList<PartyStatus> partyList, IReadOnlyList<int> charaXIDs, int beforeKozeni)
    {
        // Keeps the order of partyList, not of charaXIDs, and ids without a match are left out.
        // The four lists in the entry are all made from this array, so the same position means the
        // same character in each.
        PartyStatus[] sold = [.. partyList.Where(character => charaXIDs.Contains(character.GetUniqueId()))];
        // Selling brings money in, so the difference is taken the other way round here: 100 before
        // and 250 now gives get_kozeni 150.
        int afterKozeni = GameData.Instance.GetMoneyForLog();
        SendHadoopLog(Create(EPlayLog.CHARACTER_SELL, new
        {
            chara_ids = sold.Select(character => character.GetCreatureIndex()), chara_levels = sold.Select(character => character.GetLevel()),
            chara_raritys = sold.Select(character => character.GetRarity()), chara_awakings = sold.Select(character => character.Awaked),
            get_kozeni = afterKozeni - beforeKozeni, before_kozeni = beforeKozeni, after_kozeni = afterKozeni,
        }));
    }

    /// <summary>
    /// Logs a single craft: the costs are taken from the recipe once, and one item is gained.
    /// </summary>
    public void SendLogItemCraft(xd.SynthItemRecipe.DataInfo recipe, int beforeKozeni, int beforeGarakuta)
    {
        var used = Pairs(recipe.materialIndex, recipe.materialCount);
        // The amounts after are worked out from these costs, not read back: 1000 before and a cost
        // of 300 gives 700.
        int money = (int)recipe.vellinCount, junk = (int)recipe.garbageCount;
        // The craft itself comes first, then the item gained, then one loss for each material. The
        // shared route ties the gains and losses to crafting.
        SendHadoopLog(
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

    /// <summary>
    /// Both public overloads only unpack their result type and pass the values to the private
    /// method, so the two kinds of result give the same entries.
    /// </summary>
    public void SendLogItemGrow(KorvoItemEnhanceLevelResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) => SendLogItemGrow(itemId,
        excuteResult.itemXID, Pairs(excuteResult.materialIndex, excuteResult.materialCount), excuteResult.vellinCount, beforeKozeni, beforeGarakuta,
        excuteResult.nowItemLevel, excuteResult.newItemLevel);

    /// <summary>
    /// This result type names its costs differently (needMaterialIndex, needVellinCount), but they
    /// fill the same places in the entry.
    /// </summary>
    public void SendLogItemGrow(KorvoItemEnhanceLevelExResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta) => SendLogItemGrow(itemId,
        excuteResult.itemXID, Pairs(excuteResult.needMaterialIndex, excuteResult.needMaterialCount), excuteResult.needVellinCount, beforeKozeni, beforeGarakuta,
        excuteResult.nowItemLevel, excuteResult.newItemLevel);

    /// <param name="crystal">Was used up with the materials.</param>
    public void SendLogItemLimitBreak(KorvoItemEnhanceMaxLevelResult excuteResult, dg.item.Index itemId, int beforeKozeni, int beforeGarakuta, dg.item.Index crystal)
    {
        // The crystal is added to the end of both lists so that it is paired with the count 1.
        // This relies on the two material arrays having equal length; otherwise the pairs at the
        // end would shift.
        var used = Pairs([.. excuteResult.materialIndex, (uint)crystal], [.. excuteResult.materialCount, 1]);
        SendHadoopLog(
        [
            Create(EPlayLog.ITEM_LIMIT_BREAK, new
            {
                item_id = itemId, resource_id = excuteResult.itemXID, use_resource = used.Select(item => item.Index), use_resource_num = used.Select(item => item.Count),
                use_kozeni = excuteResult.vellinCount, before_kozeni = beforeKozeni, after_kozeni = beforeKozeni - excuteResult.vellinCount,
                // It never costs any.
                use_garakuta = 0, before_garakuta = 0, after_garakuta = 0,
                before_max_level = excuteResult.nowItemMaxLevel, after_max_level = excuteResult.newItemMaxLevel,
            }),
            .. Lost(AcquisitionRoute.ITEM_LIMIT_BREAK, used),
        ]);
    }

    /// <param name="itemIndex">What the item was before.</param>
    public void SendLogAwakeItem(dg.item.Index itemIndex, uint xid, KorvoItemEnhanceAwakeResult skillLevelParam, int beforeKozeni, int beforeGarakuta)
    {
        // These are only the materials. The item that was awakened is logged as lost separately,
        // because it has an xid of its own.
        var used = Pairs(skillLevelParam.materialIndex, skillLevelParam.materialCount);
        // Awakening is logged as an exchange: the item is gained under the kind in the result and
        // lost under its former kind, itemIndex, with its xid.
        SendHadoopLog(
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

    /// <param name="breakList">What came of each.</param>
    public void SendLogItemDisassembly(IReadOnlyList<Item> itemList, IReadOnlyList<KorvoItemBreakResult> breakList, int beforeGarakuta)
    {
        // Running total across the items. With 100 before and yields of 5 and 7, the entries read
        // 100 to 105, then 105 to 112.
        int junk = beforeGarakuta;
        // Items and results are matched by position, so both lists must have the same order;
        // extras in the longer one are ignored. The lambda changes junk and runs as the sequence
        // is read, so it must be read just once, as SendHadoopLog does with ToArray.
        SendHadoopLog(itemList.Zip(breakList, (item, result) =>
        {
            var got = Yields(result);
            // Taken before the addition, since this entry needs the total on both sides of it.
            int before = junk;
            junk += result.garbageCount;
            return Create(EPlayLog.ITEM_DISASSEMBLY, new
            {
                item_id = item.Id, resource_id = result.orgXID, resource_num = 1, get_resource = got.Select(yield => yield.Index), get_resource_num = got.Select(yield => yield.Count),
                get_garakuta = result.garbageCount, before_garakuta = before, after_garakuta = junk,
            });
        }));
    }

    /// <param name="sellResultList">What else they left behind.</param>
    public void SendLogItemSell(IReadOnlyList<Item> sellItemList, IReadOnlyList<KorvoItemBreakResult> sellResultList, int beforeKozeni)
    {
        // Running total across the kinds sold. If two items at 30 and then one at 50 are sold with
        // 100 before, the entries read 100 to 160, then 160 to 210.
        int money = beforeKozeni;
        // Items of one kind share a sale entry and a loss entry. What the sold items left behind
        // follows as gains, one entry for each yield and not summed by kind.
        SendHadoopLog(
        [
            .. sellItemList.GroupBy(item => item.Id).SelectMany(kind =>
            {
                uint[] ids = [.. kind.Select(item => item.XId)];
                // The price of one item times the number sold. The old total is kept in before,
                // because the next line raises money.
                int before = money, income = (int)GameData.Instance.ReadItemDataInfo(kind.Key).Price[SalePrice] * ids.Length;
                money += income;
                // The cast gives the collection expression a type, which SelectMany needs to infer
                // its result.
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

    /// <summary>
    /// An exchange of one resource for another: besides the main entry, the used one is logged as
    /// lost and the result as gained.
    /// </summary>
    public void SendLogResourceUnion(uint useResourceId, int useResourceNum, uint resultResourceId, int resultResourceNum) => SendHadoopLog(
    [
        Create(EPlayLog.RESOURCE_UNION, new
        {
            common = PlayLog._CreateCommonLogObj(0, false), use_resource_id = useResourceId, use_resource_num = useResourceNum,
            get_resource_id = resultResourceId, get_resource_num = resultResourceNum,
        }),
        CreateItemLost(AcquisitionRoute.RESOURCE_UNION, useResourceId, useResourceNum),
        CreateItemGet(resultResourceId, resultResourceNum, AcquisitionRoute.RESOURCE_UNION),
    ]);

    /// <summary>
    /// Growing is logged with no garakuta used, so the same amount stands before and after. Only
    /// the money and the materials go down.
    /// </summary>
    void SendLogItemGrow(dg.item.Index itemId, uint xid, List<(uint Index, int Count)> used, int money, int beforeKozeni, int garakuta, int beforeLevel, int afterLevel) =>
        SendHadoopLog(
        [
            Create(EPlayLog.ITEM_GROW, new
            {
                item_id = itemId, resource_id = xid, use_resource = used.Select(item => item.Index), use_resource_num = used.Select(item => item.Count),
                use_kozeni = money, before_kozeni = beforeKozeni, after_kozeni = beforeKozeni - money,
                use_garakuta = 0, before_garakuta = garakuta, after_garakuta = garakuta, before_level = beforeLevel, after_level = afterLevel,
            }),
            .. Lost(AcquisitionRoute.ITEM_GROW, used),
        ]);

    /// <summary>
    /// One loss for each pair, so materials that Pairs has dropped cause no entry.
    /// </summary>
    static IEnumerable<UsageLog> Lost(AcquisitionRoute route, List<(uint Index, int Count)> used) => used.Select(item => CreateItemLost(route, item.Index, item.Count));

    /// <summary>Places without an item fall out together with their counts.</summary>
    static List<(uint Index, int Count)> Pairs(IEnumerable<uint> items, IEnumerable<uint> counts) =>
        [.. items.Zip(counts, (item, count) => (Index: item, Count: (int)count)).Where(pair => pair is { Index: not 0, Count: not 0 })];

    /// <summary>
    /// The main item goes first in both lists, so that each bonus stays beside its own count. Pairs
    /// then removes empty places: a main item 8 with count 2 and a bonus of 0 gives just (8, 2).
    /// </summary>
    static List<(uint Index, int Count)> Yields(KorvoItemBreakResult result) =>
        Pairs([result.dstItemIndex, .. result.bonusItemIndex], [(uint)result.dstItemCount, .. result.bonusItemCount.Select(count => (uint)count)]);

    /// <summary>Who somebody is, and what they wear and can do.</summary>
    static IEnumerable<(string, long)> IdsOf(PartyStatus member)
    {
        // The position of each name is the index that is read from the member, so reordering these
        // would put ids under the wrong names.
        string[] worn = ["_weapon", "_armor", "_accessory"], skills = ["_arts", "_skill", "_resonance", "_passive"];
        // The character's own id has an empty suffix and so gets the plain field, such as
        // before_chara1. A place where nothing is worn gives 0, so the entry has the same fields
        // for every party.
        return
        [
            ("", (long)member.GetCreatureIndex()), .. worn.Select((name, place) => (name, (long)(member.GetItemObjectArray()[place]?.Id ?? 0))),
            .. skills.Select((name, place) => (name, (long)member.GetSkillIndex(place))),
        ];
    }

    static string NameOf(dg.creature.Index character) => GameData.Instance.ReadCreatureDataInfo(character).Message;
}
