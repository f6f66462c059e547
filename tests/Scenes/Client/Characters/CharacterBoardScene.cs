/*
 * Opens the list of characters for two purposes: to fill a place in a party, and to choose whom to
 * part with. Before each opening, a step changes the player's data in the core, so that the list
 * has a special state to show. FillPlace opens the list for a party, and Arrive waits until it can
 * be used, whichever way it was opened.
 */
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the list of characters. Some of them are away or in hospital, and the player parts with others for good.</summary>
sealed class CharacterBoardScene : GameScene
{
    public CharacterBoardScene()
    {
        Do("read all news", News.Read);
        // Takes the first member of the first party. The end lies five hours after the game's
        // present time, as Unix time in an int, so the stay is not over when the list opens.
        Do("send somebody to hospital", () => EntryPoints.Core.Player.Characters.Find(GameData.Instance.GetPartyUnit(0)!.GetMemberUniqueId(0))!.HospitalUntil =
            (int)SkUtil.ToUnixTime(GameData.GetNow().AddHours(5)));
        FillPlace("in hospital");
        Do("call for help", () =>
        {
            var party = EntryPoints.Core.Player.Parties.All[0];
            party.Status = Const.PartyUnitPlayingStatus.Request;
            party.Dungeon = "D11001";
            party.Floor = 2;
            // Comes after the changes to the core's party, so that the client's party 0 takes them
            // over.
            GameData.Instance.UpdatePartyUnit(0);
        });
        FillPlace("waiting for help");
        Do("choose whom to part with", () =>
        {
            // The newcomers arrive before the list opens, so that it holds somebody who is in no
            // party.
            foreach (string newcomer in new[] { "gantetsu", "ririka" }) EntryPoints.Core.Player.Receive(new(RewardSort.Character, newcomer, 1, 3));
            GroundMain.Instance!.OnOpenCharcterSaleMenu();
        });
        Arrive();
        // Passes over characters that cannot be chosen and taps the first without a DisableState.
        // If there were none, First would throw and the step would fail.
        Do("choose somebody", () => Player.Tap(GroundMain.Instance!.CurrentFrame!.Get<CharcterSelect>()!.ListController.Items.Select(item => item.Obj!.Find("CharacterThumbnail")!)
            .First(tile => tile.Get<CharacterThumbnail>()!.DisableState == CharacterThumbnail.DisableStateType.None)));
        Wait(0.3f);
        Look("somebody to part with");
        Do("part with them", () => Player.Tap(GroundMain.Instance!.CurrentFrame!.Find("Part")!));
        AnswerQuestion("a question");
        AnswerQuestion("a warning");
        Wait(0.5f);
        Until("it is done", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.5f);
        Look("gone");
    }

    /// <summary>
    /// Goes home first, so that the list is opened anew with the changed data even if it was
    /// showing already.
    /// </summary>
    void FillPlace(string what)
    {
        Do("go home", () => GroundMain.SetFrame("menu/SchoolTop"));
        Wait(0.5f);
        Do("fill a place", () => GroundMain.Instance!.OnOpenCharcterSelectPartyEditMode(0, 0, (dg.dungeon.Index)Const.DungeonIndex.D11001));
        Arrive();
        Look(what);
    }

    /// <summary>
    /// When the menu for parting opens, the frame of the last FillPlace has the same name. The
    /// first wait gives the change time to begin, so that the old list is not taken for the new
    /// one.
    /// </summary>
    void Arrive()
    {
        Wait(0.5f);
        Until("it is there", () => GroundMain.Instance!.CurrentFrame!.Name == "CharcterSelectBaseBorad" && !ScreenLocker.IsLockedOrModal);
        Wait(0.5f);
    }
}
