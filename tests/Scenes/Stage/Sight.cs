using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Finds out which pictures of the interface the player can see at the moment.</summary>
sealed class Sight
{
    /// <summary>The opacity from which a picture hides what is behind it.</summary>
    const float Solid = 0.6f;
    /// <summary>The largest width or height at which a picture still counts as a small sign. Such signs do not hide the control below them.</summary>
    const float Small = 60;

    /// <summary>
    /// All active pictures and texts of the interface, the top one last. The player cannot see all of them, because some are transparent or covered.
    /// </summary>
    readonly SceneObject[] parts =
        [.. Scenes.AllObjects().Where(at => at.ActiveInTree && at.Get<Graphic>() is { IsRunning: true }).OrderBy(at => at.GetAbove<Canvas>()?.Order)];

    /// <summary>Returns the picture that covers a control at the given place; null if none does.</summary>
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
