/*
 * Lays out the sheet of controls and keeps the main button pressed for a moment.
 */
using Quorlane.Engine;

namespace Quorlane.Scenes;

sealed class ControlsScene : TestScene
{
    protected override void Open() => Layouts.Create("ground/Controls", Canvas);

    public ControlsScene()
    {
        Do("hold", () => Player.Press(Player.MiddleOf(Canvas.Find("Main")!)));
        Wait(0.1f);
    }
}
