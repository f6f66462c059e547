namespace Quorlane.Client.Hub;

/// <summary>Brings the next party or bag in from the side.</summary>
static class PresetPage
{
    const float Time = 0.14f, Way = 128;

    /// <param name="dir">-1 for the one before, 1 for the next.</param>
    public static void Turn(SceneObject panel, int dir)
    {
        var place = panel.Position;
        panel.Position = place with { X = place.X + dir * Way };
        panel.MoveTo(place, Time);
        panel.Get<AlphaGroup>()!.Alpha = 0;
        panel.FadeTo(1, Time);
        PromiseFactory.StartDelay(Time).WithScreenLock();
    }
}
