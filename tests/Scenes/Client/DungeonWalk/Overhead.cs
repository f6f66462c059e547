/*
 * Places short-lived texts and lasting life bars on the canvas over beings in the world. Both go
 * through PlaceAbove, which turns a point over the being into canvas coordinates. A text takes its
 * place once and then rises on its own, while a bar has a Follower that places it again in each
 * LateUpdate.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>What hovers above people: words and numbers that rise and fade, and the life that a foe has left.</summary>
sealed class Overhead(SceneObject layer, Camera camera)
{
    const float Height = 0.75f, Rise = 70, Seconds = 0.8f;

    public void Say(BeingView being, string text, string color, bool isLarge = false)
    {
        // Read once: the text does not go along when the being walks on.
        var at = PlaceAbove(being, Height);
        var popup = Layouts.Create("ground/DungeonPopup", layer);
        var label = popup.Find("Text")!.Get<Label>()!;
        (label.Text, label.Color) = (text, Theme.Color(color));
        popup.Position = new(at, 0);
        popup.ScaleTo(isLarge ? 1.4f : 1, 0.2f, Ease.OutBack).From(0.4f);
        popup.MoveYTo(at.Y + Rise, Seconds, Ease.OutCubic);
        // The fade begins at 0.8 - 0.25 = 0.55 seconds and so ends together with the rise. Only
        // then is the popup destroyed.
        popup.FadeTo(0, 0.25f, Ease.Linear).After(Seconds - 0.25f).AtEnd(popup.Destroy);
    }

    /// <summary>
    /// The share goes straight into the bar's fill, so 0.5 is half a bar. The first call makes the
    /// bar and keeps it in the being's LifeBar; later calls use that one again.
    /// </summary>
    public void ShowLife(BeingView being, float share)
    {
        var bar = being.LifeBar ??= Layouts.Create("ground/DungeonLife", layer).Add<Follower>();
        (bar.Owner, bar.Above) = (being, this);
        bar.Object.Find("Bar")!.Get<Image>()!.Fill = share;
    }

    Vector2 PlaceAbove(BeingView being, float height)
    {
        var pixel = camera.WorldToScreen(being.Object.WorldPosition + new Vector3(0, height, 0));
        return Screen.ToCanvas(new(pixel.X, pixel.Y));
    }

    /// <summary>Stays above somebody for as long as that one is there.</summary>
    public sealed class Follower : Component, ILateUpdate
    {
        const float Head = 1.05f;

        [NotAuthored] public BeingView? Owner { get; set; }
        [NotAuthored] public Overhead? Above { get; set; }

        public void LateUpdate()
        {
            // The bar is not a child of the being, so it has to notice by itself that its owner is
            // gone.
            if (!Owner.IsAlive() || Above == null)
            {
                Object.Destroy();
                return;
            }
            Object.Position = new(Above.PlaceAbove(Owner, Head), 0);
            // Hidden by scale and not switched off, so that LateUpdate goes on and can show it
            // again.
            Object.Scale = Owner.IsShown ? Vector3.One : Vector3.Zero;
        }
    }
}
