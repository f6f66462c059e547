using System.Globalization;
using System.Numerics;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Points at what the player shall do next in a run. A description names it, or several things one after the other, parted by commas:
/// "Button(UIFooter/Auto)" is a control by its path, "Enemy(rat)" a monster and "Enemy()" the nearest, "Floor(floor)" free ground and "Floor(portal)" any other part
/// of the floor, "Floor(item)" a thing, "Swipe" the ring, "Map(x|y|width|height)" a part of the screen, "Delay(seconds)" a rest, "SetCamera0" to "2" how near the party is seen,
/// "Bag(FOOD)" what the bag shows when it opens, by its kind or a part of its name, and "script:NAME" a scene at the end.
/// </summary>
public sealed class UIGuideMaskManager : GuideMask
{
    /// <summary>How the player does what is asked.</summary>
    enum Deed { Press, Swipe, LongTap }

    const string SceneMark = "script:";
    /// <summary>How far from the middle a balloon leaves the party free, and where one goes that would not.</summary>
    const float Aside = 240, OverHeads = 260;

    /// <summary>What a lesson about walking leaves to the player.</summary>
    static readonly Dictionary<string, KorvoDungeonInputChaiParameter> walks = new()
    {
        ["NoTap"] = new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, touchWalk = 1, bDash = 1, balloonCapsuleMode = 1 },
        ["PickUp"] = new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, bDash = 1, walkToCapsuleMode = 1 },
        ["Enemy"] = new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, bDash = 1, walkToNinjaMode = 1 },
        ["Stair"] = new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, bDash = 1, walkToStairMode = 1 },
    };

    readonly Queue<string> maskQue = [];
    string description = "";
    Deed awaited;
    bool isRestricted;
    double delayEnds;
    (SceneObject Marker, Func<Vector3?> Place)? followed;

    /// <summary>A scene that the run plays when the player has done everything; empty for none.</summary>
    [NotAuthored] public string ScriptOnFinishMask { get; set; } = "";

    /// <summary>Stand for what lies in the world: somebody, and a place on the floor.</summary>
    public SceneObject objEnemyMarker_ { get; set; } = null!;
    public SceneObject objFloorMarker_ { get; set; } = null!;
    public SceneObject objSwipeMarker_ { get; set; } = null!;
    public SceneObject objMapMarker_ { get; set; } = null!;
    /// <summary>Tells to hold the finger down.</summary>
    public SceneObject objLongTap_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override bool HasArrow => awaited != Deed.Swipe;
    protected override bool IsCovered => base.IsCovered || Data.dungeon is { isOpenItemMenu_: true } or { isOpenSkillMenu_: true };

    /// <summary>Whoever taps a foe wants no lesson.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        Overlay.GetOrAdd<AlphaGroup>().Spares = at => IsMasked && !isRestricted && MainCamera.Instance.SeenAt(at).Any(character => character.IsMonster);
    }

    public override void SetMask(string obj_name)
    {
        // The next page speaks of the same thing.
        if (IsMasked && obj_name == description) return;
        description = obj_name;
        string[] items = obj_name.Split(',');
        foreach (string later in items[1..]) maskQue.Enqueue(later);
        Apply(items[0]);
    }

    /// <summary>A part of the screen, or something that is described like what is to be touched.</summary>
    public override void SetCheck(string what)
    {
        if (!what.Contains('(')) base.SetCheck(what);
        else
            foreach (string item in what.Split(','))
                if (!ChoosesTopic(item) && Choose(item) is { } shown) Check(shown);
    }

    public override void ClearCheck()
    {
        if (!IsMasked) Forget();
        base.ClearCheck();
    }

    /// <summary>The player has pressed something that could be pressed. What was only shown is known by then.</summary>
    public void Check()
    {
        if (!IsMasked)
        {
            LetFukidashiGo();
            ClearCheck();
        }
        else if (awaited == Deed.Press) GoOn();
    }

    /// <summary>The player has run by swiping. What else is asked comes with the next lesson.</summary>
    public void CheckSwipe()
    {
        if (IsMasked && awaited == Deed.Swipe) Finish();
    }

    /// <summary>The player has held a finger on something.</summary>
    public void CheckLongTap()
    {
        if (!IsMasked || awaited != Deed.LongTap) return;
        Data.dungeon?.OnUpTouchScreen();
        GoOn();
    }

    public override void SetDisable(string obj_name) => Switch(obj_name, false);
    public override void SetEnable(string obj_name) => Switch(obj_name, true);

    public override void Update()
    {
        if (followed is var (marker, place)) MoveTo(marker, place());
        base.Update();
        if (delayEnds == 0 || Clock.Now < delayEnds) return;
        delayEnds = 0;
        DisableFullScreenBlock();
        if (maskQue.TryDequeue(out var next)) Apply(next);
    }

    /// <summary>The party stands in the middle: a balloon that would lie on it goes past it, to the side away from what is shown.</summary>
    protected override float PlaceBeside(float middle, float half, float height)
    {
        float place = base.PlaceBeside(middle, half, height);
        return MathF.Abs(place) > Aside ? place : middle > UpperPart ? -OverHeads : OverHeads;
    }

    /// <summary>Nobody waits for what cannot be done any more.</summary>
    protected override void GiveUp() => GoOn();

    /// <summary>No run leaves anything forbidden to the next screen.</summary>
    protected override void OnDestroy()
    {
        Restrict(null);
        if (ScreenLocker.Current is { } locker) locker.BackKeyDisabled = false;
    }

    void GoOn()
    {
        if (!maskQue.TryDequeue(out var next)) Finish();
        else if (next.StartsWith(SceneMark))
        {
            ScriptOnFinishMask = next[SceneMark.Length..];
            Finish();
        }
        else Apply(next);
    }

    void Finish()
    {
        Forget();
        Hide();
        ClearFukidashi();
    }

    void Forget()
    {
        awaited = Deed.Press;
        followed = null;
        foreach (var marker in (SceneObject[])[objEnemyMarker_, objFloorMarker_, objSwipeMarker_, objMapMarker_, objLongTap_]) marker.Active = false;
        Restrict(null);
    }

    void Apply(string item)
    {
        Forget();
        Hide();
        if (item.Contains("SetCamera"))
        {
            Data.WriteDungeonCameraZoom(item switch { "SetCamera1" => 50, "SetCamera2" => 100, _ => 0 });
            GoOn();
            return;
        }
        if (ChoosesTopic(item))
        {
            GoOn();
            return;
        }
        if (item.Contains("Delay"))
        {
            float.TryParse(Argument(item), NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds);
            delayEnds = Clock.Now + seconds;
            SetFullScreenBlock();
            return;
        }
        if (Choose(item) is not { } target)
        {
            Log.Warning($"A lesson points at \"{item}\", which is not on the screen.");
            GoOn();
            return;
        }
        Mask(target);
        // The press that has led here is not meant for the floor.
        Data.dungeon?.OnUpTouchScreen();
    }

    /// <summary>What the bag shows when the player opens it.</summary>
    static bool ChoosesTopic(string item)
    {
        bool isTopic = item.StartsWith("Bag(");
        if (isTopic) Data.dungeon?.itemList_.Topic = Argument(item);
        return isTopic;
    }

    /// <summary>An item can name a way to walk beside the place, so that the last that fits is meant.</summary>
    SceneObject? Choose(string item)
    {
        string what = Argument(item);
        if (item.Contains("Map")) return Frame(what);
        if (item.Contains("Swipe"))
        {
            awaited = Deed.Swipe;
            Restrict(new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, touchWalk = 1, bDash = 2 });
            return Show(objSwipeMarker_);
        }
        if (item.Contains("Floor"))
        {
            if (Follow(objFloorMarker_, what == "item" ? GuideSpot.Thing() : GuideSpot.Ground(what)) is not { } spot) return null;
            string? walk = walks.Keys.FirstOrDefault(item.Contains);
            if (walk != null) Restrict(walks[walk]);
            if (walk == "NoTap") awaited = Deed.LongTap;
            objLongTap_.Active = awaited == Deed.LongTap;
            return spot;
        }
        if (item.Contains("Enemy")) return Follow(objEnemyMarker_, GuideSpot.Enemy(what));
        if (!item.Contains("Button") || FindControl(item) is not { } control) return null;
        if (control == Data.dungeon?.buttonAuto) Data.dungeon.LendRingPlace();
        return control;
    }

    SceneObject? Follow(SceneObject marker, Func<Vector3?>? place)
    {
        if (place == null) return null;
        followed = (marker, place);
        MoveTo(marker, place());
        return marker;
    }

    static void MoveTo(SceneObject marker, Vector3? place)
    {
        // Nobody can touch what lies beyond the edge of the screen.
        marker.Active = place is { } there && GuideSpot.IsOnScreen(there);
        if (marker.Active) marker.Position = GuideSpot.OnScreen(place!.Value);
    }

    SceneObject Frame(string rectangle)
    {
        int[] numbers = [.. rectangle.Split('|').Select(part => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : 0), 0, 0, 0, 0];
        objMapMarker_.Position = new(numbers[0], numbers[1], 0);
        objMapMarker_.Rect!.Size = new(numbers[2], numbers[3]);
        return Show(objMapMarker_);
    }

    static SceneObject Show(SceneObject marker)
    {
        marker.Active = true;
        return marker;
    }

    /// <summary>By the path in the brackets, or by its whole name.</summary>
    SceneObject? FindControl(string item) => Object.Parent!.FindPath(Argument(item)) ?? Object.Parent.Find(item);

    void Switch(string name, bool isOn)
    {
        if (name == "Button(BackKey)") ScreenLocker.Instance.BackKeyDisabled = !isOn;
        else if (name == "Button(Ashibumi)") Data.RestrictInput(new() { asibumi = (byte)(isOn ? 0 : 1) });
        else if (name.Contains("Button") && FindControl(name) is { } control)
        {
            var group = control.GetOrAdd<AlphaGroup>();
            group.Alpha = isOn ? 1 : 0;
            group.TakesHits = isOn;
        }
    }

    /// <summary>Nothing is forbidden longer than the lesson lasts.</summary>
    void Restrict(KorvoDungeonInputChaiParameter? limits)
    {
        if (limits == null && !isRestricted) return;
        isRestricted = limits != null;
        GameData.Current?.RestrictInput(limits ?? new());
    }

    static string Argument(string item)
    {
        int open = item.IndexOf('('), close = item.IndexOf(')');
        return open < 0 || close < open ? "" : item[(open + 1)..close];
    }
}
