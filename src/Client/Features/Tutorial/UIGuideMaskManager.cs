using System.Globalization;
using System.Numerics;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// Highlights what the player has to do next in a run. A text describes the steps, separated by commas.
/// <para>
/// Targets to touch are "Button(UIFooter/Auto)", "Enemy(rat)" or "Enemy()" for the nearest monster, "Floor(item)", "Floor(floor)", "Floor(exit)" and so on for
/// the terrain, "Swipe", and "Map(x|y|width|height)" for a part of the screen.
/// </para>
/// <para>
/// Commands are "Delay(1.5)" in seconds, "SetCamera0" to "SetCamera2" for the zoom, "Bag(FOOD)" for the item that is selected when the bag opens, and
/// "script:NAME" at the end, which plays a scene.
/// </para>
/// </summary>
public sealed class UIGuideMaskManager : GuideMask
{
    /// <summary>How the player has to touch the target.</summary>
    enum Gesture { Press, Swipe, LongTap }

    const string SceneMark = "script:";
    /// <summary>Balloons within this distance of the middle of the screen would cover the party.</summary>
    const float PartyRoom = 240;
    /// <summary>The distance from the middle of the screen to which a balloon is moved if it would cover the party.</summary>
    const float BesideParty = 260;

    /// <summary>What lessons about walking forbid the player. The key is a word in the highlighted target, such as "NoTap" in "Floor(floor)NoTap".</summary>
    static readonly Dictionary<string, KorvoDungeonInputChaiParameter> walkingLimits = new()
    {
        ["NoTap"] = new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, touchWalk = 1, bDash = 1, balloonCapsuleMode = 1 },
        ["PickUp"] = new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, bDash = 1, walkToCapsuleMode = 1 },
        ["Enemy"] = new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, bDash = 1, walkToNinjaMode = 1 },
        ["Stair"] = new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, bDash = 1, walkToStairMode = 1 },
    };

    readonly Queue<string> laterSteps = [];
    string currentSteps = "";
    Gesture awaitedGesture;
    bool isRestricted;
    double delayEnds;
    (SceneObject Marker, Func<Vector3?> Place)? followed;

    /// <summary>The scene that the run plays after the player has touched all targets; empty for none.</summary>
    [NotAuthored] public string ScriptOnFinishMask { get; set; } = "";

    /// <summary>The marker over a highlighted monster. It follows the monster.</summary>
    public SceneObject objEnemyMarker_ { get; set; } = null!;
    /// <summary>The marker over a highlighted place on the floor.</summary>
    public SceneObject objFloorMarker_ { get; set; } = null!;
    public SceneObject objSwipeMarker_ { get; set; } = null!;
    public SceneObject objMapMarker_ { get; set; } = null!;
    /// <summary>The text that tells the player to hold his finger down.</summary>
    public SceneObject objLongTap_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override bool HasArrow => awaitedGesture != Gesture.Swipe;
    protected override bool IsCovered => base.IsCovered || Data.dungeon is { isOpenItemMenu_: true } or { isOpenSkillMenu_: true };

    /// <summary>Lets the player touch monsters in the dark areas around the highlight, so that he can fight during most lessons.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        Overlay.GetOrAdd<AlphaGroup>().LetsThrough = at =>
            IsTouchRequired && !isRestricted && MainCamera.Instance.VisibleCharactersAt(at).Any(character => character.IsMonster);
    }

    public override void SetMask(string obj_name)
    {
        // Despite its name, obj_name contains all steps of the lesson, such as "Enemy(rat),Delay(1.5)".
        // If the guide's next page has the same steps, do not begin them again.
        bool isAlreadyAtSteps = IsTouchRequired && obj_name == currentSteps;
        if (isAlreadyAtSteps) return;
        currentSteps = obj_name;
        string[] steps = obj_name.Split(',');
        foreach (string laterStep in steps[1..]) laterSteps.Enqueue(laterStep);
        PerformStep(steps[0]);
    }

    /// <summary>Frames a part of the screen, or a target that is described as in <see cref="SetMask"/>.</summary>
    public override void SetCheck(string targetsOrArea)
    {
        // Targets have brackets, such as "Enemy(rat)". An area has none, as in "0,120,300,80".
        bool isArea = !targetsOrArea.Contains('(');
        if (isArea)
        {
            base.SetCheck(targetsOrArea);
            return;
        }
        foreach (string item in targetsOrArea.Split(','))
        {
            // A target such as "Bag(FOOD)" highlights nothing. It only chooses the item that is selected when the bag opens.
            if (TrySetLessonItem(item)) continue;
            if (PrepareTarget(item) is { } target) ShowFrame(target);
        }
    }

    public override void ClearCheck()
    {
        if (!IsTouchRequired) ResetTarget();
        base.ClearCheck();
    }

    /// <summary>Called when the player has pressed a control. Highlights the next target if the lesson was waiting for this.</summary>
    public void Check()
    {
        // The player has just pressed something. If he only had to look at the highlight, he has seen it now.
        if (!IsTouchRequired)
        {
            RemoveBalloonSoon();
            RemoveHighlight();
        }
        else if (awaitedGesture == Gesture.Press) ShowNextTarget();
    }

    /// <summary>Called when the player has made the party run with a swipe. Ends the highlight if the lesson was waiting for that.</summary>
    public void CheckSwipe()
    {
        if (IsTouchRequired && awaitedGesture == Gesture.Swipe) Finish();
    }

    /// <summary>Called when the player has held a finger on something. Highlights the next target if the lesson was waiting for that.</summary>
    public void CheckLongTap()
    {
        if (!IsTouchRequired || awaitedGesture != Gesture.LongTap) return;
        Data.dungeon?.OnUpTouchScreen();
        ShowNextTarget();
    }

    public override void SetDisable(string obj_name) => SetControlEnabled(obj_name, false);
    public override void SetEnable(string obj_name) => SetControlEnabled(obj_name, true);

    public override void Update()
    {
        if (followed is { } target) MoveTo(target.Marker, target.Place());
        base.Update();
        // Continue the lesson when the pause before its next target is over.
        bool hasPause = delayEnds != 0;
        if (!hasPause || Clock.Now < delayEnds) return;
        delayEnds = 0;
        DisableFullScreenBlock();
        if (laterSteps.TryDequeue(out var next)) PerformStep(next);
    }

    /// <summary>Moves a balloon that would cover the party: below the party if the target is far up, and otherwise above the party.</summary>
    protected override float BalloonYBeside(float targetY, float halfTargetHeight, float balloonHeight)
    {
        float y = base.BalloonYBeside(targetY, halfTargetHeight, balloonHeight);
        bool isBesideParty = MathF.Abs(y) > PartyRoom;
        if (isBesideParty) return y;
        return targetY > UpperPart ? -BesideParty : BesideParty;
    }

    /// <summary>Shows the next target, because the current target has disappeared.</summary>
    protected override void GiveUp() => ShowNextTarget();

    /// <summary>Allows the player everything again, because restrictions must not last longer than the run.</summary>
    protected override void OnDestroy()
    {
        Restrict(null);
        if (ScreenLocker.Current is { } locker) locker.BackKeyDisabled = false;
    }

    void ShowNextTarget()
    {
        if (!laterSteps.TryDequeue(out var next)) Finish();
        // "script:NAME" is always the last target. The run plays the scene NAME when the highlight has ended.
        else if (next.StartsWith(SceneMark))
        {
            ScriptOnFinishMask = next[SceneMark.Length..];
            Finish();
        }
        else PerformStep(next);
    }

    void Finish()
    {
        ResetTarget();
        Hide();
        RemoveBalloon();
    }

    void ResetTarget()
    {
        awaitedGesture = Gesture.Press;
        followed = null;
        foreach (var marker in (SceneObject[])[objEnemyMarker_, objFloorMarker_, objSwipeMarker_, objMapMarker_, objLongTap_]) marker.Active = false;
        Restrict(null);
    }

    /// <summary>Performs a step of a lesson: highlights a target, or carries out a command such as "Delay(1.5)".</summary>
    void PerformStep(string step)
    {
        ResetTarget();
        Hide();
        bool needsNoTime = TrySetCameraZoom(step) || TrySetLessonItem(step);
        bool isPause = step.Contains("Delay");
        if (needsNoTime) ShowNextTarget();
        else if (isPause) BeginPause(step);
        else HighlightTarget(step);
    }

    /// <summary>Highlights something that the player has to touch, or goes on to the next step if it is not on the screen.</summary>
    void HighlightTarget(string step)
    {
        if (PrepareTarget(step) is not { } target)
        {
            Log.Warning($"A lesson points at \"{step}\", which is not on the screen.");
            ShowNextTarget();
            return;
        }
        Mask(target);
        // End the touch with which the player has pressed the previous target. Otherwise the party would start to walk.
        Data.dungeon?.OnUpTouchScreen();
    }

    /// <summary>Blocks all touches for a while. The step "Delay(1.5)", for example, lasts 1.5 seconds. Update then goes on with the next step.</summary>
    void BeginPause(string step)
    {
        float.TryParse(ArgumentOf(step), NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds);
        delayEnds = Clock.Now + seconds;
        SetFullScreenBlock();
    }

    /// <summary>If the step is a command such as "SetCamera1", sets the camera zoom. Returns false for other steps.</summary>
    static bool TrySetCameraZoom(string step)
    {
        bool isZoom = step.Contains("SetCamera");
        if (isZoom) Data.WriteDungeonCameraZoom(step switch { "SetCamera1" => 50, "SetCamera2" => 100, _ => 0 });
        return isZoom;
    }

    /// <summary>If the step is a command such as "Bag(FOOD)", chooses which item is selected when the bag opens. Returns false for other steps.</summary>
    static bool TrySetLessonItem(string step)
    {
        bool isForBag = step.StartsWith("Bag(");
        if (isForBag) Data.dungeon?.itemList_.LessonItem = ArgumentOf(step);
        return isForBag;
    }

    /// <summary>Returns the object to highlight for a target, or a marker at its place; null if the target is not on the screen.</summary>
    SceneObject? PrepareTarget(string item)
    {
        string argument = ArgumentOf(item);
        if (item.Contains("Map")) return PrepareMapArea(argument);
        if (item.Contains("Swipe")) return PrepareSwipe();
        // Look for "Floor" before "Enemy", because a target on the floor can contain both words.
        if (item.Contains("Floor")) return PrepareFloorTarget(item, argument);
        if (item.Contains("Enemy")) return FollowWithMarker(objEnemyMarker_, GuideSpot.FindMonster(argument));
        return item.Contains("Button") ? PrepareButton(item) : null;
    }

    SceneObject PrepareSwipe()
    {
        const byte AwaitDash = 2;
        awaitedGesture = Gesture.Swipe;
        Restrict(new() { pinchZoom = 1, orderParty = 1, longTapWalk = 1, touchWalk = 1, bDash = AwaitDash });
        return Show(objSwipeMarker_);
    }

    /// <param name="target">The whole description of the target, such as "Floor(floor)NoTap".</param>
    /// <param name="partOfFloor">What the description contains in brackets.</param>
    SceneObject? PrepareFloorTarget(string target, string partOfFloor)
    {
        var place = partOfFloor == "item" ? GuideSpot.FindItemOnFloor() : GuideSpot.FindTerrain(partOfFloor);
        if (place == null) return null;
        var marker = FollowWithMarker(objFloorMarker_, place);
        // In lessons about walking, the target contains a word such as "NoTap". This word decides what the player may not do.
        string? limitingWord = walkingLimits.Keys.FirstOrDefault(word => target.Contains(word));
        if (limitingWord != null) Restrict(walkingLimits[limitingWord]);
        // With "NoTap", the player has to hold his finger down instead of tapping.
        if (limitingWord == "NoTap") awaitedGesture = Gesture.LongTap;
        objLongTap_.Active = awaitedGesture == Gesture.LongTap;
        return marker;
    }

    SceneObject? PrepareButton(string item)
    {
        var button = FindControl(item);
        bool isForAutomaticPlay = button != null && button == Data.dungeon?.buttonAuto;
        if (isForAutomaticPlay) Data.dungeon!.ShowAutoButtonForLesson();
        return button;
    }

    SceneObject? FollowWithMarker(SceneObject marker, Func<Vector3?>? place)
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

    SceneObject PrepareMapArea(string rectangle)
    {
        // The text has the form "x|y|width|height".
        string[] fields = rectangle.Split('|');
        objMapMarker_.Position = new(NumberAt(0), NumberAt(1), 0);
        objMapMarker_.Rect!.Size = new(NumberAt(2), NumberAt(3));
        return Show(objMapMarker_);

        int NumberAt(int field) => int.TryParse(fields.ElementAtOrDefault(field), CultureInfo.InvariantCulture, out int number) ? number : 0;
    }

    static SceneObject Show(SceneObject marker)
    {
        marker.Active = true;
        return marker;
    }

    /// <summary>Finds a control by its path, as in "Button(UIFooter/Auto)", or else by its name.</summary>
    SceneObject? FindControl(string item) => Object.Parent!.FindPath(ArgumentOf(item)) ?? Object.Parent.Find(item);

    void SetControlEnabled(string name, bool isOn)
    {
        if (name == "Button(BackKey)") ScreenLocker.Instance.BackKeyDisabled = !isOn;
        // "Ashibumi" is the button with which the party waits for a turn without moving. The value 1 forbids this.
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

    static string ArgumentOf(string item)
    {
        int open = item.IndexOf('(');
        int close = item.IndexOf(')');
        if (open < 0 || close < open) return "";
        return item[(open + 1)..close];
    }
}
