namespace Quorlane.Client.Boot;

/// <summary>The bar that phones have above a game. A desktop has none, so there is nothing to show or hide.</summary>
public static class StatusBarManager
{
    public static void Show(bool isShow) { }
}
