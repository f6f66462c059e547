using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Client.Hub;

// The rest of the screens that menus open, and the guest's button, which the party screen borrows.
public sealed partial class GroundMain
{
    const float ReturnTime = 0.2f;

    public void OnOpenSchooTopLeftMenu() => SetFrame("menu/School/SchoolLeftWindow");
    public void OnOtherMenu() => SetFrame("menu/OtherTop");

    /// <summary>The button fades away and goes back to its place.</summary>
    public void PartyEditFinishAnime(SceneObject target, SceneObject root, Vector3 position) =>
        target.FadeTo(0, ReturnTime).AtEnd(() =>
        {
            target.SetParent(root, keepWorld: false);
            target.Position = position;
        });
}
