/*
 * Walks the player's way from the list of dungeons over the choice of a helper to the last page
 * before a run, first for the school and then for an event in the tower. On the way it opens the
 * details of a dungeon and pretends to return from cleared runs, which brings up notices and a
 * call from the school. Read opens and closes one piece of information, and Clear stages such a
 * return. Each notice must be gone before the next step.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Goes from the list of dungeons to the last screen before a run, and opens all information on the way.</summary>
sealed class DungeonsScene : GameScene
{
    /// <summary>
    /// Leads to a row by object names, for taps by path. RowAt reaches a row by its index instead.
    /// </summary>
    const string Row = "MapDungeonList/Scroll/Content/Item/Panel";

    /// <summary>
    /// Looked up on each use because the frame changes during the run. It throws while another page
    /// is shown, so wait for MapDungeonList first.
    /// </summary>
    static GroundMapDungeonList Screen => GroundMain.Instance!.CurrentFrame!.Get<GroundMapDungeonList>()!;
    static EventPointPanel Points => Screen.EventPointPanel;
    static GroundMapDungeonListItem RowAt(int index) => Screen.ScrollList.Items[index].Obj!.Get<GroundMapDungeonListItem>()!;

    public DungeonsScene()
    {
        Do("read all news", News.Read);
        Do("go to the school's own dungeons", () => GroundMain.SetFrame($"menu/MapDungeonList?Area={MasterTables.Shared.Key<world.area.Index>("SCHOOL")}"));
        Arrive("MapDungeonList");
        Check("it is no event", () => !Points.Object.Active);
        Look("an area");
        // Expects the second row to be locked at this point, so this has to come before anything
        // is cleared.
        Do("touch a closed one", () => Player.Tap(RowAt(1).TopPanel.Object));
        Until("it tells why", () => Scenes.FindComponent<CommonDialog>() != null);
        Wait(0.5f);
        Tap("OkButton");
        Until("it is closed", () => Scenes.FindComponent<CommonDialog>() == null);
        Tap($"{Row}/TopPanel");
        Wait(1);
        Look("a dungeon");
        Read($"{Row}/BottomPanelHolder/DungeonListItemBottom/Boss/Info", "the boss");
        Read($"{Row}/HeaderHolder/DungeonHeader/Body/Buttons/Zoom", "what brings points");
        Do("see what there is to win", () => Scenes.FindComponent<GroundMapDungeonListItemBottom>()!.OnRewardButtonClick());
        Wait(0.7f);
        Look("what there is to win");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("clear it", () => Clear("D11001"));
        Until("a lottery opens", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.8f);
        Look("a new lottery");
        Do("close the notice", Player.PressBack);
        // Two notices follow each other. Without this wait for the gap, the next wait would be met
        // by the first notice while it is still closing.
        Until("it is closed", () => !ScreenLocker.IsOpenCommonDialog);
        Until("the next one opens", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.8f);
        Check("it was seen to its end", () => RowAt(0).Dungeon.TotalState.state == 0xFF);
        Look("something new");
        Do("close the notice", Player.PressBack);
        Arrive("SchoolTop");
        Do("clear another one, while somebody has a shop to show", () =>
        {
            // Takes back the shop's unlock and the memory of its hint, so that the shop is news
            // again when the list opens. The hint's key is the CRC-32 of its code, cast to int.
            GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.Shop, false);
            EntryPoints.Core.Player.Hints.Values.Remove((int)Crc32.Of("OPEN_SHOP"));
            Clear("D11051");
        });
        Until("the school calls", () => Scenes.FindObject("NoButton") is { ActiveInTree: true });
        Wait(0.8f);
        Look("the school calls");
        Tap("NoButton");
        Arrive("MapDungeonList");
        Do("choose a helper", () => GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={MasterTables.Shared.Key<dg.dungeon.Index>("D11001")}"));
        Arrive("MapFriendSelect");
        Look("helpers");
        Tap("MapFriendSelect/Next");
        Arrive("MapDungeon");
        // Looks at the first two thumbnails only. A missing glow fails the pattern just as a
        // hidden one does.
        Check("the place suits everybody", () =>
            GroundMain.Instance!.CurrentFrame!.Get<GroundMapDungeon>()!.CharacterThumbnails.Take(2).All(icon => icon.Object.Find("TerrainGlow") is { ActiveInTree: true }));
        Look("ready to go");
        Do("see what an event has", () =>
        {
            // The points are added before the page opens. The check expects 1250 to be shown with
            // a separator, as "1,250".
            EntryPoints.Core.Player.AddEventPoints("TOWER", 1250);
            GroundMain.SetFrame($"menu/MapDungeonList?Area={MasterTables.Shared.Key<world.area.Index>("TOWER")}");
        });
        Arrive("MapDungeonList");
        Check("the points are there", () => Points is { Object.Active: true, PointText.Text: "1,250" });
        Look("points of an event");
        Do("choose a helper", () =>
        {
            // Takes the tower's first dungeon from the area data, so no dungeon code has to be
            // named here.
            var tower = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)MasterTables.Shared.Key<world.area.Index>("TOWER"));
            GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={tower.Dungeons[0].Index}");
        });
        Arrive("MapFriendSelect");
        Look("helpers for an event");
        Tap("MapFriendSelect/Next");
        Arrive("MapDungeon");
        Look("ready for an event");
        Tap("MapDungeon/Points/Lottery");
        Wait(0.5f);
        Look("the lottery");
    }

    /// <summary>
    /// Stages the return from a cleared run. EnterDungeon comes first, while the record still lacks
    /// the new clear; then the record and the flags on MapOpenInfo are set. The list is opened
    /// last, so that it finds all of this in place and can show what the clear has opened.
    /// </summary>
    static void Clear(string code)
    {
        MapOpenInfo.EnterDungeon((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>(code));
        EntryPoints.Core.Player.Progress.RecordOf(code).Clears = 1;
        MapOpenInfo.Instance!.AfterCleared = true;
        MapOpenInfo.Instance.AfterStar = 2;
        MapOpenInfo.Instance.NowClear = true;
        GroundMain.SetFrame($"menu/MapDungeonList?Area={MasterTables.Shared.Key<world.area.Index>("SCHOOL")}");
    }

    /// <summary>
    /// Ends with the dialog closed and the list in front again, so calls can follow one another.
    /// The waits give the dialog time to open and to close.
    /// </summary>
    void Read(string button, string what)
    {
        Tap(button);
        Wait(0.8f);
        Look(what);
        Do("close it", Player.PressBack);
        Wait(0.5f);
    }
}
