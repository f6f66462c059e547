using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>One slot for a weapon, an armour or a ring. It shows the item, or that the slot is empty or locked.</summary>
public sealed class EquipIconAllUI : Component
{
    /// <summary>The lowest rarity with which a character can wear a ring.</summary>
    const int LowestRarityForRing = Const.GameData.EquipAccessoryRarity;

    public enum EquipType { WEAPON, ARMOR, ACCESSORIES }

    EquipType equipType_;

    public AppButton NoItemBtn { get; set; } = null!;
    public AppButton LockItemBtn { get; set; } = null!;
    public Image NoItemPicture { get; set; } = null!;
    public ItemThumbnail ItemThumbnail { get; set; } = null!;
    public Label ItemName { get; set; } = null!;
    public Image Frame { get; set; } = null!;
    public SceneObject BlankItemIcon { get; set; } = null!;

    public static EquipIconAllUI? CreateUI(SceneObject parentObj, EquipType type, string name)
    {
        var icon = MenuTemplate.Replace<EquipIconAllUI>(parentObj, name);
        icon?.LoadNotIcon(type);
        return icon;
    }

    public void LoadNotIcon(EquipType type)
    {
        equipType_ = type;
        string suffix = type switch
        {
            EquipType.WEAPON => "Weapon",
            EquipType.ARMOR => "Armor",
            _ => "Accessories",
        };
        // This picture is visible while the slot is empty.
        NoItemPicture.Sprite = IconManager.GetIcon("skillicon", "UI_NotEquippedIcon_" + suffix);
    }

    /// <summary>Shows a blank slot. Used for characters that only serve as materials, because they wear nothing.</summary>
    public void SetLockEquip()
    {
        Show(item: null, isEmpty: false, isLocked: false);
        ItemName.Object.Active = false;
        Frame.Object.Active = false;
        BlankItemIcon.Active = true;
    }

    public void SetEquipItem(int characterRarity, Item? item)
    {
        bool isSlotForRing = equipType_ == EquipType.ACCESSORIES;
        bool isLocked = isSlotForRing && characterRarity < LowestRarityForRing;
        var shownItem = isLocked ? null : item;
        Show(shownItem, isEmpty: !isLocked && shownItem == null, isLocked);
        ItemName.Object.Active = true;
        Frame.Object.Active = shownItem == null;
        BlankItemIcon.Active = false;
        // The label below the slot always says "weapon", "armour" or "ring", and not the name of the item.
        ItemName.Text = NameOfSlot(equipType_);
    }

    static string NameOfSlot(EquipType type) => Words.Of(type switch
    {
        EquipType.WEAPON => MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_1,
        EquipType.ARMOR => MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_2,
        _ => MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_3,
    });

    void Show(Item? item, bool isEmpty, bool isLocked)
    {
        ItemThumbnail.Object.Active = item != null;
        NoItemBtn.Object.Active = isEmpty;
        LockItemBtn.Object.Active = isLocked;
        ItemThumbnail.ShowLevel = true;
        ItemThumbnail.Item = item;
    }
}
