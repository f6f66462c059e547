/*
 * Shows the standard buttons by size, colour and state, then tests single and double touches. Open
 * lays out the sizes and calls Add for each colour and for two disabled buttons. The steps attach
 * listeners to two buttons and watch the clicked field, which gathers the names of the buttons
 * that were clicked. Press and Player.Lift are used apart, so that two fingers can be down at
 * once.
 */
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the standard buttons in all sizes, colours and states, and presses two of them at once with two fingers.</summary>
sealed class ButtonsScene : ClientScene
{
    /// <summary>
    /// Names are appended, not replaced, so an unwanted second click shows: Small would become
    /// SmallWidest.
    /// </summary>
    string clicked = "";

    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <image style="header"><text style="header-title" text="ボタン"/></image>
              <image style="card" anchor="top wide" margin="24 0" height="464" at="0 -120">
                <column anchor="fill" spacing="20" along="center">
                  <node name="Small" width="168" height="84" component="SimpleButton" buttontype_="TYPE_S" directtext_="捨てる"/>
                  <node name="Middle" width="260" height="84" component="SimpleButton" buttontype_="TYPE_M" directtext_="もどる"/>
                  <node name="Large" width="352" height="84" component="SimpleButton" buttontype_="TYPE_L" directtext_="[M:IC33]まとめて使う"/>
                  <node name="Widest" width="536" height="84" component="SimpleButton" buttontype_="TYPE_LL" buttongradationtype_="ButtonYellow01" directtext_="地下へ出発する"/>
                </column>
              </image>
              <image style="card" anchor="bottom wide" margin="24 0" height="568" at="0 88">
                <grid name="Colors" anchor="fill" margin="58 28 58 28" cell="260 84" columns="2" spacing="32 20"/>
              </image>
            </layout>
            """);
        // Goes through the enum, so a new colour appears without a change here.
        foreach (var color in Enum.GetValues<SimpleButton.ButtonGradationType>()) Add($"{color}", color, true);
        Add("Disabled", SimpleButton.ButtonGradationType.ButtonGreen03, false);
        Add("DisabledYellow", SimpleButton.ButtonGradationType.ButtonYellow01, false);
    }

    public ButtonsScene()
    {
        // Only these two report clicks. The loop variable is new in each round, so each listener
        // adds its own name.
        foreach (string name in new[] { "Small", "Widest" }) Do($"listen to {name}", () => Canvas.Find(name)!.Get<SimpleButton>()!.onClickEvent_.Add(() => clicked += name));
        Tap("Small");
        Check("a tap clicks", () => clicked == "Small");
        Do("put a finger on each of two buttons", () => Press("Small", 0));
        // The second finger goes down while the first still rests on Small; lifting finger 0
        // before this would make two ordinary taps.
        Do("", () => Press("Widest", 1));
        Wait(0.1f);
        Do("lift both", () => Player.Lift(0));
        Do("", () => Player.Lift(1));
        // Small is left from the single tap before. Two buttons held at once must add nothing when
        // lifted.
        Check("neither clicks", () => clicked == "Small");
        // This finger is not lifted again, so the scene ends with the button held down.
        Do("hold one", () => Press("Widest", 0));
        Wait(0.1f);
    }

    /// <summary>
    /// Puts a finger down in the middle of the button and leaves it there until Player.Lift is
    /// called with the same number.
    /// </summary>
    void Press(string name, int finger) => Player.Press(Player.MiddleOf(Canvas.Find(name)!), finger);

    void Add(string name, SimpleButton.ButtonGradationType color, bool usable)
    {
        var button = new SimpleButton { buttonType_ = SimpleButton.ButtonType.TYPE_M, buttonGradationType_ = color, ButtonInteractable = usable };
        // A usable button is labelled with its colour, so ButtonGreen03 reads Green03; a disabled
        // one says that it can't be used.
        button.directText_ = usable ? name.Replace("Button", "") : "使えない";
        new SceneObject(name, Canvas.Find("Colors")).Add(button);
    }
}
