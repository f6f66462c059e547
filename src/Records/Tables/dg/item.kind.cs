/*
 * Divides items more finely than dg.item.category does, and keeps what the items of a kind have in
 * common, such as settings for curses and levels. An item names its kind in Kind, and the kind
 * names its category in Category.
 */
namespace Quorlane.Records.dg.item.kind;

public enum Index
{
    /// <summary>
    /// The values differ from those of the categories: ARMOR is 31 here and 2 there. Get from a
    /// kind to its category through the row and not by a cast.
    /// </summary>
    NONE, FIGHTER_ARMS, GUARDIAN_ARMS, WIZARD_ARMS, GUNNER_ARMS, PRIEST_ARMS, MERCHANT_ARMS, COOK_ARMS, ANGLER_ARMS, QUELLAN_ARMS, ZOMBIE_ARMS,
    HUNTER_ARMS, DRAGONIC_ARMS, ADDITION_03_ARMS, ADDITION_04_ARMS, ADDITION_05_ARMS, ADDITION_06_ARMS, ADDITION_07_ARMS, ADDITION_08_ARMS,
    ADDITION_09_ARMS, ADDITION_10_ARMS, ADDITION_11_ARMS, ADDITION_12_ARMS, ADDITION_13_ARMS, ADDITION_14_ARMS, ADDITION_15_ARMS,
    ADDITION_16_ARMS, ADDITION_17_ARMS, ADDITION_18_ARMS, ADDITION_19_ARMS, ADDITION_20_ARMS, ARMOR, RING, POTION, SCROLL, WAND, STONE, ELEMENT,
    FOOD, MEAT, MONEY, WANTED, RECIPE, OTHER, TRAP, TREASURE, NEREUSIUM, DOOR, DARKNESS, [Also("exit", "portal")] STAIRS, DUMMY, MAX,
}

[Row(0x70E64B8D)]
public sealed partial class DataInfo
{
    [Refers(typeof(dg.item.category.Index))] public byte Category;
    public readonly byte[] BoxRatio = new byte[3];
    [Refers(typeof(curse))] public byte CurseFlag;
    [Refers(typeof(materialGroup))] public byte MaterialGroup;
    [Refers(typeof(levelEnable))] public byte LevelEnable;
    [Refers(typeof(warehouseCapsule))] public byte WarehouseCapsuleFlag;
    [Refers(typeof(enhanceType))] public byte EnhanceType;
}

// Whether the item can be cursed. Note that 0 means yes.
public enum curse { CURSE_ENABLE, CURSE_DISABLE }
/// <summary>
/// Here and in the next two enums, too, 0 means enabled, so a byte of 1 stands for disabled.
/// </summary>
public enum materialGroup { MATERIAL_GROUP_ENABLE, MATERIAL_GROUP_DISABLE }
public enum levelEnable { LEVEL_ENABLE_ENABLE, LEVEL_ENABLE_DISABLE }
public enum warehouseCapsule { WAREHOUSE_CAPSULE_ENABLE, WAREHOUSE_CAPSULE_DISABLE }

public enum enhanceType
{
    ENHANCE_TYPE_NONE, ENHANCE_TYPE_ZANGEKI, ENHANCE_TYPE_DAGEKI, ENHANCE_TYPE_MAGEKI, ENHANCE_TYPE_SHAGEKI, ENHANCE_TYPE_BOUGU,
}
