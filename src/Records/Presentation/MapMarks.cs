namespace Quorlane.Records;

/// <summary>The kinds of beings on the map of a floor. Any other number stands for a foe.</summary>
public enum MapBeing { Foe, Leader = 2, Member, Shopkeeper, Boss, Victim = 8 }

/// <summary>The kinds of items on the map of a floor.</summary>
public enum MapThing { Item, Trap, Stairs, Portal, Gimmick }
