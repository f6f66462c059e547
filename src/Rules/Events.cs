namespace Quorlane.Rules;

/// <summary>Something that happened in a run. Never rename events or their properties: checksums of recorded runs contain them.</summary>
public abstract record Event;

// Events of the run and its floors.
public sealed record FloorEntered(int Number, string Dungeon, string Terrain) : Event;
public sealed record RoundBegan(int Round) : Event;
/// <summary>The ground shakes, because the party stays too long. At 0 shakes left, it is thrown out of the dungeon.</summary>
public sealed record GroundShook(int Left) : Event;
public sealed record Asked(Question Question) : Event;
public sealed record Ended(Outcome Outcome) : Event;

// Events that tell which beings are on the floor, and where.
public sealed record Appeared(int Who, string Species, Side Side, Cell At, Direction Facing, int Level, int Hp, int MostHp) : Event;
/// <summary>A thief has escaped from the floor.</summary>
public sealed record Vanished(int Who) : Event;
public sealed record Moved(int Who, Cell From, Cell To) : Event;
public sealed record Turned(int Who, Direction Facing) : Event;
public sealed record Warped(int Who, Cell From, Cell To) : Event;
public sealed record Pushed(int Who, Cell From, Cell To) : Event;
public sealed record LeaderChanged(int Who) : Event;
/// <summary>The leader has called the companions. IsFighting tells whether some do not come yet, because they fight.</summary>
public sealed record Called(int Who, bool IsFighting) : Event;

// Events that tell what beings do to each other, and how they change.
public sealed record Acted(int Who, string Power, Direction Facing) : Event;
public sealed record Missed(int Who, int By) : Event;
public sealed record Wounded(int Who, int Amount, int Hp, int By, bool Critical, Element Element = Element.Body) : Event;
public sealed record Healed(int Who, int Amount, int Hp, bool BitByBit) : Event;
public sealed record SpChanged(int Who, int Before, int After) : Event;
public sealed record BellyChanged(int Who, int Before, int After) : Event;
public sealed record StatusBegan(int Who, string Status) : Event;
public sealed record StatusEnded(int Who, string Status) : Event;
/// <summary>A being tried something that a status forbids.</summary>
public sealed record Hindered(int Who, string Status) : Event;
public sealed record Resisted(int Who, string Status) : Event;
/// <summary>An item failed to push, move or transform this being.</summary>
public sealed record Withstood(int Who) : Event;
public sealed record CountedDown(int Who, string Status, int Turns) : Event;
public sealed record Fell(int Who, int By) : Event;
public sealed record Revived(int Who, int Hp) : Event;
public sealed record ExperienceGained(int Who, int Amount, int Total) : Event;
public sealed record LevelChanged(int Who, int Before, int After) : Event;

// Events of items.
public sealed record ItemLay(int Item, string Type, Cell At, int Count) : Event;
public sealed record ItemLeft(int Item) : Event;
public sealed record ItemTaken(int Who, int Item, string Type, int Count) : Event;
public sealed record ItemSentHome(int Who, int Item, string Type) : Event;
public sealed record MoneyChanged(int Before, int After) : Event;
public sealed record BagWasFull(int Who, int Item, string Type) : Event;
public sealed record ItemUsed(int Who, int Item, string Type) : Event;
public sealed record ItemThrown(int Who, int Item, string Type, Cell From, Cell To) : Event;
public sealed record ItemLaidDown(int Who, int Item, string Type) : Event;
public sealed record ItemLost(int Item, string Type) : Event;
public sealed record ItemChanged(int Item, string Type) : Event;
public sealed record Identified(string Type, string Guise) : Event;
public sealed record ItemStolen(int Who, int Item, string Type) : Event;
public sealed record TrapSprung(int Who, string Type, Cell At) : Event;
public sealed record TrapFound(int Item, string Type, Cell At) : Event;
/// <summary>New traps were laid. The party does not know where, so the event only has their count.</summary>
public sealed record TrapsLaid(int Count) : Event;
public sealed record TrapsCleared(int Count) : Event;
public sealed record Opened(int Who, int Item, string Type) : Event;
public sealed record FloorRevealed(string What) : Event;
public sealed record RoomLit(int Room) : Event;

// Events of shops, monster houses and bosses.
public sealed record ShopEntered(int Keeper) : Event;
/// <summary>The party has taken something from a shop. Sum is the whole debt of the party now.</summary>
public sealed record Owed(int Sum) : Event;
/// <summary>The leader has fallen, and the goods that he had not paid lie in the shop again.</summary>
public sealed record GoodsFell : Event;
public sealed record Paid(int Sum) : Event;
/// <summary>An item was paid and now belongs to the party.</summary>
public sealed record Bought(int Item, string Type, int Count, int Price) : Event;
public sealed record Sold(int Item, string Type, int Price) : Event;
public sealed record TheftNoticed(int Keeper) : Event;
public sealed record HouseWoke(int Room) : Event;
public sealed record BossMet(int Who) : Event;
/// <summary>The rage of a boss has begun, changed or ended.</summary>
public sealed record Seethed(int Who, BossRagePhase Phase, int Gauge, int Turns) : Event;
