using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The window that shows which items the party has just picked up or bought.</summary>
public sealed class DungeonItemGetWindow : Component, IUpdate
{
    const float WINDOW_IN_X = 0, WINDOW_OUT_X = -480, SlideTime = 0.3f, ShownTime = 2, ItemDistance = 76;
    const float FlyTime = 0.5f, InBagScale = 0.25f, Bounce = 0.18f;

    double lastItemTime;
    bool isOpen;
    int itemsInRow;

    public SceneObject objWindow_ { get; set; } = null!;
    public SceneObject itemRoot_ { get; set; } = null!;
    public SceneObject baseItem_ { get; set; } = null!;
    public Label itemGetTitle_ { get; set; } = null!;
    public Label itemName_ { get; set; } = null!;
    /// <summary>The button of the bag, to which the items fly.</summary>
    public SceneObject Bag { get; set; } = null!;

    public void Show(Item item)
    {
        if (!isOpen)
        {
            itemsInRow = 0;
            itemRoot_.Position = default;
            Object.Active = true;
            objWindow_.MoveXTo(WINDOW_IN_X, SlideTime, Ease.OutQuad).From(WINDOW_OUT_X);
        }
        isOpen = true;
        lastItemTime = Clock.Now;
        itemGetTitle_.Text = Words.Of(item.Price > 0 ? MESSAGE_MD_DUNGEON.ITEM_GET_INFO_BUY : MESSAGE_MD_DUNGEON.ITEM_GET_INFO_GET);
        itemName_.Text = $"{item.Name} {item.Amount}".TrimEnd();
        AddItem(item);
    }

    public void Hide()
    {
        isOpen = false;
        Object.Active = false;
    }

    public void Update()
    {
        if (!isOpen || Clock.Now < lastItemTime + ShownTime + FlyTime) return;
        isOpen = false;
        Run(SlideOut());
    }

    /// <summary>Slides the window out and then hides it, so that the elements below it move up.</summary>
    async Routine SlideOut()
    {
        await objWindow_.MoveXTo(WINDOW_OUT_X, SlideTime, Ease.OutQuad);
        if (!isOpen) Object.Active = false;
    }

    /// <summary>Adds an item at the right end of the row. The row slides to the left, so that the newest item always appears in the same place.</summary>
    void AddItem(Item item)
    {
        var entry = baseItem_.Copy(itemRoot_);
        entry.Active = true;
        var thumbnail = entry.Get<ItemThumbnail>()!;
        bool isTainted = (item.DungeonFlags & KorvoConst.ItemFlag.Cursed) != 0;
        // Osen is the mark for tainted items.
        if (isTainted) thumbnail.Status = ItemThumbnail.Stat.Osen;
        thumbnail.Item = item;
        entry.Position = new(itemsInRow * ItemDistance, 0, 0);
        entry.PunchScale(0.2f, SlideTime);
        itemRoot_.MoveXTo(-itemsInRow * ItemDistance, SlideTime, Ease.OutQuad);
        itemsInRow++;
        Run(FlyIntoBag(entry));
    }

    async Routine FlyIntoBag(SceneObject entry)
    {
        await Wait.Seconds(ShownTime);
        entry.SetParent(Object);
        entry.ScaleTo(entry.Scale.X * InBagScale, FlyTime, Ease.InCubic);
        await entry.MoveWorldTo(Bag.WorldPosition, FlyTime, Ease.InBack);
        entry.Destroy();
        SoundSystem.Current?.PlaySe("SE_MO_ITEM_GET_BAG");
        Bag.PunchScale(Bounce, SlideTime);
    }
}
