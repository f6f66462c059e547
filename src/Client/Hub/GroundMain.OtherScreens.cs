namespace Quorlane.Client.Hub;

// Opens the remaining screens that have a button in a menu.
public sealed partial class GroundMain
{
    public void OnOpenSchooTopLeftMenu() => SetFrame("menu/School/SchoolLeftWindow");
    public void OnOtherMenu() => SetFrame("menu/OtherTop");
}
