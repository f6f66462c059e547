namespace Quorlane.Client;

/// <summary>A list of items in the order in which they were read. Screens sort it themselves.</summary>
public class ItemPack : List<Item>;

/// <summary>The items that a party carries in a dungeon.</summary>
public sealed class ItemBag : ItemPack;
