using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The list of the items that the party has brought home from a dungeon, and of those that it has lost there.</summary>
public sealed partial class ResultBag : Component, ScrollListBehaviour.IScrollListOwner
{
    const float PopTime = 0.2f, PopBeat = 0.05f, OpenBeat = 0.4f, OpenSize = 0.25f, ScrollTime = 0.3f;
    /// <summary>The game core sends this value for an item that was lost because there was no room at home.</summary>
    const byte NoRoom = 2;

    /// <summary>The number of items that the list shows before the player scrolls.</summary>
    const int VisibleAtFirst = 15;

    /// <param name="Box">The box that contains the item; null if there is none.</param>
    /// <param name="IsLost">Whether the party has lost the item, or had no room for it at home.</param>
    sealed record CarriedItem(Item Item, Item? Box, bool IsLost, bool IsSentHome)
    {
        public bool IsOpen { get; set; } = Box == null;
        /// <summary>Whether the party has found the item in the dungeon and brought it home. False for items that were packed at home.</summary>
        public bool IsFound { get; } = !IsLost && Item.XId > 0 && (GameData.Instance.GetItemAttrParam((int)Item.XId).flag & KorvoConst.ItemFlag.TakeoutFlag) != 0;
    }

    bool areItemsAppearing, showsNames;

    public ScrollListBehaviour List { get; set; } = null!;
    public PoolBehaviour Pool { get; set; } = null!;
    public Label Count { get; set; } = null!;

    /// <summary>Called after a sale, because the player has more money now.</summary>
    [NotAuthored] public Action? Sold { get; set; }

    /// <summary>Whether there was no room at home for some of the items.</summary>
    public bool IsHomeFull { get; private set; }

    public void Prepare(KorvoDungeonResultViewParameter run)
    {
        GameData.Instance.RefreshWarehouse();
        const int RowCount = KorvoDungeonResultViewParameter.CARRY;
        var filledRows = Enumerable.Range(0, RowCount).Where(row => run.carryItemIndex[row] > 0);
        var items = filledRows.Select(row => ReadItem(run, row)).ToArray();
        IsHomeFull = run.carryItemLostMode.Contains(NoRoom);
        Count.Text = $"{items.Count(carried => !carried.IsLost)}";
        areItemsAppearing = true;
        List.SetItems(items);
        SellButton.Interactable = items.Any(CanSell);
    }

    /// <summary>Shows the items one after the other.</summary>
    public async Routine ShowItems(ResultPace pace)
    {
        await pace.WaitSeconds(Math.Min(List.Items.Count, VisibleAtFirst) * PopBeat + PopTime);
        areItemsAppearing = false;
        foreach (var item in List.Items) item.Obj?.FinishTweens();
    }

    /// <summary>Opens all boxes one after the other. If the player taps, opens the remaining ones at once.</summary>
    public async Routine OpenBoxes(ResultPace pace)
    {
        foreach (var entry in List.Items.Where(entry => !((CarriedItem)entry.Data!).IsOpen))
        {
            bool isHurried = await ScrollTo(entry, pace);
            if (isHurried) break;
            Open(entry);
            isHurried = await pace.WaitSeconds(OpenBeat);
            if (isHurried) break;
        }
        foreach (var carried in CarriedItems) carried.IsOpen = true;
        List.RedrawAll();
    }

    /// <summary>Called when the player leaves the page. Lets the icons of all items fall off the screen.</summary>
    public void AnimateItemsAway()
    {
        float depth = List.ScrollView.ViewSize.Y + List.ItemHeight;
        foreach (var entry in List.Items)
            if (entry.Obj is { } icon) icon.MoveYTo(icon.Position.Y - depth, OpenBeat, Ease.InOutCubic).After(entry.Index % List.ColumnNum * PopBeat);
    }

    public void OnClickShowNameButton()
    {
        showsNames = !showsNames;
        List.RedrawAll();
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem entry)
    {
        var icon = Pool.Create(null, false);
        var carried = (CarriedItem)entry.Data!;
        icon.Name = $"ItemThumbnail:{carried.Item.XId}";
        var thumbnail = icon.Get<ItemThumbnail>()!;
        thumbnail.ShowLevel = false;
        thumbnail.ShowOnName = showsNames;
        thumbnail.ShowNoCarry = carried.IsLost;
        thumbnail.ShowSouko = carried.IsSentHome;
        bool isSelected = sellItems.Contains(carried.Item);
        thumbnail.Selected = isSelected;
        thumbnail.Active = isSelected;
        thumbnail.Disable = IsSelling && !CanSell(carried);
        thumbnail.ShowDetailOnClick = !IsSelling && carried.IsOpen;
        thumbnail.OnClick = new();
        thumbnail.OnClick.Add(() => Toggle(carried.Item));
        thumbnail.Item = carried.IsOpen ? carried.Item : carried.Box;
        if (areItemsAppearing) PopUp(icon, entry.Index);
        return icon;
    }

    /// <summary>Lets an icon appear with a sound. Each icon starts a little later than the one before it.</summary>
    void PopUp(SceneObject icon, int index) => icon.ScaleTo(1, PopTime, Ease.OutBack).From(0).After(index * PopBeat).AtStart(() =>
    {
        if (areItemsAppearing) SoundSystem.Instance.PlaySe("SE_SYS_RESULT_ITEM_GET");
    });

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem entry)
    {
        entry.Obj!.FinishTweens();
        Pool.Release(entry.Obj!);
    }

    /// <summary>Scrolls down until an entry is visible.</summary>
    /// <returns>Whether the player has tapped and does not want to wait.</returns>
    async Routine<bool> ScrollTo(ScrollListBehaviour.ScrollItem entry, ResultPace pace)
    {
        // Positions in the list count upwards, but the scroll offset counts downwards.
        float lowerEdge = List.ItemHeight / 2 - List.GetItemPosition(entry.Index).Y;
        float neededOffset = lowerEdge - List.ScrollView.ViewSize.Y;
        float offset = List.ScrollView.Offset.Y;
        if (neededOffset <= offset) return false;
        Object.Tween(offset, neededOffset, ScrollTime, y => List.ScrollView.Offset = new(0, y), Ease.OutQuad);
        bool isHurried = await pace.WaitSeconds(ScrollTime);
        Object.FinishTweens();
        List.Update();
        return isHurried;
    }

    void Open(ScrollListBehaviour.ScrollItem entry)
    {
        var carried = (CarriedItem)entry.Data!;
        carried.IsOpen = true;
        SoundSystem.Instance.PlaySe("SE_SYS_RESULT_ITEM_GET");
        if (entry.Obj is not { } icon) return;
        icon.Get<ItemThumbnail>()!.Item = carried.Item;
        icon.PunchScale(OpenSize, OpenBeat);
        // Attach the flash to the list. The icon may go back to its pool before the flash is over.
        ResultPace.Flash("result/ItemOpen_Effect", List.ScrollView.Content).WorldPosition = icon.WorldPosition;
    }

    static CarriedItem ReadItem(KorvoDungeonResultViewParameter run, int row)
    {
        bool isLost = run.carryItemLostMode[row] != 0;
        var itemAtHome = isLost ? null : GameData.Instance.GetItemWarehouse().GetItem((uint)run.carryItemXID[row]);
        var item = itemAtHome ?? Item.FromIndex(run.carryItemIndex[row]);
        var box = run.carryItemBoxedIndex[row] > 0 ? Item.FromIndex(run.carryItemBoxedIndex[row]) : null;
        return new(item, box, isLost, run.carryItemCapsuleFlag[row] != 0);
    }
}
