namespace Quorlane.Client.Hub;

/// <summary>Slides a panel in from the side when the player changes to another party or bag.</summary>
static class PresetPage
{
    const float SlideTime = 0.14f, SlideDistance = 128;

    /// <param name="dir">-1 for the previous party or bag, 1 for the next.</param>
    public static void Turn(SceneObject panel, int dir)
    {
        var place = panel.Position;
        panel.Position = place with { X = place.X + dir * SlideDistance };
        panel.MoveTo(place, SlideTime);
        panel.Get<AlphaGroup>()!.Alpha = 0;
        panel.FadeTo(1, SlideTime);
        // Lock the screen during the animation.
        PromiseFactory.StartDelay(SlideTime).WithScreenLock();
    }
}
