using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

/// <summary>
/// Makes an element of the interface half transparent while characters, items or ways lie behind it. The player can then touch foes, items and ways through
/// the element. Children with an <see cref="AlphaGroup"/> that ignores its parents do not change.
/// </summary>
public sealed class SeeThrough : Component, IUpdate
{
    const float ThinAlpha = 0.5f, FadeTime = 0.2f;
    /// <summary>How far something must reach behind the element to make it transparent, in canvas units.</summary>
    const float MinOverlap = 10;
    /// <summary>How far beside a foe, item or way a touch still counts, in canvas units, because fingers are not exact.</summary>
    const float FingerRoom = 10;

    /// <summary>How many times larger than a button a foe or item must be to count as large. A large one may hide the whole button.</summary>
    const float LargeFactor = 1.5f;

    bool isThin;

    /// <summary>Whether the element takes all touches, even if a foe or item lies behind it. For controls that the player presses again and again.</summary>
    public bool IsSolid { get; set; }

    /// <summary>
    /// The parts of the canvas that characters, items and ways cover, and whether a touch can be meant for them. Calculated once a frame for all elements.
    /// </summary>
    static ((Vector2 Min, Vector2 Max) Room, bool IsGoal)[] Sights
    {
        get
        {
            if (sightsFrame != Clock.Frame)
            {
                sightsFrame = Clock.Frame;
                sights = [.. FindSights()];
            }
            return sights;
        }
    }
    static ((Vector2 Min, Vector2 Max) Room, bool IsGoal)[] sights = [];
    static int sightsFrame;

    static IEnumerable<((Vector2 Min, Vector2 Max) Room, bool IsGoal)> FindSights() =>
        World.GetCharacterModelList().Where(character => character.IsVisibled).Select(character => (character.OnCanvas, character.IsMonster))
        .Concat(World.GetThings().Select(thing => (thing.OnCanvas, true)))
        .Concat(World.GetObjectList<RandomMapModel>().SelectMany(floor => floor.ExitsOnCanvas).Select(way => (way, true)));

    static SceneObjectManager World => SceneObjectManager.Instance;

    protected override void OnCreate() =>
        Object.GetOrAdd<AlphaGroup>().LetsThrough = at => isThin && !IsSolid && GoalsAt(at).Any(goal => IsMeant(goal, at));

    /// <summary>Returns the areas of all foes, items and ways that a touch at this point of the canvas can be meant for.</summary>
    public static IEnumerable<(Vector2 Min, Vector2 Max)> GoalsAt(Vector2 at)
    {
        if (GameData.Instance.dungeon is not { HearsFloor: true }) return [];
        return Sights.Where(sight => sight.IsGoal && Vector2.Distance(at, Vector2.Clamp(at, sight.Room.Min, sight.Room.Max)) < FingerRoom).Select(sight => sight.Room);
    }

    /// <summary>
    /// Returns whether a touch is meant for the foe, item or way behind the element, and not for a button of the element. An enabled button always keeps the
    /// touches around its middle, up to a quarter of its size.
    /// </summary>
    bool IsMeant((Vector2 Min, Vector2 Max) goal, Vector2 at) =>
        Object.GetBelow<Control>(includeInactive: false).Where(button => button.Interactable).All(button => IsMeant(goal, at, button.Object));

    static bool IsMeant((Vector2 Min, Vector2 Max) goal, Vector2 touch, SceneObject button)
    {
        var size = button.Rect!.Size;
        var middle = button.Rect.Min + size / 2;
        if (!IsBesideMiddle(button.FromWorld(new(touch, 0)), middle, size)) return false;
        var worldMiddle = Vector3.Transform(new(middle, 0), button.ToWorld);
        var buttonMiddle = new Vector2(worldMiddle.X, worldMiddle.Y);
        bool isLarge = goal.Max.X - goal.Min.X > LargeFactor * size.X || goal.Max.Y - goal.Min.Y > LargeFactor * size.Y;
        bool hidesButton = isLarge && Covers(goal, buttonMiddle);
        if (Covers(goal, touch) && !hidesButton) return true;
        // Otherwise the touch is meant for the one whose middle is nearer.
        return Vector2.Distance(touch, (goal.Min + goal.Max) / 2) < Vector2.Distance(touch, buttonMiddle);
    }

    /// <summary>Returns whether a touch is outside the middle quarter of a button. The position of the touch is that inside the button.</summary>
    static bool IsBesideMiddle(Vector3 touch, Vector2 middle, Vector2 size)
    {
        var distance = Vector2.Abs(new Vector2(touch.X, touch.Y) - middle) * 8;
        return distance.X > size.X || distance.Y > size.Y;
    }

    static bool Covers((Vector2 Min, Vector2 Max) goal, Vector2 at) => Vector2.Clamp(at, goal.Min, goal.Max) == at;

    public void Update()
    {
        bool isChoosingMember = GameData.Instance.dungeon is { AsksForWhom: true };
        bool hidesSomething = !isChoosingMember && Array.Exists(Sights, sight => Hides(sight.Room));
        if (hidesSomething == isThin) return;
        isThin = hidesSomething;
        Object.FadeTo(isThin ? ThinAlpha : 1, FadeTime);
    }

    bool Hides((Vector2 Min, Vector2 Max) goal)
    {
        var rect = Object.Rect!;
        Vector3 low = Vector3.Transform(new(rect.Min, 0), Object.ToWorld), high = Vector3.Transform(new(rect.Min + rect.Size, 0), Object.ToWorld);
        bool overlapsInWidth = goal.Min.X + MinOverlap < high.X && goal.Max.X - MinOverlap > low.X;
        bool overlapsInHeight = goal.Min.Y + MinOverlap < high.Y && goal.Max.Y - MinOverlap > low.Y;
        return overlapsInWidth && overlapsInHeight;
    }
}
