using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>Shows the name and the items of one bag, and which of the eight bags it is.</summary>
public sealed class ItemBagPanel : Component
{
    /// <summary>The content of the bag, which slides in when the player switches to another bag.</summary>
    public SceneObject bagContent_ { get; set; } = null!;
    public ItemThumbnail[] mybagItemThumbnails { get; set; } = [];
    public Label textItemBagName { get; set; } = null!;
    public Label textMyBagName { get; set; } = null!;
    /// <summary>Shows how many items are in the bag, and how many fit into it.</summary>
    public Label textItemBagNumber { get; set; } = null!;
    public SceneObject[] Dots { get; set; } = [];
    /// <summary>The buttons that switch to other bags or rename this one. Hidden while the player packs the bag.</summary>
    public SceneObject[] ViewButtons { get; set; } = [];
    /// <summary>The text that is visible while the player packs the bag.</summary>
    public SceneObject bagEditing_ { get; set; } = null!;
    /// <summary>The text that is visible while the player marks items that the companions must not use.</summary>
    public SceneObject bagAILocking_ { get; set; } = null!;

    /// <summary>Shows a bag, which is a list of items from the warehouse. Items that the warehouse no longer has get a warning sign.</summary>
    public void Show(ItemBagSet bag, bool showsNames)
    {
        textItemBagName.Text = bag.Name;
        textMyBagName.Text = $"MY BAG {bag.Index + 1}";
        textItemBagNumber.Text = $"{bag.Count}/{mybagItemThumbnails.Length}";
        for (int i = 0; i < Dots.Length; i++) Dots[i].Active = i == bag.Index;
        for (int i = 0; i < mybagItemThumbnails.Length; i++)
        {
            var packed = i < bag.Count ? bag[i] : null;
            ShowItem(mybagItemThumbnails[i], packed, showsNames);
        }
    }

    static void ShowItem(ItemThumbnail thumbnail, ItemBagSetItem? packed, bool showsName)
    {
        thumbnail.Object.Active = packed != null;
        thumbnail.Object.Name = $"ItemThumbnail:{packed?.XId ?? 0}";
        if (packed == null) return;
        var item = GameData.Instance.GetItemWarehouse().GetItem(packed.XId);
        thumbnail.ShowOnAlert = item == null;
        // NoUse means that the companions must not use the item.
        thumbnail.ShowAILock = packed.NoUse != 0;
        thumbnail.ShowOnName = showsName;
        thumbnail.Item = item ?? Missing(packed);
    }

    public void ShowState(bool isEdit, bool isAILock)
    {
        foreach (var button in ViewButtons) button.Active = !isEdit;
        bagEditing_.Active = isEdit && !isAILock;
        bagAILocking_.Active = isAILock;
    }

    static Item Missing(ItemBagSetItem packed)
    {
        var item = Item.FromIndex((int)packed.Index);
        item.XId = packed.XId;
        return item;
    }
}
