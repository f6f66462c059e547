using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

/// <summary>
/// Lets people shine through it, and what players may want to tap on the floor, and lets the taps through that mean foes, things and ways. A sign in it
/// with an <see cref="AlphaGroup"/> of its own stays as it is, for the eye and for fingers.
/// </summary>
public sealed class SeeThrough : Component, IUpdate
{
    const float Thin = 0.5f, FadeTime = 0.2f;
    /// <summary>Whatever reaches no farther behind it is seen well enough.</summary>
    const float Edge = 10;
    /// <summary>A finger is no needle.</summary>
    const float FingerRoom = 10;

    /// <summary>Whoever is so many times larger than a button may hide it all.</summary>
    const float Large = 1.5f;

    bool isThin;

    /// <summary>Keeps all touches. What is pressed again and again is meant, whatever comes to lie behind it.</summary>
    public bool IsSolid { get; set; }

    /// <summary>The parts of the canvas that people, things and ways cover, and whether a tap on them leads on. Once a frame is enough for all.</summary>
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

    /// <summary>What a finger on a point of the canvas may mean.</summary>
    public static IEnumerable<(Vector2 Min, Vector2 Max)> GoalsAt(Vector2 at) => GameData.Instance.dungeon is { HearsFloor: true }
        ? from sight in Sights where sight.IsGoal && Vector2.Distance(at, Vector2.Clamp(at, sight.Room.Min, sight.Room.Max)) < FingerRoom select sight.Room : [];

    /// <summary>
    /// What one sees is what one touches, but every button which does something keeps the quarter around its middle. Where somebody large hides that, too,
    /// whichever middle is nearer to the finger decides.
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
