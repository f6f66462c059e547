/*
 * Keeps the visible side of one being: its cell, its direction, its figure and the movement that
 * it plays. Create makes an object without a figure; setting IsShown to true for the first time
 * dresses it. Put, Step and Slide change At at once, while the object may still be gliding there.
 * Update turns the figure towards yaw and ends the walk when its time is over, so callers only
 * state the aim.
 */
using System.Numerics;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Somebody on the floor as one sees it. Its figure is made when it first comes into sight.</summary>
sealed class BeingView : Component, IUpdate
{
    const string Wait = "bd_wait00", Walk = "bd_walk", Sleep = "bd_sleeploop";
    /// <summary>Degrees a second.</summary>
    const float TurnSpeed = 900;

    static readonly string[] clips = [Wait, Walk, "bd_attack", "bd_damage", "bd_avoid", Sleep];

    /// <summary>The movements that families of monsters share. Those not named go on four legs.</summary>
    static readonly Dictionary<string, string> movements = new()
    {
        ["slime"] = "blob", ["redslime"] = "blob", ["kingslime"] = "blob", ["shroom"] = "blob", ["glowshroom"] = "blob",
        ["wisp"] = "blob", ["wraith"] = "blob", ["snapper"] = "blob", ["lampling"] = "blob", ["puffer"] = "fish",
        ["bat"] = "flyer", ["vampbat"] = "flyer", ["owl"] = "flyer", ["crow"] = "flyer",
        ["book"] = "jaw", ["mimic"] = "jaw", ["golem"] = "giant", ["irongolem"] = "giant",
    };

    /// <summary>
    /// Null until the being is first shown. Until then Play, Sleeps and Update do nothing, while
    /// places and directions are still recorded.
    /// </summary>
    ClipPlayer? figure;
    string model = "";
    float yaw, walksUntil;
    bool sleeps;

    public Cell At { get; private set; }
    public Side Side { get; private set; }
    public int MostHp { get; private set; }
    [NotAuthored] public Overhead.Follower? LifeBar { get; set; }

    /// <summary>
    /// Cells count Y downwards to the south, the world counts Z upwards to the north: cell (3, 5)
    /// lies at (3, 0, -5).
    /// </summary>
    public static Vector3 PlaceOf(Cell cell) => new(cell.X, 0, -cell.Y);

    public static BeingView Create(SceneObject parent, Appeared being)
    {
        var view = new SceneObject($"{being.Species} {being.Who}", parent).Add<BeingView>();
        (view.model, view.Side, view.MostHp) = (being.Species, being.Side, being.MostHp);
        view.Put(being.At);
        view.Face(being.Facing);
        return view;
    }

    public bool IsShown
    {
        get => Object.Active;
        set
        {
            Object.Active = value;
            if (value && figure == null) Dress();
        }
    }

    public void Put(Cell cell)
    {
        At = cell;
        // A step still under way would otherwise carry the object off from its new place.
        Object.StopTweens();
        Object.Position = PlaceOf(cell);
    }

    /// <summary>
    /// Eight directions of 45 degrees each. Sets only the aim; Update does the turning.
    /// </summary>
    public void Face(Direction direction) => yaw = (int)direction * 45;

    public void Step(Cell to, float seconds)
    {
        At = to;
        // It goes on with its step while the next one is already being thought of.
        walksUntil = (float)Clock.Now + seconds * 1.5f;
        // A walk already playing is left alone, so that several steps in a row don't restart it.
        if (figure?.IsPlaying(Walk) == false) figure.Play(Walk, 0.08f);
        Object.MoveTo(PlaceOf(to), seconds, Ease.Linear);
    }

    public void Slide(Cell to, float seconds)
    {
        At = to;
        Object.MoveTo(PlaceOf(to), seconds, Ease.OutQuad);
    }

    /// <summary>Plays a movement once, quickly.</summary>
    public void Play(string clip)
    {
        if (figure == null) return;
        figure.Find(clip)!.Speed = 1.8f;
        figure.Play(clip, 0.04f);
        figure.PlayNext(Rest, 0.1f);
    }

    public bool Sleeps
    {
        get => sleeps;
        set
        {
            // Without a figure the value is not kept, so set IsShown before this.
            if (sleeps == value || figure == null) return;
            sleeps = value;
            figure.Play(Rest, 0.2f);
        }
    }

    string Rest => sleeps ? Sleep : Wait;

    public void Leave(float seconds) => Object.ScaleTo(0, seconds, Ease.InBack).AtEnd(Object.Destroy);

    public void Update()
    {
        if (figure == null) return;
        if (figure.IsPlaying(Walk) && Clock.Now > walksUntil) figure.Play(Rest, 0.12f);
        // The shorter way round, from -180 to 180: from 0 to 315 gives 855 % 360 - 180 = -45, not
        // 315.
        float turn = (yaw - figure.Object.Angles.Y + 540) % 360 - 180;
        figure.Object.Angles = new(0, figure.Object.Angles.Y + Math.Clamp(turn, -TurnSpeed * Clock.Delta, TurnSpeed * Clock.Delta), 0);
    }

    void Dress()
    {
        // The party's side and "guard" share the plain body. Other monsters go by family: "slime"
        // gives "body_blob", an unlisted one "body_beast".
        string bundle = Side != Side.Monsters || model == "guard" ? "body" : "body_" + movements.GetValueOrDefault(model, "beast");
        figure = Stage.Figure(model, Vector3.Zero, yaw, clips, bundle);
        figure.Object.SetParent(Object, keepWorld: false);
    }
}
