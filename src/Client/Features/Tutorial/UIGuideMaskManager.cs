using System.Globalization;
using System.Numerics;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Highlights what the player has to do next in a run. A description contains one target, or several that follow each other, separated by commas:
/// "Button(UIFooter/Auto)" is a control with this path. "Enemy(rat)" is the nearest rat, and "Enemy()" the nearest monster. "Floor(floor)" is free ground,
/// "Floor(item)" an item on the floor, and "Floor(portal)" another part of the terrain. "Swipe" is the place to swipe, and "Map(x|y|width|height)" a part of
/// the screen. "Delay(seconds)" is a pause. "SetCamera0" to "SetCamera2" set the camera zoom. "Bag(FOOD)" chooses what the bag shows when it opens, by
/// kind or a part of the name. "script:NAME" at the end plays a scene.
/// </summary>
public sealed class UIGuideMaskManager : GuideMask
{
    /// <summary>How the player has to touch the target.</summary>
    enum Deed { Press, Swipe, LongTap }

    const string SceneMark = "script:";
    /// <summary>A balloon that is nearer to the middle of the screen than the first distance would cover the party. It is moved to the second distance.</summary>
    const float Aside = 240, OverHeads = 260;

    /// <summary>What the player may not do in lessons about walking. The description of the target contains the key.</summary>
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

    /// <summary>The scene that the run plays after the player has touched all targets; empty for none.</summary>
    [NotAuthored] public string ScriptOnFinishMask { get; set; } = "";

    /// <summary>Marks the place of a monster on the screen.</summary>
    public SceneObject objEnemyMarker_ { get; set; } = null!;
    /// <summary>Marks a place on the floor on the screen.</summary>
    public SceneObject objFloorMarker_ { get; set; } = null!;
    public SceneObject objSwipeMarker_ { get; set; } = null!;
    public SceneObject objMapMarker_ { get; set; } = null!;
    /// <summary>The text that tells the player to hold his finger down.</summary>
    public SceneObject objLongTap_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override bool HasArrow => awaited != Deed.Swipe;
    protected override bool IsCovered => base.IsCovered || Data.dungeon is { isOpenItemMenu_: true } or { isOpenSkillMenu_: true };

    /// <summary>
    /// Lets the player tap monsters beside the highlight, so that he can fight
    /// during a lesson. Lessons that restrict what he can do are an exception.
    /// </summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        Overlay.GetOrAdd<AlphaGroup>().Spares = at => IsMasked && !isRestricted && MainCamera.Instance.SeenAt(at).Any(character => character.IsMonster);
    }

    public override void SetMask(string obj_name)
    {
        // Keep the highlight if the next page is about the same target.
        if (IsMasked && obj_name == description) return;
        description = obj_name;
        string[] items = obj_name.Split(',');
        foreach (string later in items[1..]) maskQue.Enqueue(later);
        Apply(items[0]);
    }

    /// <summary>Frames a part of the screen, or a target that is described as in <see cref="SetMask"/>.</summary>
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

    /// <summary>
    /// Called when the player has pressed a control. Highlights the next target of the lesson. If
    /// the highlight only showed something, removes it, because the player has seen it.
    /// </summary>
    public void Check()
    {
        if (!IsMasked)
        {
            LetFukidashiGo();
            ClearCheck();
        }
        else if (awaited == Deed.Press) GoOn();
    }

    /// <summary>Called when the player has made the party run with a swipe. Ends the highlight if the lesson was waiting for that.</summary>
    public void CheckSwipe()
    {
        if (IsMasked && awaited == Deed.Swipe) Finish();
    }

    /// <summary>Called when the player has held a finger on something. Highlights the next target if the lesson was waiting for that.</summary>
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

    /// <summary>
    /// Moves the balloon away from the middle of the screen if it would cover the party
    /// there. It goes to the side that is farther from the highlighted object.
    /// </summary>
    protected override float PlaceBeside(float middle, float half, float height)
    {
        float place = base.PlaceBeside(middle, half, height);
        return MathF.Abs(place) > Aside ? place : middle > UpperPart ? -OverHeads : OverHeads;
    }

    /// <summary>Goes on with the next target, because the player can no longer touch this one.</summary>
    protected override void GiveUp() => GoOn();

    /// <summary>Allows the player everything again, because restrictions must not last longer than the run.</summary>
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
        // End the current touch. The player has pressed something to get here, and does not want the party to walk.
        Data.dungeon?.OnUpTouchScreen();
    }

    /// <summary>If the target is a mark such as "Bag(FOOD)", tells the bag what to show when it opens. Returns whether it is such a mark.</summary>
    static bool ChoosesTopic(string item)
    {
        bool isTopic = item.StartsWith("Bag(");
        if (isTopic) Data.dungeon?.itemList_.Topic = Argument(item);
        return isTopic;
    }

    /// <summary>
    /// Returns the object to highlight for a target; null if it is not on the screen. Must look for "Floor" before "Enemy", because targets on the
    /// floor can also contain a key of <see cref="walks"/>.
    /// </summary>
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
        // Hide the marker if the place is not on the screen, because the player cannot touch it there.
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

    /// <summary>Finds a control by its path, as in "Button(UIFooter/Auto)", or else by its name.</summary>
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

    /// <summary>Restricts what the player can do; null allows everything again.</summary>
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
