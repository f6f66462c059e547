namespace Quorlane.Client.Features.Accounts;

/// <summary>Leads to an app in which players show others how they play.</summary>
[Pending]
public static class DialogMirrativ
{
    public static Promise<int> Open() => Promise.Resolved(0);
}
