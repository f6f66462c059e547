using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Timed missions: the player sends a party to a dungeon, and the party comes back without being played.
public sealed partial class GameData
{
    public ResultCode IsEnterDungeonForDispatch(dg.dungeon.Index dungeonIndex, int unitIndex) => (ResultCode)Send(MsgV8.IsEnterDungeon, callSite: 22000007,
        new KorvoEnterDungeonParameter { dungeonIndex = (uint)dungeonIndex, unitIndex = (short)unitIndex, dateTime = GetNowQelTime() }, 1);

    public void DeliveryDungeon(KorvoDeliveryDungeonParameter start) => Check(Send(MsgV8.DeliveryDungeon, callSite: 22000000, start), "EdiAPI.DevileryDungeon");

    /// <summary>Returns how many items the party would bring home from this timed mission.</summary>
    public int ReadDeliveryDungeonRewardValue(KorvoDeliveryDungeonParameter start) => Send(MsgV8.ReadDeliveryDungeonRewardValue, callSite: 22000003, start);

    /// <summary>Ends a timed mission and brings the party home.</summary>
    /// <param name="isFinished">False to call the party home early, with nothing.</param>
    public ResultCode QuitDeliveryDungeon(int unitIndex, bool isFinished) =>
        (ResultCode)Send(MsgV8.QuitDeliveryDungeon, callSite: 22000001, unitIndex, isFinished ? 1 : 0);
}
