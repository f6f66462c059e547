namespace Quorlane.Client.Boot;

/// <summary>Shows or hides the status bar of phones. Desktops have no such bar, so this does nothing.</summary>
public static class StatusBarManager
{
    public static void Show(bool isShow) { }
}
