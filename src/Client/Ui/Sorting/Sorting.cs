namespace Quorlane.Client.Ui.Sorting;

/// <summary>Sorts and filters lists of items and characters.</summary>
public static class Sorting
{
    static Dictionary<dg.item.kind.Index, dg.xclass.Index>? armCategories_;

    /// <param name="partywarehouse">All characters of the player. Only needed to sort by the number of characters of the same kind.</param>
    public static List<PartyStatus> SortAndFilterCharacter(IEnumerable<PartyStatus> list, SortOption opt, PartyWarehouse? partywarehouse)
    {
        var sortValue = ValueOf(opt.CharacterSortKey, partywarehouse);
        var sorted = sortValue == null ? list : list.OrderBy(sortValue).ThenBy(who => who.SortNameNumber);
        if (opt.SortOrder == SortOrder.Desc) sorted = sorted.Reverse();
        return [.. sorted.Where(who => Passes(who, opt))];
    }

    public static List<Item> SortAndFilterItem(IEnumerable<Item> list, SortOption opt)
    {
        IEnumerable<Item> sorted = list.OrderBy(ValueOf(opt)).ThenBy(SecondValueOf(opt));
        if (opt.ItemSortKey == ItemSortKey.Awakable) sorted = sorted.Reverse();
        if (opt.SortOrder == SortOrder.Desc) sorted = sorted.Reverse();
        return [.. sorted.Where(item => Passes(item, opt))];
    }

    /// <summary>Returns the class that uses this kind of weapon; 0 if there is none.</summary>
    public static dg.xclass.Index GetClassFromItemCategory(dg.item.kind.Index cls)
    {
        armCategories_ ??= SortOption.AllClasses.DistinctBy(ArmsOf).ToDictionary(ArmsOf);
        return armCategories_.GetValueOrDefault(cls);

        static dg.item.kind.Index ArmsOf(dg.xclass.Index index) => (dg.item.kind.Index)GameData.Instance.GetClassDataInfo(index).Arms;
    }

    /// <summary>Returns whether the filters let a consumable item through. Despite its name, this is not for equipment.</summary>
    public static bool equipFilter(Item item, SortOption opt)
    {
        var kind = item.KindIndex == dg.item.kind.Index.MEAT ? dg.item.kind.Index.FOOD : item.KindIndex;
        return opt.EquipFilter!.Any(type => KindOf(type) == kind);
    }

    static dg.item.kind.Index? KindOf(EquipFilterType type) => type switch
    {
        EquipFilterType.FOOD => dg.item.kind.Index.FOOD,
        EquipFilterType.POTION => dg.item.kind.Index.POTION,
        EquipFilterType.SCROLL => dg.item.kind.Index.SCROLL,
        EquipFilterType.WAND => dg.item.kind.Index.WAND,
        EquipFilterType.STONE => dg.item.kind.Index.STONE,
        EquipFilterType.OTHER => dg.item.kind.Index.OTHER,
        _ => null,
    };

    /// <summary>Returns whether the filters let an item through. Crystals are only filtered by terrain, other consumables by kind.</summary>
    static bool Passes(Item item, SortOption opt)
    {
        // In the names of the filters, "Tz" stands for terrains, and "Equip" for the kinds of consumables.
        if (item.IsCrystal) return opt.HasAllTzFileter || opt.TzFilter!.Contains(item.CrystalClassification.Terrain);
        if (item.IsConsumable) return opt.HasAllEquipFileter || equipFilter(item, opt);
        bool isRarityChosen = opt.HasAllRarityFileter || opt.RarityFilter!.Contains(item.Rarity);
        bool isTerrainChosen = opt.HasAllTzFileter || opt.TzFilter!.Contains(item.TerrainIndex);
        bool isClassChosen = opt.HasAllClassFileter || opt.ClassFilter!.Contains(GetClassFromItemCategory(item.KindIndex));
        return isRarityChosen && isTerrainChosen && isClassChosen;
    }

    /// <summary>Returns whether the list shows a character with these filters.</summary>
    static bool Passes(PartyStatus who, SortOption opt)
    {
        bool isRarityChosen = opt.HasAllRarityFileter || opt.RarityFilter!.Contains(who.GetRarity());
        bool isTerrainChosen = opt.HasAllTzFileter || opt.TzFilter!.Contains(who.Terrain);
        bool isClassChosen = opt.HasAllClassFileter || opt.ClassFilter!.Contains(who.classIndex);
        return isRarityChosen && isTerrainChosen && isClassChosen;
    }

    /// <summary>Returns a function that gets the value by which a character is sorted; null if the list must not be sorted.</summary>
    static Func<PartyStatus, int>? ValueOf(CharacterSortKey key, PartyWarehouse? warehouse) => key switch
    {
        CharacterSortKey.Timestamp => who => who.GetUniqueId(),
        CharacterSortKey.Level => who => who.GetLevel(),
        CharacterSortKey.Tz => who => (int)who.Terrain,
        CharacterSortKey.Awake => who => who.Awaked ? 1 : 0,
        CharacterSortKey.Awakable => who => who.Awakable ? 1 : 0,
        CharacterSortKey.Attack => who => who.GetAllPhysicalAttack(),
        CharacterSortKey.SAttack => who => who.GetAllSkillAttack(),
        CharacterSortKey.Defense => who => who.GetAllPhysicalDefence(),
        CharacterSortKey.Hp => who => who.GetMaxHp(),
        CharacterSortKey.Class => who => who.GetClassNameId(),
        CharacterSortKey.Rarity => who => who.GetRarity(),
        CharacterSortKey.Rank => who => who.Rank,
        CharacterSortKey.Gold => who => who.SalePrice,
        CharacterSortKey.Exp => who => who.GetExperience(),
        CharacterSortKey.Speed => who => who.GetSpeed(),
        CharacterSortKey.Count => warehouse == null ? null : who => who.GetHaveCount(warehouse),
        CharacterSortKey.Locked => who => who.Lock ? 1 : 0,
        >= CharacterSortKey.None and <= CharacterSortKey.FriendLock => who => who.SortNameNumber,
        _ => throw new InvalidOperationException($"unknown sort key {key}"),
    };

    static Func<Item, IComparable> ValueOf(SortOption opt) => opt.ItemSortKey switch
    {
        ItemSortKey.Timestamp => item => opt.XTitle ? item.SortId : item.XId,
        ItemSortKey.Name when opt.XTitle => item => item.Name,
        ItemSortKey.Name => item => item.SortNameId,
        ItemSortKey.Level => item => ShownLevel(item),
        ItemSortKey.Tz => item => item.TerrainIndex,
        ItemSortKey.Awake or ItemSortKey.Awakable => item => item.UpperLevel < 1,
        ItemSortKey.Attack => item => item.IsWeapon ? item.PhysicsAttack : -1,
        ItemSortKey.SAttack => item => item.SkillAttack,
        ItemSortKey.Defense => item => item.Defence,
        ItemSortKey.SkillLevel => item => item.Level,
        ItemSortKey.Skill => item => item.AwakeSkillIndex,
        ItemSortKey.Rarity => item => item.Rarity,
        ItemSortKey.Gold => item => item.Price,
        ItemSortKey.Count => item => item.Count,
        ItemSortKey.Class => item => item.ClassIndex,
        _ => item => item.KindIndex,
    };

    /// <summary>Returns a function for the second sort value, which decides between items whose first value is the same.</summary>
    static Func<Item, int> SecondValueOf(SortOption opt)
    {
        if (opt.ItemSortKey != ItemSortKey.Name) return item => item.BookNum;
        if (opt.XTitle) return item => item.SortNameId;
        return ShownLevel;
    }

    static int ShownLevel(Item item)
    {
        if (item.IsCrystal) return item.Count;
        return item.IsShowLevel() ? item.Level : 0;
    }
}
