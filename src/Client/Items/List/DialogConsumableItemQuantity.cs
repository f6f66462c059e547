using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>The dialog that asks how many items of a stack to choose. It stands beside the icon, and scrolls with it.</summary>
public sealed class DialogConsumableItemQuantity : Modal<int[]>, IUpdate
{
    /// <summary>The highest quantity that can be chosen, even from a larger stack.</summary>
    const int HighestChoice = 100;

    /// <summary>The vertical distance between the icon of the stack and the dialog.</summary>
    const float DistanceFromIcon = 210;
    /// <summary>The dialog opens above icons that are lower than this y position, because there is no room below them.</summary>
    const float LowestIconWithRoomBelow = -270;

    int quantity_, quantity_max_;
    SceneObject? targetItemObj_;

    public ItemThumbnail itemThumbnail_ { get; set; } = null!;
    public Label itemName_ { get; set; } = null!;
    public Label itemQuantity_ { get; set; } = null!;
    public Label itemQuantityMax_ { get; set; } = null!;
    public Slider itemQuantityBar_ { get; set; } = null!;
    public SceneObject dialogCtrl_ { get; set; } = null!;

    protected override int[] BackAnswer => [1, quantity_];

    /// <param name="quantity">How many items are already chosen. With 0, the dialog starts with all of them.</param>
    /// <param name="row">The icon of the stack.</param>
    /// <returns>The id of the pressed button (0 to confirm), followed by the chosen quantity.</returns>
    public static Promise<int[]> Open(dg.item.Index index, int quantity, int max_quantity, SceneObject row) =>
        Open<DialogConsumableItemQuantity>("System/DialogConsumableItemQuantity", dialog => dialog.DoOpen(index, quantity, max_quantity, row), ScreenLocker.Option.NONE);

    /// <summary>Called when the player has moved the slider.</summary>
    public void OnChangeValue(float value) => Show((int)MathF.Round(value * quantity_max_));
    public void OnAddValue(int step) => Show(Math.Clamp(quantity_ + step, 0, quantity_max_));
    public void OnButtonClick(int buttonId) => Close([buttonId, quantity_]);

    void DoOpen(dg.item.Index index, int alreadyChosen, int countInStack, SceneObject iconOfStack)
    {
        // The dialog stays beside this icon.
        targetItemObj_ = iconOfStack;
        quantity_max_ = Math.Min(countInStack, HighestChoice);
        var item = Item.FromIndex((int)index);
        item.Count = countInStack;
        itemThumbnail_.ShowNumber = true;
        itemThumbnail_.Selected = true;
        itemThumbnail_.Item = item;
        itemName_.Text = item.Name;
        itemQuantityMax_.Text = $"/{quantity_max_}";
        // If the player has not chosen any items yet, suggest all of them.
        Show(alreadyChosen == 0 ? quantity_max_ : alreadyChosen);
    }

    void IUpdate.Update()
    {
        if (!targetItemObj_.IsAlive() || !targetItemObj_.ActiveInTree) return;
        itemThumbnail_.Object.WorldPosition = targetItemObj_.WorldPosition;
        float iconY = itemThumbnail_.Object.Position.Y;
        bool hasRoomBelow = iconY >= LowestIconWithRoomBelow;
        float dialogY = hasRoomBelow ? iconY - DistanceFromIcon : iconY + DistanceFromIcon;
        dialogCtrl_.Position = dialogCtrl_.Position with { Y = dialogY };
    }

    void Show(int quantity)
    {
        quantity_ = quantity;
        itemQuantityBar_.Value = quantity_max_ == 0 ? 0 : (float)quantity / quantity_max_;
        itemQuantity_.Text = $"{quantity}";
        itemThumbnail_.Item!.Select = quantity;
        itemThumbnail_.Redraw();
    }
}
