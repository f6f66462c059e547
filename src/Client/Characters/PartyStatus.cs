namespace Quorlane.Client.Characters;

/// <summary>A character with everything that can be said about it.</summary>
[Pending]
public sealed class PartyStatus;
