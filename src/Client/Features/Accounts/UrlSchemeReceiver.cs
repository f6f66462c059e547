namespace Quorlane.Client.Features.Accounts;

/// <summary>The address that the game was opened with.</summary>
[Pending]
public static class UrlSchemeReceiver
{
    public static void RefreshUrlScheme() { }
}
