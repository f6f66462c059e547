using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>A character of the dungeon that acts in a cut-scene. Meanwhile, its parent is an object that the timeline moves.</summary>
sealed class LentActor
{
    readonly Place home;
    readonly Color color;

    public LentActor(string symbol, CharacterModel model, SceneObject stage, Vector3 at)
    {
        Model = model;
        home = model.TransformObject.Place;
        color = model.GetMaterialColorRate();
        Stand = new(symbol, new SceneObject("spot", stage) { Position = at });
        model.TransformObject.SetParent(Stand, keepWorld: false);
        model.TransformObject.Place = home with { Position = new(0, home.Position.Y - at.Y, 0), Rotation = Quaternion.Identity };
        model.RemoveCutin();
        model.SetManpuVisible(false);
    }

    public CharacterModel Model { get; }
    public SceneObject Stand { get; }

    /// <summary>Returns the bounding box of an actor in world coordinates, as it was before the timeline moved the actor.</summary>
    public static Box RoomOf(CharacterModel actor)
    {
        var place = actor.ModelObject.ToWorld;
        // The timeline moves the parent of the actor. Take this movement out again.
        if (actor.TransformObject.Parent is { Parent: { } spot } stand && Matrix4x4.Invert(stand.ToWorld, out var inverse)) place = place * inverse * spot.ToWorld;
        return actor.Body.In(place);
    }

    public void Return()
    {
        if (!Model.IsEnable) return;
        Model.AttachRoot();
        Model.TransformObject.Place = home;
        Model.SetMaterialColorRate(color);
        Model.SetEquipCutVisibleOff(false);
        Model.SetManpuVisible(true);
        Model.AnimationController.SetAutoPause("bd", -1);
    }
}
