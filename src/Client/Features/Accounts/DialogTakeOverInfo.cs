namespace Quorlane.Client.Features.Accounts;

/// <summary>Reminds the player to keep the account somewhere else, too, before it is lost with this device.</summary>
public static class DialogTakeOverInfo
{
    public const int TakeOver = 0, Later = 1, Closed = 2;

    /// <summary>There is nowhere yet to keep it.</summary>
    [Pending] public static Promise<int> Open() => Promise.Resolved(Later);
}
