using System.Text.Json;

namespace Quorlane.Client.Ui.Sorting;

/// <summary>The player's settings for one list: the sort key, the order and the filters. The device stores them.</summary>
public sealed partial class SortOption
{
    /// <summary>The lists of the hub that can be sorted. The lists of characters come first, and then those of items.</summary>
    public enum Mode
    {
        CharacterSelect, CharacterStreangthBase, CharacterStreangthMaterial, CharacterLimitBreakBase, CharacterLimitBreakMaterial, CharacterAwaking,
        CharacterTeamEdit, CharacterEpisode, CharacterFriendList, CharacterFriendSearch, CharacterFriendAllow, CharacterGuildList,
        CharacterGuildRegister, ItemSelect, ItemEquip, ItemHomeItem, ItemCraft_Arms, ItemCraft_Armor, ItemCraft_Ring, ItemCraft_Expendables, ItemStrengthBase,
        ItemStrengthMaterial, ItemStrengthAwake, ItemStrengthSkill, ItemDisassemble, ItemBag, ItemTitle,
    }

    public enum Type { Character, Item }

    /// <summary>The kind of items in a list.</summary>
    public enum ItemMode { None, EquipItem, ConsumeItem, Crystal }

    public const int CurrentVersion = 1;

    /// <summary>The last sort settings of each list. They only count while the device also stores them; otherwise, the list uses the defaults.</summary>
    public static Dictionary<Mode, SortOption> SavedSortSettings { get; } = [];

    // Do not rename these properties, because the device stores them by their names.
    public int Version { get; set; } = CurrentVersion;
    /// <summary>Whether the player has confirmed the dialog. False if he has cancelled it.</summary>
    public bool Ok { get; set; }
    public Type SortType { get; set; }
    public SortOrder SortOrder { get; set; }
    public CharacterSortKey CharacterSortKey { get; set; }
    public ItemSortKey ItemSortKey { get; set; }
    /// <summary>Whether all classes are chosen, so that the list is not filtered by class.</summary>
    public bool HasAllClassFileter { get; set; } = true;
    public List<dg.xclass.Index>? ClassFilter { get; set; }
    public bool HasAllRarityFileter { get; set; } = true;
    public List<int>? RarityFilter { get; set; }
    public bool HasAllTzFileter { get; set; } = true;
    public List<dg.terrain.Index>? TzFilter { get; set; }
    public bool HasAllEquipFileter { get; set; } = true;
    public List<EquipFilterType>? EquipFilter { get; set; }
    public bool FilterEnabled { get; set; }
    /// <summary>Whether these settings are for the list of the player's titles.</summary>
    public bool XTitle { get; set; }

    /// <summary>Returns the player's settings for a list, or the default settings if the device stores none of this version.</summary>
    public static SortOption GetSortOptionByMode(Mode mode)
    {
        if (SavedSortSettings.TryGetValue(mode, out var known) && KeyValueStore.Shared.Has(KeyOf(mode))) return known;
        if (ReadStored(mode) is not { Version: CurrentVersion } stored) return MakeDefault(mode);
        SaveSortOption(mode, stored);
        return stored;
    }

    public static void SaveSortOption(Mode mode, SortOption opt)
    {
        SavedSortSettings[mode] = opt;
        KeyValueStore.Shared.Set(KeyOf(mode), JsonSerializer.Serialize(opt));
    }

    public static Type GetTypeByMode(Mode mode) => mode switch
    {
        >= Mode.CharacterSelect and <= Mode.CharacterGuildRegister => Type.Character,
        >= Mode.ItemSelect and <= Mode.ItemTitle => Type.Item,
        _ => throw new ArgumentOutOfRangeException(nameof(mode), $"unknown mode {mode}"),
    };

    /// <summary>The keys under which the device stores the settings of all lists.</summary>
    internal static IEnumerable<string> Keys => Enum.GetValues<Mode>().Select(KeyOf);

    static string KeyOf(Mode mode) => $"SortOption.{mode}";

    static SortOption? ReadStored(Mode mode)
    {
        string text = KeyValueStore.Shared.GetString(KeyOf(mode));
        try { return text == "" ? null : JsonSerializer.Deserialize<SortOption>(text); }
        catch (JsonException error)
        {
            DebugSystem.PrintError($"The stored order of {mode} cannot be read: {error.Message}");
            return null;
        }
    }

    internal static SortOption MakeDefault(Mode mode)
    {
        var type = GetTypeByMode(mode);
        bool isForTitles = mode == Mode.ItemTitle;
        bool isDescending = type == Type.Character || mode is Mode.ItemStrengthBase or Mode.ItemStrengthMaterial;
        return new()
        {
            SortType = type,
            CharacterSortKey = type == Type.Character ? CharacterSortKey.Rarity : CharacterSortKey.Timestamp,
            ItemSortKey = DefaultItemKey(mode, type),
            SortOrder = isDescending ? SortOrder.Desc : SortOrder.Asc,
            // Choose everything in each filter. "Tz" stands for terrain, and "Equip" for the kind of a consumable item.
            ClassFilter = [.. AllClasses],
            RarityFilter = [.. AllRarities],
            TzFilter = [.. AllTzs],
            EquipFilter = [.. AllEquips],
            XTitle = isForTitles,
        };
    }

    static ItemSortKey DefaultItemKey(Mode mode, Type type) => mode switch
    {
        Mode.ItemHomeItem => ItemSortKey.Name,
        Mode.ItemStrengthBase or Mode.ItemStrengthMaterial or Mode.ItemDisassemble => ItemSortKey.Level,
        Mode.ItemStrengthAwake => ItemSortKey.Awakable,
        // "Tz" stands for terrain. Items get their skills by awakening for a terrain, so sort them by this terrain.
        Mode.ItemStrengthSkill => ItemSortKey.Tz,
        Mode.ItemTitle => ItemSortKey.Timestamp,
        _ => type == Type.Item ? ItemSortKey.Category : ItemSortKey.Timestamp,
    };
}
