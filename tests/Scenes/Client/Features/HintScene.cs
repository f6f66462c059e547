/*
 * Checks that hints appear on a first visit, first on screens of the hub and then in a dungeon.
 * Read handles the hints that come as a dialog and closes them with the button; ReadHint handles
 * the guide's balloons and leaves them open, because the player may have to act first. In the
 * dungeon, the steps alternate between the speaker, the mask that limits touches, and events that
 * are played by hand through the director.
 */
using Quorlane.Client;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Shows the hints that explain each screen, and events in a run, when a player sees them for the first time.</summary>
sealed class HintScene : GameScene
{
    const string Ok = "CommonDialogStairCtrl/Content/Buttons/OkButton";

    static Run Run => EntryPoints.Core.Runs.Play!.Run;
    static Director Director => EntryPoints.Core.RunScreen.Director;

    public HintScene()
    {
        Do("read all news", News.Read);
        Do("everything else is new", () => HintManager.Instance.AllClearFlag());
        Go("menu/CharcterPartyEdit");
        Until("there is a picture with it", () => Scenes.FindComponent<HintDialog>()?.Picture.Sprite != null);
        Read("with a picture", "お知らせします");
        Go("menu/CraftCreate");
        // The hint on the screen before was enough, so this one must open without any. Clearing
        // the flags afterwards makes the hub's hint appear again.
        Until("one thing is enough for now", () => Arrives("CraftCreate"));
        Do("a new account", () => HintManager.Instance.AllClearFlag());
        Go("menu/SchoolTop");
        Read("at home", "お知らせします");
        Until("that is all", () => Arrives("SchoolTop"));
        Do("set out", FirstDungeon.Enter);
        ReadHint("the first steps", "お知らせします。\n床");
        Until("only one place can be touched", () => !Director.IsBusy && !ScreenLocker.IsModaled && Mask.IsTouchRequired);
        Do("read on", () => Player.Tap(Speaker!.Object));
        ReadHint("no hurry", "ゆっくり");
        Do("go there", () => Player.Tap(Mask.filterFrame_));
        Until("the party can go anywhere", () => !Mask.IsTouchRequired && !Director.IsBusy);
        // Puts a slime on the first cell next to the leader that can hold an item. First throws if
        // there is no such cell.
        Do("meet somebody", () => Run.Spawn(GameTables.Shared.Species["slime"], 1, Directions.All.Select(way => Run.Party.Leader.At.Step(way, 1)).First(Run.Floor.CanHoldItem)));
        // All five turns are listed in advance, whether or not the hint has already come. An open
        // balloon can keep the director busy, so a turn also counts as over once somebody speaks.
        for (int turn = 1; turn <= 5; turn++)
        {
            Do($"turn {turn}", () => Director.Play(Run, [.. Run.TakeEvents().Select(happened => new LoggedEvent(happened, null))]));
            Until("it is over", () => !Director.IsBusy || Speaker != null);
        }
        ReadHint("how to fight", "お知らせします。\nとなり");
        Until("the run goes on", () => !Director.IsBusy && !ScreenLocker.IsModaled);
    }

    /// <summary>
    /// Arrived means that the frame is current and that neither a dialog nor a hint covers it.
    /// </summary>
    static bool Arrives(string screen) => GroundMain.Instance!.CurrentFrame?.Name == screen && !ScreenLocker.IsModaled && Scenes.FindComponent<HintDialog>() == null;
    static GuideMask Mask => GameData.Instance.dungeon!.maskManager_!;
    /// <summary>The guide who currently explains something; null if there is none. The balloon stays open while the player has to do something.</summary>
    static GuideForm? Speaker =>
        Scenes.AllObjects().Where(at => at is { IsAlive: true, ActiveInTree: true }).Select(at => at.Get<GuideForm>()).FirstOrDefault(form => form != null);

    void ReadHint(string look, string beginning)
    {
        // Without a speaker the comparison yields null, not true, so the step keeps waiting.
        Until($"the lamp says \"{beginning}\"", () => Speaker?.Words.Text.StartsWith(beginning) == true);
        Wait(0.5f);
        Look(look);
    }

    void Go(string screen) => Do($"go to {screen}", () => GroundMain.SetFrame(screen));

    void Read(string look, string beginning)
    {
        Until($"the lamp says \"{beginning}\"", () => Scenes.FindComponent<HintDialog>()?.Get<CommonDialog>()!.m_textMainText.Text.StartsWith(beginning) == true);
        Wait(0.5f);
        Look(look);
        Tap(Ok);
    }
}
