using Quorlane.Client.Hub;
using Quorlane.Client.Items;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>Shows an item as a square icon. Set the options before the item; after later changes, call <see cref="Redraw"/>.</summary>
public sealed partial class ItemThumbnail : Thumbnail
{
    /// <summary>Bit flags for the marks that a screen can show on an item, such as the bags that contain it.</summary>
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
        set
        {
            item_ = value;
            Redraw();
        }
    }

    /// <summary>The character who wears the item; null if there is none.</summary>
    [NotAuthored] public PartyStatus? Owner { get; set; }
    /// <summary>The items to which the player can switch in the detail window.</summary>
    [NotAuthored] public List<Item>? ItemList { get; set; }
    [NotAuthored] public Stat Status { get; set; }

    public bool enableXTitleSetting_ { get; set; }

    public bool ShowLevel { get; set; } = true;
    public bool ShowName { get; set; }
    public bool ShowPrice { get; set; }
    public bool ShowRarity { get; set; } = true;
    /// <summary>Whether a small icon shows the terrain for which the item has awakened.</summary>
    public bool ShowMiniIcons { get; set; } = true;
    /// <summary>Whether a sign says that the player no longer has the item.</summary>
    public bool ShowOnAlert { get; set; }
    public bool NotShowLock { get; set; }
    /// <summary>Whether a mark says that the companions must not use the item.</summary>
    public bool ShowAILock { get; set; }
    /// <summary>Whether the item is marked as being in the warehouse.</summary>
    public bool ShowSouko { get; set; }
    /// <summary>Whether a mark says that the party has lost the item in a dungeon.</summary>
    public bool ShowNoCarry { get; set; }
    public bool ShowCheckMark { get; set; }
    public bool ShowUnreleasableImage { get; set; }
    public bool ShowBackGroundImage { get; set; } = true;
    public bool ShowFrameImage { get; set; } = true;
    /// <summary>The name of a dungeon that is written over the item. It can contain emoji; empty for none.</summary>
    public string EmojiText { get; set; } = "";

    /// <summary>Whether the player has selected the item.</summary>
    public bool Selected { get; set; }
    public bool Disable { get; set; }
    /// <summary>The text that says why the item cannot be chosen; null if there is none.</summary>
    [NotAuthored] public string? Reason { get; set; }
    public bool IsRecipe { get; set; }

    protected override bool HasDetail => item_ != null;
    protected override bool IsNotSelectable => Disable || ShowOnName || ShowOnAlert;

    /// <summary>Shows the item with its current values.</summary>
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
        if (!IsAlive || item.XId == 0) return;
        // During a run, the player cannot change the item in the detail window. While its results are shown, he can.
        bool isInRun = GameData.Instance.dungeon is { IsResultSequance: false };
        if (isInRun) return;
        item.ReadAgain();
        Redraw();
        if (GroundMain.Instance != null) GroundItemListManager.SetForceUpdate((int)item.XId);
        GameData.Instance.dungeon?.SetResultItemBagRefresh();
    }
}
