/*
 * Supplies the choices that SortDialog offers and the words that it and SortHeader show for the
 * current settings. The dialog picks one array of sort keys by the mode of the list, then looks up
 * each button's name by the key's number. The arrays of classes, rarities, terrains and kinds fill
 * its filter groups, and MakeDefault copies them so that a new setting starts with everything
 * chosen.
 */
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Ui.Sorting;

/// <summary>This part of the class lists all sort keys and filters, and their names.</summary>
public sealed partial class SortOption
{
    /// <summary>
    /// Filled on the first use of AllClasses, which reads GameData, so the game data must be loaded
    /// by then. Later changes to the table do not reach this array.
    /// </summary>
    static dg.xclass.Index[]? allClasses_;
    static dg.terrain.Index[]? allTzs_;

    /// <summary>
    /// The dialog puts each number into a sprite name after a fixed 0, so 3 gives
    /// "Ui_Icon_ItemIconStar_Normal_03".
    /// </summary>
    public static readonly int[] AllRarities = [1, 2, 3, 4, 5, 6];
    /// <summary>
    /// Runs in the order of the values, FOOD = 0 to OTHER = 5. The dialog uses them as indexes into
    /// consumableFilters, so a new kind needs an entry there too.
    /// </summary>
    public static readonly EquipFilterType[] AllEquips = Enum.GetValues<EquipFilterType>();

    // The sort keys that the dialog offers, in the order of its buttons. They depend on what the list shows.
    public static readonly CharacterSortKey[] AllCharacterSortKeys =
    [
        CharacterSortKey.Timestamp, CharacterSortKey.Name, CharacterSortKey.Level, CharacterSortKey.Tz, CharacterSortKey.Attack,
        CharacterSortKey.SAttack, CharacterSortKey.Defense, CharacterSortKey.Hp, CharacterSortKey.Class, CharacterSortKey.Rarity,
        CharacterSortKey.Rank, CharacterSortKey.LimitBreak, CharacterSortKey.Gold, CharacterSortKey.Exp, CharacterSortKey.Speed,
        CharacterSortKey.Count, CharacterSortKey.Locked,
    ];
    /// <summary>
    /// Keep Rarity in each array of character keys: MakeDefault selects it, and without its button
    /// the dialog would mark no key.
    /// </summary>
    public static readonly CharacterSortKey[] EposodeCharacterSortKeys =
        [CharacterSortKey.Name, CharacterSortKey.Tz, CharacterSortKey.Class, CharacterSortKey.Rarity];
    /// <summary>
    /// Serves the friend and guild lists, which come after CharacterEpisode in Mode.
    /// </summary>
    public static readonly CharacterSortKey[] FriendCharacterSortKeys =
    [
        CharacterSortKey.LastPlay, CharacterSortKey.Register, CharacterSortKey.SchoolRank, CharacterSortKey.Tz, CharacterSortKey.Name,
        CharacterSortKey.Level, CharacterSortKey.Rarity, CharacterSortKey.Attack, CharacterSortKey.SAttack, CharacterSortKey.Defense,
        CharacterSortKey.Hp, CharacterSortKey.Class, CharacterSortKey.Rank, CharacterSortKey.LimitBreak, CharacterSortKey.Speed,
        CharacterSortKey.FriendName, CharacterSortKey.FriendLock,
    ];
    /// <summary>
    /// Serves the item lists other than home items and titles. Some keys do not suit consumables or
    /// crystals; the dialog then asks for confirmation on OK.
    /// </summary>
    public static readonly ItemSortKey[] AllItemSortKeys =
    [
        ItemSortKey.Timestamp, ItemSortKey.Name, ItemSortKey.Level, ItemSortKey.Tz, ItemSortKey.Awake, ItemSortKey.Awakable, ItemSortKey.Attack,
        ItemSortKey.SAttack, ItemSortKey.Defense, ItemSortKey.Category, ItemSortKey.Rarity, ItemSortKey.Gold, ItemSortKey.Count, ItemSortKey.Class,
    ];
    /// <summary>
    /// Holds just the key that DefaultItemKey selects for home items.
    /// </summary>
    public static readonly ItemSortKey[] HomeItemSortKeys = [ItemSortKey.Name];
    public static readonly ItemSortKey[] TitleItemSortKeys = [ItemSortKey.Timestamp, ItemSortKey.Name];

    // The names of the sort keys, indexed by the sort key.
    public static readonly MESSAGE_MD_COMMON[] CharacterSortKeyMessageId =
    [
        SORT_DIALOG__BUTTON_SORT_NONE, SORT_DIALOG__BUTTON_SORT_TIMESTAMP, SORT_DIALOG__BUTTON_SORT_CHARA_NAME, SORT_DIALOG__BUTTON_SORT_LEVEL,
        SORT_DIALOG__BUTTON_SORT_TZ, SORT_DIALOG__BUTTON_SORT_AWAKE, SORT_DIALOG__BUTTON_SORT_AWAKABLE, SORT_DIALOG__BUTTON_SORT_ATTACK,
        SORT_DIALOG__BUTTON_SORT_DEFENSE, SORT_DIALOG__BUTTON_SORT_HP, SORT_DIALOG__BUTTON_SORT_CLASS, SORT_DIALOG__BUTTON_SORT_RARITY,
        SORT_DIALOG__BUTTON_SORT_RANK, SORT_DIALOG__BUTTON_SORT_LIMIT_BREAK, SORT_DIALOG__BUTTON_SORT_CHARACTER_GOLD, SORT_DIALOG__BUTTON_SORT_EXP,
        SORT_DIALOG__BUTTON_SORT_LAST_PLAY, SORT_DIALOG__BUTTON_SORT_SCHOOL_RANK, SORT_DIALOG__BUTTON_SORT_REGISTER, SORT_DIALOG__BUTTON_SORT_SPEED,
        SORT_DIALOG__BUTTON_SORT_NUMBER, SORT_DIALOG__BUTTON_SORT_LOCK, SORT_DIALOG__BUTTON_SORT_S_ATTACK, SORT_DIALOG__BUTTON_SORT_USER_NAME,
        SORT_DIALOG__BUTTON_SORT_FAVORITE,
    ];
    /// <summary>
    /// Not interchangeable with the character table: number 14 is Count here, but Gold there.
    /// </summary>
    public static readonly MESSAGE_MD_COMMON[] ItemSortKeyMessageId =
    [
        SORT_DIALOG__BUTTON_SORT_NONE, SORT_DIALOG__BUTTON_SORT_TIMESTAMP, SORT_DIALOG__BUTTON_SORT_NAME, SORT_DIALOG__BUTTON_SORT_LEVEL,
        SORT_DIALOG__BUTTON_SORT_TZ, SORT_DIALOG__BUTTON_SORT_AWAKE, SORT_DIALOG__BUTTON_SORT_AWAKABLE, SORT_DIALOG__BUTTON_SORT_ATTACK,
        SORT_DIALOG__BUTTON_SORT_DEFENSE, SORT_DIALOG__BUTTON_SORT_SKILL_LEVEL, SORT_DIALOG__BUTTON_SORT_CATEGORY, SORT_DIALOG__BUTTON_SORT_SKILL,
        SORT_DIALOG__BUTTON_SORT_RARITY, SORT_DIALOG__BUTTON_SORT_GOLD, SORT_DIALOG__BUTTON_SORT_NUMBER, SORT_DIALOG__BUTTON_SORT_CLASS,
        SORT_DIALOG__BUTTON_SORT_S_ATTACK,
    ];

    /// <summary>All classes that the player's characters can have, in the order of the table.</summary>
    public static dg.xclass.Index[] AllClasses => allClasses_ ??=
    [
        .. from index in ListEnum<dg.xclass.Index>()
           let row = GameData.Instance.GetClassDataInfo(index)
           where (row.Flags & (uint)dg.xclass.Flags.FLAGS_DUMMY) == 0
           orderby row.SortIndex
           select index,
    ];

    /// <summary>All terrains. NONE at the end is for characters and items without a terrain.</summary>
    public static dg.terrain.Index[] AllTzs => allTzs_ ??= [.. ListEnum<dg.terrain.Index>(), dg.terrain.Index.NONE];

    /// <summary>Returns all values of an enum except NONE and MAX.</summary>
    public static T[] ListEnum<T>() where T : struct, Enum => [.. Enum.GetValues<T>().Where(value => $"{value}" is not ("NONE" or "MAX"))];

    /// <summary>
    /// Meaningful only if SortType is Character; in the defaults for items, this key is merely
    /// Timestamp.
    /// </summary>
    public string GetCaharacterSortKeyName() => Words.Of(CharacterSortKeyMessageId[(int)CharacterSortKey]);
    public string GetItemSortKeyName() => Words.Of(ItemSortKeyMessageId[(int)ItemSortKey]);
    public string GetSortOrderName() => NameOf(SortOrder);
    /// <summary>
    /// Reads the flag that the dialog sets on closing, and does not compare the filter lists
    /// itself. The "disable" message also labels the NONE terrain in the dialog.
    /// </summary>
    public string GetFilterEnableMessage() => Words.Of(FilterEnabled ? SORT_DIALOG_FILTER_ENABLE : SORT_DIALOG_FILTER_DISABLE);

    internal static string NameOf(SortOrder order) => Words.Of(order == SortOrder.Desc ? SORT_DIALOG__BUTTON_ORDER_DESC : SORT_DIALOG__BUTTON_ORDER_ASC);
}
