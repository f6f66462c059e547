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
    const float Thin = 0.5f, FadeTime = 0.2f;
    /// <summary>How far something must reach behind the element to make it transparent, in canvas units.</summary>
    const float Edge = 10;
    /// <summary>How far beside a foe, item or way a touch still counts, in canvas units, because fingers are not exact.</summary>
    const float FingerRoom = 10;

    /// <summary>How many times larger than a button a foe or item must be to count as large. A large one may hide the whole button.</summary>
    const float Large = 1.5f;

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
            if (lookedAt != Clock.Frame)
            {
                lookedAt = Clock.Frame;
                sights = [.. FindSights()];
            }
            return sights;
        }
    }
    static ((Vector2 Min, Vector2 Max) Room, bool IsGoal)[] sights = [];
    static int lookedAt;

    static IEnumerable<((Vector2 Min, Vector2 Max) Room, bool IsGoal)> FindSights() =>
        World.GetCharacterModelList().Where(character => character.IsVisibled).Select(character => (character.OnCanvas, character.IsMonster))
        .Concat(World.GetThings().Select(thing => (thing.OnCanvas, true)))
        .Concat(World.GetObjectList<RandomMapModel>().SelectMany(floor => floor.WaysOnCanvas).Select(way => (way, true)));

    static SceneObjectManager World => SceneObjectManager.Instance;

    protected override void OnCreate() =>
        Object.GetOrAdd<AlphaGroup>().Spares = at => isThin && !IsSolid && GoalsAt(at).Any(goal => IsMeant(goal, at));

    /// <summary>Returns the areas of all foes, items and ways that a touch at this point of the canvas can be meant for.</summary>
    public static IEnumerable<(Vector2 Min, Vector2 Max)> GoalsAt(Vector2 at) => GameData.Instance.dungeon is { HearsFloor: true }
        ? from sight in Sights where sight.IsGoal && Vector2.Distance(at, Vector2.Clamp(at, sight.Room.Min, sight.Room.Max)) < FingerRoom select sight.Room : [];

    /// <summary>
    /// Returns whether a touch is meant for the foe, item or way behind the element, and not for a button of the element. An enabled button always keeps the
    /// touches around its middle, up to a quarter of its size.
    /// </summary>
    bool IsMeant((Vector2 Min, Vector2 Max) goal, Vector2 at) =>
        Object.GetBelow<Control>(includeInactive: false).Where(button => button.Interactable).All(button => IsMeant(goal, at, button.Object));

    static bool IsMeant((Vector2 Min, Vector2 Max) goal, Vector2 at, SceneObject button)
    {
        var middle = button.Rect!.Min + button.Rect.Size / 2;
        Vector3 seen = Vector3.Transform(new(middle, 0), button.ToWorld), touched = button.FromWorld(new(at, 0));
        var place = new Vector2(seen.X, seen.Y);
        var away = Vector2.Abs(new Vector2(touched.X, touched.Y) - middle) * 8;
        bool isLarge = goal.Max.X - goal.Min.X > Large * button.Rect.Size.X || goal.Max.Y - goal.Min.Y > Large * button.Rect.Size.Y;
        return (away.X > button.Rect.Size.X || away.Y > button.Rect.Size.Y)
            && (Covers(goal, at) && !(isLarge && Covers(goal, place)) || Vector2.Distance(at, (goal.Min + goal.Max) / 2) < Vector2.Distance(at, place));
    }

    static bool Covers((Vector2 Min, Vector2 Max) goal, Vector2 at) => Vector2.Clamp(at, goal.Min, goal.Max) == at;

    public void Update()
    {
        bool hides = GameData.Instance.dungeon is not { AsksForWhom: true } && Array.Exists(Sights, sight => Hides(sight.Room));
        if (hides == isThin) return;
        isThin = hides;
        Object.FadeTo(isThin ? Thin : 1, FadeTime);
    }

    bool Hides((Vector2 Min, Vector2 Max) goal)
    {
        var rect = Object.Rect!;
        Vector3 low = Vector3.Transform(new(rect.Min, 0), Object.ToWorld), high = Vector3.Transform(new(rect.Min + rect.Size, 0), Object.ToWorld);
        return goal.Min.X + Edge < high.X && goal.Max.X - Edge > low.X && goal.Min.Y + Edge < high.Y && goal.Max.Y - Edge > low.Y;
    }
}
