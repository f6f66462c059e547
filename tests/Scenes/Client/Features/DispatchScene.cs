/*
 * Plays one whole errand through the buttons of the game: choose the school, choose a dungeon,
 * send the party, let time pass, and collect the rewards. ComeBackAnotherDay then restarts the
 * game, compares the stock again, and sends a party only to call it back. The small methods
 * ChooseSchool, ChooseFirst and SendParty must be called in that order, as each starts on the
 * screen where the one before arrived. The field owned carries the stock from before the errand to
 * both checks.
 */
using Quorlane.Client;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.TestScenes;

/// <summary>Sends a party on an errand and waits for its return: choosing a place and a party, the time that it takes, and the rewards.</summary>
sealed class DispatchScene : GameScene
{
    /// <summary>
    /// Number of ELEMENT_GEAR before the first errand. It belongs to the scene and not to the game,
    /// so it can still be compared after the restart.
    /// </summary>
    int owned;

    /// <summary>The open screen. Search for objects only in it, because closed screens are kept and have objects of the same names.</summary>
    static SceneObject Screen => GroundMain.Instance!.CurrentFrame!;
    static int Owned => EntryPoints.Core.Player.CountOf("ELEMENT_GEAR");

    public DispatchScene()
    {
        Do("read all news", News.Read);
        Do("know a place", () =>
        {
            // Counts both dungeons as cleared once, before the map opens. The stock is noted in
            // the same step, so that nothing from the errand is in it yet.
            foreach (string dungeon in new[] { "D11001", "D11051" }) EntryPoints.Core.Player.Progress.RecordOf(dungeon).Clears = 1;
            owned = Owned;
        });
        Tap("SchoolTop/Ui/Dispatch");
        Arrive("MapMain");
        Look("where to");
        ChooseSchool();
        Look("which dungeon");
        ChooseFirst();
        Look("who goes");
        Tap("DispatchPreparation/Dungeon/Finds/Errand/Place/Icon/Item");
        Until("it tells what there is to find", () => Scenes.FindComponent<GroundItemDetailCraft>() != null);
        Do("close it", Player.PressBack);
        Tap("DispatchPreparation/Party/Right");
        Wait(0.5f);
        Look("nobody");
        Tap("DispatchPreparation/Party/Left");
        Wait(0.5f);
        SendParty();
        Look("away");
        Do("look at the map", () => GroundMain.SetFrame("menu/MapMain?Mode=Dispatch"));
        Arrive("MapMain");
        Look("on the map");
        Do("go home", () => GroundMain.SetFrame("menu/SchoolTop"));
        Arrive("SchoolTop");
        Look("how long it takes");
        Do("let time pass", LetTimePass);
        Tap("SchoolTop/Ui/Dispatch");
        Arrive("DispatchPreparation");
        Look("back again");
        Do("welcome them", () => Player.Tap(Screen.Find("Back")!));
        Until("it tells what they found", () => GroundMain.Instance!.CurrentFrame!.Name == "DispatchResult" && !ScreenLocker.IsLockedOrModal);
        Wait(1.5f);
        Look("on the way");
        Wait(3);
        // Passes only if the errand brought at least one more ELEMENT_GEAR; an equal number is not
        // enough.
        Check("there is something for the warehouse", () => Owned > owned);
        Look("what they found");
        Tap("DispatchResult/Home");
        Arrive("MapMain");

        ComeBackAnotherDay();
    }

    /// <summary>Adds steps that start the game again. The rewards of the errand must still be there, and the player can send another party.</summary>
    void ComeBackAnotherDay()
    {
        // Everything after this must come from what was saved, so the check below fails if the
        // rewards were only held in memory.
        Do("leave the game", () => GameSceneManager.Instance.RestartApplication(false));
        EnterGame();
        Do("read all news", News.Read);
        Check("everything is still there", () => Owned > owned);
        Tap("SchoolTop/Ui/Dispatch");
        Arrive("MapMain");
        ChooseSchool();
        ChooseFirst();
        SendParty();
        // The party was sent a moment ago, and time isn't moved on here, so this calls it back
        // before its errand is over.
        Do("change one's mind", () => Player.Tap(Screen.Find("Cancel")!));
        AnswerQuestion("whether to call them back");
        LookAndClose("they are back");
        Arrive("MapMain");
        Check("nobody is away", () => !EntryPoints.Core.Player.Parties.All[0].IsAway);
        Do("see a place of the day", () => GroundMain.SetFrame($"menu/DispatchDungeonSelect?Area={MasterTables.Shared.Key<world.area.Index>("MARKET")}"));
        Arrive("DispatchDungeonSelect");
        Look("a place of the day");
        Do("go back", () => GroundMain.Back());
        Arrive("MapMain");
    }

    void ChooseSchool()
    {
        // Looks through all objects for the area button with fill number 1. Objects without such a
        // button give null, which the pattern skips as well.
        Do("choose the school", () => Scenes.AllObjects().Select(at => at.Get<WorldMapAreaButton>()).First(button => button is { Area.FillNumber: 1 })!.OnClick());
        Arrive("DispatchDungeonSelect");
    }

    void ChooseFirst()
    {
        Do("choose the first", () => Screen.GetBelow<GroundDispatchDungeonListContent>().First().Choose());
        Arrive("DispatchPreparation");
    }

    void SendParty()
    {
        Do("send the party", () => Player.Tap(Screen.Find("Go")!));
        AnswerQuestion("whether to go");
        // The button leads to a question first. The party counts as sent only when "Away" is
        // visible on the same screen and no dialog is left.
        Until("the party is away", () => Screen.Find("Away")!.Active && !ScreenLocker.IsLockedOrModal);
        Wait(0.7f);
    }

    /// <summary>
    /// Moves the start of the first party's errand to one hour before now. Date and Time come from
    /// the same moment, because the hour can cross midnight: at 00:30 the start is 23:30 on the day
    /// before. The party must be away, since without a Dispatch there is nothing to copy and the
    /// step throws.
    /// </summary>
    internal static void LetTimePass()
    {
        var party = EntryPoints.Core.Player.Parties.All[0];
        var start = GameData.GetNow().AddHours(-1);
        party.Dispatch = party.Dispatch! with { Date = ABS_UTIL.GetQelDateTime(start), Time = GroundDispatchUtil.DateTimeToInt(start) };
    }
}
