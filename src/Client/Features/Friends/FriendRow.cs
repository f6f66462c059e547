using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;

namespace Quorlane.Client.Features.Friends;

/// <summary>Another player in a list, and below them what the player can do about it.</summary>
public sealed class FriendRow : Component
{
    public sealed record Deed(MESSAGE_MD_COMMON Name, Action Do);

    public FriendListItem2 Player { get; set; } = null!;
    /// <summary>The buttons and their ground.</summary>
    public SceneObject Below { get; set; } = null!;
    public Image Background { get; set; } = null!;
    /// <summary>Brings them closer together.</summary>
    public AppButton Join { get; set; } = null!;
    /// <summary>Parts them.</summary>
    public AppButton Leave { get; set; } = null!;

    /// <param name="height">Of all rows in the list.</param>
    public void Show(UiaOtherPlayer user, Color background, Deed? join, Deed? leave, int height)
    {
        Object.Rect!.Size = Object.Rect.Size with { Y = height };
        Player.SetUser(user);
        Below.Active = join != null || leave != null;
        Background.Color = background;
        Show(Join, join);
        Show(Leave, leave);
    }

    static void Show(AppButton button, Deed? deed)
    {
        button.Object.Active = deed != null;
        if (deed == null) return;
        button.Object.Part<Label>("Text").Text = Words.Of(deed.Name);
        UIUtility.SetEventListener(button.Click, deed.Do);
    }
}
