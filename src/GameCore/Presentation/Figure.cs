using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Somebody as the client shows him: a model that walks, strikes and falls.</summary>
sealed class Figure
{
    const string Body = "bd", Waiting = "wait00", Walking = "walk", Sleeping = "sleeploop";
    /// <summary>Seconds in which movements go over into each other.</summary>
    const float Blend = 0.1f;
    /// <summary>Whoever goes on within this time does not stop walking.</summary>
    const float Pause = 0.08f;
    /// <summary>Seconds until a finger is where the eye has seen somebody.</summary>
    const float Reaction = 0.4f;
    /// <summary>The same where a blow has thrown it back, so that whoever strikes again means it.</summary>
    const float Rage = 2;
    /// <summary>Seconds that a blow and the like take.</summary>
    const float MovementTime = 0.8f;

    static readonly Vector4 countdownColor = new(1, 0.71f, 0.28f, 1);

    readonly CommandQueue commands;
    readonly HashSet<string> marks = [];
    /// <summary>How high it flies while it is awake.</summary>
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
        // The rules say who is seen, also by companions far from the light; and the player never loses sight of the party.
        MODEL__SET_IGNORE_DEPENDENT_SPOT_SETTING.Write(commands.Next(), id);
        // Whoever goes through walls is a ghost.
        if (being.Species.Ways.HasFlag(Ways.Wall)) MODEL__SET_GHOST.Write(commands.Next(), id, true);
        foreach (uint held in being.Gear.SelectMany(item => Looks.InHands(item.Type))) MODEL__ADD_EQUIP.Write(commands.Next(), id, held);
        Put(being.At);
        Face(being.Facing);
        IsShown = isShown;
    }

    public int Id { get; }
    /// <summary>The name and the number of its species.</summary>
    public string Code { get; }
    public int Creature { get; }
    public Side Side { get; }
    public int MaxHp { get; set; }
    public bool IsBoss { get; }
    /// <summary>The width of its shadow.</summary>
    public float Breadth { get; }
    /// <summary>The hit points at which a boss begins to seethe.</summary>
    public int[] Pins { get; } = new int[5];
    /// <summary>What a seething boss still bore when that was shown last.</summary>
    public int Heat { get; set; }
    public Vector3 Place { get; private set; }
    /// <summary>Seconds that it still walks.</summary>
    public float Left => MathF.Max(0, way - passed);

    /// <summary>A finger on this ground means it: it stands there, or its feet or its body were there a moment ago.</summary>
    public bool IsMeantAt(Cell cell) =>
        Grid.CellAt(Place.X, Place.Z) == cell || away < missed && Grid.CellAt(from.X, from.Z) is var left && (left == cell || left.Step(Direction.North) == cell);

    /// <summary>The color of the circle around its feet.</summary>
    public Ring Ring
    {
        get;
        set
        {
            if (field == value) return;
            MODEL__CHANGE_CIRCLE_SHADOW.Write(commands.Next(), Id, (int)(field = value), Breadth, Breadth);
        }
    }

    /// <summary>What others have to expect of its next turn.</summary>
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

    /// <summary>It moves like somebody who is no longer quite alive.</summary>
    public bool IsUndead
    {
        get;
        set
        {
            if (field == value) return;
            CHARACTER__SET_ZOMBI.Write(commands.Next(), Id, field = value);
        }
    }

    /// <summary>The turns until something happens to it.</summary>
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

    /// <summary>The codes of what it bears, for the signs over its head.</summary>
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

    /// <summary>Waits as always, after somebody else has moved it.</summary>
    public void Rest() => Loop(Resting);

    /// <summary>Moves without a step of its own.</summary>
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

    /// <summary>Lights up for a moment.</summary>
    public void Flash() => MODEL__DAMAGE_FLASHING.Write(commands.Next(), Id);

    /// <summary>Does something once, and then waits again.</summary>
    /// <param name="pace">How much faster than it was made the movement is.</param>
    /// <param name="haste">How much faster everything is.</param>
    public void Play(string motion, float pace, float haste)
    {
        isWalking = false;
        Hurry(pace * haste, MovementTime / pace);
        MODEL__SET_CURRENT_ANIMATION.Write(commands.Next(), Id, Body, motion, false, Blend / 2);
        MODEL__SET_NEXT_ANIMATION.Write(commands.Next(), Id, Body, Resting, true, Blend);
        MODEL__PLAY_ANIMATION.Write(commands.Next(), Id, Body);
    }

    /// <summary>Turns to the player, with nothing over the face any more.</summary>
    public void Triumph(float haste)
    {
        Face(Direction.South);
        ShowSigns(false);
        Play("victory", 1, haste);
    }

    public void ShowSigns(bool isShown) => MODEL__SET_VISIBLE_MANPU.Write(commands.Next(), Id, isShown);

    /// <summary>Waiting is not hurried, so this ends together with the movement.</summary>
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
        // Light falls on it where it stands.
        CHARACTER__SET_SPOT_JUDGE_POSITION.Write(commands.Next(), Id, place);
    }
}

/// <summary>The client's circles around feet.</summary>
enum Ring { Other, Leader, Party, Monster }

/// <summary>A usual one, one with gathered strength, two at once, or one for which the player's order is due.</summary>
enum NextTurn { Usual, Prepared, Double, Now = 0x11 }
