using System.Numerics;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>Shows an item during a run, for example in the bag. The layout must have objects with the names that this class uses.</summary>
public sealed class ItemIconManager : Component
{
    const float LetterWidth = 24, PlaceholderScale = 0.6f, SlideInTime = 0.1f;

    /// <summary>The names of the objects that are hidden if there is no item.</summary>
    static readonly string[] partsOfItem =
    [
        "Image (Flame)", "Image(Base)", "Text (Level)", "Image (TypeIcon)", "Image (Icon)", "Button", "Image (Item)", "Image (Current)",
        "Image (Lock)", "RareStar", "Text (Status)", "ItemListName", "Image (NameBG)", "ItemRestCount", "Text (Lost)",
    ];

    /// <summary>The list entry that this icon shows now.</summary>
    [NotAuthored] public ScrollListItem? item_ { get; private set; }

    /// <param name="isDungeon">Whether the icon is shown during a run. The number of items in a stack is then hidden.</param>
    /// <param name="isInBag">Whether the item is in the bag. The number of items in a stack is then hidden, even outside a run.</param>
    /// <param name="noLock">Despite its name, whether to hide the label "Text (Status)" on the icon.</param>
    public void Redraw(ScrollListItem row, SceneObject? parent, Action<Item>? on_click, bool isDungeon, bool isInBag, bool noLock)
    {
        PlaceIcon(row, parent);
        var button = Object.FindPath("Button")?.Get<AppButton>();
        button?.Click.ClearListeners();
        if (row.Obj is not Item item) return;
        bool isEmptyPlace = item.XId == 0;
        if (isEmptyPlace) DrawEmptyPlace();
        else
        {
            if (on_click != null) button?.Click.Add(() => on_click(item));
            if (button?.Get<GroundItemIconButton>() is { } buttonData) buttonData.item_ = item;
            DrawItem(row, item);
            DrawCount(row, isHidden: isDungeon || isInBag);
            // Despite its name, noLock hides the text that shows the state of the item.
            if (noLock) Show("Text (Status)", false);
        }
        Object.Active = true;
    }

    /// <summary>Moves the icon to the position of its entry in the list.</summary>
    void PlaceIcon(ScrollListItem row, SceneObject? parent)
    {
        item_ = row;
        if (parent != null)
        {
            Object.SetParent(parent, keepWorld: true);
            Object.Position = row.Position;
            Object.Scale = row.Scale;
        }
        // Set the position again after a moment, because the list may still be sliding in.
        PromiseFactory.StartDelay(SlideInTime).Done(() =>
        {
            // The icon may show another list entry by now, so use the position of its current entry, item_.
            if (IsAlive) Object.Position = item_.Position;
        });
    }

    void DrawEmptyPlace()
    {
        foreach (string part in partsOfItem) Show(part, false);
        Show("Image (Blank)", true);
    }

    /// <summary>Shows how many items are in the stack, and how many of them the player has selected.</summary>
    void DrawCount(ScrollListItem row, bool isHidden)
    {
        bool showsCount = !isHidden && row.IsStack && !row.Preview;
        bool isAnySelected = row.SelectionNumber > 0;
        Show("ItemRestCount", showsCount);
        if (showsCount) Write("ItemRestCount/Text", isAnySelected ? $"{row.SelectionNumber}/{row.Sum}" : $"x{row.Sum}");
    }

    /// <summary>Draws the item for a dungeon screen: also with its price, and a mark if it lies on the floor under the party.</summary>
    public void RedrawDungeon(ScrollListItem row, SceneObject? parent, Action<Item>? on_click, bool isDungeon, bool isInBag, bool noLock)
    {
        // First draw what all icons of items show. Then add a plate behind the name, the price, and a mark for items on the floor.
        Redraw(row, parent, on_click, isDungeon, isInBag, noLock);
        if (row.Obj is not Item item) return;
        float width = MathF.Min(LetterWidth * item.Name.Trim().Length, Object.Rect!.Size.X);
        if (Object.FindPath("Image (NameBG)")?.Rect is { } plate) plate.Size = new(width, LetterWidth);
        Write("ItemPrice", item.Price > 0 ? $"{item.Price:#,0}" : "");
        // Items on the floor under the party have a negative SortId.
        Show("ItemFoot", item.SortId < 0);
    }

    /// <summary>Shows an item with the default values of its type, which is given by its index.</summary>
    /// <param name="xid">The ID of the item; 0 for an empty place.</param>
    public void Redraw(int index, uint xid)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex(index);
        item.XId = xid;
        var row = new ScrollListItem { Obj = item, Position = Object.Position, Scale = Vector3.One };
        Redraw(row, parent: null, on_click: null, isDungeon: false, isInBag: false, noLock: false);
    }

    void DrawItem(ScrollListItem row, Item item)
    {
        string[] hiddenParts = ["Image (TypeIcon)", "Image (Icon)", "Image (Lock)", "Image (Blank)"];
        string[] shownParts = ["Image (Flame)", "Image(Base)", "RareStar"];
        foreach (string part in hiddenParts) Show(part, false);
        foreach (string part in shownParts) Show(part, true);
        Show("Text (Level)", !row.IsStack);
        Write("Text (Level)", $"LV{item.Level:D2}");
        Write("RareStar/Text", $"{item.Rarity}");
        Show("Image (Current)", row.SelectionNumber > 0);
        if (row.Preview) Show("Text (Status)", false);
        if (row.Lost) Show("Text (Lost)", true);
        if (Object.FindPath("Image (Item)")?.Get<Image>() is { } picture) ShowPicture(picture, item);
    }

    static void ShowPicture(Image picture, Item item)
    {
        var sprite = IconManager.GetItemIcon(item.IconImage);
        picture.Object.Scale = new(sprite != null ? Vector2.One : new(PlaceholderScale), 1);
        picture.Sprite = sprite ?? IconManager.GetItemIcon("debugicon");
        picture.Object.Active = true;
    }

    void Show(string part, bool isShown)
    {
        if (Object.FindPath(part) is { } found) found.Active = isShown;
    }

    void Write(string part, string words)
    {
        if (Object.FindPath(part)?.Get<Label>() is { } text) text.Text = words;
    }
}
