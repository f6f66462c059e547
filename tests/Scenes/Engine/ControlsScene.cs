/*
 * Puts the sheet of controls on the canvas, ties its page toggles and volume slider to what they
 * change, and works them as a player would. Fingers are numbered from zero in Hold and LetGo, so a
 * hold must be followed by letting go of as many.
 */
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows all controls of the interface, page by page.</summary>
sealed class ControlsScene : ClientScene
{
    static readonly string[] pages = ["Buttons", "Inputs", "Lists", "Grounds"];

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Controls", Canvas);
        // Each toggle handles only its own page, showing it when turned on and hiding it when
        // turned off.
        foreach (string page in pages)
            Canvas.Find(page)!.Get<Toggle>()!.Changed.Add<bool>(on => Canvas.Find(page + "Page")!.Active = on);
        var number = Canvas.Find("VolumeNumber")!.Get<Label>()!;
        // The slider's value is shown in hundredths without decimals: 0.25 becomes "25".
        Canvas.Find("Volume")!.Get<Slider>()!.Changed.Add<float>(value => number.Text = $"{value * 100:0}");
    }

    public ControlsScene()
    {
        Do("hold one button of each kind", () => Hold("MainHeld", "SecondHeld", "DangerHeld", "PlainHeld", "RoundHeld"));
        Look("buttons");
        Do("let go", () => LetGo(5));
        Tap("Inputs");
        Check("the other page shows", () => Canvas.Find("InputsPage")!.Active && !Canvas.Find("ButtonsPage")!.Active);
        Tap("Box");
        Check("the box is ticked", () => Canvas.Find("Box")!.Get<Toggle>()!.IsOn);
        Do("drag the volume down", () => Player.Drag(Canvas.Find("Volume")!, new(-150, 0)));
        Check("its number follows", () => int.Parse(Canvas.Find("VolumeNumber")!.Get<Label>()!.Text) is > 0 and < 30);
        Tap("Name");
        Look("inputs");
        Tap("Lists");
        Do("hold a row", () => Hold("RowHeld"));
        Look("lists");
        Do("let go", () => LetGo(1));
        Do("scroll the list", () => Player.Drag(Canvas.Find("List")!, new(0, 120), 20));
        Tap("Grounds");
    }

    void Hold(params string[] names)
    {
        // Gives each control a finger of its own, so that all stay pressed together.
        for (int i = 0; i < names.Length; i++) Player.Press(Player.MiddleOf(Canvas.Find(names[i])!), i);
    }

    static void LetGo(int fingers)
    {
        for (int i = 0; i < fingers; i++) Player.Lift(i);
    }
}
