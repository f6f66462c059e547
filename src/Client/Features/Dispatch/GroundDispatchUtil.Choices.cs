using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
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
        else CommonDialog.Open(CommonDialog.Option.NOTICE_YES, Words.Of(QUEST_DUNGEON__DIALOG_RESULT)).Done(() => Collect(next).AsPromise());
    }

    /// <summary>The party can come home at once for jewels, or else with nothing. Then another one can go.</summary>
    public static Promise OpenReturnConfirmDialog(int unitIndex, world.area.Index areaIndex, dg.dungeon.Index dungeonIndex) =>
        AskForReturn(unitIndex, areaIndex, dungeonIndex).AsPromise();

    /// <summary>Brings the party home and shows what it has found. When that cannot be saved, the player hears of it and stays.</summary>
    public static async Routine Collect(int unitIndex)
    {
        var homecoming = QuitWithSave(unitIndex);
        await homecoming.Settled();
        if (homecoming.IsResolved) ShowResult(unitIndex);
    }

    public static void ShowResult(int unitIndex) => GroundMain.SetFrame($"menu/DispatchResult?UnitIndex={unitIndex}", new() { ClearHistory = true });

    /// <summary>Links can name a party that is at home, and places where nobody can go alone.</summary>
    internal static bool IsThere(FrameOption option) => option.LocalPath switch
    {
        "/menu/DispatchPreparation" when GroundDispatchPreparation.ModeOf(option) == GroundDispatchPreparation.Mode.Preparation =>
            Data.GetDungeonDataInfo((dg.dungeon.Index)option.GetIntParam("Dungeon", 0)).DeliveryMinute > 0,
        "/menu/DispatchPreparation" => Data.GetPartyUnit(option.GetIntParam("Unit", 0)) is { PlayingStatus: PartyUnitPlayingStatus.Delivery },
        "/menu/DispatchResult" => Data.GetPartyUnit(option.GetIntParam("UnitIndex", None)) is { DungeonIndex: not 0 },
        _ => true,
    };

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
            var cancel = CancelWithSave(unitIndex);
            await cancel.Settled();
            if (cancel.IsResolved) Prepare(areaIndex, dungeonIndex);
            return;
        }
    }

    static async Routine<bool> Agrees(MESSAGE_MD_COMMON question) => await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(question)) == Yes;
}
