using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

/// <summary>Makes a UI element half transparent while objects of the dungeon lie behind it, and lets touches through to some of them.</summary>
public sealed class SeeThrough : Component, IUpdate
{
    const float ThinAlpha = 0.5f, FadeTime = 0.2f;
    /// <summary>How far an object of the dungeon must reach behind the element to make the element transparent, in canvas units.</summary>
    const float MinOverlap = 10;
    /// <summary>How far beside a foe, an item or stairs a touch still counts, in canvas units, because fingers are not exact.</summary>
    const float FingerRoom = 10;

    /// <summary>A foe or item behind a button counts as large if it is more than this many times as wide or as high as the button.</summary>
    const float LargeFactor = 1.5f;

    bool isThin;

    /// <summary>Whether the element never lets touches through to the dungeon. Used for controls that the player presses again and again.</summary>
    public bool IsSolid { get; set; }

    /// <summary>The areas of all characters, items and exits of the dungeon on the screen. All except the party's members can be touched.</summary>
    static ((Vector2 Min, Vector2 Max) Area, bool IsTouchTarget)[] ObjectAreas
    {
        get
        {
            if (areasFrame != Clock.Frame)
            {
                areasFrame = Clock.Frame;
                objectAreas = [.. FindObjectAreas()];
            }
            return objectAreas;
        }
    }
    static ((Vector2 Min, Vector2 Max) Area, bool IsTouchTarget)[] objectAreas = [];
    static int areasFrame;

    static IEnumerable<((Vector2 Min, Vector2 Max) Area, bool IsTouchTarget)> FindObjectAreas() =>
        World.GetCharacterModelList().Where(character => character.IsVisibled).Select(character => (character.BoundsOnCanvas, character.IsMonster))
        .Concat(World.GetThings().Select(thing => (thing.BoundsOnCanvas, true)))
        .Concat(World.GetObjectList<RandomMapModel>().SelectMany(floor => floor.ExitsOnCanvas).Select(way => (way, true)));

    static SceneObjectManager World => SceneObjectManager.Instance;

    protected override void OnCreate() =>
        Object.GetOrAdd<AlphaGroup>().LetsThrough = at => isThin && !IsSolid && TouchTargetsAt(at).Any(target => IsMeantForTarget(target, at));

    /// <summary>Returns the areas of all foes, items, stairs and portals that a touch at this point of the canvas can be meant for.</summary>
    public static IEnumerable<(Vector2 Min, Vector2 Max)> TouchTargetsAt(Vector2 at)
    {
        if (GameData.Instance.dungeon is not { TakesFloorTouches: true }) return [];
        return ObjectAreas.Where(shown => shown.IsTouchTarget && IsNear(shown.Area)).Select(shown => shown.Area);

        bool IsNear((Vector2 Min, Vector2 Max) area)
        {
            var nearestPoint = Vector2.Clamp(at, area.Min, area.Max);
            return Vector2.Distance(at, nearestPoint) < FingerRoom;
        }
    }

    /// <summary>Returns whether a touch is meant for the target behind the element, and not for a button of the element.</summary>
    bool IsMeantForTarget((Vector2 Min, Vector2 Max) target, Vector2 at) =>
        Object.GetBelow<Control>(includeInactive: false).Where(button => button.Interactable).All(button => IsMeantForTargetBehind(button.Object, target, at));

    static bool IsMeantForTargetBehind(SceneObject button, (Vector2 Min, Vector2 Max) target, Vector2 touch)
    {
        // A touch on the middle of the button is always meant for the button.
        if (HitsMiddleOf(button, touch)) return false;
        var buttonSize = button.Rect!.Size;
        var buttonMiddle = MiddleOnCanvas(button);
        var targetSize = target.Max - target.Min;
        bool isTargetLarge = targetSize.X > LargeFactor * buttonSize.X || targetSize.Y > LargeFactor * buttonSize.Y;
        bool isButtonOverLargeTarget = isTargetLarge && Covers(target, buttonMiddle);
        // Choose the target if the touch is on it. But if a large target lies behind the button, the touch may be meant for the button.
        if (Covers(target, touch) && !isButtonOverLargeTarget) return true;
        // In all other cases, choose the target only if its middle is nearer to the touch than the middle of the button.
        var targetMiddle = (target.Min + target.Max) / 2;
        return Vector2.Distance(touch, targetMiddle) < Vector2.Distance(touch, buttonMiddle);
    }

    /// <summary>Returns whether a touch hits the middle of a button, which is a quarter as wide and as high as the button.</summary>
    static bool HitsMiddleOf(SceneObject button, Vector2 touch)
    {
        var touchOnButton = button.FromWorld(new(touch, 0));
        var distance = Vector2.Abs(new Vector2(touchOnButton.X, touchOnButton.Y) - LocalMiddle(button));
        var middleArea = button.Rect!.Size / 4;
        return distance.X <= middleArea.X / 2 && distance.Y <= middleArea.Y / 2;
    }

    static Vector2 LocalMiddle(SceneObject button) => button.Rect!.Min + button.Rect.Size / 2;

    static Vector2 MiddleOnCanvas(SceneObject button)
    {
        var middle = Vector3.Transform(new(LocalMiddle(button), 0), button.ToWorld);
        return new(middle.X, middle.Y);
    }

    static bool Covers((Vector2 Min, Vector2 Max) target, Vector2 at) => Vector2.Clamp(at, target.Min, target.Max) == at;

    public void Update()
    {
        bool isChoosingMember = GameData.Instance.dungeon is { IsChoosingMember: true };
        bool hidesSomething = !isChoosingMember && Array.Exists(ObjectAreas, shown => Hides(shown.Area));
        if (hidesSomething == isThin) return;
        isThin = hidesSomething;
        Object.FadeTo(isThin ? ThinAlpha : 1, FadeTime);
    }

    bool Hides((Vector2 Min, Vector2 Max) area)
    {
        var rect = Object.Rect!;
        var min = Vector3.Transform(new(rect.Min, 0), Object.ToWorld);
        var max = Vector3.Transform(new(rect.Min + rect.Size, 0), Object.ToWorld);
        bool overlapsInWidth = area.Min.X + MinOverlap < max.X && area.Max.X - MinOverlap > min.X;
        bool overlapsInHeight = area.Min.Y + MinOverlap < max.Y && area.Max.Y - MinOverlap > min.Y;
        return overlapsInWidth && overlapsInHeight;
    }
}
