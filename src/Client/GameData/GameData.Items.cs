using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    readonly Dictionary<dg.probability.Index, KorvoProbabilityValue> _Probability = [];

    public ItemWarehouse GetItemWarehouse() => itemWarehosue_;
    public ItemBagSet? GetItemBagSet(int bag_no) => itemBagSet_.ElementAtOrDefault(bag_no);

    /// <summary>Returns the bag that the player has chosen. First replaces items that no longer exist by others of the same kind.</summary>
    public ItemBagSet GetCurrentItemBagSet()
    {
        var bag = itemBagSet_[currentBagNo];
        bool isChanged = false;
        foreach (var packedItem in bag)
        {
            // Search by XId, the id of this single item.
            bool isStillOwned = itemWarehosue_.GetItem(packedItem.XId) != null;
            if (isStillOwned) continue;
            // Search for another item of the same kind. Both Id and Index are the id of a kind.
            var substitute = itemWarehosue_.Find(item => (uint)item.Id == packedItem.Index && !bag.ContainsItem(item.XId));
            if (substitute == null) continue;
            packedItem.XId = substitute.XId;
            isChanged = true;
        }
        if (!isChanged) return bag;
        // Save the changed bag in the game core and on the server.
        bag.UpdateBagSetToNative();
        UiaData.Current?.SaveGameDataJSONtoServer();
        return bag;
    }

    /// <summary>Gives the items of the chosen bag to the party for its next run.</summary>
    public void MoveItemWarehouseToPartyUnit(int party_no)
    {
        var items = itemBagSet_[currentBagNo]
            .Select(item => new KorvoMoveItemWarehouseToPartyUnitParameter { xid = item.XId, nouseFlag = item.NoUse });
        Send(MsgV8.MoveItemWarehouseToPartyUnitEx, callSite: 1234, items.ToArray(), party_no);
    }

    public KorvoUsefulSizeParameter GetItemWarehouseUsefulSize() => Read<KorvoUsefulSizeParameter>(MsgV8.ReadItemWarehouseUsefulSize, callSite: 17124);
    public int IncreaseItemWarehouseUsefulSize(dg.reward.Index rewardIndex) => Send(MsgV8.IncreaseItemWarehouseUsefulSize, callSite: 17126, (int)rewardIndex);
    public void UpdateItemBagUsefulSize() => Send(MsgV8.UpdateItemBagUsefulSize, callSite: 89310141);
    public bool IsFullSizeItemWarehouse() => IsFull(GetItemWarehouseUsefulSize());
    public bool IsOverSizeItemWarehouse() => HasTooMany(GetItemWarehouseUsefulSize());
    static bool IsFull(KorvoUsefulSizeParameter size) => size.incount[0] >= size.nowsize;
    static bool HasTooMany(KorvoUsefulSizeParameter size) => size.incount[0] > size.nowsize;

    /// <summary>Locks or unlocks an item, so that it cannot be sold by mistake.</summary>
    public int SetItemCheckStatus(uint itemXid, bool enable) => Send(MsgV8.ModifyItemLockStatus, callSite: 111222, new[] { itemXid }, enable ? 1 : 0);

    /// <summary>Returns what the player would get for an item. The record is empty if the item cannot be sold.</summary>
    public KorvoItemBreakForecastResult ForecastItemBreak(uint itemXid) =>
        Read<KorvoItemBreakForecastResult>(MsgV8.ForecastItemBreak, callSite: 1981, (int)itemXid);

    /// <summary>Sells an item, which is the same for the game core as taking it apart.</summary>
    /// <param name="result">Filled with the money, junk points and materials that the player gets.</param>
    public Const.ResultCode ExecuteItemBreak(uint itemXid, KorvoItemBreakResult result) =>
        (Const.ResultCode)Send(MsgV8.ExecuteItemBreak, callSite: 2051, result, (int)itemXid);

    public dg.item.DataInfo ReadItemDataInfo(dg.item.Index index) => ReadOrFail<dg.item.DataInfo>(MsgV8.ReadItemDataInfo, callSite: 142, (int)index);
    public xd.CrystalClassification.DataInfo ReadCrystalClassificationDataInfo(dg.item.Index index) =>
        ReadOrFail<xd.CrystalClassification.DataInfo>(MsgV8.ReadCrystalClassificationDataInfo, callSite: 142, (int)index);

    public (dg.item.DataInfo Row, KorvoItemGraphicsValue Pictures) GetItemDataInfoEx(dg.item.Index itemIndex)
    {
        var row = new dg.item.DataInfo();
        var pictures = new KorvoItemGraphicsValue();
        Send(MsgV8.ReadItemDataInfoEx, callSite: 154, new object[] { row, pictures }, (int)itemIndex);
        return (row, pictures);
    }

    public string GetItemNameFromItemIndex(dg.item.Index itemIndex) => GetItemDataInfoEx(itemIndex).Row.Message;

    public dg.item.kind.DataInfo GetItemKindData(dg.item.kind.Index itemKindIndex) =>
        Read<dg.item.kind.DataInfo>(MsgV8.ReadItemKindDataInfo, callSite: 451, (int)itemKindIndex);
    public string GetItemKindString(dg.item.kind.Index itemKind) =>
        new XString.ID((MESSAGE_MD_DATABASE_ITEM_KIND_NAME)GetItemKindData(itemKind).MessageId).GetString();
    public string GetItemExplanationString(dg.item.Index index) =>
        KorvoCharToString(Read<KorvoExplanationString>(MsgV8.ReadItemExplanationString, callSite: 322, (int)index).str);

    public KorvoItemDetailParameter GetItemDetailParameter(int xid) => Read<KorvoItemDetailParameter>(MsgV8.ReadItemDetail, callSite: 1224, xid);
    public KorvoItemAttrParameter GetItemAttrParam(int xid)
    {
        var item = new KorvoItemAttrParameter();
        DebugSystem.Assert(Send(MsgV8.ReadItemAttr, callSite: 0, item, xid) != 0, $"Error! GetItemAttrParam Not ItemIndex:{xid}");
        return item;
    }

    /// <summary>Returns the attack and defence that an item with these properties would have.</summary>
    public KorvoItemProductResult GetItemProductParameterCore(KorvoItemProductParameter param) =>
        Ask<KorvoItemProductResult>(MsgV8.ReadItemProduct, callSite: 299, param);
    public KorvoItemProductResult GetItemProductParameterDefault(dg.item.Index itemIndex) =>
        GetItemProductParameterCore(new() { itemIndex = (uint)itemIndex, itemLevel = 1 });

    /// <summary>Returns a parameter of the game's rules, such as a limit. Parameters never change, so each is read only once.</summary>
    public KorvoProbabilityValue GetReadProbabilityValue(dg.probability.Index idx)
    {
        if (_Probability.TryGetValue(idx, out var known)) return known;
        var value = ReadOrFail<KorvoProbabilityValue>(MsgV8.ReadProbabilityValue, callSite: 3198, (int)idx, "MsgV8.ReadProbabilityValue");
        _Probability[idx] = value;
        return value;
    }
}
