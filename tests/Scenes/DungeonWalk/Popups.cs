/*
 * Turns a place in the world into a point on the canvas once, when the popup is made, so the words
 * don't follow a camera that moves later.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>Words and numbers that rise above somebody and fade.</summary>
sealed class Popups(SceneObject layer, Camera camera)
{
    const float Height = 1.1f, Rise = 70, Seconds = 0.8f;

    public void Show(Vector3 place, string text, string color, bool isLarge = false)
    {
        var pixel = camera.WorldToScreen(place + new Vector3(0, Height, 0));
        var at = Screen.ToCanvas(new(pixel.X, pixel.Y));
        var popup = Layouts.Create("ground/DungeonPopup", layer);
        foreach (var label in popup.GetBelow<Label>()) label.Text = text;
        popup.Find("Text")!.Get<Label>()!.Color = Theme.Color(color);
        popup.Position = new(at, 0);
        popup.Scale = new(0.4f);
        popup.ScaleTo(isLarge ? 1.4f : 1, 0.2f, Ease.OutBack);
        popup.MoveYTo(at.Y + Rise, Seconds, Ease.OutCubic);
        // The fade waits 0.55 seconds and takes 0.25, so it ends with the rise at 0.8. The popup
        // then destroys itself.
        popup.FadeTo(0, 0.25f, Ease.Linear).After(Seconds - 0.25f).AtEnd(popup.Destroy);
    }
}
