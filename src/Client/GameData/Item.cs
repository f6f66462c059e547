using static Quorlane.Records.dg.item.kind.Index;

namespace Quorlane.Client;

/// <summary>
/// An item as screens show it: one that the player owns, a kind of item, or a title in an item's place. The readers fill it; some values are the
/// screens' own.
/// </summary>
public sealed partial class Item
{
    /// <summary>How far an item can be enhanced before its limit is broken.</summary>
    const int UsualMaxLevel = 5;

    /// <summary>Its master row; none while nothing has been read.</summary>
    KorvoItemDataInfoLite? info_;
    int maxLevel_;
    dg.terrain.Index awakeTerrainIndex_;
    xd.CrystalClassification.DataInfo? crystalClassification_;

    public string Name { get; set; } = "";
    /// <summary>The short name on its icon.</summary>
    public string TextName { get; set; } = "";
    public string Desc { get; private set; } = "";
    public string IconImage { get; private set; } = "";
    public string OnePictureImage { get; private set; } = "";
    public string Thumbnail { get; private set; } = "";

    public dg.item.Index Id { get; private set; }
    /// <summary>The number of the item itself; 0 when nobody owns it.</summary>
    public uint XId { get; set; }
    /// <summary>The same, or the number of a title.</summary>
    public uint UniqueId { get; private set; }
    /// <summary>The character that wears it; 0 for none.</summary>
    public uint OwnerXid { get; set; }

    public int SortId { get; set; }
    public int SortNameId { get; set; }
    public int BookNum { get; private set; }
    public int Rarity { get; private set; } = 1;
    public int Level { get; private set; } = 1;
    /// <summary>How often it has been awakened.</summary>
    public int UpperLevel { get; private set; }
    public bool LevelEnable { get; private set; } = true;
    public int PhysicsAttack { get; set; }
    public int SkillAttack { get; set; }
    public int Defence { get; set; }
    public int SkillDefence { get; set; }
    public dg.xclass.Index ClassIndex { get; set; }
    /// <summary>The skill that came with its awakening.</summary>
    public dg.skill.Index AwakeSkillIndex { get; private set; }
    /// <summary>The skills that are built in.</summary>
    public dg.skill.Index[] DefaultSkillIndexArray { get; private set; } = new dg.skill.Index[4];

    /// <summary>Bits of <see cref="dg.item.Flags"/>.</summary>
    public uint Flags { get; set; }
    /// <summary>Bits of <see cref="KorvoConst.ItemFlag"/>, in a run and in somebody's hands.</summary>
    public uint DungeonFlags { get; set; }
    public uint EquipFlags { get; set; }
    public bool Lock { get; set; }
    /// <summary>Its terrain is that of the character who wears it.</summary>
    public bool IsBestMatchEquip { get; set; }

    public int Price { get; set; }
    public int Count { get; set; } = 1;
    /// <summary>How many there are, if it is more than one. A crystal is one thing that has grown so far.</summary>
    public string Amount => IsCrystal ? $"Lv{Count}" : Count > 1 ? $"×{Count}" : "";
    /// <summary>How many the player has chosen.</summary>
    public int Select { get; set; }

    public int MaxLevel => maxLevel_ == 0 ? UsualMaxLevel : maxLevel_;
    public bool IsLimitBreak => maxLevel_ > UsualMaxLevel;
    public dg.item.kind.Index KindIndex => (dg.item.kind.Index)(info_?.kind ?? 0);

    /// <summary>The terrain that it was awakened to.</summary>
    public dg.terrain.Index TerrainIndex
    {
        get => info_ == null ? dg.terrain.Index.NONE : awakeTerrainIndex_;
        set => awakeTerrainIndex_ = value;
    }

    public xd.CrystalClassification.DataInfo CrystalClassification =>
        crystalClassification_ ??= GameData.Instance.ReadCrystalClassificationDataInfo(Id);

    public bool IsConsumable => ((dg.item.Flags)Flags).HasFlag(dg.item.Flags.FLAGS_CONSUMABLE);
    public bool IsBoxed => (DungeonFlags & KorvoConst.ItemFlag.BoxedRewardFlag) != 0;
    /// <summary>Of these the player owns a number, and no single pieces.</summary>
    public bool IsHomeItem => info_?.homeItemKind > 0;
    public bool IsShowLevel() => LevelEnable && KindIndex != RING;
    public bool IsXTitle() =>
        (int)Id is Const.ItemIndex.TITLE_UI_01 or Const.ItemIndex.TITLE_UI_02 or Const.ItemIndex.TITLE_UI_03 or Const.ItemIndex.TITLE_UI_04;

    public bool IsWeapon => KindIndex < ARMOR;
    public bool IsArmor => KindIndex == ARMOR;
    public bool IsEquipmentItem => KindIndex is > NONE and <= RING;
    /// <summary>Things of one category are worn at the same place.</summary>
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

    /// <summary>Makes an item up, for trying out how one is shown.</summary>
    /// <param name="icon">None leaves the present one.</param>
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
