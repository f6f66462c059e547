using System.Numerics;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>Shows an item of a bag during a run. The layout must have parts with the names that this class uses.</summary>
public sealed class ItemIconManager : Component
{
    const float LetterWidth = 24, PlaceholderScale = 0.6f;

    /// <summary>The parts that are hidden if the place is empty.</summary>
    static readonly string[] partsOfItem =
    [
        "Image (Flame)", "Image(Base)", "Text (Level)", "Image (TypeIcon)", "Image (Icon)", "Button", "Image (Item)", "Image (Current)",
        "Image (Lock)", "RareStar", "Text (Status)", "ItemListName", "Image (NameBG)", "ItemRestCount", "Text (Lost)",
    ];

    /// <summary>The data that was drawn last.</summary>
    [NotAuthored] public ScrollListItem? item_ { get; private set; }

    /// <param name="on_click">Called with the item when the player taps it.</param>
    /// <param name="noLock">Whether to hide the text for the state of the item.</param>
    public void Redraw(ScrollListItem arg_item, SceneObject? parent, Action<Item>? on_click, bool isDungeon, bool isInBag, bool noLock)
    {
        item_ = arg_item;
        if (parent != null)
        {
            Object.SetParent(parent, keepWorld: true);
            Object.Position = arg_item.Position;
            Object.Scale = arg_item.Scale;
        }
        var button = Object.FindPath("Button")?.Get<AppButton>();
        button?.Click.ClearListeners();
        // Set the position a second time, because a list that is still sliding in would leave the icon at the wrong place.
        PromiseFactory.StartDelay(0.1f).Done(() =>
        {
            if (IsAlive) Object.Position = item_.Position;
        });
        if (arg_item.Obj is not Item item) return;
        if (item.XId == 0)
        {
            foreach (string part in partsOfItem) Show(part, false);
            Show("Image (Blank)", true);
        }
        else
        {
            if (on_click != null) button?.Click.Add(() => on_click(item));
            if (button?.Get<GroundItemIconButton>() is { } tag) tag.item_ = item;
            DrawItem(arg_item, item);
            bool counts = !isDungeon && !isInBag && arg_item is { Consume: true, Preview: false };
            Show("ItemRestCount", counts);
            if (counts) Write("ItemRestCount/Text", arg_item.selected_no < 1 ? $"x{arg_item.Sum}" : $"{arg_item.selected_no}/{arg_item.Sum}");
            if (noLock) Show("Text (Status)", false);
        }
        Object.Active = true;
    }

    /// <summary>Draws the item for a dungeon. This adds the plate for its name, its price, and a mark if it lies under the party.</summary>
    public void RedrawDungeon(ScrollListItem arg_item, SceneObject? parent, Action<Item>? on_click, bool isDungeon, bool isInBag, bool noLock)
    {
        Redraw(arg_item, parent, on_click, isDungeon, isInBag, noLock);
        if (arg_item.Obj is not Item item) return;
        float width = MathF.Min(LetterWidth * item.Name.Trim().Length, Object.Rect!.Size.X);
        if (Object.FindPath("Image (NameBG)")?.Rect is { } plate) plate.Size = new(width, LetterWidth);
        Write("ItemPrice", item.Price > 0 ? $"{item.Price:#,0}" : "");
        Show("ItemFoot", item.SortId < 0);
    }

    /// <summary>Shows an item that the player need not own, by the number of its kind.</summary>
    public void Redraw(int index, uint xid)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex(index);
        item.XId = xid;
        Redraw(new() { Obj = item, Position = Object.Position, Scale = Vector3.One }, null, null, false, false, false);
    }

    void DrawItem(ScrollListItem row, Item item)
    {
        foreach (string part in new[] { "Image (TypeIcon)", "Image (Icon)", "Image (Lock)", "Image (Blank)" }) Show(part, false);
        foreach (string part in new[] { "Image (Flame)", "Image(Base)", "RareStar" }) Show(part, true);
        Show("Text (Level)", !row.Consume);
        Write("Text (Level)", $"LV{item.Level:D2}");
        Write("RareStar/Text", $"{item.Rarity}");
        Show("Image (Current)", row.selected_no > 0);
        if (row.Preview) Show("Text (Status)", false);
        if (row.Lost) Show("Text (Lost)", true);

        var picture = Object.FindPath("Image (Item)")?.Get<Image>();
        if (picture == null) return;
        var sprite = IconManager.GetItemIcon(item.IconImage);
        picture.Object.Scale = new(sprite != null ? Vector2.One : new(PlaceholderScale), 1);
        picture.Sprite = sprite ?? IconManager.GetItemIcon("debugicon");
        picture.Object.Active = true;
    }

    void Show(string part, bool shows)
    {
        if (Object.FindPath(part) is { } found) found.Active = shows;
    }

    void Write(string part, string words)
    {
        if (Object.FindPath(part)?.Get<Label>() is { } text) text.Text = words;
    }
}
