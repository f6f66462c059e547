namespace Quorlane.Client.Features.Accounts;

/// <summary>Links the player's account with another service, and brings it to another device.</summary>
[Pending]
public static class SNSDataLinkage
{
    /// <summary>Whose account it is.</summary>
    public sealed record LinkagePlayer(int PlayerId, string PlayerName);
}
