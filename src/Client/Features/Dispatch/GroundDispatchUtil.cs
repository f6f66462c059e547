using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Parties that are away by themselves on timed missions. The game core knows all about them; here it is asked and told.</summary>
public static partial class GroundDispatchUtil
{
    /// <summary>So many parties can be away at a time.</summary>
    public const int NUM_OF_DISPATCH = 1;

    /// <summary>Nobody is away.</summary>
    const int None = -1;

    static GameData Data => GameData.Instance;

    public static KorvoPartyUnitMarker[] ReadPartyUnitAll() => Data.ReadPartyUnitAll();

    /// <summary>The numbers of the parties that are away.</summary>
    public static List<int> GetDeliveryPartyIndices(IEnumerable<KorvoPartyUnitMarker> units) =>
        [.. units.Index().Where(unit => unit.Item.status == (byte)PartyUnitPlayingStatus.Delivery).Select(unit => unit.Index)];

    /// <summary>The first of them, or -1.</summary>
    public static int GetDeliveryPartyIndex(IEnumerable<KorvoPartyUnitMarker> units) => GetDeliveryPartyIndices(units) is [var first, ..] ? first : None;

    public static string GetTeamName(int no) => UiaData.Instance.Player.PlayerTeam.GetName(no);

    /// <summary>Whether the party may go; 0 if so.</summary>
    public static ResultCode IsEnterDungeon(dg.dungeon.Index dungeonIndex, int unitIndex) => Data.IsEnterDungeonForDispatch(dungeonIndex, unitIndex);

    /// <summary>The party leaves, unless it may not. Whoever calls saves then.</summary>
    public static ResultCode EnterDungeon(dg.dungeon.Index dungeonIndex, world.area.Index areaIndex, int unitIndex)
    {
        var refusal = IsEnterDungeon(dungeonIndex, unitIndex);
        if (refusal != ResultCode.NoError) return refusal;
        Data.DeliveryDungeon(StartNow(dungeonIndex, areaIndex, unitIndex));
        Data.UpdatePartyUnit(unitIndex);
        return ResultCode.NoError;
    }

    /// <summary>What the party would bring home from there, as a number.</summary>
    public static int ReadDungeonRewardValue(dg.dungeon.Index dungeonIndex, world.area.Index areaIndex, int unitIndex) =>
        Data.ReadDeliveryDungeonRewardValue(StartNow(dungeonIndex, areaIndex, unitIndex));

    /// <param name="isCancel">The party comes home at once and with nothing.</param>
    public static ResultCode QuitDungeon(int unitIndex, bool isCancel)
    {
        var result = Data.QuitDeliveryDungeon(unitIndex, isFinished: !isCancel);
        Data.UpdatePartyUnit(unitIndex);
        return result;
    }

    /// <summary>The party comes home with what it has found.</summary>
    public static Promise<bool> QuitWithSave(int unitIndex) => QuitAndSave(unitIndex, isCancel: false);
    public static Promise<bool> CancelWithSave(int unitIndex) => QuitAndSave(unitIndex, isCancel: true);

    /// <summary>The player may pay for not having to wait, as long as there is something to wait for.</summary>
    /// <returns>False when the party stays away.</returns>
    public static Promise<bool> ImmediatelyComplete(int unitIndex)
    {
        var isHome = new Promise<bool>();
        var homecoming = GetRemainTime(unitIndex) > 0 ? UiaData.Instance.PaymentPurchaseQuestReturn(unitIndex) : QuitWithSave(unitIndex);
        homecoming.Done(() => isHome.Resolve(true), _ => isHome.Resolve(false));
        return isHome;
    }

    /// <summary>A party whose return cannot be saved is still away, and can be called again.</summary>
    static Promise<bool> QuitAndSave(int unitIndex, bool isCancel)
    {
        var homecoming = UiaData.Instance.ChangeAndSave(() =>
        {
            if (QuitDungeon(unitIndex, isCancel) is not ResultCode.NoError and var refusal)
                throw new KorvoAPIException(KorvoConst.MsgV8.QuitDeliveryDungeon, refusal, $"Party {unitIndex} cannot come home.");
        });
        homecoming.Done(UiaData.Instance.ResetLastDataUpdateForHome, problem =>
        {
            if (problem is KorvoAPIException core) UiaData.Instance.ToBootstrap(MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR, ("msg", $"{core.ResultCode}"));
        });
        return homecoming.Then(() => Promise.Resolved(true));
    }

    static KorvoDeliveryDungeonParameter StartNow(dg.dungeon.Index dungeonIndex, world.area.Index areaIndex, int unitIndex)
    {
        var now = GameData.GetNow();
        return new()
        {
            dateTime = ABS_UTIL.GetQelDateTime(now), parameter0 = (int)areaIndex, parameter1 = DateTimeToInt(now),
            areaIndex = (uint)areaIndex, dungeonIndex = (uint)dungeonIndex, unitIndex = (short)unitIndex,
        };
    }
}
