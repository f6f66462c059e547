/*
 * Tries out the engine's movements on one page and checks them at chosen moments. Open makes a
 * chart for each easing and ties the buttons to their effects; the steps then press, shake, throw
 * confetti and go through the dialog. EaseChart draws a curve as a row of short quads and sends a
 * dot along it. The waits are matched to the lengths of the movements, so changing one may call
 * for changing the other.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows all kinds of movement: easings as curves, pressed buttons, punches and shakes, a dialog, and particles.</summary>
sealed class MotionScene : TestScene
{
    protected override void Open()
    {
        Layouts.Create("ground/Motion", Canvas);
        // Leaves out the first value of the enum.
        foreach (var ease in Enum.GetValues<Ease>().Skip(1)) EaseChart.Create(ease, Find("Eases"));
        OnClick("Punch", at => at.Punch(0, 24, 0.5f));
        OnClick("PunchScale", at => at.PunchScale(0.2f, 0.5f));
        OnClick("Shake", at => at.Shake(12, 6, 0.5f));
        OnClick("ShakeScale", at => at.ShakeScale(0.1f, 0.5f));
        OnClick("Celebrate", _ =>
        {
            Find("Confetti").Get<Particles>()!.Play();
            Find("Confetti2").Get<Particles>()!.Play();
        });
        OnClick("OpenDialog", _ =>
        {
            Find("Modal").Active = true;
            Find("Shade").FadeTo(0.7f, 0.3f).From(0);
        });
        OnClick("No", _ => CloseDialog());
        OnClick("Yes", _ => CloseDialog());
    }

    public MotionScene()
    {
        Do("hold all buttons", () => ForEachButton((at, finger) => Player.Press(Player.MiddleOf(at), finger)));
        Wait(0.1f);
        Check("they have given way", () => Find("Press_Button01").Scale.X < 0.95f && Find("Bg").Scale.X < 0.95f);
        Do("let go", () => ForEachButton((_, finger) => Player.Lift(finger)));
        Wait(0.1f);
        Check("the icons hop", () => Find("Icon").Scale.X > 1);
        Wait(0.3f);
        Check("all have sprung back", () => Find("Buttons").Children.All(at => at.Scale == Vector3.One));
        Tap("Shake");
        Until("it is at rest again", () => !Find("Shake").IsMoving());
        Tap("Celebrate");
        Wait(0.5f);
        Check("scraps fly", () => Find("Confetti").Get<Particles>()!.Count == 45);
        Until("all have fallen", () => Find("Confetti").Get<Particles>()!.IsFinished);
        Tap("OpenDialog");
        Wait(0.35f);
        Check("the dialog is open", () => Find("Dialog").Get<AlphaGroup>()!.Alpha == 1);
        Tap("Yes");
        Until("the dialog is closed", () => !Find("Modal").Active);
    }

    /// <summary>
    /// The index of a button is also its finger, so pressing and lifting in two passes pairs them
    /// up.
    /// </summary>
    void ForEachButton(Action<SceneObject, int> action)
    {
        var buttons = Find("Buttons").Children;
        for (int i = 0; i < buttons.Count; i++) action(buttons[i], i);
    }

    void OnClick(string name, Action<SceneObject> action) => Find(name).Get<Button>()!.Click.Add(() => action(Find(name)));

    /// <summary>
    /// The shade fades while the dialog plays its closing movement. The modal is switched off only
    /// after that movement, since hiding it earlier would cut the movement short.
    /// </summary>
    async Routine CloseDialog()
    {
        Find("Shade").FadeTo(0, 0.3f);
        await Find("Dialog").Get<Animator>()!.Play("Close_DialogCtrl");
        Find("Modal").Active = false;
    }
}

/// <summary>Draws the curve of one easing, with a dot that moves along the curve.</summary>
sealed class EaseChart : Graphic
{
    const int Steps = 48;
    const float Thickness = 3;

    Ease ease;

    public static void Create(Ease ease, SceneObject parent)
    {
        var cell = Layouts.Create("ground/MotionChart", parent);
        cell.Find("Name")!.Get<Label>()!.Text = ease.ToString();
        var chart = cell.Find("Chart")!.Add<EaseChart>();
        chart.ease = ease;
        chart.Color = Theme.Color("teal");
        var dot = cell.Find("Dot")!;
        // The grid must place the cell first, because the goals of the dot are worked out once
        // from the chart's rectangle.
        parent.Get<Grid>()!.Arrange();
        // Both movements take 1.6 seconds. With x going evenly and y following the easing, the dot
        // stays on the drawn curve.
        dot.MoveXTo(chart.Rect.Min.X + chart.Rect.Size.X, 1.6f, Ease.Linear).Loop();
        dot.MoveYTo(chart.Rect.Min.Y + chart.Rect.Size.Y, 1.6f, ease).Loop();
    }

    protected override void Populate(UiMesh mesh)
    {
        var min = Rect.Min;
        var size = Rect.Size;
        // Two thin lines mark the values 0 and 1, which shows where an easing goes beyond them.
        mesh.AddQuad(min, min + new Vector2(size.X, 1), Vector2.Zero, Vector2.One, Theme.Color("muted").WithAlpha(0.5f).Packed);
        mesh.AddQuad(min + new Vector2(0, size.Y), min + new Vector2(size.X, size.Y + 1), Vector2.Zero, Vector2.One, Theme.Color("muted").WithAlpha(0.5f).Packed);
        for (int i = 0; i < Steps; i++)
        {
            var (from, to) = (At(i), At(i + 1));
            // Half the thickness, 1.5, along the segment. Turned by a right angle it gives the
            // side: (1.5, 0) becomes (0, 1.5). Each quad also reaches that far past both of its
            // ends, so neighbours overlap and bends show no gaps.
            var along = Vector2.Normalize(to - from) * Thickness / 2;
            var side = new Vector2(-along.Y, along.X);
            mesh.AddQuad(Corner(from - along + side), Corner(from - along - side), Corner(to + along - side), Corner(to + along + side));
        }

        // Step 24 of 48 lies at half the width, at the height the easing has at 0.5.
        Vector2 At(int step) => min + size * new Vector2((float)step / Steps, ease.At((float)step / Steps));
        QuadVertex Corner(Vector2 at) => new(at.X, at.Y, Vector2.Zero, ShownColor.Packed);
    }
}
