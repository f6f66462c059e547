namespace Quorlane.Client;

/// <summary>Items in the order in which they were read. Who shows them sorts them.</summary>
public class ItemPack : List<Item>;

/// <summary>What a party carries in a dungeon.</summary>
public sealed class ItemBag : ItemPack;
