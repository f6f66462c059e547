/*
 * Plays finger movements on a button for long presses, a swipe area and a pinch area, and checks
 * which events they raise. The handlers set up in Open append a word to the field done, and Done
 * compares the collected words and clears them, so a check covers what happened since the one
 * before. Sampler passes the touches to the InputSystem frame by frame, which is why the steps
 * wait for frames between movements. The order of steps matters, as fingers and locks stay as the
 * last step left them.
 */
using System.Numerics;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Gestures;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Holds, swipes and pinches controls, and shows the rings that appear during a long press in dungeons.</summary>
sealed class GesturesScene : ClientScene
{
    /// <summary>
    /// Words are appended with a space in front, so an event that comes twice reads "held held" and
    /// does not match "held".
    /// </summary>
    string done = "";

    protected override void Open()
    {
        base.Open();
        // The old instance is deleted before the new one starts, so the scene does not continue
        // with touches from an earlier one.
        InputSystem.DeleteInstance();
        InputSystem.Startup();
        Show("""
            <layout anchor="fill">
              <image style="header"><text style="header-title" text="長押しと二本の指"/></image>
              <image style="card" anchor="top wide" margin="24 0" height="300" at="0 -120">
                <column anchor="fill" spacing="24" along="center" across="center">
                  <text style="body" fit="both" text="ボタンを長く押すと、くわしい説明が開きます。"/>
                  <button name="Hold" style="button-second" component="LongTapable" width="352"><text style="button-text" text="ランタン"/></button>
                </column>
              </image>
              <image name="Swipe" style="card" component="SwipeController" anchor="top wide" margin="24 0" height="300" at="0 -444">
                <row anchor="fill" spacing="24" along="center" across="center">
                  <image size="44" sprite="Glyph_Left" color="teal"/>
                  <text style="body" fit="both" text="左右にはらう"/>
                  <image size="44" sprite="Glyph_Right" color="teal"/>
                </row>
              </image>
              <row anchor="bottom wide" height="200" at="0 300" spacing="60" along="center" across="center">
                <node name="Ring1" size="136"/><node name="Ring2" size="136"/><node name="Ring3" size="136"/>
              </row>
              <image name="Pinch" component="PinchInOutController" style="gauge" anchor="bottom wide" margin="60 0" at="0 160">
                <image name="Zoom" style="gauge-bar" color="teal" fill="0"/>
              </image>
            </layout>
            """);
        Layouts.Create("system/LongtapGauge", Canvas);
        LongtapGauge.CreateInstance(true);
        Hold.OnLongTap.Add(() => done += " held");
        Canvas.Find("Hold")!.Get<AppButton>()!.Click.Add(() => done += " clicked");
        var swipe = Canvas.Find("Swipe")!.Get<SwipeController>()!;
        swipe.LeftSwipeActon.Add(() => done += " left");
        swipe.RightSwipeActon.Add(() => done += " right");
        Pinch.PinchInOutActon.Add(() => Canvas.Find("Zoom")!.Get<Image>()!.Fill = Pinch.PinchResult);
        Pinch.Object.Add<Sampler>();
        // The three rings show the modes 1 to 3, filled to 0.25, 0.5 and 0.75.
        for (int mode = 1; mode <= 3; mode++)
            Layouts.Create("menu/LongPressInfo", Canvas.Find($"Ring{mode}")!).Get<LongPressInfo>()!.SetAmount(mode, 0.25f * mode, Vector3.Zero);
    }

    public GesturesScene()
    {
        Tap("Hold");
        Check("a short tap is a click, and shows no ring", () => Done("clicked") && !LongtapGauge.Instance.IsTap);
        Do("hold it", () => Player.Press(Player.MiddleOf(Hold.Object)));
        Wait(0.3f);
        // After 0.3 seconds the ring must be on its way but not full, so the event has not been
        // raised yet.
        Check("the ring fills", () => LongtapGauge.Instance is { IsTap: true, gaugeImage_.Fill: > 0.2f and < 1 } && LongTapable.AnyUsed);
        Look("held");
        Until("something happens", () => done != "");
        // The finger stays down after the event, so a second one would have time to appear in
        // done. Lifting it must not add a click either.
        Wait(0.7f);
        Do("lift the finger", () => Player.Lift());
        Check("it has happened once, and was no click", () => Done("held") && !LongtapGauge.Instance.IsTap && !LongTapable.AnyUsed);
        Do("hold it", () => Player.Press(Player.MiddleOf(Hold.Object)));
        // The button vanishes under the finger and gets no regular end of the press. It has to
        // give up AnyUsed by itself, or other buttons could not be held.
        Do("take it away", () => Hold.Object.Active = false);
        Check("others can be held", () => !LongTapable.AnyUsed);
        Do("bring it back", () => Hold.Object.Active = true);
        // The finger is still down from the interrupted press. If lifting it raised an event, the
        // word would stay in done and spoil the check for the swipe to the right.
        Do("lift the finger", () => Player.Lift());

        Do("swipe to the right", () => Player.Drag(Canvas.Find("Swipe")!, new(60, 10)));
        Check("that was right", () => Done("right"));
        Do("swipe to the left", () => Player.Drag(Canvas.Find("Swipe")!, new(-60, 10)));
        Check("that was left", () => Done("left"));
        // The movement is mainly downwards. Its 20 to the side must not count as a swipe.
        Do("draw down", () => Player.Drag(Canvas.Find("Swipe")!, new(20, -100)));
        Check("that was nothing", () => Done(""));
        // Moves 60 to the right like the successful swipe, but keeps the finger down. The frame
        // after each press lets Sampler see both positions.
        Do("begin to swipe", async () =>
        {
            Player.Press(Player.MiddleOf(Canvas.Find("Swipe")!));
            await Engine.Wait.NextFrame;
            Player.Press(Player.MiddleOf(Canvas.Find("Swipe")!) + new Vector2(60, 0));
            await Engine.Wait.NextFrame;
        });
        // The lock comes between the movement and the lift, so the swipe ends on a locked screen
        // and must raise nothing.
        Do("lock the screen meanwhile", ScreenLocker.Lock);
        Do("lift the finger", () => Player.Lift());
        Do("unlock it", ScreenLocker.Unlock);
        Wait(0.1f);
        Check("that was nothing either", () => Done(""));

        // The fingers come 180 closer together, and the result must land near the middle of its
        // range.
        Do("pinch", () => Fingers(from: 300, to: 120));
        Check("the value has grown", () => Pinch is { PinchResult: > 0.4f and < 0.6f, IsPinchResultMidstream: true });
        Look("pinched");
        // The fingers move 440 apart, far more than the pinch brought them together, and the
        // result must stop at exactly 0.
        Do("spread", () => Fingers(from: 60, to: 500, steps: 15));
        Check("it is back", () => Pinch is { PinchResult: 0, IsPinchResultMidstream: false });
        Do("turn the wheel backwards", () => Player.Roll(Player.MiddleOf(Pinch.Object), -8));
        Check("the value has grown", () => Pinch.PinchResult > 0.3f);

        LongTapable held = null!;
        // The parent of the button is the column, and the parent of that is the card, which
        // becomes the modal layer. The button is stored in held before the call, so the next step
        // need not search the canvas for it.
        Do("lay the button over the screen", () => ScreenLocker.Modal((held = Hold).Object.Parent!.Parent));
        Wait(0.1f);
        Do("hold it there", () => Player.Press(Player.MiddleOf(held.Object)));
        // The scene ends with the finger still down, in the middle of the press.
        Wait(0.4f);
    }

    LongTapable Hold => Canvas.Find("Hold")!.Get<LongTapable>()!;
    PinchInOutController Pinch => Canvas.Find("Pinch")!.Get<PinchInOutController>()!;

    /// <summary>
    /// Clears the record even when the comparison fails, so call it once for each expected result.
    /// </summary>
    bool Done(string all)
    {
        bool same = done.Trim() == all;
        done = "";
        return same;
    }

    /// <summary>
    /// Moves two fingers evenly around the centre, each at half the distance. From 300 to 120 in 10
    /// steps, the half runs 150, 141, 132 and so on down to 60.
    /// </summary>
    static async Routine Fingers(float from, float to, int steps = 10)
    {
        for (int i = 0; i <= steps; i++)
        {
            // The cast keeps the fraction. A division of integers would give 0 up to the last
            // step.
            float half = float.Lerp(from, to, (float)i / steps) / 2;
            Player.Press(new(-half, 0));
            Player.Press(new(half, 0), 1);
            await Engine.Wait.NextFrame;
        }
        Player.Lift();
        Player.Lift(1);
        // Gives Sampler time to see that both fingers are gone before the next check.
        await Engine.Wait.Frames(2);
    }

    /// <summary>Reads the touches in each frame, as the running game does.</summary>
    sealed class Sampler : Component, IUpdate
    {
        public void Update() => InputSystem.Instance.UpdateTouchInfoForManaged(false);
    }
}
