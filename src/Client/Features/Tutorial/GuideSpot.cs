using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Finds the monsters, items and places of a run that a lesson talks about. Takes the nearest one
/// that the player can touch, and returns a function that tells where it is now.
/// </summary>
static class GuideSpot
{
    /// <summary>How far away the free ground should be, in cells. The player can then see the party walk there.</summary>
    const float Steps = 2;

    /// <summary>The distance from the middle of a cell almost to its edge.</summary>
    const float NearSide = 0.4f;

    /// <summary>The distance from the middle of a frame to its left and right side.</summary>
    const float FrameSide = 64;

    static SceneObjectManager World => SceneObjectManager.Instance;

    /// <param name="look">The look of the monster, such as "rat"; empty for any monster.</param>
    public static Func<Vector3?>? Enemy(string look)
    {
        var found = Nearest(World.GetCharacterModelList().Where(model => model.IsMonster && (look == "" || model.IsLookOf(look)) && IsThere(model)), PlaceOf);
        return found == null ? null : () => IsThere(found) ? PlaceOf(found) : null;
    }

    public static Func<Vector3?>? Thing()
    {
        var found = Nearest(World.GetObjectList<ItemModel>().Where(IsThere), PlaceOf);
        return found == null ? null : () => IsThere(found) ? PlaceOf(found) : null;
    }

    /// <param name="part">A part of the terrain, such as "floor", "stairsdown" or "exit".</param>
    public static Func<Vector3?>? Ground(string part)
    {
        var places = from floor in World.GetObjectList<RandomMapModel>() from at in floor.Find(part) select ((RandomMapModel Floor, Vector3 Place)?)(floor, at);
        var found = Nearest(places, spot => spot!.Value.Place, part == "floor" ? Steps : 0, spot => IsInSight(spot!.Value.Floor, spot.Value.Place))?.Place;
        // Return null while a control covers the place. This can happen until the camera has stopped.
        return found is { } place ? () => IsFree(OnScreen(place)) ? place : null : null;
    }

    public static Vector3 OnScreen(Vector3 place) => new(MainCamera.Instance.OnCanvas(place), 0);

    public static bool IsOnScreen(Vector3 place)
    {
        var at = OnScreen(place);
        var half = Screen.CanvasSize / 2;
        return MathF.Abs(at.X) < half.X && MathF.Abs(at.Y) < half.Y;
    }

    static bool IsThere(lunet.graphics.ModelBase model) => model is { IsEnable: true, IsVisible: true };
    static Vector3 PlaceOf(lunet.graphics.ModelBase model) => model.TransformObject.WorldPosition;

    /// <summary>Returns whether the player can see a place on the floor. No character may cover it, and no wall may cover the side that faces the camera.</summary>
    static bool IsInSight(RandomMapModel floor, Vector3 place)
    {
        var eye = MainCamera.Instance.GetMainCameraEye();
        var at = OnScreen(place);
        return !World.GetCharacterModelList().Exists(character => character.IsVisibled && character.Covers(new(at.X, at.Y)))
            && floor.IsInSight(place + Vector3.Normalize((eye - place) with { Y = 0 }) * NearSide, eye);
    }

    static T? Nearest<T>(IEnumerable<T> all, Func<T, Vector3> placeOf, float distance = 0, Func<T, bool>? isFit = null)
    {
        var party = MainCamera.PartyPlace;
        return all.Where(one => IsInReach(placeOf(one))).OrderBy(one => MathF.Abs(Vector3.Distance(placeOf(one), party) - distance)).FirstOrDefault(isFit ?? (_ => true));
    }

    /// <summary>Returns whether no control covers the place, or the frame around it.</summary>
    static bool IsInReach(Vector3 place) =>
        OnScreen(place) is var at && IsFree(at) && IsFree(at - new Vector3(FrameSide, 0, 0)) && IsFree(at + new Vector3(FrameSide, 0, 0));

    static bool IsFree(Vector3 at) => GameData.Instance.dungeon?.Get<Canvas>()!.At(new(at.X, at.Y))?.Name == "TouchScreenForGame";
}
