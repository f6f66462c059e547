using Quorlane.Client.Hub;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

// The steps of an errand, from the choice of a dungeon to the party's return.
public static partial class GroundDispatchUtil
{
    const int Yes = 0;

    /// <summary>Opens the screen for sending a party to the dungeon. A party that is still away has to come home first.</summary>
    public static void SelectDungeonItem(world.area.Index areaIndex, dg.dungeon.Index dungeonIndex)
    {
        var partiesAway = GetDeliveryPartyIndices(ReadPartyUnitAll());
        if (partiesAway.Count == 0)
        {
            Prepare(areaIndex, dungeonIndex);
            return;
        }
        // Another party can only leave when one has come home. Take the one that returns first.
        int partyAway = partiesAway.MinBy(GetRemainTime);
        bool hasFinishedErrand = GetRemainTime(partyAway) <= 0;
        if (hasFinishedErrand) AnnounceAndBringHome(partyAway).AsPromise();
        else OpenReturnConfirmDialog(partyAway, areaIndex, dungeonIndex);
    }

    /// <summary>Asks whether to end an errand early. The player can pay jewels to get all finds now, or call the party home without finds.</summary>
    public static Promise OpenReturnConfirmDialog(int unitIndex, world.area.Index areaIndex, dg.dungeon.Index dungeonIndex) =>
        AskForReturn(unitIndex, areaIndex, dungeonIndex).AsPromise();

    /// <summary>Brings the party home and shows what it has found.</summary>
    public static async Routine Collect(int unitIndex)
    {
        if (await BringHome(unitIndex)) ShowResult(unitIndex);
    }

    /// <summary>Brings home a party that has finished its errand, to free its members. Returns false if there is none.</summary>
    public static bool BringFinishedPartyHome()
    {
        var partiesAway = GetDeliveryPartyIndices(ReadPartyUnitAll());
        int finishedParty = partiesAway.Where(unit => GetRemainTime(unit) == 0).FirstOrDefault(None);
        if (finishedParty == None) return false;
        AnnounceAndBringHome(finishedParty).AsPromise();
        return true;
    }

    /// <summary>Brings the party home if it has finished its errand. Otherwise, tells the player that it is away.</summary>
    public static void TellAbsence(PartyUnitPlayingStatus? where, MESSAGE_MD_COMMON absence)
    {
        if (IsBack(where)) BringFinishedPartyHome();
        else CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(absence));
    }

    /// <summary>Returns whether a party with this status has finished its errand and only has to be brought home.</summary>
    public static bool IsBack(PartyUnitPlayingStatus? status) => status == PartyUnitPlayingStatus.Delivery && GetDispatchRemainTime() == 0;

    /// <summary>Returns the text over a character who is away: still on an errand, or ready to come home.</summary>
    public static string CoverTextOf(PartyUnitPlayingStatus status) => Words.Of(IsBack(status) ? QUEST_TOP_COMPLETE__BUTTON_COMPLETE : CHARCTER_SELECT_BASE_BORAD__TEXT_EXPLORE);

    /// <returns>False if the game could not be saved. The player has already been told.</returns>
    public static Routine<bool> BringHome(int unitIndex) => Succeeds(QuitWithSave(unitIndex));

    /// <summary>Calls the party home without its finds, if the player agrees.</summary>
    /// <returns>Whether the party has come home without anything.</returns>
    public static async Routine<bool> Cancel(int unitIndex)
    {
        if (!await Agrees(QUEST_TOP_HALFWAY__DIALOG_CANCEL_CONFIRM)) return false;
        return await CallOff(unitIndex);
    }

    public static Promise<int> TellCancel() => CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(QUEST_TOP_HALFWAY__DIALOG_CANCEL_COMPLETE));

    /// <summary>Shows what the party has found, even if a new day has begun. Most other screens lead home then.</summary>
    public static void ShowResult(int unitIndex) => GroundMain.SetFrame($"menu/DispatchResult?UnitIndex={unitIndex}", new() { ClearHistory = true, NoDayChangeCheck = true });

    internal static bool IsAway(int unitIndex) => Data.GetPartyUnit(unitIndex) is { PlayingStatus: PartyUnitPlayingStatus.Delivery };

    static void Prepare(world.area.Index areaIndex, dg.dungeon.Index dungeonIndex) =>
        GroundMain.SetFrame($"menu/DispatchPreparation?Area={(uint)areaIndex}&Dungeon={(uint)dungeonIndex}");

    static async Routine AskForReturn(int unitIndex, world.area.Index areaIndex, dg.dungeon.Index dungeonIndex)
    {
        // Ask the first question again each time the player declines both ways of bringing the party home.
        while (await Agrees(QUEST_DUNGEON__DIALOG_HALFWAY_WARNING))
        {
            bool paysForReturn = await Agrees(QUEST_DUNGEON__DIALOG_SHORT_1);
            if (paysForReturn)
            {
                await PayForReturn(unitIndex);
                return;
            }
            bool givesUpErrand = await Agrees(QUEST_DUNGEON__DIALOG_SHORT_2);
            if (!givesUpErrand) continue;
            await CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(QUEST_DUNGEON__DIALOG_SHORT_3));
            if (await CallOff(unitIndex)) Prepare(areaIndex, dungeonIndex);
            return;
        }
    }

    static async Routine PayForReturn(int unitIndex)
    {
        if (!await ImmediatelyComplete(unitIndex)) return;
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(QUEST_DUNGEON__DIALOG_RESULT));
        ShowResult(unitIndex);
    }

    /// <summary>Calls the party home early, unless it has just finished its errand.</summary>
    /// <returns>Whether the party has come home without anything.</returns>
    static async Routine<bool> CallOff(int unitIndex)
    {
        if (GetRemainTime(unitIndex) > 0) return await Succeeds(CancelWithSave(unitIndex));
        await AnnounceAndBringHome(unitIndex);
        return false;
    }

    /// <summary>Tells the player that a party has finished its errand. Then brings the party home, and shows what it has found.</summary>
    static async Routine AnnounceAndBringHome(int unitIndex)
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
