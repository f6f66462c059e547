namespace Quorlane.Client.Shell;

/// <summary>The texts of the dungeon. Each member's value is the hash of its name.</summary>
[Pending]
public enum MESSAGE_MD_DUNGEON : uint;
