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

    /// <summary>Also what is not to be seen, the uppermost last.</summary>
    readonly SceneObject[] parts =
        [.. Scenes.AllObjects().Where(at => at.ActiveInTree && at.Get<Graphic>() is { IsRunning: true }).OrderBy(at => at.GetAbove<Canvas>()?.Order)];

    /// <summary>What hides a control where it is touched, if anything does.</summary>
    public SceneObject? CoverOf(SceneObject control, Vector2 at) => parts.Skip(Array.IndexOf(parts, control) + 1)
        .FirstOrDefault(other => other.Rect!.Size is { X: > Small, Y: > Small } && !other.Path.StartsWith(control.Parent!.Path) && Hides(other, at));

    public bool IsHidden(Vector2 at, Predicate<SceneObject> counts) => Array.Exists(parts, part => counts(part) && Hides(part, at));

    static bool Hides(SceneObject picture, Vector2 at)
    {
        float strength = picture.Get<Image>() is { } image && Contains(picture, at) ? image.Color.A : 0;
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
