using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Records.SkConst.EDungeonRestrictionState;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.PlayerData;

// Some dungeons can be entered only a few times a day.
public sealed partial class UiaData
{
    public SkConst.EDungeonRestrictionState GetEnteringRestrictionStatus(dg.dungeon.Index dungeonIndex)
    {
        var terms = GameData.Instance.ReadDungeonJCostDataInfo(dungeonIndex);
        if (!terms.IsEnable() || terms.GetCount() < 1) return NONE;
        if (Player.RestrictionDungeon.GetTodayCount(dungeonIndex) < terms.GetCount()) return AVAILABLE;
        return terms.GetMode() == DungeonJCostConst.Mode.PayVestrel30 ? AVAILABLE_VESTREL : UNAVAILABLE;
    }

    /// <summary>-1 for a dungeon without a limit.</summary>
    public int GetRestrictionDungeonRemainingCountToday(dg.dungeon.Index dungeonIndex)
    {
        var terms = GameData.Instance.ReadDungeonJCostDataInfo(dungeonIndex);
        return terms.IsEnable() ? Math.Max(0, terms.GetCount() - Player.RestrictionDungeon.GetTodayCount(dungeonIndex)) : -1;
    }

    /// <summary>Rejects when the dungeon must not be entered; the player knows why by then.</summary>
    /// <param name="isDungeonEnter">Counts the entry, which the save of the run keeps.</param>
    /// <param name="alreadyScreenLocked">The caller holds a lock on the screen.</param>
    public Promise CheckEnteringRestriction(dg.dungeon.Index dungeonIndex, bool isDungeonEnter, bool alreadyScreenLocked)
    {
        return Run(Check()).AsPromise();

        async Routine Check()
        {
            var state = GetEnteringRestrictionStatus(dungeonIndex);
            if (state == AVAILABLE_VESTREL) await PaymentPurchaseDungeonEnter(dungeonIndex, alreadyScreenLocked);
            if (state == UNAVAILABLE)
            {
                var option = CommonDialog.Option.NOTICE_CLOSE;
                option.Unlock = alreadyScreenLocked;
                await CommonDialog.Open(option, Words.Of(MAP_BABEL_AREA__DIALOG_CHALLENGE_ERROR));
                throw new OperationCanceledException("The dungeon has been entered often enough today.");
            }
            if (isDungeonEnter && state != NONE) Player.RestrictionDungeon.IncrementEnteringInfo(dungeonIndex);
        }
    }

    /// <summary>Offers as many entries again for today, for premium currency.</summary>
    [Pending]
    public Promise PaymentPurchaseDungeonEnter(dg.dungeon.Index dungeonIndex, bool alreadyScreenLocked) =>
        Promise.Rejected<int>(new InvalidOperationException("There is no shop yet."));
}
