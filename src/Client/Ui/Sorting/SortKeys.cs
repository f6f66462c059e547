/*
 * Defines the values that the sort dialog, the saved settings and the tables of names share.
 */
namespace Quorlane.Client.Ui.Sorting;

public enum SortOrder { Asc, Desc }

public enum CharacterSortKey
{
    /// <summary>
    /// The values index CharacterSortKeyMessageId and are stored as numbers, so add new keys at the
    /// end.
    /// </summary>
    None, Timestamp, Name, Level, Tz, Awake, Awakable, Attack, Defense, Hp, Class, Rarity, Rank, LimitBreak, Gold, Exp, LastPlay, SchoolRank,
    Register, Speed, Count, Locked, SAttack, FriendName, FriendLock,
}

public enum ItemSortKey
{
    None, Timestamp, Name, Level, Tz, Awake, Awakable, Attack, Defense, SkillLevel, Category, Skill, Rarity, Gold, Count, Class, SAttack,
}

/// <summary>The kinds of consumable items that have a filter.</summary>
public enum EquipFilterType { FOOD, POTION, SCROLL, WAND, STONE, OTHER }
