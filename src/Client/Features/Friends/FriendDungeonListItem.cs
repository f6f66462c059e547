using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Friends;

/// <summary>A row with a secret area and an item that can be found there.</summary>
public sealed class FriendDungeonListItem : Component
{
    Action? choose;

    public Label EventText { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public ItemThumbnail ItemThumbnail { get; set; } = null!;
    /// <summary>Shows the place of the area in the player's list of wishes. 1 is the area that he wants most.</summary>
    public SceneObject Priority { get; set; } = null!;
    public Label PriorityNumber { get; set; } = null!;

    public void OnClick() => choose?.Invoke();

    /// <param name="wishIndex">The index of the area in the player's list of wishes; negative if it is not there.</param>
    /// <param name="item">An item that can be found there; null if no area is chosen yet.</param>
    public void Show(int wishIndex, string area, Item? item, Action onClick)
    {
        choose = onClick;
        EventText.Text = area;
        NameText.Text = item?.Name ?? "";
        PriorityNumber.Text = $"{wishIndex + 1}";
        Priority.Active = wishIndex >= 0;
        NameText.Object.Active = item != null;
        ItemThumbnail.Object.Active = item != null;
        if (item != null) ItemThumbnail.Item = item;
    }
}
