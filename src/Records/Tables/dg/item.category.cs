/*
 * Numbers the item categories that rows of dg.item.kind point to in Category.
 */
namespace Quorlane.Records.dg.item.category;

public enum Index
{
    NONE, ARMS, ARMOR, RING, POTION, SCROLL, WAND, STONE, ELEMENT, FOOD, MEAT, MONEY, WANTED, RECIPE, OTHER, TRAP, GIMMICK, STAIRS, DUMMY, MAX,
}

[Row(0xB4143A59)]
public sealed partial class DataInfo;
