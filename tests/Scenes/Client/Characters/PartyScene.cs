/*
 * Walks through the party editor: it turns between parties, empties one, fills it by hand and then
 * automatically, and ends with the editor for a dungeon and the list of characters. The
 * constructor adds the steps, and Screen finds the editor anew whenever a step runs, as the
 * current frame changes in between. Some states are not played but written into the core's player
 * data, after which Turn makes the editor show them. The steps depend on each other, since each
 * starts from the party and the page that the one before has left.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Forms parties, and shows the lists from which the player chooses their members.</summary>
sealed class PartyScene : GameScene
{
    public PartyScene()
    {
        Do("read all news", News.Read);
        Do("form parties", () => GroundMain.SetFrame("menu/CharcterPartyEdit"));
        Arrive("CharcterPartyEdit");
        Look("a party");
        Do("go on to the next one", () => Screen.OnPrisetClick(1));
        // This has to follow the click directly, while the turn still holds the lock. The wait
        // after it lets the turn end before the next click.
        Check("one turn at a time", () => ScreenLocker.IsLocked);
        Wait(0.3f);
        Look("the next party");
        Do("and back", () => Screen.OnPrisetClick(-1));
        Wait(0.3f);
        Do("offer changes of members", () => Screen.OnClickTogeterOrganization());
        Wait(0.6f);
        Look("all members at once");
        Do("take everybody out", () => Scenes.FindComponent<DialogPartyBulkEdit>()!.Choose(DialogPartyBulkEdit.RemoveMembers));
        // The members are counted only once the notice is open, as the change is finished by then.
        // The same notice must be closed before the editor can be used again.
        Until("it is kept", () => ScreenLocker.IsOpenCommonDialog);
        Check("nobody is left", () => GameData.Instance.GetPartyUnitCurrent()!.GetMenberCount() == 0);
        Do("close the notice", Player.PressBack);
        Wait(0.6f);
        Look("nobody");
        Do("choose somebody", () => Screen.OnOpenCharcterSelect(0));
        Arrive("CharcterSelectBaseBorad");
        Look("who shall it be");
        Tap("CharcterSelectBaseBorad/Column/Ground/Scroll/Content/Tile/CharacterThumbnail");
        Wait(0.3f);
        Look("this one");
        Tap("CharcterSelectBaseBorad/Column/Chosen/Excute");
        Arrive("CharcterPartyEdit");
        Check("one has come", () => GameData.Instance.GetPartyUnitCurrent()!.GetMenberCount() == 1);
        Do("offer changes of equipment", () => Screen.OnClickTogeterEquipment());
        Wait(0.6f);
        Look("all equipment at once");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        Do("leave it to the game", () => Screen.OnClockAllOmakaseSet());
        Wait(0.6f);
        // Choice 0 of the dialog is the one that agrees. A second dialog, the notice, follows and
        // is closed on its own below.
        Do("agree", () => Scenes.FindComponent<CommonDialog>()!.Close(0));
        Wait(0.6f);
        Until("it is kept", () => ScreenLocker.IsOpenCommonDialog);
        Do("close the notice", Player.PressBack);
        Wait(0.6f);
        Look("the strongest");
        Do("keep everybody of the third party from going", SendMembersAway);
        Wait(0.3f);
        Look("they cannot go");
        Tap("CharcterPartyEdit/Party/Members/A/Equipment/C/EquipIconAllUI/LockItemIcon");
        Wait(0.5f);
        Look("not now");
        Do("close it", Player.PressBack);
        Wait(0.5f);
        // The pages add up over the steps: SendMembersAway turns by 2 from party 0 to party 2,
        // this turns by 1 to party 3, Turn(0) stays there, and Turn(-3) returns to party 0.
        Do("look at the party that is out", () => Turn(1));
        Wait(0.3f);
        Look("a party that is out");
        Do("it comes back from an errand", () =>
        {
            // Party 3 is the one on display, which SendMembersAway had put into a dungeon. It now
            // gets an errand whose time lies one day before the present, so the errand is already
            // over when the page is shown.
            var party = EntryPoints.Core.Player.Parties.All[3];
            party.Status = Const.PartyUnitPlayingStatus.Delivery;
            party.Dungeon = "D11001";
            party.Dispatch = new(ABS_UTIL.GetQelDateTime(GameData.GetNow().AddDays(-1)), 0, 0, 0, 0, 0, 0, 0);
            // A turn by 0 keeps the page but has the editor show the party again with its changed
            // data.
            Turn(0);
        });
        Wait(0.3f);
        Look("a party that is back");
        Do("back to the first", () => Turn(-3));
        Do("form a party for a dungeon", () => GroundMain.Instance!.OnOldFrameMapOpenCharcterPartyMenu(MasterTables.Shared.Key<dg.dungeon.Index>("D11010")));
        // The screen may not be the editor yet, in which case Get yields null and the pattern
        // fails without an error. An inactive GuestChangeButton tells the editor for a dungeon
        // from the ordinary one shown before.
        Until("it is there", () => Screen is { GuestChangeButton.Active: false } && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
        Look("for a dungeon");
        Do("see all characters", () => GroundMain.Instance!.OnOpenCharcterSelectNormalMode());
        Arrive("CharcterSelectBaseBorad");
        Look("all characters");
        Tap("CharcterSelectBaseBorad/Column/Footer/Mode");
        Wait(0.4f);
        Look("parting");
    }

    /// <summary>Sends one character away with another party, lets one wait for rescue, and puts one in hospital.</summary>
    static void SendMembersAway()
    {
        var player = EntryPoints.Core.Player;
        // The reward comes first so that the new character is in the list before three are taken
        // from it. With fewer than three characters, members[2] below would throw.
        player.Receive(new(RewardSort.Character, "gantetsu", 1, 3));
        int[] members = [.. player.Characters.Take(3).Select(character => character.Id)];
        var parties = player.Parties.All;
        // All three join party 2, and each gets a different reason to stay: the first is also in
        // party 3, which is in a dungeon, the second in party 4, which waits for rescue, and the
        // third is in hospital.
        parties[2].Members = members;
        parties[3].Members[0] = members[0];
        parties[3].Status = Const.PartyUnitPlayingStatus.InDungeonPlay;
        parties[4].Members[0] = members[1];
        parties[4].Status = Const.PartyUnitPlayingStatus.Request;
        // The time is kept as whole seconds since 1970, three hours from the core's own clock, so
        // the stay has not ended when the page is shown.
        player.Characters.Find(members[2])!.HospitalUntil = (int)new DateTimeOffset(Fate.UtcNow).AddHours(3).ToUnixTimeSeconds();
        Turn(2);
    }

    static void Turn(int dir) => Screen.OnPrisetClick(dir);

    /// <summary>
    /// Looks up the frame on each use and does not keep it, because the scene leaves the editor for
    /// other screens and comes back.
    /// </summary>
    static GroundCharcterPartyEdit Screen => GroundMain.Instance!.CurrentFrame!.Get<GroundCharcterPartyEdit>()!;
}
