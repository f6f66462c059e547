using Quorlane.Client.Features.Friends;
using Quorlane.Client.Ui;

namespace Quorlane.Client.Hub;

/// <summary>A row in the list of helpers.</summary>
public sealed class HelperRow : Component
{
    Action? onClick;

    /// <summary>The background of the row, which shows whether the row is selected.</summary>
    public Image Ground { get; set; } = null!;
    public Sprite UsualSprite { get; set; } = null!;
    public Sprite ChosenSprite { get; set; } = null!;

    /// <summary>The part of the row that describes the helper; null in the row for going without a helper.</summary>
    public FriendListItem2? Player { get; set; }

    public void OnFriendClick() => onClick?.Invoke();
    public void Mark(bool isChosen) => Ground.Sprite = isChosen ? ChosenSprite : UsualSprite;

    public void Show(bool isChosen, Action click)
    {
        onClick = click;
        Mark(isChosen);
        // Let a tap on a character's icon select the row, like a tap beside the icon. A longer press on the icon shows details.
        foreach (var icon in Player?.Icons ?? []) UIUtility.SetEventListener(icon.OnClick, click);
    }
}
