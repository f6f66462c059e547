namespace Quorlane.Records;

/// <summary>Who is marked on the map of a floor. All other numbers are foes, too.</summary>
public enum MapBeing { Foe, Leader = 2, Member, Shopkeeper, Boss, Victim = 8 }

/// <summary>What is marked there.</summary>
public enum MapThing { Item, Trap, Stairs, Portal, Gimmick }
