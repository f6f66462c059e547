/*
 * Receives the panel data as one complete set or as parts, and copies them into the one shared
 * view object. Each handler copies first and only then asks for a refresh, either with SetUpdate
 * or by a direct call to the screen or the map. Without a screen, the data are still stored and
 * only the direct calls are skipped.
 */
using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Copies changes from the game core into <see cref="GameData.viewData_"/>. The screen of the run displays them in the next frame.</summary>
static class DungeonViewCommands
{
    static GameData Data => GameData.Instance;
    static KorvoMainPanelViewData View => Data.viewData_;
    static DungeonMain? Screen => Data.dungeon;

    /// <summary>
    /// The type of the part picks the overload of Update. The part with the disable flags is only
    /// copied and requests no refresh.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        UpdateMainPanelComplete.To(all =>
        {
            KorvoV8.Copy(all, View);
            // A complete set passes 0 here, where the parts pass their own sendTime.
            Screen?.UpdateCoordInfo(0);
            Data.SetUpdate(true);
        }),
        UpdateMainPanelPartCoord.To(part =>
        {
            part.CopyTo(View);
            Screen?.UpdateCoordInfo(part.sendTime);
            AutoMap.Current?.UpdatePlayerDirection();
        }),
        UpdateMainPanelPartLeader.To(part =>
        {
            part.CopyTo(View);
            Data.SetUpdate(true);
        }),
        UpdateMainPanelPartMode.To(Update),
        UpdateMainPanelPartKeyAll.To(Update),
        UpdateMainPanelPartKeySmall.To(Update),
        UpdateMainPanelPartGlobal.To(Update),
        UpdateMainPanelPartVellin.To(Update),
        UpdateMainPanelPartTurnPanel.To(part =>
        {
            part.CopyTo(View);
            // Refreshes just this window, without SetUpdate.
            Screen?.turnPanelWindow_.UpdateTurnPanel();
        }),
        UpdateMainPanelPartDisableFlag.To(part => part.CopyTo(View)),
    ];

    static void Update(KorvoMainPanelViewDataPartMode part)
    {
        part.CopyTo(View);
        Data.SetUpdate(true);
        // Tests the value after the copy, so a part that brings a mode above 0 starts the
        // animation at once.
        if (View.interruptBazookaMode > 0) Screen?.statusMgr_.InterruptBazookaAnime();
    }

    static void Update(KorvoMainPanelViewDataPartKeyAll part)
    {
        // The key is the index of the entry to replace. MP is the exclusive upper limit, so a part
        // whose key equals MP is dropped without a refresh.
        if (part.sendkey >= KorvoMainPanelViewData.MP) return;
        part.CopyTo(View, part.sendkey);
        Data.SetUpdate(true);
    }

    static void Update(KorvoMainPanelViewDataPartKeySmall part)
    {
        if (part.sendkey >= KorvoMainPanelViewData.MP) return;
        part.CopyTo(View, part.sendkey);
        Data.SetUpdate(true);
    }

    static void Update(KorvoMainPanelViewDataPartGlobal part)
    {
        part.CopyTo(View);
        Data.SetUpdate(true);
        Screen?.UpdateCoordInfo(part.sendTime);
        Screen?.AutoMapRefresh();
    }

    static void Update(KorvoMainPanelViewDataPartVellin part)
    {
        part.CopyTo(View);
        Screen?.UpdateCoordInfo(part.sendTime);
        Data.SetUpdate(true);
    }
}
