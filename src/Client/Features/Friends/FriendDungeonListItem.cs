using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Friends;

/// <summary>A secret place, and something that lies there.</summary>
public sealed class FriendDungeonListItem : Component
{
    Action? choose;

    public Label EventText { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public ItemThumbnail ItemThumbnail { get; set; } = null!;
    /// <summary>How much the player wants to find it: 1 is the most.</summary>
    public SceneObject Priority { get; set; } = null!;
    public Label PriorityNumber { get; set; } = null!;

    public void OnClick() => choose?.Invoke();

    /// <param name="place">The player's wish that it is, from 0 on; below 0 for none.</param>
    /// <param name="item">None where nothing is chosen yet.</param>
    public void Show(int place, string area, Item? item, Action onClick)
    {
        choose = onClick;
        EventText.Text = area;
        NameText.Text = item?.Name ?? "";
        PriorityNumber.Text = $"{place + 1}";
        Priority.Active = place >= 0;
        NameText.Object.Active = item != null;
        ItemThumbnail.Object.Active = item != null;
        if (item != null) ItemThumbnail.Item = item;
    }
}
