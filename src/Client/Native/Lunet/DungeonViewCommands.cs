using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Keeps <see cref="GameData.viewData_"/> as the game core has it. The run's screen shows it in the next frame.</summary>
static class DungeonViewCommands
{
    static GameData Data => GameData.Instance;
    static KorvoMainPanelViewData View => Data.viewData_;
    static DungeonMain? Screen => Data.dungeon;

    public static IEnumerable<Receiver> Receivers =>
    [
        UpdateMainPanelComplete.To(all =>
        {
            KorvoV8.Copy(all, View);
            Screen?.CheckTutorial(View.dungeon);
            Data.SetUpdate(true);
        }),
        UpdateMainPanelPartCoord.To(part =>
        {
            part.coordx.CopyTo(View.coordx, 0);
            part.coordy.CopyTo(View.coordy, 0);
            part.direction.CopyTo(View.direction, 0);
            Screen?.UpdateCoordInfo(part.sendTime);
            if (AutoMap.IsValid) AutoMap.Instance.UpdatePlayerDirection();
        }),
        UpdateMainPanelPartLeader.To(part =>
        {
            part.leaderMode.CopyTo(View.leaderMode, 0);
            Data.SetUpdate(true);
        }),
        UpdateMainPanelPartMode.To(Take),
        UpdateMainPanelPartKeyAll.To(Take),
        UpdateMainPanelPartKeySmall.To(Take),
        UpdateMainPanelPartGlobal.To(Take),
        UpdateMainPanelPartVellin.To(Take),
        UpdateMainPanelPartTurnPanel.To(part =>
        {
            part.turnPanelData.CopyTo(View.turnPanelData, 0);
            part.turnPanelXID.CopyTo(View.turnPanelXID, 0);
            Screen?.turnPanelWindow_?.UpdateTurnPanel();
        }),
        UpdateMainPanelPartDisableFlag.To(part => View.disableFlag = part.disableFlag),
    ];

    static void Take(KorvoMainPanelViewDataPartMode part)
    {
        (View.bazookaMode, View.interruptBazookaMode, View.leaderChangeEnableMode) =
            (part.bazookaMode, part.interruptBazookaMode, part.leaderChangeEnableMode);
        (View.currentFaceIndex, View.turnInputLeaderFlag, View.scrambleMoveEnableMode) =
            (part.currentFaceIndex, part.turnInputLeaderFlag, part.scrambleMoveEnableMode);
        (View.itemBagCount, View.warehouseCapsuleCount) = (part.itemBagCount, part.warehouseCapsuleCount);
        Data.SetUpdate(true);
        if (View.interruptBazookaMode > 0) Screen?.statusMgr_?.InterruptBazookaAnime();
    }

    static void Take(KorvoMainPanelViewDataPartKeyAll part)
    {
        int slot = part.sendkey;
        if (slot >= KorvoMainPanelViewData.MP) return;
        (View.exp[slot], View.XID[slot], View.index[slot], View.key[slot]) = (part.exp, part.XID, part.index, part.key);
        (View.belly[slot], View.maxbelly[slot], View.level[slot]) = (part.belly, part.maxbelly, part.level);
        (View.hp[slot], View.maxhp[slot], View.sp[slot]) = (part.hp, part.maxhp, part.sp);
        (View.skillShotFlag[slot], View.pinchFlag[slot]) = (part.skillShotFlag, part.pinchFlag);
        (View.sukettoFlag[slot], View.leaderMode[slot]) = (part.sukettoFlag, part.leaderMode);
        for (int i = 0; i < KorvoMainPanelViewData.NL; i++)
        {
            (View.name0[slot, i], View.name1[slot, i], View.name2[slot, i]) = (part.name0[i], part.name1[i], part.name2[i]);
            (View.kana0[slot, i], View.kana1[slot, i], View.kana2[slot, i]) = (part.kana0[i], part.kana1[i], part.kana2[i]);
        }
        Data.SetUpdate(true);
    }

    static void Take(KorvoMainPanelViewDataPartKeySmall part)
    {
        int slot = part.sendkey;
        if (slot >= KorvoMainPanelViewData.MP) return;
        (View.belly[slot], View.hp[slot], View.sp[slot]) = (part.belly, part.hp, part.sp);
        (View.pinchFlag[slot], View.sukettoFlag[slot]) = (part.pinchFlag, part.sukettoFlag);
        Data.SetUpdate(true);
    }

    static void Take(KorvoMainPanelViewDataPartGlobal part)
    {
        Screen?.CheckTutorial(part.dungeon);
        (View.dungeon, View.dungeonTrigger, View.seed, View.seed2, View.focusXID) =
            (part.dungeon, part.dungeonTrigger, part.seed, part.seed2, part.focusXID);
        (View.rescueFloor, View.bossFlag, View.floor, View.itemBagUsefulSize) = (part.rescueFloor, part.bossFlag, part.floor, part.itemBagUsefulSize);
        (View.dungeonMapTotalRectX0, View.dungeonMapTotalRectY0) = (part.dungeonMapTotalRectX0, part.dungeonMapTotalRectY0);
        (View.dungeonMapTotalRectX1, View.dungeonMapTotalRectY1) = (part.dungeonMapTotalRectX1, part.dungeonMapTotalRectY1);
        part.dungeonSymbol.CopyTo(View.dungeonSymbol, 0);
        part.boostItemIndex.CopyTo(View.boostItemIndex, 0);
        Data.SetUpdate(true);
        Screen?.UpdateCoordInfo(part.sendTime);
        Screen?.AutoMapRefresh();
    }

    static void Take(KorvoMainPanelViewDataPartVellin part)
    {
        (View.vellin, View.eventPoint, View.eventPointEnableFlag) = (part.vellin, part.eventPoint, part.eventPointEnableFlag);
        (View.babelScore, View.babelScoreEnableFlag) = (part.babelScore, part.babelScoreEnableFlag);
        part.babelScoreParameter.CopyTo(View.babelScoreParameter, 0);
        Screen?.UpdateCoordInfo(part.sendTime);
        Data.SetUpdate(true);
    }
}
