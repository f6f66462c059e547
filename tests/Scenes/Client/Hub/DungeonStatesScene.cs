/*
 * Puts the player's progress and parties into chosen states and opens the dungeon list after each
 * change, so that the rows show portals, resting runs, calls for help, locks and refusals. Clear
 * and Leave write the state, Open goes to the school's list and takes the picture, and Rows and
 * OpenRow read what is on the screen. The states add up: later pictures depend on parties and
 * records set earlier. The end visits a tower and the page for getting ready.
 */
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the dungeons of an area in all their states.</summary>
sealed class DungeonStatesScene : GameScene
{
    /// <summary>
    /// Both are indexes into the Notes of a dungeon record, as Clear uses them.
    /// </summary>
    const int Stars = KorvoConst.ModifyDungeonBookStateMethod.StarPoint, Floors = KorvoConst.ModifyDungeonBookStateMethod.MaxFloorForMission;

    static uint School => MasterTables.Shared.Key<world.area.Index>("SCHOOL");
    static uint Tower => MasterTables.Shared.Key<world.area.Index>("TOWER");

    public DungeonStatesScene()
    {
        Do("read all news", News.Read);
        Do("come far", () =>
        {
            Clear("D11001", 3);
            Clear("D11051", 2);
            // Only the portal floor is changed here; the clear above has already given this
            // dungeon two stars.
            EntryPoints.Core.Player.Progress.RecordOf("D11051").PortalFloor = 2;
        });
        Open("", "how far one has come");
        Do("open the last one", () => Player.Tap(Rows.Last().TopPanel.Object));
        Wait(1);
        Check("it is open", () => OpenRow != null);
        Look("the last one");
        Do("close it", Player.PressBack);
        Wait(1);
        Check("it is closed", () => OpenRow == null);
        Open(DungeonOf("D11051"), "a portal");
        Do("leave a run beyond a portal", () =>
        {
            // The portal is on floor 2 and the party rests on floor 3, so the row has to choose
            // between the two marks. The check further down expects "3F" and no portal mark.
            EntryPoints.Core.Player.Progress.RecordOf("D11052").PortalFloor = 2;
            Leave(1, Const.PartyUnitPlayingStatus.SuspendPlay, "D11052", 3);
        });
        Do("call for help", () => Leave(2, Const.PartyUnitPlayingStatus.Request, "D11001", 3));
        Open("", "parties that wait");
        Open(DungeonOf("D11001"), "a call for help");
        // Party 2 already calls for help in this dungeon. With party 3 resting there as well, the
        // row must offer both the start and the restart button.
        Do("leave a run in the same dungeon", () => Leave(3, Const.PartyUnitPlayingStatus.SuspendPlay, "D11001", 2));
        Open(DungeonOf("D11052"), "a run that rests");
        Check("one sees where", () => OpenRow is { SummaryCurrentFloorMark: { Object.Active: true, Number.Text: "3F" }, SummaryPortalMark.Object.Active: false });
        Open(DungeonOf("D11001"), "a run and a call");
        Check("one can see to both", () => OpenRow is { StartButton.Active: true, RestartButton.Active: true });
        // Brings the last two of the three dungeons used here to three stars, as D11001 has had
        // them from the start, before the harder mode is opened.
        Do("restore the area", () =>
        {
            Clear("D11051", 3);
            Clear("D11052", 3);
        });
        Open("&Difficulty=1", "a harder mode");
        Open(DungeonOf("D21001"), "a link to a harder dungeon");
        Check("it is open", () => OpenRow != null);
        Do("look at a dungeon from inside", () =>
            GroundMapDungeonListItem.Open(GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>("D11051")), 2));
        Wait(0.7f);
        Look("from inside");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("follow a link to nowhere", () => GroundMain.SetFrame("menu/MapDungeonList?Area=5"));
        Until("it leads nowhere", () => ScreenLocker.IsOpenCommonDialog);
        Do("close the notice", Player.PressBack);
        Wait(0.5f);
        // The address names the tower's first dungeon, so its row opens at once and the condition
        // dialog comes up over it. That dialog must be closed before the list can be looked at.
        Do("look at a tower", () =>
            GroundMain.SetFrame($"menu/MapDungeonList?Area={Tower}&Dungeon={GameData.Instance.GetWorldAreaDataInfo((world.area.Index)Tower).Dungeons[0].Index}"));
        Until("it asks something of a party", () => Scenes.FindComponent<JcostConditionDialog>() != null);
        Wait(0.5f);
        Do("close it", Player.PressBack);
        Arrive("MapDungeonList");
        // A refused button must be disabled and also carry a reason. If no row is open, the
        // null-forgiving operator lets this throw instead of passing.
        Check("one sees that there is no way in", () => OpenRow!.StartOnlyOneButton.Get<AppButton>() is { Interactable: false, Refusal: not null });
        Look("a tower");
        // The same area without a dungeon in the address shows the list with its rows, so that a
        // lock can be touched.
        Do("see all of it", () => GroundMain.SetFrame($"menu/MapDungeonList?Area={Tower}"));
        Arrive("MapDungeonList");
        Do("touch a lock", () => Player.Tap(Rows.First().LockPanel.Object));
        Until("it says why", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.5f);
        Look("why it is closed");
        Do("close the notice", Player.PressBack);
        Wait(0.5f);
        Do("pack for a dungeon", () =>
        {
            // The potions are received before the page opens, because the step after it picks the
            // first boost there.
            foreach (string potion in new[] { "KOZENI_POTION_01", "CHARA_EXP_POTION_01" }) EntryPoints.Core.Player.Receive(new(RewardSort.Item, potion, 1, 3));
            // DungeonOf begins with an ampersand for use after another parameter. Here it follows
            // the question mark directly, so the first character is cut off: "&Dungeon=7" becomes
            // "Dungeon=7".
            GroundMain.SetFrame("menu/MapDungeon?" + DungeonOf("D11051")[1..]);
        });
        Arrive("MapDungeon");
        Tap("MapDungeon/Boosts/A");
        Wait(0.3f);
        Check("it is chosen", () => GroundMain.Instance!.CurrentFrame!.Get<GroundMapDungeon>()!.BoostItemThumbnails[0].Selected);
        Look("ready, with something that helps");
    }

    /// <summary>
    /// Reads the current frame anew on each use, and throws if that frame is not the dungeon list.
    /// Items without an object give null, which OfType drops, so First and Last mean rows that
    /// really exist on the screen.
    /// </summary>
    static IEnumerable<GroundMapDungeonListItem> Rows =>
        GroundMain.Instance!.CurrentFrame!.Get<GroundMapDungeonList>()!.ScrollList.Items.Select(item => item.Obj?.Get<GroundMapDungeonListItem>())
            .OfType<GroundMapDungeonListItem>();
    /// <summary>
    /// A row counts as open when it has a bottom panel. The result is null when all rows are
    /// closed, which the checks use.
    /// </summary>
    static GroundMapDungeonListItemBottom? OpenRow => Rows.Select(row => row.BottomPanel).FirstOrDefault(panel => panel != null);

    static string DungeonOf(string code) => $"&Dungeon={MasterTables.Shared.Key<dg.dungeon.Index>(code)}";

    /// <summary>
    /// Writes the record directly, without a run. The clear count is set to 1, not raised, so
    /// calling it again for the same dungeon only changes the stars.
    /// </summary>
    static void Clear(string code, int stars)
    {
        var record = EntryPoints.Core.Player.Progress.RecordOf(code);
        record.Clears = 1;
        record.WasEntered = true;
        record.Notes[Stars] = stars;
        record.Notes[Floors] = 3;
    }

    /// <summary>
    /// Changes the party in the game core and then has GameData update the same party number.
    /// Without the last call the client's view of the party would not be told of the change.
    /// </summary>
    static void Leave(int number, Const.PartyUnitPlayingStatus status, string dungeon, int floor)
    {
        var party = EntryPoints.Core.Player.Parties.All[number];
        party.Status = status;
        party.Dungeon = dungeon;
        party.Floor = floor;
        GameData.Instance.UpdatePartyUnit(number);
    }

    /// <summary>
    /// The parameters are appended after the area's key, so they must be empty or begin with an
    /// ampersand. An empty string shows the list without a chosen dungeon.
    /// </summary>
    void Open(string parameters, string what)
    {
        Do("open the list", () => GroundMain.SetFrame("menu/MapDungeonList?Area=" + School + parameters));
        Wait(0.5f);
        Arrive("MapDungeonList");
        Look(what);
    }
}
