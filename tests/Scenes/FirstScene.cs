/*
 * Opens the title layout and checks its heading; a missing label fails the check without an
 * exception.
 */
using Quorlane.Engine;

namespace Quorlane.Scenes;

sealed class FirstScene : TestScene
{
    protected override void Open() => Layouts.Create("system/First", Canvas);

    public FirstScene() => Check("the title is there", () => Canvas.Find("Title")?.Get<Label>()?.Text == "地下への門");
}
