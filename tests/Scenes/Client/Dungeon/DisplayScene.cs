/*
 * Shows the display of a run in many states. The first part plays for real and checks that the
 * order of turns, the plates and the mark on the ground follow the run. After that, ChangeDisplay
 * writes made-up values into the data behind the main panel, and other steps call the screen's
 * windows and gauges directly, so the run itself need not reach such states. The values build on
 * one another: what a step does not write stays as an earlier one left it.
 */
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows everything that the display of a run always tells the player: the floor, the state of the party, whose turn it is, found items, and gauges.
/// </summary>
sealed class DisplayScene : DungeonScene
{
    /// <summary>
    /// Serves twice: as the boosted items of the hard dungeon, and as the things found later.
    /// </summary>
    static readonly string[] finds = ["POTION_HEAL_1", "WAND_FIRE", "SCROLL_MAP"];

    public DisplayScene()
    {
        Wait(2.5f);
        Do("have everybody wait for orders", () => EntryPoints.Core.Runs.Play!.ToggleOrdersForAll());
        Until("the order of turns is there", () => Screen.turnPanelWindow_.Object.Active);
        Look("the order of turns");
        Do("wait with the first", () => EntryPoints.Core.Runs.Play!.Do(new(Act.Wait)));
        // The index of the data, the number of the plate and the name written on it must agree, so
        // that a plate which has changed only in part does not pass.
        Until("the next one is shown in full", () => GameData.Instance.viewData_ is var view && view.currentFaceIndex == 1 && Screen.statusMgr_ is { leaderNo: 1 } shown
            && shown.Leader.leaderName_.Text == KorvoV8.GetStringByKorvoNameArray(view.name0, view.name1, view.name2, 1));
        // Turns the mark's position back into a cell and asks the rules who stands there: it must
        // be the second member.
        Until("so it is on the ground", () => SceneObjectManager.Instance.Root.Children.Any(mark =>
            mark is { Active: true, Name: "PartyTurnAction" } && Run.Floor.BeingAt(GameCore.Presentation.Grid.CellAt(mark.Position.X, mark.Position.Z)) == Run.Party.Members[1]));
        Wait(0.5f);
        Look("the next one's turn");
        // The same call as above switches the orders off again, which makes the window with the
        // order of turns go.
        Do("let companions act for themselves", () => EntryPoints.Core.Runs.Play!.ToggleOrdersForAll());
        Until("it has gone", () => !Screen.turnPanelWindow_.Object.Active);
        // The experience comes before the page is opened, so that the page has to show the values
        // of this moment.
        Do("let somebody learn", () => Run.Party.Leader.GainExperience(500));
        Do("look at the leader", () => Screen.OnOpenCharaStatus(0));
        Wait(0.5f);
        Look("a member as it is now");
        Do("go on", Player.PressBack);
        Until("the run goes on", () => !Client.Characters.GroundCharacterDetailBase.IsOpen);
        ChangeDisplay("a hard dungeon", view =>
        {
            Enter(view, GameTables.Shared.Dungeons.First(dungeon => dungeon.Code.StartsWith("D2")).Key(), floor: 2);
            view.eventPointEnableFlag = 1;
            view.eventPoint = 1280;
            // Fills one slot for each find, so the list must not have more entries than the
            // display has slots.
            foreach (var (at, item) in finds.Index()) view.boostItemIndex[at] = GameTables.Shared.Items[item].Key();
            view.bazookaMode = 8;
            view.skillShotFlag[0] = 1;
            view.sp[0] = 100;
        });
        // Each member has a different trouble: the first has little life and an empty belly, the
        // second no life at all, the third little life.
        ChangeDisplay("a tower, and a party in trouble", view =>
        {
            Enter(view, GameTables.Shared.Dungeons.First(dungeon => dungeon.Code.StartsWith("D3")).Key(), floor: 3);
            view.eventPointEnableFlag = 0;
            view.babelScoreEnableFlag = 1;
            view.babelScore = 45210;
            view.hp[0] = 9;
            view.pinchFlag[0] = 3;
            view.belly[0] = 0;
            view.sp[0] = 12;
            view.skillShotFlag[0] = 0;
            view.hp[1] = 0;
            view.belly[1] = 15;
            view.pinchFlag[2] = 1;
            view.hp[2] = 20;
            view.leaderMode[2] = 0;
            view.belly[2] = 60;
            view.bazookaMode = 4;
            view.interruptBazookaMode = 0;
        });
        // Does not enter another dungeon, so the tower's floor and score stay in the data.
        ChangeDisplay("one player commands all, a helper leads", view =>
        {
            view.leaderChangeEnableMode = LeaderChangeEnableMode.ScrambleMove;
            view.currentFaceIndex = 2;
            view.sukettoFlag[2] = 1;
            view.pinchFlag[2] = 2;
            string[] order = ["haruka", "slime", "minato", "wolf", "haruka", "bat", "slime", "golem"];
            foreach (var (at, who) in order.Index())
            {
                // Ids start at 1 and differ even for the same species: the two of "haruka" get 1
                // and 5, the two of "slime" 2 and 7.
                view.turnPanelXID[at] = (uint)at + 1;
                view.turnPanelData[at] = GameTables.Shared.Species[who].Key();
            }
        });
        ChangeDisplay("four grown members", view =>
        {
            // The longest name of a dungeon, with large numbers beside it, tries how much room the
            // texts have.
            Enter(view, GameTables.Shared.Dungeons.MaxBy(dungeon => dungeon.Name.Length)!.Key(), floor: 98);
            view.rescueFloor = 100;
            view.leaderChangeEnableMode = LeaderChangeEnableMode.Enable;
            view.currentFaceIndex = 0;
            view.babelScore = 1234567;
            // Fills the fourth place by hand, as a member that the display has not been given
            // before in this scene.
            view.XID[3] = 4;
            view.index[3] = GameTables.Shared.Species["doro"].Key();
            for (int no = 0; no < KorvoMainPanelViewData.MP; no++)
            {
                // Life falls by one from member to member: the first has 2345 of 2345, the fourth
                // 2342, which is a bar just short of full.
                view.hp[no] = (short)(2345 - no);
                view.maxhp[no] = 2345;
                view.level[no] = 100;
                view.sp[no] = 100;
                view.belly[no] = 100;
                view.pinchFlag[no] = 0;
                view.leaderMode[no] = 1;
                view.maxbelly[no] = 100;
            }
        });
        Do("change how near one sees, while time passes", () =>
        {
            GameData.Instance.SetShowZoom(2, 80);
            GameData.Instance.SetShowNoMove(true);
            GameData.Instance.SetShowRowSwapping(true);
            GameData.Instance.SetShowTurnAround(true);
            GameData.Instance.SetShowTapDisabled(true);
        });
        Wait(0.2f);
        Look("marks");
        // Four finds, half a second apart, so that several are on the screen together. The second,
        // the wand, is the cursed one.
        foreach (var (no, code) in finds.Append("CRYSTAL_OF_CALM").Index())
        {
            Do("find something", () => Screen.itemGetWindow_.Show(Found(code, isCursed: no == 1)));
            Wait(0.5f);
        }
        Look("finds");
        Wait(0.75f);
        Look("into the bag");
        Wait(3);
        // The scene spawns no boss: the numbers go straight to the gauge, together with the
        // leader's figure.
        Do("wound a boss", () => Screen.ShowBossHPGauge(1, 900, 1000, 250, 0, default, Leader, [750, 500, 250, 0, 0]));
        Wait(0.25f);
        Look("a boss");
        Do("let it boil", () => Screen.ShowBossOverDriveGauge(1, 120, 120, 0, 4, 5, default, Leader));
        Wait(0.3f);
        Look("overdrive");
        Do("cool it", () => Screen.ShowBossOverDriveGauge(1, 120, 120, 60, 1, 4, default, Leader));
        Wait(0.2f);
        Look("overdrive, weakened");
        Do("break it", () => Screen.ShowBossOverDriveGauge(1, 60, 120, 60, 2, 3, default, Leader));
        Wait(0.2f);
        Look("overdrive, broken");
        Wait(1.5f);
        // Looks at the gauge added last, about 1.7 seconds after it was broken.
        Check("the gauge has gone", () => !Find("Gauges").Children.Last().Active);
        Do("mark whose turn it is", () =>
        {
            // The first figure gets one kind of mark and the others another, so that both are in
            // the picture.
            foreach (var (at, figure) in SceneObjectManager.Instance.GetCharacterModelList().Index())
                Screen.ShowTurnMarker(at == 0 ? 1 : 0x12, default, figure, figure.NativeControlId);
        });
        Wait(0.3f);
        Look("marks of turns");
        Do("take the marks away", () => Screen.HideTurnMarker());
        Do("learn in the tower", () => Screen.CreatePopupExperienceGauge(0.2f, 0.7f, false, default, 1, Leader));
        Wait(0.3f);
        Look("the tower's experience");
    }

    static DungeonMain Screen => GameData.Instance.dungeon!;
    /// <summary>
    /// Takes the first figure in the list, so the list must not be empty when a step uses it.
    /// </summary>
    static ModelBase Leader => SceneObjectManager.Instance.GetCharacterModelList()[0];

    /// <summary>
    /// Adds a step that changes the data and then flags it as updated, followed by a picture. The
    /// flag comes after the change, so that the display reads finished values; the wait gives it
    /// time to settle.
    /// </summary>
    void ChangeDisplay(string what, Action<KorvoMainPanelViewData> change)
    {
        Do(what, () =>
        {
            change(GameData.Instance.viewData_);
            GameData.Instance.SetUpdate(true);
        });
        Wait(0.7f);
        Look(what);
    }

    /// <summary>
    /// Changes what the panel says about the place; the party stays on the floor where it is.
    /// </summary>
    static void Enter(KorvoMainPanelViewData view, uint dungeon, short floor)
    {
        view.dungeon = (int)dungeon;
        view.floor = floor;
    }

    /// <summary>
    /// Builds the client's own form of a thing from its type, for the window alone: nothing is put
    /// into the run's bag. The count is the highest that a bunch of this type can have.
    /// </summary>
    static Client.Item Found(string code, bool isCursed)
    {
        var type = GameTables.Shared.Items[code];
        var item = new Client.Item();
        item.ReadBaseParameterByIndex((int)type.Key());
        item.Name = type.Name;
        item.Count = type.Bunch.High;
        item.DungeonFlags = (uint)(isCursed ? ItemFlag.Cursed : 0);
        return item;
    }
}
