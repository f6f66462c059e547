using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Home items, such as materials. The game only counts them. Single pieces have no values of their own.
public sealed partial class GameData
{
    public List<KorvoHomeItemSet> GetHomeItemList() =>
        [.. ReadList<KorvoHomeItemSet>(MsgV8.ReadHomeItem, callSite: 155, Const.GameData.HomeItemMax, 0, Const.GameData.HomeItemMax)
            .Where(item => item.index != 0 && item.count != 0)];
    public int GetHomeItemNum(dg.item.Index homeItemIndex) => GetHomeItemList().Find(item => item.index == (uint)homeItemIndex)?.count ?? 0;

    /// <summary>Sets how many pieces of an item the player owns.</summary>
    public void SetHomeItem(uint itemIndex, ushort itemCount) => ChangeHomeItems(items => items[itemIndex] = itemCount);

    /// <summary>Despite the name, adds the given counts to the pieces that the player already has.</summary>
    public void SetHomeItem(Dictionary<uint, ushort> itemDic) => ChangeHomeItems(items =>
    {
        foreach (var (index, count) in itemDic) items[index] = (ushort)Math.Min(items.GetValueOrDefault(index) + count, ushort.MaxValue);
    });

    public void DeleteHomeItem(List<KorvoHomeItemSet> deleteList) => Send(MsgV8.DeleteHomeItem, callSite: 938314, deleteList.ToArray());

    /// <summary>Returns all materials. Unused elements of the array have the itemIndex 0.</summary>
    public KorvoHomeItemViewListResult[] GetHomeItemViewList()
    {
        var items = ABS_UTIL.NewArray<KorvoHomeItemViewListResult>(Const.ArrayLimit.HomeItemViewList);
        Send(MsgV8.ReadHomeItemViewList, callSite: 19873456, items, GetTimeQelTime());
        return items;
    }

    /// <summary>Returns for each element of the material list whether the material is marked as new.</summary>
    public bool[] GetHomeItemListNewState(KorvoHomeItemViewListResult[] korvoHomeItemViewListResult)
    {
        // Send the indexes of the materials. The game core answers in the same array: it replaces each index by a state.
        uint[] states = [.. korvoHomeItemViewListResult.Select(item => item.itemIndex).Where(index => index != 0)];
        Send(MsgV8.ReadItemBookState, callSite: 1554234, states);

        bool[] isNew = new bool[korvoHomeItemViewListResult.Length];
        int nextState = 0;
        for (int i = 0; i < isNew.Length; i++)
        {
            if (korvoHomeItemViewListResult[i].itemIndex == 0) continue;
            isNew[i] = (states[nextState] & NEW_BALLOON_MASK) != 0;
            nextState++;
        }
        return isNew;
    }

    public void ClearItemBookNewIconFlag() => Send(MsgV8.ClearItemBookNewIconFlag, callSite: 15345345);
    public xd.HomeItem.DataInfo ReadHomeItemDataInfo(xd.HomeItem.Index itemIndex) =>
        Read<xd.HomeItem.DataInfo>(MsgV8.ReadHomeItemDataInfo, callSite: 938313, (int)itemIndex);

    /// <summary>Exchanges materials for the next higher or lower grade. If the game core refuses, a dialog explains the reason.</summary>
    /// <param name="upperOrLower">0 for the higher grade, 1 for the lower grade.</param>
    /// <returns>0 on success, also when the player has more of the new material than can be kept.</returns>
    public int SetUpperOrLowerHomeItem(dg.item.Index itemIndex, int num, int upperOrLower)
    {
        int result = ExchangeHomeItem((uint)itemIndex, num, upperOrLower);
        return (ResultCode)result == ResultCode.UpperOrLowerHomeItemError_HomeItemFull ? 0 : ShowRefusal(result);
    }

    public int SetUpperOrLowerHomeItem(KorvoHomeItemViewListResult item, int num, int upperOrLower) =>
        ShowRefusal(ExchangeHomeItem(item.itemIndex, num, upperOrLower));

    /// <summary>Returns two rates: the pieces needed for one piece of the next higher grade, and the pieces of the next lower grade received for one.</summary>
    /// <param name="exMetal">Not 0 for special metals, which have rates of their own.</param>
    public int[] GetUpperOrLowerCount(uint exMetal)
    {
        var row = exMetal != 0 ? dg.probability.Index.ITEM_UPPER_AND_LOWER_COUNT_EX : dg.probability.Index.ITEM_UPPER_AND_LOWER_COUNT;
        var value = Read<KorvoProbabilityValue>(MsgV8.ReadProbabilityValue, callSite: 1231263, (int)row);
        // Mode 1 means that the values are integers.
        bool hasTwoIntegers = value is { mode: 1, count: 2 };
        return hasTwoIntegers ? value.intValue[..2] : [0, 0];
    }

    /// <summary>Returns the decorations of the home screen that are in use now.</summary>
    public List<home.arrange.DataInfo> GetHomeArrangeEnableList() =>
        [.. ReadIndexes<home.arrange.Index>(MsgV8.ReadHomeArrangeIndexList, callSite: 990011, Const.ArrayLimit.HomeArrangeIndex, GetNowQelTime())
            .Select(GetHomeArrangeDataInfo)];
    public home.arrange.DataInfo GetHomeArrangeDataInfo(home.arrange.Index homeArrangeIndex) =>
        Read<home.arrange.DataInfo>(MsgV8.ReadHomeArrangeDataInfo, callSite: 938312, (int)homeArrangeIndex);

    /// <summary>Returns the name of the home screen's background scene for the current hour.</summary>
    public string GetNameFromCurrentTime(home.arrange.DataInfo dataInfo)
    {
        int hour = GetNow().Hour;
        // Leave out unused entries, whose start hour is 0. Only the first scene can really begin at midnight.
        var startHours = dataInfo.SwitchTime.Where((startHour, scene) => scene == 0 || startHour != 0).ToList();
        int currentScene = startHours.Count(startHour => startHour <= hour) - 1;
        // Before the first scene of the day begins, the last one of the previous day continues.
        if (currentScene < 0) currentScene = startHours.Count - 1;
        return ConvertKorvoString(dataInfo.HomeScreen[currentScene]);
    }

    static int ExchangeHomeItem(uint index, int count, int upperOrLower) =>
        Send(MsgV8.UpperOrLowerHomeItem, callSite: 23424768, new KorvoHomeItemSet { index = index, count = (ushort)Math.Clamp(count, 0, ushort.MaxValue) },
            upperOrLower);

    /// <summary>Reads how many pieces of each home item the player has, changes these counts, and sends them all back to the game core.</summary>
    void ChangeHomeItems(Action<Dictionary<uint, ushort>> change)
    {
        var items = GetHomeItemList().ToDictionary(item => item.index, item => item.count);
        change(items);
        Send(MsgV8.WriteHomeItem, callSite: 151, items.Select(item => new KorvoHomeItemSet { index = item.Key, count = item.Value }).ToArray());
    }
}
