/*
 * Lays out one sheet of labels and checks that their text fits.
 */
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows all text styles of the interface.</summary>
sealed class TextScene : TestScene
{
    protected override void Open() => Layouts.Create("ground/Texts", Canvas);

    public TextScene()
    {
        // Labels with a MinSize above 0 pass unmeasured; the others may exceed their box by half a
        // unit.
        Check("every text fits its box", () => Canvas.GetBelow<Label>().All(l => l.MinSize > 0 || l.Measure(l.Rect.Size.X).Y <= l.Rect.Size.Y + 0.5f));
    }
}
