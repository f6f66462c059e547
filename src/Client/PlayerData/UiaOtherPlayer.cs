using Quorlane.Client.Characters;

namespace Quorlane.Client.PlayerData;

/// <summary>What another player shows of themselves.</summary>
[Pending]
public sealed class UiaOtherPlayer
{
    /// <summary>The character that represents the player.</summary>
    public PartyStatus PartyStatus { get; } = new();
}
