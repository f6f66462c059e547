using Quorlane.Client.Features.Friends;
using Quorlane.Client.Ui;

namespace Quorlane.Client.Hub;

/// <summary>One choice in the list of helpers.</summary>
public sealed class HelperRow : Component
{
    Action? onClick;

    /// <summary>The ground of the row, as it is usually, and chosen.</summary>
    public Image Ground { get; set; } = null!;
    public Sprite UsualSprite { get; set; } = null!;
    public Sprite ChosenSprite { get; set; } = null!;

    /// <summary>Who is offered. The row for going alone has none.</summary>
    public FriendListItem2? Player { get; set; }

    public void OnFriendClick() => onClick?.Invoke();
    public void Mark(bool isChosen) => Ground.Sprite = isChosen ? ChosenSprite : UsualSprite;

    public void Show(bool isChosen, Action click)
    {
        onClick = click;
        Mark(isChosen);
        // A tap on a face is one on its row, too. To hold it shows more.
        foreach (var icon in Player?.Icons ?? []) UIUtility.SetEventListener(icon.OnClick, click);
    }
}
