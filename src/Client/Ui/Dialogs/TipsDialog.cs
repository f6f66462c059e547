using System.Numerics;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>A few words in a balloon beside the control that they are about. Any touch closes it, and does what it is for.</summary>
public sealed class TipsDialog : Modal
{
    /// <summary>What stays free around the balloon.</summary>
    const float Gap = 24;

    public Label MainText { get; set; } = null!;

    /// <summary>The balloon.</summary>
    public SceneObject RootLayout { get; set; } = null!;

    /// <param name="parent">The control; without one the balloon opens in the middle.</param>
    /// <param name="screenLock">The balloon lies over all of the hub, with its header and footer.</param>
    public static Promise Open(string message, SceneObject? parent, bool screenLock) =>
        Open<TipsDialog>("system/TipsDialog", dialog => dialog.DoOpen(message, parent), new() { FullModal = screenLock });

    public void OnClick() => Close();
    public override void OnModalBackKeyPushed() => ScreenLocker.RefuseBackKey();

    void DoOpen(string message, SceneObject? parent)
    {
        MainText.Text = message;
        if (parent != null) Run(PlaceAt(parent, RootLayout));
    }

    /// <summary>Above the control, or below one at the upper edge. How large the balloon is depends on its text, which must have been laid out.</summary>
    async Routine PlaceAt(SceneObject control, SceneObject balloon)
    {
        balloon.Scale = Vector3.Zero;
        await Wait.Frames(2);
        balloon.Scale = Vector3.One;
        if (!control.IsAlive() || control.Rect is not { } rect) return;
        var at = Vector3.Transform(new Vector3(rect.Min + rect.Size / 2, 0), control.ToWorld);
        var room = (Screen.CanvasSize - balloon.Rect!.Size) / 2 - new Vector2(Gap);
        float away = (balloon.Rect.Size.Y + rect.Size.Y) / 2 + Gap;
        balloon.WorldPosition = new(Math.Clamp(at.X, -room.X, room.X), at.Y + away > room.Y ? at.Y - away : at.Y + away, 0);
    }
}
