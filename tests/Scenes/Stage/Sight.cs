using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Which pictures of the interface the player sees at the moment.</summary>
sealed class Sight
{
    /// <summary>Who shines through something less solid than this is seen.</summary>
    const float Solid = 0.6f;
    /// <summary>Signs and lamps leave enough of what they stand on.</summary>
    const float Small = 60;

    /// <summary>The uppermost last.</summary>
    readonly SceneObject[] pictures = [.. Scenes.AllObjects().Where(at => at.ActiveInTree && at.Get<Image>() is { IsRunning: true }).OrderBy(at => at.GetAbove<Canvas>()?.Order)];

    /// <summary>What hides a control where it is touched, if anything does.</summary>
    public SceneObject? CoverOf(SceneObject control, Vector2 at) => pictures.Skip(Array.IndexOf(pictures, control) + 1)
        .FirstOrDefault(other => other.Rect!.Size is { X: > Small, Y: > Small } && !other.Path.StartsWith(control.Parent!.Path) && Hides(other, at));

    public bool IsHidden(Vector2 at, Predicate<SceneObject> counts) => Array.Exists(pictures, picture => counts(picture) && Hides(picture, at));

    static bool Hides(SceneObject picture, Vector2 at)
    {
        float strength = Contains(picture, at) ? picture.Get<Image>()!.Color.A : 0;
        for (var above = picture; above != null && strength >= Solid; above = above.Parent)
            strength *= above.Get<ClipMask>() != null && !Contains(above, at) ? 0 : above.Get<AlphaGroup>()?.Alpha ?? 1;
        return strength >= Solid;
    }

    static bool Contains(SceneObject part, Vector2 at)
    {
        if (part.WorldScale is { X: 0 } or { Y: 0 }) return false;
        var local = part.FromWorld(new(at, 0));
        return part.Rect!.Contains(new(local.X, local.Y));
    }
}
