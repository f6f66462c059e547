using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Wanted persons: characters that the player can buy in the shop with materials.
public sealed partial class GameData
{
    public xd.WantedPerson.Index[] ReadWantedPersonIndexList() =>
        ReadIndexes<xd.WantedPerson.Index>(MsgV8.ReadWantedPersonIndexList, callSite: 3180, Const.ArrayLimit.WantedPersonIndex);
    public xd.WantedPerson.DataInfo[] ReadWantedPersons() =>
        [.. ReadWantedPersonIndexList().Select(ReadWantedPersonDataInfo).OrderBy(person => person.index)];
    public xd.WantedPerson.DataInfo ReadWantedPersonDataInfo(xd.WantedPerson.Index index) =>
        ReadOrFail<xd.WantedPerson.DataInfo>(MsgV8.ReadWantedPersonDataInfo, callSite: 3181, (int)index);

    public KorvoWantedPersonStateParameter[] ReadWantedPersonState(DateTime time) => ReadList<KorvoWantedPersonStateParameter>(
        MsgV8.ReadWantedPersonState, callSite: 3180, Const.GameData.WantedPersonStateMax, time.Year, time.Month, time.Day);
    public void UpdateWantedPersonState(DateTime time) => Send(MsgV8.UpdateWantedPersonState, callSite: 3182, DateOf(time));

    /// <summary>Buys the character that is offered as a wanted person. Returns an error only if the offer has ended.</summary>
    public ResultCode ExecuteWantedPersonState(xd.WantedPerson.Index index, DateTime time)
    {
        int result = Send(MsgV8.ExecuteWantedPersonState, callSite: 3182, DateOf(time), (int)index);
        if ((ResultCode)result != ResultCode.WantedPersonError_OutOfDate) Check(result, "EdiAPI.ExecuteWantedPersonState");
        return (ResultCode)result;
    }

    /// <summary>Returns the prices for buying the same person several times, from the first to the last.</summary>
    public int[] GetWantedCosts(xd.WantedPerson.DataInfo wanted) =>
        [.. Enumerable.Range(0, xd.WantedPerson.DataInfo.CostCount).Select(wanted.GetCost)];

    static KorvoWantedPersonDateParameter DateOf(DateTime time) => new() { datetime = ABS_UTIL.GetQelDateTime(time) };
}
