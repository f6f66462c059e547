/*
 * Goes through the city map: its difficulties, areas that are closed, the areas of today, the
 * towers, and the opening of a new area. The steps change screens and wait with Arrive before they
 * look up components there. Progress is written straight into the player's records, so no dungeon
 * has to be played. ShowNewArea comes last, because the clears that it records would change the
 * map for the steps before it.
 */
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Shows the map of the city at each difficulty, opens an area, and unlocks a new one.</summary>
sealed class MapMainScene : GameScene
{
    public MapMainScene()
    {
        Do("read all news", News.Read);
        Do("go to the map", () => GroundMain.SetFrame("menu/MapMain"));
        Arrive("MapMain");
        Look("normal");
        // Relies on the order in which Areas finds the buttons: the last stands for a later area,
        // and the first is used on the hard map.
        Do("touch an area that comes later", () => Areas.Last().OnClick());
        LookAndClose("the way there is still ahead");
        Tap("MapMain/Difficulty/Normal");
        Wait(0.5f);
        Look("tiles turn");
        Wait(1);
        Look("hard");
        Do("touch an area that is closed by night", () => Areas.First().OnClick());
        LookAndClose("what opens it");
        Do("on", () => Scenes.FindComponent<GroundMapMain>()!.OnDifficultyButtonClick());
        Wait(1.5f);
        Look("very hard");
        // The same button goes one difficulty on with each press, and after very hard it starts
        // again at normal.
        Do("back to normal", () => Scenes.FindComponent<GroundMapMain>()!.OnDifficultyButtonClick());
        Wait(1.5f);
        Do("look at the leader", () => WorldMapController.Instance.MoveCameraTo(0.3f, WorldMapController.Instance.GetActiveArea(), zoom: true));
        Wait(0.5f);
        Look("the leader");
        Tap("MapMain/Next");
        Arrive("MapDungeonList");
        Look("the story goes on");
        Do("go back", () => GroundMain.Back());
        Arrive("MapMain");
        Do("see what is open today", () => GroundMain.SetFrame("menu/MapEventArea"));
        Arrive("MapEventArea");
        Look("today");
        Do("have climbed the tower, and what leads up to it", () =>
        {
            // Two different scores let the check tell them apart: the tower must show 33,415 from
            // D13009 and not 11,342 from D13007.
            foreach (var (dungeon, score) in new[] { ("D13007", 11342), ("D13009", 33415) })
                EntryPoints.Core.Player.Progress.RecordOf(dungeon).Notes[KorvoConst.ModifyDungeonBookStateMethod.HighScoreLow] = score;
        });
        Do("see the towers", () => GroundMain.SetFrame("menu/MapBabelArea"));
        Arrive("MapBabelArea");
        Check("its own score counts", () => Scenes.FindComponent<MapBabelAreaItem>()!.HighscoreText.Text == "33,415");
        Look("towers");
        ShowNewArea();
    }

    /// <summary>
    /// Evaluated anew on each use, so it follows the map that is shown. Buttons without a click
    /// handler are left out.
    /// </summary>
    static IEnumerable<WorldMapAreaButton> Areas => Scenes.AllObjects().Select(at => at.Get<WorldMapAreaButton>()).OfType<WorldMapAreaButton>().Where(area => area.OnClickButton != null);

    void ShowNewArea()
    {
        Do("clear the first area", () =>
        {
            string[] dungeons = ["D11001", "D11051", "D11052"];
            // The order matters: D11001 and D11051 are cleared before EnterDungeon, and D11052
            // only after it, so the dungeon is entered while the area still lacks its last clear.
            foreach (string dungeon in dungeons[..^1]) EntryPoints.Core.Player.Progress.RecordOf(dungeon).Clears = 1;
            MapOpenInfo.EnterDungeon((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>(dungeons[^1]));
            EntryPoints.Core.Player.Progress.RecordOf(dungeons[^1]).Clears = 1;
            MapOpenInfo.Instance!.AfterCleared = true;
            MapOpenInfo.Instance.NowClear = true;
            MapOpenInfo.Instance.ScreenLocked = true;
            // Lock the screen, as the list of dungeons does after a run.
            ScreenLocker.Lock2();
            GroundMain.SetFrame("menu/MapMain");
        });
        Until("the map is there", () => GroundMain.Instance!.CurrentFrame!.Name == "MapMain");
        // These are moments of one running show, about 0.7, 1.4, 2.1 and 2.8 seconds after the map
        // is there. If its pace changes, the names and waits have to follow.
        foreach (string moment in new[] { "the area is still closed", "light", "the road grows", "it is open" })
        {
            Wait(0.7f);
            Look(moment);
        }
        Until("the game tells of it", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.5f);
        Look("a new area");
        Do("close the notice", Player.PressBack);
        // The game goes on to the dungeons by itself once the notice is closed, and MapOpenInfo
        // must be gone by then.
        Until("its first dungeon opens", () => GroundMain.Instance!.CurrentFrame!.Name == "MapDungeonList" && MapOpenInfo.Instance == null);
        Arrive("MapDungeonList");
        Look("the new area");
        Do("go back", () => GroundMain.Back());
        Arrive("MapMain");
        Look("the leader stands there");
        Do("send parties", () => GroundMain.SetFrame("menu/MapMain?Mode=Dispatch"));
        // The frame is MapMain before and after this change, so its name alone cannot show that
        // the new mode has begun.
        Wait(1);
        Arrive("MapMain");
        Look("errands");
    }
}
