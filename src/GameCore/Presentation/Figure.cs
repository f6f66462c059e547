using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>A being as the client shows it: a model that walks, strikes and falls.</summary>
sealed class Figure
{
    const string Body = "bd", Waiting = "wait00", Walking = "walk", Sleeping = "sleeploop";
    /// <summary>Seconds for the transition from one motion to the next.</summary>
    const float Blend = 0.1f;
    /// <summary>Seconds for which a figure keeps its walking motion after a step. If the next step follows within this time, the motion does not stop.</summary>
    const float Pause = 0.08f;
    /// <summary>Seconds for which a tap on the cell that a being has just left still means this being. Players need this time to react.</summary>
    const float Reaction = 0.4f;
    /// <summary>Seconds for which a tap on the old cell still means a being that a blow has pushed away. The player probably wants to strike again.</summary>
    const float Rage = 2;
    /// <summary>Seconds that a motion such as a blow takes at normal speed.</summary>
    const float MovementTime = 0.8f;

    static readonly Vector4 countdownColor = new(1, 0.71f, 0.28f, 1);

    readonly CommandQueue commands;
    readonly HashSet<string> marks = [];
    /// <summary>How high the figure hovers while it is awake.</summary>
    readonly float height;
    Vector3 from, to;
    float way, passed, pace = 1, hurried, away, missed;
    bool isWalking, sleeps;

    public Figure(CommandQueue commands, int id, Being being, Looks.Look look, bool isShown)
    {
        this.commands = commands;
        Id = id;
        Code = being.Species.Code;
        Side = being.Side;
        MaxHp = being.MaxHp;
        IsBoss = being.Species.Boss;
        for (int pin = 0; pin < Math.Min(being.Species.Pins.Length, Pins.Length); pin++) Pins[pin] = MaxHp * being.Species.Pins[pin] / 100;
        var figure = Core.Files.Figures.GetValueOrDefault(look.Symbol);
        Breadth = figure?.Shadow ?? 1;
        height = figure?.Height ?? 0;
        Creature = look.Creature;
        CREATE_MODEL.Write(commands.Next(), id, look.Symbol, "", "", ModelKind.Character, 1, look.Creature);
        // Show the figure also outside the lit area. The rules decide which beings are visible, and companions can see them far from the light. Party members
        // are always visible.
        MODEL__SET_IGNORE_DEPENDENT_SPOT_SETTING.Write(commands.Next(), id);
        // Let beings look like ghosts if they can walk through walls.
        if (being.Species.Ways.HasFlag(Ways.Wall)) MODEL__SET_GHOST.Write(commands.Next(), id, true);
        foreach (uint held in being.Gear.SelectMany(item => Looks.InHands(item.Type))) MODEL__ADD_EQUIP.Write(commands.Next(), id, held);
        Put(being.At);
        Face(being.Facing);
        IsShown = isShown;
    }

    public int Id { get; }
    /// <summary>The code of the being's species.</summary>
    public string Code { get; }
    public int Creature { get; }
    public Side Side { get; }
    public int MaxHp { get; set; }
    public bool IsBoss { get; }
    /// <summary>The width of the figure's shadow.</summary>
    public float Breadth { get; }
    /// <summary>The hit points at which a boss begins to seethe; 0 for places that are not used.</summary>
    public int[] Pins { get; } = new int[5];
    /// <summary>The damage that would still break down a seething boss, as the gauge has last shown it.</summary>
    public int Heat { get; set; }
    public Vector3 Place { get; private set; }
    /// <summary>Seconds until the figure has arrived at its cell.</summary>
    public float Left => MathF.Max(0, way - passed);

    /// <summary>Returns whether a finger on this cell means the figure: it stands there, or its feet or its body were there a moment ago.</summary>
    public bool IsMeantAt(Cell cell) =>
        Grid.CellAt(Place.X, Place.Z) == cell || away < missed && Grid.CellAt(from.X, from.Z) is var left && (left == cell || left.Step(Direction.North) == cell);

    /// <summary>The colour of the circle around the figure's feet.</summary>
    public Ring Ring
    {
        get;
        set
        {
            if (field == value) return;
            MODEL__CHANGE_CIRCLE_SHADOW.Write(commands.Next(), Id, (int)(field = value), Breadth, Breadth);
        }
    }

    /// <summary>What kind of turn the being has next. A sign on the screen tells it to the player.</summary>
    public NextTurn Next
    {
        get;
        set
        {
            if (field == value) return;
            POPUPTURNGAUGE__ATTACH_SET.Write(commands.Next(), (int)(field = value), Id, Side == Side.Party);
        }
    }

    public bool IsShown
    {
        get;
        set
        {
            if (field == value) return;
            MODEL__SET_VISIBLE.Write(commands.Next(), Id, field = value);
            MODEL__CHANGE_CIRCLE_SHADOW_VISIBLE.Write(commands.Next(), Id, value);
        }
    }

    public bool Sleeps
    {
        get => sleeps;
        set
        {
            if (sleeps == value) return;
            sleeps = value;
            Loop(Resting);
            Move(Place);
        }
    }

    /// <summary>Whether the figure moves like an undead being.</summary>
    public bool IsUndead
    {
        get;
        set
        {
            if (field == value) return;
            CHARACTER__SET_ZOMBI.Write(commands.Next(), Id, field = value);
        }
    }

    /// <summary>The turns until a status of the being takes effect, as shown over its head; null if there is none.</summary>
    public int? Countdown
    {
        get;
        set
        {
            if (field == value) return;
            if ((field = value) is { } turns) POPUPCOUNTDOWN__SET.Write(commands.Next(), turns, Id, countdownColor, false);
            else POPUPCOUNTDOWN__CLOSE.Write(commands.Next(), Id);
        }
    }

    /// <summary>The codes of the being's statuses. Each has a sign over its head.</summary>
    public IEnumerable<string> Statuses
    {
        get => marks;
        set
        {
            string[] borne = [.. value];
            foreach (string gone in marks.Except(borne).ToArray()) Mark(gone, false);
            foreach (string status in borne) Mark(status, true);
        }
    }

    public void Mark(string status, bool isBorne)
    {
        if (!(isBorne ? marks.Add(status) : marks.Remove(status))) return;
        (isBorne ? MODEL__ADD_MANPU : MODEL__REMOVE_MANPU).Write(commands.Next(), Id, Crc32.Of(status));
    }

    string Resting => sleeps ? Sleeping : Waiting;

    public void Put(Cell cell)
    {
        way = 0;
        passed = 0;
        Stop();
        Move(Grid.Of(cell));
    }

    public void Face(Direction direction) => MODEL__SET_ROTATE.Write(commands.Next(), Id, Grid.Facing(direction));

    public void Walk(Cell cell, float seconds) => Walk(Grid.Of(cell), seconds);

    public void Walk(Vector3 place, float seconds)
    {
        Go(place, seconds);
        if (isWalking) return;
        isWalking = true;
        Loop(Walking);
    }

    /// <summary>Returns to the waiting motion after a cut-scene has moved the figure.</summary>
    public void Rest() => Loop(Resting);

    /// <summary>Moves the figure to a place without a walking motion.</summary>
    void Go(Vector3 place, float seconds)
    {
        from = Place;
        to = place;
        way = seconds;
        passed = 0;
        away = 0;
        missed = Reaction;
    }

    public void Fly(Cell cell, float seconds)
    {
        Go(Grid.Of(cell), seconds);
        missed = Rage;
    }

    /// <summary>Lets the figure light up for a moment.</summary>
    public void Flash() => MODEL__DAMAGE_FLASHING.Write(commands.Next(), Id);

    /// <summary>Plays a motion once, and then the waiting motion.</summary>
    /// <param name="pace">How many times faster than made the motion plays.</param>
    /// <param name="haste">How many times faster than usual the whole run is shown.</param>
    public void Play(string motion, float pace, float haste)
    {
        isWalking = false;
        Hurry(pace * haste, MovementTime / pace);
        MODEL__SET_CURRENT_ANIMATION.Write(commands.Next(), Id, Body, motion, false, Blend / 2);
        MODEL__SET_NEXT_ANIMATION.Write(commands.Next(), Id, Body, Resting, true, Blend);
        MODEL__PLAY_ANIMATION.Write(commands.Next(), Id, Body);
    }

    /// <summary>Lets the figure face the camera and celebrate. The signs over its head are hidden, so that no face is covered.</summary>
    public void Triumph(float haste)
    {
        Face(Direction.South);
        ShowSigns(false);
        Play("victory", 1, haste);
    }

    public void ShowSigns(bool isShown) => MODEL__SET_VISIBLE_MANPU.Write(commands.Next(), Id, isShown);

    /// <summary>Changes the speed of all motions for some seconds. After that the waiting motion follows, which always has its normal speed.</summary>
    void Hurry(float pace, float seconds)
    {
        hurried = pace == 1 ? 0 : seconds;
        if (pace == this.pace) return;
        MODEL__SPEED_CHANGE_ANIMATION.Write(commands.Next(), Id, Body, this.pace = pace);
    }

    public void Pass(float time)
    {
        if (hurried > 0 && (hurried -= time) <= 0) Hurry(1, 0);
        away += time;
        if (way == 0) return;
        passed += time;
        if (passed < way) Move(Vector3.Lerp(from, to, passed / way));
        else if (Place != to) Move(to);
        if (passed < way + Pause) return;
        way = 0;
        Stop();
    }

    void Stop()
    {
        if (!isWalking) return;
        isWalking = false;
        Loop(Resting);
    }

    void Loop(string motion)
    {
        Hurry(1, 0);
        MODEL__SET_CURRENT_ANIMATION.Write(commands.Next(), Id, Body, motion, true, Blend);
        MODEL__PLAY_ANIMATION.Write(commands.Next(), Id, Body);
    }

    void Move(Vector3 place)
    {
        Place = place;
        MODEL__SET_POSITION.Write(commands.Next(), Id, sleeps ? place : place with { Y = place.Y + height });
        // Light a hovering figure as if it stood on the ground.
        CHARACTER__SET_SPOT_JUDGE_POSITION.Write(commands.Next(), Id, place);
    }
}

/// <summary>The colours of the circles around feet, by their numbers in the client.</summary>
enum Ring { Other, Leader, Party, Monster }

/// <summary>
/// The kinds of a being's next turn: a usual turn, a turn with gathered strength, two turns in a row, or a turn for which the player has to give the order
/// now.
/// </summary>
enum NextTurn { Usual, Prepared, Double, Now = 0x11 }
