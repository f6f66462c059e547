using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Finds the monsters, items and places of a run that a lesson talks about, and follows them on the screen.</summary>
static class GuideSpot
{
    /// <summary>How many cells away from the party a lesson highlights free ground. The player can then watch the party walk to the highlight.</summary>
    const float GroundDistance = 2;

    /// <summary>The distance from the middle of a cell to a point just inside its edge, in cells.</summary>
    const float AlmostHalfCell = 0.4f;

    /// <summary>Half the width of the frame around a highlighted place.</summary>
    const float HalfFrameWidth = 64;

    static SceneObjectManager World => SceneObjectManager.Instance;

    /// <param name="look">The look of the monster, such as "rat"; empty for any monster.</param>
    public static Func<Vector3?>? FindMonster(string look)
    {
        var monsters = World.GetCharacterModelList().Where(model => model.IsMonster && IsThere(model));
        if (look != "") monsters = monsters.Where(model => model.IsLookOf(look));
        return Follow(FindNearest(monsters, PlaceOf));
    }

    public static Func<Vector3?>? FindItemOnFloor() => Follow(FindNearest(World.GetObjectList<ItemModel>().Where(IsThere), PlaceOf));

    /// <summary>Finds the part of the terrain that a lesson talks about; null if the player can see and touch none.</summary>
    /// <param name="part">A part of the terrain, such as "floor", "stairsdown" or "exit".</param>
    public static Func<Vector3?>? FindTerrain(string part)
    {
        var cells = from floor in World.GetObjectList<RandomMapModel>()
                    from place in floor.Find(part)
                    select new CellOfFloor(floor, place);
        // Look for free ground at some distance, so that the player can watch the party walk there. Look for all other terrain near the party.
        float distanceFromParty = part == "floor" ? GroundDistance : 0;
        var chosen = FindNearest(cells, placeOf: cell => cell.Place, distanceFromParty, isSuitable: cell => IsInSight(cell.Floor, cell.Place));
        if (chosen == null) return null;
        // Return a function that the lesson calls in each frame, because a control can cover the place until the camera has stopped.
        return PlaceUnlessCovered;

        Vector3? PlaceUnlessCovered() => IsFree(OnScreen(chosen.Place)) ? chosen.Place : null;
    }

    sealed record CellOfFloor(RandomMapModel Floor, Vector3 Place);

    /// <summary>Returns a function that tells where the model is; null if there is no model.</summary>
    static Func<Vector3?>? Follow(lunet.graphics.ModelBase? model)
    {
        if (model == null) return null;
        return () => IsThere(model) ? PlaceOf(model) : null;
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

    /// <summary>Returns whether the player can see a place on the floor, with no character or wall before it.</summary>
    static bool IsInSight(RandomMapModel floor, Vector3 place)
    {
        var at = OnScreen(place);
        if (World.GetCharacterModelList().Exists(character => character.IsVisibled && character.Covers(new(at.X, at.Y)))) return false;
        var camera = MainCamera.Instance.GetMainCameraEye();
        var towardCamera = Vector3.Normalize((camera - place) with { Y = 0 });
        return floor.IsInSight(place + towardCamera * AlmostHalfCell, camera);
    }

    /// <summary>Returns the candidate whose distance from the party is closest to <paramref name="wantedDistance"/>; null if the player can touch none.</summary>
    /// <param name="wantedDistance">The distance that the candidate should roughly have from the party. With 0, the nearest candidate is chosen.</param>
    static T? FindNearest<T>(IEnumerable<T> candidates, Func<T, Vector3> placeOf, float wantedDistance = 0, Func<T, bool>? isSuitable = null) where T : class
    {
        var party = MainCamera.PartyPlace;
        var sorted = candidates.Where(candidate => IsInReach(placeOf(candidate)))
            .OrderBy(candidate => MathF.Abs(Vector3.Distance(placeOf(candidate), party) - wantedDistance));
        return isSuitable == null ? sorted.FirstOrDefault() : sorted.FirstOrDefault(isSuitable);
    }

    /// <summary>Returns whether the player can touch a place. No control may cover the place, or the sides of the frame that highlights it.</summary>
    static bool IsInReach(Vector3 place)
    {
        var middle = OnScreen(place);
        var toSide = new Vector3(HalfFrameWidth, 0, 0);
        return IsFree(middle) && IsFree(middle - toSide) && IsFree(middle + toSide);
    }

    /// <summary>Returns whether a touch at this point of the screen reaches the run instead of a control.</summary>
    static bool IsFree(Vector3 at) => GameData.Instance.dungeon?.Get<Canvas>()!.At(new(at.X, at.Y))?.Name == "TouchScreenForGame";
}
