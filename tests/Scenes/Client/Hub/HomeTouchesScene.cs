/*
 * Drives the home room by touches at points, taps and drags, and checks where each leads. Touch
 * presses, holds for a given time and lifts, so one spot can get a short touch or a long hold;
 * Flick drags sideways to a neighbouring screen. After a visit to another screen, Home goes back
 * and waits for the middle of the room, so that the next touch starts from the same state. The
 * touch on the gate comes last, because the scene ends on the map.
 */
using System.Numerics;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Gacha;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using static Quorlane.Client.Hub.GroundSchoolTop;

namespace Quorlane.TestScenes;

/// <summary>Touches everything in the home room: the characters, the other sides of the room, and the gate.</summary>
sealed class HomeTouchesScene : GameScene
{
    /// <summary>
    /// A touch finds its target by place and not by name, so these points must follow the room when
    /// something in it moves.
    /// </summary>
    static readonly Vector2 leader = new(0, -60), gate = new(0, 200), machine = new(270, -160);

    static SceneObject Shown => GroundMain.Instance!.CurrentFrame!;

    public HomeTouchesScene()
    {
        Do("read all news", News.Read);
        Wait(0.5f);
        Do("touch the leader", () => Touch(leader, 0));
        Wait(0.1f);
        Look("a touch");
        Wait(0.4f);
        Look("the leader is glad");
        Check("a short touch of somebody opens nothing", () => !ScreenLocker.IsModaled);
        // Holds the words from before the tap, so that the wait can tell when they have changed.
        string greeting = "";
        Do("touch the lantern", () =>
        {
            greeting = Greeting;
            Player.Tap(Shown.FindPath("Ui/Navi/Button")!);
        });
        Until("it says something else", () => Greeting != greeting);
        Wait(0.1f);
        Look("the lantern hops");
        Do("hold the leader", () => Touch(leader, 0.5f));
        Until("their detail opens", () => Scenes.FindComponent<GroundCharacterDetailBase>() != null && !ScreenLocker.IsLocked);
        Wait(1);
        Look("a member");
        Do("close it", Player.PressBack);
        Until("it is closed", () => !ScreenLocker.IsModaled);
        Flick("to the members", 300, "CharcterPartyEdit");
        Home();
        Flick("to the workshop", -300, "SchoolLeftWindow");
        Home();
        Do("touch the words below a button", () => Player.Tap(Shown.FindPath("Ui/InfoTab/News/MissionButton/Button/Caption")!));
        Arrive("MissionSelectSystem");
        Home();
        Do("touch the machine", () => Touch(machine, 0));
        // Waits for a count other than 0 and not just for the frame, so that the way back starts
        // once the banners are counted.
        Until("the lotteries are there", () => Shown.Get<GroundGachaTop>() is { bannerCountText.Text: not "0" } && !ScreenLocker.IsLockedOrModal);
        Home();
        Do("touch the gate", () => Touch(gate, 0));
        Arrive("MapMain");
    }

    static string Greeting => Shown.FindPath("Ui/Navi/Balloon/AppText")!.Get<Label>()!.Text;

    static async Routine Touch(Vector2 at, float seconds)
    {
        Player.Press(at);
        await Engine.Wait.Seconds(seconds);
        // Keeps the press and the lift in different frames even when seconds is 0.
        await Engine.Wait.NextFrame;
        Player.Lift();
    }

    void Flick(string name, float by, string screen)
    {
        Do(name, async () => await Player.Drag(Shown, new(by, 0), 6));
        Arrive(screen);
        Look(name);
    }

    void Home()
    {
        Do("back", Player.PressBack);
        Until("home", () => Shown.Get<GroundSchoolTop>() is { CurSchoolSelectType: SchoolSelectType.HOME } && !ScreenLocker.IsModaled);
        Wait(1);
        Look("home again");
        // Both counters must be back at zero, so a screen that locks and does not unlock shows up
        // here and not in a later step.
        Check("nothing is left locked", () => ScreenLocker.Instance is { lockCount_: 0, lockCountTutorial_: 0 });
    }
}
