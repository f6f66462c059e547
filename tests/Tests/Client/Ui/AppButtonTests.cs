/*
 * Plays scripted finger movements against three buttons on a fresh canvas and collects the names
 * of the buttons that report a click. Each word of the script changes one finger or hides a
 * button, and then one frame is shown so that the input takes effect. At the end, the static press
 * state of `AppButton` must be empty, because all buttons share it and a leftover would block or
 * disturb the next press.
 */
using System.Numerics;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

public class AppButtonTests
{
    static AppButtonTests() => UiSetup.Prepare();

    /// <summary>
    /// Each word of `frames` is one frame. "1A" puts the first finger on button A, "1-" beside all buttons, "1i" just inside A, and "1o" just
    /// outside. "1." lifts the finger, and "xA" hides button A.
    /// </summary>
    [Theory]
    [InlineData("1A 1.", "A")]
    [InlineData("1A 1. 1B 1.", "AB")]
    [InlineData("1A 2B 1. 2.", "")]
    [InlineData("1A 2B 1. 2. 1A 1.", "A")]
    [InlineData("1A 1B 1. 1B 1.", "B")]
    [InlineData("1A 1- 1. 1A 1.", "A")]
    [InlineData("1i 1o 1.", "A")]
    [InlineData("1A xA 1. 1B 1.", "B")]
    [InlineData("1C 1. 1A 1.", "A")]
    public void Only_one_button_is_pressed_at_a_time(string frames, string expected)
    {
        GameLoop.Reset();
        Player.TakeOverInput();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        string clicked = "";
        foreach (string name in new[] { "A", "B", "C" })
        {
            var button = new SceneObject(name, canvas).Add<Image>().Add<AppButton>();
            button.Object.Rect!.Size = new(80);
            button.Object.Position = PlaceOf(name[0]);
            button.Click.Add(() => clicked += name);
            // C cannot be used, so a press on it must neither click nor keep A from being pressed
            // afterwards.
            button.Interactable = name != "C";
        }
        foreach (string frame in frames.Split(' '))
        {
            int finger = frame[0] - '0';
            if (frame[0] == 'x') canvas.Find(frame[1..])!.Active = false;
            else if (frame[1] == '.') Player.Lift(finger);
            else Player.Press(new(PlaceOf(frame[1]).X, 0), finger);
            Window.ShowFrame(1 / 60f);
        }
        Assert.Equal(expected, clicked);
        Assert.False(AppButton.IsDownButton);
        Assert.Null(AppButton.nowClickBtn);
    }

    /// <summary>
    /// The centres lie at -100, 0 and 100. With a width of 80, A ends at -60, so -62 is just inside
    /// and -58 just outside. The sign '-' takes the last arm and lands at (45 - 66) * 100 = -2100,
    /// far from every button.
    /// </summary>
    static Vector3 PlaceOf(char name) => new(name switch { 'i' => -62, 'o' => -58, _ => (name - 'B') * 100 }, 0, 0);
}
