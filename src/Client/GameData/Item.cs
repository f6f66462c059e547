using static Quorlane.Records.dg.item.kind.Index;

namespace Quorlane.Client;

/// <summary>An item for display on screens: an item that the player owns, a kind of item, or a title.</summary>
public sealed partial class Item
{
    /// <summary>The highest level of an item before its limit is raised.</summary>
    const int UsualMaxLevel = 5;

    /// <summary>The table row of the item; null until one of the Read methods has been called.</summary>
    KorvoItemDataInfoLite? info_;
    int maxLevel_;
    dg.terrain.Index awakeTerrainIndex_;
    xd.CrystalClassification.DataInfo? crystalClassification_;

    public string Name { get; set; } = "";
    /// <summary>The name that is written on the item's icon.</summary>
    public string TextName { get; set; } = "";
    public string Desc { get; private set; } = "";
    public string IconImage { get; private set; } = "";
    public string OnePictureImage { get; private set; } = "";
    public string Thumbnail { get; private set; } = "";

    public dg.item.Index Id { get; private set; }
    /// <summary>
    /// The unique id of an item that the player owns. 0 for items without an owner, and <see cref="uint.MaxValue"/> for items of other players.
    /// </summary>
    public uint XId { get; set; }
    /// <summary>The unique id of the item. Lists also show titles as items. For a title, this is the index of its table row.</summary>
    public uint UniqueId { get; private set; }
    /// <summary>The id of the character that wears the item; 0 if none does.</summary>
    public uint OwnerXid { get; set; }

    public int SortId { get; set; }
    public int SortNameId { get; set; }
    public int BookNum { get; private set; }
    public int Rarity { get; private set; } = 1;
    public int Level { get; private set; } = 1;
    /// <summary>The awakening level of the item; 0 if it was never awakened.</summary>
    public int UpperLevel { get; private set; }
    public bool LevelEnable { get; private set; } = true;
    public int PhysicsAttack { get; set; }
    public int SkillAttack { get; set; }
    public int Defence { get; set; }
    public int SkillDefence { get; set; }
    public dg.xclass.Index ClassIndex { get; set; }
    /// <summary>The skill that the item received when it was awakened.</summary>
    public dg.skill.Index AwakeSkillIndex { get; private set; }
    /// <summary>The skills that all items of this kind have.</summary>
    public dg.skill.Index[] DefaultSkillIndexArray { get; private set; } = new dg.skill.Index[4];

    /// <summary>Bits of <see cref="dg.item.Flags"/>.</summary>
    public uint Flags { get; set; }
    /// <summary>The item's flags during a run, bits of <see cref="KorvoConst.ItemFlag"/>.</summary>
    public uint DungeonFlags { get; set; }
    /// <summary>The item's flags while a character wears it, bits of <see cref="KorvoConst.ItemFlag"/>.</summary>
    public uint EquipFlags { get; set; }
    public bool Lock { get; set; }
    /// <summary>Whether the item has the same terrain as the character that wears it.</summary>
    public bool IsBestMatchEquip { get; set; }

    public int Price { get; set; }
    public int Count { get; set; } = 1;
    /// <summary>The count as a text for the screen, such as "×3"; empty for a single item. For crystals the text is their level.</summary>
    public string Amount
    {
        get
        {
            if (IsCrystal) return $"Lv{Count}";
            return Count > 1 ? $"×{Count}" : "";
        }
    }
    /// <summary>How many pieces of this item the player has selected in a list.</summary>
    public int Select { get; set; }

    public int MaxLevel => maxLevel_ == 0 ? UsualMaxLevel : maxLevel_;
    public bool IsLimitBreak => maxLevel_ > UsualMaxLevel;
    public dg.item.kind.Index KindIndex => (dg.item.kind.Index)(info_?.kind ?? 0);

    /// <summary>The terrain that the item received when it was awakened; NONE if it was never awakened.</summary>
    public dg.terrain.Index TerrainIndex
    {
        get => info_ == null ? dg.terrain.Index.NONE : awakeTerrainIndex_;
        set => awakeTerrainIndex_ = value;
    }

    public xd.CrystalClassification.DataInfo CrystalClassification =>
        crystalClassification_ ??= GameData.Instance.ReadCrystalClassificationDataInfo(Id);

    public bool IsConsumable => ((dg.item.Flags)Flags).HasFlag(dg.item.Flags.FLAGS_CONSUMABLE);
    public bool IsBoxed => (DungeonFlags & KorvoConst.ItemFlag.BoxedRewardFlag) != 0;
    /// <summary>Whether the game only stores how many pieces the player has, without an id for each piece. True for materials and titles.</summary>
    public bool IsHomeItem => info_?.homeItemKind > 0;
    public bool IsShowLevel() => LevelEnable && KindIndex != RING;
    public bool IsXTitle() =>
        (int)Id is Const.ItemIndex.TITLE_UI_01 or Const.ItemIndex.TITLE_UI_02 or Const.ItemIndex.TITLE_UI_03 or Const.ItemIndex.TITLE_UI_04;

    public bool IsWeapon => KindIndex < ARMOR;
    public bool IsArmor => KindIndex == ARMOR;
    public bool IsEquipmentItem => KindIndex is > NONE and <= RING;
    /// <summary>The category of the item. Items of one category are worn in the same slot.</summary>
    public int Category => GameData.Instance.GetItemKindData(KindIndex).Category;
    public bool IsGeneralColor => KindIndex > RING;
    public bool IsConsumableKind => KindIndex is >= POTION and <= MONEY;
    public bool IsOtherKind => KindIndex is >= WANTED and <= STAIRS;
    public bool IsGimmick => KindIndex is >= TRAP and <= DUMMY;
    public bool IsElement => KindIndex == ELEMENT;
    public bool IsWanted => KindIndex == WANTED;
    public bool IsCrystal => KindIndex == RECIPE;
    public bool IsNoRarity => KindIndex is >= POTION and <= STAIRS and not WANTED;

    public void SetLevel(int level) => Level = level;

    /// <summary>Fills this object with invented values, to test how an item is shown.</summary>
    /// <param name="icon">The new icon; null to keep the current one.</param>
    public void SetDebugInfo(string name, int sortId, int rarity, int level, string desc, string? icon, int upperLevel)
    {
        Name = name;
        SortId = sortId;
        Rarity = rarity;
        Level = level;
        Desc = desc;
        IconImage = icon ?? IconImage;
        UpperLevel = upperLevel;
    }

    public Item Copy()
    {
        var copy = (Item)MemberwiseClone();
        copy.DefaultSkillIndexArray = [.. DefaultSkillIndexArray];
        return copy;
    }
}
