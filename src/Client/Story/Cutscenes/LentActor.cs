using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>A character of the dungeon that acts in a cut-scene. Meanwhile, its parent is an object that the timeline moves.</summary>
sealed class LentActor
{
    readonly Transform originalTransform;
    readonly Color originalColor;

    public LentActor(string symbol, CharacterModel model, SceneObject cutsceneRoot, Vector3 startPosition)
    {
        Model = model;
        originalTransform = model.TransformObject.LocalTransform;
        originalColor = model.GetMaterialColorRate();
        // The timeline moves the object MovedParent, and so the actor. The object "spot" stays at the start position.
        var spot = new SceneObject("spot", cutsceneRoot) { Position = startPosition };
        MovedParent = new(symbol, spot);
        model.TransformObject.SetParent(MovedParent, keepWorld: false);
        // MovedParent begins at the start position. So the actor only needs its height above this position.
        var heightOverParent = new Vector3(0, originalTransform.Position.Y - startPosition.Y, 0);
        model.TransformObject.LocalTransform = originalTransform with { Position = heightOverParent, Rotation = Quaternion.Identity };
        // Remove the picture of the character that flies in with the name of a skill, and hide the signs above its head.
        model.RemoveCutin();
        model.SetManpuVisible(false);
    }

    public CharacterModel Model { get; }
    public SceneObject MovedParent { get; }

    /// <summary>Returns the bounding box of an actor in world coordinates, as it was before the timeline moved the actor.</summary>
    public static Box BoundsOf(CharacterModel actor)
    {
        var toWorld = actor.ModelObject.ToWorld;
        // The timeline moves the parent of the actor. Calculate the box as if this parent were still at its starting point, the object "spot".
        var movedParent = actor.TransformObject.Parent;
        if (movedParent?.Parent is { } spot && Matrix4x4.Invert(movedParent.ToWorld, out var toMovedParent)) toWorld = toWorld * toMovedParent * spot.ToWorld;
        return actor.Body.In(toWorld);
    }

    public void Return()
    {
        if (!Model.IsEnable) return;
        Model.AttachRoot();
        Model.TransformObject.LocalTransform = originalTransform;
        Model.SetMaterialColorRate(originalColor);
        // Show the items in the character's hands and the signs above its head again.
        Model.SetEquipCutVisibleOff(false);
        Model.SetManpuVisible(true);
        const string WholeBody = "bd";
        // A clip may have paused the animation. A negative time ends this pause.
        Model.AnimationController.SetAutoPause(WholeBody, -1);
    }
}
