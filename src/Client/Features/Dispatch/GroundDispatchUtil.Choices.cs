using Quorlane.Client.Hub;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

// From the choice of a place to the party's return.
public static partial class GroundDispatchUtil
{
    const int Yes = 0;

    /// <summary>Leads on to the party that shall go there. While another one is away, it must come home first.</summary>
    public static void SelectDungeonItem(world.area.Index areaIndex, dg.dungeon.Index dungeonIndex)
    {
        var away = GetDeliveryPartyIndices(ReadPartyUnitAll());
        if (away.Count == 0) Prepare(areaIndex, dungeonIndex);
        else if (away.MinBy(GetRemainTime) is var next && GetRemainTime(next) > 0) OpenReturnConfirmDialog(next, areaIndex, dungeonIndex);
        else TellReturn(next).AsPromise();
    }

    /// <summary>The party can come home at once for jewels, or else with nothing. Then another one can go.</summary>
    public static Promise OpenReturnConfirmDialog(int unitIndex, world.area.Index areaIndex, dg.dungeon.Index dungeonIndex) =>
        AskForReturn(unitIndex, areaIndex, dungeonIndex).AsPromise();

    /// <summary>Brings the party home and shows what it has found.</summary>
    public static async Routine Collect(int unitIndex)
    {
        if (await Welcome(unitIndex)) ShowResult(unitIndex);
    }

    /// <summary>Whoever is back still counts as away until they are welcomed. Where the player needs them, that happens at once.</summary>
    /// <returns>False when nobody is back.</returns>
    public static bool WelcomeWhoIsBack()
    {
        int back = GetDeliveryPartyIndices(ReadPartyUnitAll()).Where(unit => GetRemainTime(unit) == 0).FirstOrDefault(None);
        if (back != None) TellReturn(back).AsPromise();
        return back != None;
    }

    /// <summary>For who needs somebody that is away: they can welcome them, or else hear why it must wait.</summary>
    /// <param name="where">Others may be back while these are still out.</param>
    public static void TellAbsence(PartyUnitPlayingStatus? where, MESSAGE_MD_COMMON absence)
    {
        if (IsBack(where)) WelcomeWhoIsBack();
        else CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(absence));
    }

    /// <summary>Who is out like this has only to be welcomed.</summary>
    public static bool IsBack(PartyUnitPlayingStatus? status) => status == PartyUnitPlayingStatus.Delivery && GetDispatchRemainTime() == 0;

    /// <summary>What lies over whoever is out.</summary>
    public static string SignOf(PartyUnitPlayingStatus status) => Words.Of(IsBack(status) ? QUEST_TOP_COMPLETE__BUTTON_COMPLETE : CHARCTER_SELECT_BASE_BORAD__TEXT_EXPLORE);

    /// <returns>False when it cannot be saved, which the player knows by then.</returns>
    public static Routine<bool> Welcome(int unitIndex) => Succeeds(QuitWithSave(unitIndex));

    /// <summary>Calls the party home with nothing, if the player is sure.</summary>
    /// <returns>Whether it is home with nothing.</returns>
    public static async Routine<bool> Cancel(int unitIndex) => await Agrees(QUEST_TOP_HALFWAY__DIALOG_CANCEL_CONFIRM) && await CallOff(unitIndex);

    public static Promise<int> TellCancel() => CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(QUEST_TOP_HALFWAY__DIALOG_CANCEL_COMPLETE));

    /// <summary>The party is home already; a new day can wait until the player has seen what it has found.</summary>
    public static void ShowResult(int unitIndex) => GroundMain.SetFrame($"menu/DispatchResult?UnitIndex={unitIndex}", new() { ClearHistory = true, NoDayChangeCheck = true });

    internal static bool IsAway(int unitIndex) => Data.GetPartyUnit(unitIndex) is { PlayingStatus: PartyUnitPlayingStatus.Delivery };

    static void Prepare(world.area.Index areaIndex, dg.dungeon.Index dungeonIndex) =>
        GroundMain.SetFrame($"menu/DispatchPreparation?Area={(uint)areaIndex}&Dungeon={(uint)dungeonIndex}");

    static async Routine AskForReturn(int unitIndex, world.area.Index areaIndex, dg.dungeon.Index dungeonIndex)
    {
        while (await Agrees(QUEST_DUNGEON__DIALOG_HALFWAY_WARNING))
        {
            if (await Agrees(QUEST_DUNGEON__DIALOG_SHORT_1))
            {
                if (!await ImmediatelyComplete(unitIndex)) return;
                await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(QUEST_DUNGEON__DIALOG_RESULT));
                ShowResult(unitIndex);
                return;
            }
            if (!await Agrees(QUEST_DUNGEON__DIALOG_SHORT_2)) continue;
            await CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(QUEST_DUNGEON__DIALOG_SHORT_3));
            if (await CallOff(unitIndex)) Prepare(areaIndex, dungeonIndex);
            return;
        }
    }

    /// <summary>Whoever has come back while the player thought brings what they have found, and is welcomed.</summary>
    /// <returns>Whether the party is home with nothing.</returns>
    static async Routine<bool> CallOff(int unitIndex)
    {
        if (GetRemainTime(unitIndex) > 0) return await Succeeds(CancelWithSave(unitIndex));
        await TellReturn(unitIndex);
        return false;
    }

    static async Routine TellReturn(int unitIndex)
    {
        await CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(QUEST_DUNGEON__DIALOG_RESULT));
        await Collect(unitIndex);
    }

    static async Routine<bool> Succeeds(Promise homecoming)
    {
        await homecoming.Settled();
        return homecoming.IsResolved;
    }

    static async Routine<bool> Agrees(MESSAGE_MD_COMMON question) => await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(question)) == Yes;
}
