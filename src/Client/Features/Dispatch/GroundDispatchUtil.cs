using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Errands: a party goes into a dungeon alone and comes home later. The game core keeps all data about them.</summary>
public static partial class GroundDispatchUtil
{
    /// <summary>The number of parties that can be away on errands at the same time.</summary>
    public const int NUM_OF_DISPATCH = 1;

    /// <summary>Returned instead of a party's index if no party is away.</summary>
    const int None = -1;

    static GameData Data => GameData.Instance;

    public static KorvoPartyUnitMarker[] ReadPartyUnitAll() => Data.ReadPartyUnitAll();

    /// <summary>Returns the indexes of all parties that are away on errands.</summary>
    public static List<int> GetDeliveryPartyIndices(IEnumerable<KorvoPartyUnitMarker> units) =>
        [.. units.Index().Where(unit => unit.Item.status == (byte)PartyUnitPlayingStatus.Delivery).Select(unit => unit.Index)];

    /// <summary>Returns the index of the first party that is away on an errand; -1 if there is none.</summary>
    public static int GetDeliveryPartyIndex(IEnumerable<KorvoPartyUnitMarker> units) => GetDeliveryPartyIndices(units).FirstOrDefault(None);

    public static string GetTeamName(int no) => UiaData.Instance.Player.PlayerTeam.GetName(no);

    /// <summary>Returns the reason why the party may not go to the dungeon; NoError if it may.</summary>
    public static ResultCode IsEnterDungeon(dg.dungeon.Index dungeonIndex, int unitIndex) => Data.IsEnterDungeonForDispatch(dungeonIndex, unitIndex);

    /// <summary>Sends the party to the dungeon, if it may go there. The caller has to save the game afterwards.</summary>
    public static ResultCode EnterDungeon(dg.dungeon.Index dungeonIndex, world.area.Index areaIndex, int unitIndex)
    {
        var refusal = IsEnterDungeon(dungeonIndex, unitIndex);
        if (refusal != ResultCode.NoError) return refusal;
        Data.DeliveryDungeon(CreateErrand(dungeonIndex, areaIndex, unitIndex));
        Data.UpdatePartyUnit(unitIndex);
        return ResultCode.NoError;
    }

    /// <summary>Returns how many things the party would find in the dungeon. The lamp spirit's comment depends on this number.</summary>
    public static int ReadDungeonRewardValue(dg.dungeon.Index dungeonIndex, world.area.Index areaIndex, int unitIndex) =>
        Data.ReadDeliveryDungeonRewardValue(CreateErrand(dungeonIndex, areaIndex, unitIndex));

    /// <param name="isCancel">Whether the party gives up its errand and comes home without anything.</param>
    public static ResultCode QuitDungeon(int unitIndex, bool isCancel)
    {
        var result = Data.QuitDeliveryDungeon(unitIndex, isFinished: !isCancel);
        Data.UpdatePartyUnit(unitIndex);
        return result;
    }

    /// <summary>Brings the party home with everything that it has found, and saves the game.</summary>
    public static Promise<bool> QuitWithSave(int unitIndex) => QuitAndSave(unitIndex, isCancel: false);
    public static Promise<bool> CancelWithSave(int unitIndex) => QuitAndSave(unitIndex, isCancel: true);

    /// <summary>Brings the party home at once. The player pays for this, unless the errand is already finished.</summary>
    /// <returns>False if the party stays away.</returns>
    public static Promise<bool> ImmediatelyComplete(int unitIndex)
    {
        var isHome = new Promise<bool>();
        var homecoming = GetRemainTime(unitIndex) > 0 ? UiaData.Instance.PaymentPurchaseQuestReturn(unitIndex) : QuitWithSave(unitIndex);
        homecoming.Done(() => isHome.Resolve(true), _ => isHome.Resolve(false));
        return isHome;
    }

    /// <summary>Brings the party home and saves the game. If the game cannot be saved, the party stays away.</summary>
    static Promise<bool> QuitAndSave(int unitIndex, bool isCancel)
    {
        var homecoming = UiaData.Instance.ChangeAndSave(() =>
        {
            var result = QuitDungeon(unitIndex, isCancel);
            if (result != ResultCode.NoError) throw new KorvoAPIException(KorvoConst.MsgV8.QuitDeliveryDungeon, result, $"Party {unitIndex} cannot come home.");
        });
        homecoming.Done(UiaData.Instance.ResetLastDataUpdateForHome, problem =>
        {
            // If the game core refuses, show its error code, and return to the title.
            if (problem is KorvoAPIException core)
                UiaData.Instance.ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{core.ResultCode}"));
        });
        // The result is always true. If the party cannot come home, the promise is rejected instead.
        return homecoming.Then(() => Promise.Resolved(true));
    }

    static KorvoDeliveryDungeonParameter CreateErrand(dg.dungeon.Index dungeonIndex, world.area.Index areaIndex, int unitIndex)
    {
        var now = GameData.GetNow();
        // "Qel", the date format of the game core, is only exact to half an hour. So store the time of day separately.
        int startDate = ABS_UTIL.GetQelDateTime(now);
        int exactTimeOfDay = DateTimeToInt(now);
        return new()
        {
            dungeonIndex = (uint)dungeonIndex, areaIndex = (uint)areaIndex, unitIndex = (short)unitIndex, dateTime = startDate,
            // The game core saves these two numbers with the errand.
            parameter0 = (int)areaIndex, parameter1 = exactTimeOfDay,
        };
    }
}
