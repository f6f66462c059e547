namespace Quorlane.Client.Hub;

// The rest of the screens that menus open.
public sealed partial class GroundMain
{
    public void OnOpenSchooTopLeftMenu() => SetFrame("menu/School/SchoolLeftWindow");
    public void OnOtherMenu() => SetFrame("menu/OtherTop");
}
