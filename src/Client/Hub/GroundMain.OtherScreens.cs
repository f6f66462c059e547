namespace Quorlane.Client.Hub;

// Methods that open the other screens of the hub, which are not about characters or items.
public sealed partial class GroundMain
{
    public void OnOpenSchooTopLeftMenu() => SetFrame("menu/School/SchoolLeftWindow");
    public void OnOtherMenu() => SetFrame("menu/OtherTop");
}
