using Quorlane.Client.Hub;
using Quorlane.Client.Items;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>
/// An item as a square icon, with whatever is to be known of it: who wears it, its stars, its kind and terrain, marks, and small texts. Screens set
/// what shall show and then the item, or call <see cref="Redraw"/>.
/// </summary>
public sealed partial class ItemThumbnail : Thumbnail
{
    /// <summary>Marks that screens put on an item; the first seven are bags.</summary>
    [Flags]
    public enum Stat
    {
        None = 0, Bag1 = 1, Bag2 = 2, Bag3 = 4, Bag4 = 8, Bag5 = 16, Bag6 = 32, Bag7 = 64, Dispatch = 256, New = 512, Public = 1024, Osen = 2048,
    }

    Item? item_;

    [NotAuthored]
    public Item? Item
    {
        get => item_;
        set { item_ = value; Redraw(); }
    }

    /// <summary>The character who wears the item.</summary>
    [NotAuthored] public PartyStatus? Owner { get; set; }
    /// <summary>The items among which it stands. Its detail leads on to them.</summary>
    [NotAuthored] public List<Item>? ItemList { get; set; }
    [NotAuthored] public Stat Status { get; set; }

    public bool enableXTitleSetting_ { get; set; }

    public bool ShowLevel { get; set; } = true;
    public bool ShowName { get; set; }
    public bool ShowPrice { get; set; }
    public bool ShowRarity { get; set; } = true;
    /// <summary>The terrain.</summary>
    public bool ShowMiniIcons { get; set; } = true;
    /// <summary>Out of stock.</summary>
    public bool ShowOnAlert { get; set; }
    public bool NotShowLock { get; set; }
    /// <summary>Companions keep their hands off it.</summary>
    public bool ShowAILock { get; set; }
    /// <summary>It lies in the warehouse.</summary>
    public bool ShowSouko { get; set; }
    public bool ShowNoCarry { get; set; }
    public bool ShowCheckMark { get; set; }
    public bool ShowUnreleasableImage { get; set; }
    public bool ShowBackGroundImage { get; set; } = true;
    public bool ShowFrameImage { get; set; } = true;
    /// <summary>The name of a dungeon, with emoji.</summary>
    public string EmojiText { get; set; } = "";

    /// <summary>It has been chosen.</summary>
    public bool Selected { get; set; }
    public bool Disable { get; set; }
    /// <summary>Says why it cannot be chosen, if there is anything to say.</summary>
    [NotAuthored] public string? Reason { get; set; }
    public bool IsRecipe { get; set; }

    protected override bool HasDetail => item_ != null;
    protected override bool IsNotSelectable => Disable || ShowOnName || ShowOnAlert;

    /// <summary>Shows the item as it is now.</summary>
    public void Redraw()
    {
        Initialize();
        FindPictures();
        foreach (var graphic in new Graphic?[] { this, itemRenderer_, faceRenderer_, topRenderer_ }) graphic?.MarkDirty();
        WriteTexts();
        if (Get<AppButton>() is { } button) button.Interactable = !Disable;
    }

    public override void OnUnrent()
    {
        base.OnUnrent();
        ShowUnreleasableImage = false;
    }

    protected override void OpenDetail()
    {
        var item = item_!;
        GroundItemDetailCraft.Open(new() { Param = new object?[] { item, ItemList, enableXTitleSetting_ } }).Done(_ => ReadAgain(item));
    }

    void ReadAgain(Item item)
    {
        if (!IsAlive || item.XId == 0 || GameData.Instance.dungeon is { IsResultSequance: false }) return;
        item.ReadAgain();
        Redraw();
        if (GroundMain.Instance != null) GroundItemListManager.SetForceUpdate((int)item.XId);
        GameData.Instance.dungeon?.SetResultItemBagRefresh();
    }
}
