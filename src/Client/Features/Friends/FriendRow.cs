using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;

namespace Quorlane.Client.Features.Friends;

/// <summary>A row about another player in a list, with up to two buttons below it.</summary>
public sealed class FriendRow : Component
{
    /// <summary>The text of a button, and what a tap on the button does.</summary>
    public sealed record Deed(MESSAGE_MD_COMMON Name, Action Do);

    public FriendListItem2 Player { get; set; } = null!;
    /// <summary>Holds the buttons and their background.</summary>
    public SceneObject Below { get; set; } = null!;
    public Image Background { get; set; } = null!;
    /// <summary>The positive button, such as for accepting a friend request.</summary>
    public AppButton Join { get; set; } = null!;
    /// <summary>The negative button, such as for refusing a friend request.</summary>
    public AppButton Leave { get; set; } = null!;

    /// <param name="height">The height that all rows of the list have.</param>
    public void Show(UiaOtherPlayer user, Color background, Deed? positiveButton, Deed? negativeButton, int height)
    {
        Object.Rect!.Size = Object.Rect.Size with { Y = height };
        Player.SetUser(user);
        // "Below" is the area with the buttons. Hide it if the row has no button.
        Below.Active = positiveButton != null || negativeButton != null;
        Background.Color = background;
        // Despite its name, "Join" is any positive button, such as for accepting a request, and "Leave" any negative one.
        Show(Join, positiveButton);
        Show(Leave, negativeButton);
    }

    static void Show(AppButton button, Deed? deed)
    {
        button.Object.Active = deed != null;
        if (deed == null) return;
        button.Object.Part<Label>("Text").Text = Words.Of(deed.Name);
        UIUtility.SetEventListener(button.Click, deed.Do);
    }
}
