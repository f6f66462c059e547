using System.Numerics;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>A short text in a balloon beside the control that it explains. Any touch closes the balloon, and also reaches the screen behind it.</summary>
public sealed class TipsDialog : Modal
{
    /// <summary>The distance that the balloon keeps from the control and from the edges of the screen.</summary>
    const float Gap = 24;

    public Label MainText { get; set; } = null!;

    /// <summary>The speech balloon that contains the text.</summary>
    public SceneObject RootLayout { get; set; } = null!;

    /// <param name="parent">The control that the text explains; null to open the balloon in the middle of the screen.</param>
    /// <param name="screenLock">Despite its name, only decides whether the balloon can also cover the header and the footer of the hub.</param>
    public static Promise Open(string message, SceneObject? parent, bool screenLock) =>
        Open<TipsDialog>("system/TipsDialog", dialog => dialog.DoOpen(message, parent), new() { FullModal = screenLock });

    public void OnClick() => Close();
    public override void OnModalBackKeyPushed() => ScreenLocker.RefuseBackKey();

    void DoOpen(string message, SceneObject? parent)
    {
        MainText.Text = message;
        if (parent != null) Run(PlaceAt(parent, RootLayout));
    }

    /// <summary>Places the balloon above the control, or below it if there is no room above.</summary>
    async Routine PlaceAt(SceneObject control, SceneObject balloon)
    {
        balloon.Scale = Vector3.Zero;
        // Wait until the text has been laid out, because the size of the balloon depends on it.
        await Wait.Frames(2);
        balloon.Scale = Vector3.One;
        if (!control.IsAlive() || control.Rect is not { } rect) return;
        var middleOfControl = Vector3.Transform(new Vector3(rect.Min + rect.Size / 2, 0), control.ToWorld);
        // How far the balloon can be from the middle of the screen and still be completely visible.
        var limit = (Screen.CanvasSize - balloon.Rect!.Size) / 2 - new Vector2(Gap);
        float distance = (balloon.Rect.Size.Y + rect.Size.Y) / 2 + Gap;
        bool hasRoomAbove = middleOfControl.Y + distance <= limit.Y;
        float x = Math.Clamp(middleOfControl.X, -limit.X, limit.X);
        float y = hasRoomAbove ? middleOfControl.Y + distance : middleOfControl.Y - distance;
        balloon.WorldPosition = new(x, y, 0);
    }
}
