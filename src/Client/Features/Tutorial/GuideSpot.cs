using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Finds what lessons speak of in a run: the nearest of its kind that a finger can reach, and where that is from then on.</summary>
static class GuideSpot
{
    /// <summary>Ground is shown so far away that one sees the party walk.</summary>
    const float Steps = 2;

    /// <summary>From the middle of a cell nearly to its edge.</summary>
    const float NearSide = 0.4f;

    /// <summary>From the middle of a frame to its sides.</summary>
    const float FrameSide = 64;

    static SceneObjectManager World => SceneObjectManager.Instance;

    /// <param name="look">Which monster; empty for any.</param>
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
        // The camera may still be on its way, and leave the place under a control.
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

    /// <summary>Neither a wall nor somebody is before it, also not before the side that is turned to the camera.</summary>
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

    /// <summary>No control lies over it, nor over the frame around it.</summary>
    static bool IsInReach(Vector3 place) =>
        OnScreen(place) is var at && IsFree(at) && IsFree(at - new Vector3(FrameSide, 0, 0)) && IsFree(at + new Vector3(FrameSide, 0, 0));

    static bool IsFree(Vector3 at) => GameData.Instance.dungeon?.Get<Canvas>()!.At(new(at.X, at.Y))?.Name == "TouchScreenForGame";
}
