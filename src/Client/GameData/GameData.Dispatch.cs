using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Parties that go to a dungeon by themselves.
public sealed partial class GameData
{
    public ResultCode IsEnterDungeonForDispatch(dg.dungeon.Index dungeonIndex, int unitIndex) => (ResultCode)Send(MsgV8.IsEnterDungeon, 22000007,
        new KorvoEnterDungeonParameter { dungeonIndex = (uint)dungeonIndex, unitIndex = (short)unitIndex, dateTime = GetNowQelTime() }, 1);

    public void DeliveryDungeon(KorvoDeliveryDungeonParameter start) => Check(Send(MsgV8.DeliveryDungeon, 22000000, start), "EdiAPI.DevileryDungeon");

    /// <summary>What the party would bring home, as a number.</summary>
    public int ReadDeliveryDungeonRewardValue(KorvoDeliveryDungeonParameter start) => Send(MsgV8.ReadDeliveryDungeonRewardValue, 22000003, start);

    /// <param name="isFinished">The party brings home what it has found. Otherwise it comes with nothing.</param>
    public ResultCode QuitDeliveryDungeon(int unitIndex, bool isFinished) =>
        (ResultCode)Send(MsgV8.QuitDeliveryDungeon, 22000001, unitIndex, isFinished ? 1 : 0);
}
