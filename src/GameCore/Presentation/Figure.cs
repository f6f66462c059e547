using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>A being as the client shows it: a model that walks, strikes and falls.</summary>
sealed class Figure
{
    /// <summary>The name of the model's part that all motions move.</summary>
    const string Body = "bd";
    /// <summary>The names of motions that are repeated.</summary>
    const string Waiting = "wait00", Walking = "walk", Sleeping = "sleeploop";
    /// <summary>Seconds for the transition from one motion to the next.</summary>
    const float Blend = 0.1f;
    /// <summary>Seconds for which a figure keeps its walking motion after a step, so that the next step does not interrupt it.</summary>
    const float WalkingPause = 0.08f;
    /// <summary>Seconds for which a tap on a cell still selects the being that has just left it. Players need time to react.</summary>
    const float ReactionTime = 0.4f;
    /// <summary>After a being was pushed away, a tap on its old cell still selects it for this many seconds, so that the player can strike again.</summary>
    const float PushedReactionTime = 2;
    /// <summary>Seconds that a motion such as a blow takes at normal speed. After it, the figure stands and waits.</summary>
    const float MovementTime = 0.8f;

    static readonly Vector4 countdownColor = new(1, 0.71f, 0.28f, 1);

    readonly CommandQueue commands;
    /// <summary>The statuses whose signs are over the figure's head.</summary>
    readonly HashSet<string> signs = [];
    /// <summary>How high the figure hovers while it is awake.</summary>
    readonly float height;
    /// <summary>The position at which the last movement began.</summary>
    Vector3 moveStart;
    /// <summary>The position at which the last movement ends.</summary>
    Vector3 moveEnd;
    /// <summary>Seconds that the current movement takes; 0 while the figure stands.</summary>
    float moveDuration;
    /// <summary>Seconds since the current movement began.</summary>
    float secondsMoved;
    /// <summary>Seconds since the figure left its last cell. Unlike secondsMoved, this also goes on after the movement.</summary>
    float secondsSinceOldCell;
    /// <summary>After the figure has left its last cell, a tap on that cell still selects the figure for this many seconds.</summary>
    float reactionTime;
    /// <summary>The speed of the current motion, where 1 is normal.</summary>
    float currentMotionSpeed = 1;
    /// <summary>Seconds until the motions return to normal speed; 0 or less if they have it already.</summary>
    float changedSpeedTimeLeft;
    bool isWalking, sleeps;

    public Figure(CommandQueue commands, int id, Being being, Looks.Look look, bool isShown)
    {
        this.commands = commands;
        Id = id;
        Code = being.Species.Code;
        Side = being.Side;
        MaxHp = being.MaxHp;
        IsBoss = being.Species.Boss;
        // Pins mark the points on the life gauge of a boss at which it begins to rage.
        int[] pinsInPercent = being.Species.Pins;
        for (int i = 0; i < Math.Min(pinsInPercent.Length, Pins.Length); i++) Pins[i] = MaxHp * pinsInPercent[i] / 100;
        var figure = Core.Files.Figures.GetValueOrDefault(look.Symbol);
        ShadowWidth = figure?.ShadowWidth ?? 1;
        height = figure?.Height ?? 0;
        Creature = look.Creature;
        CreateModel(being, look);
        Put(being.At);
        Face(being.Facing);
        IsShown = isShown;
    }

    void CreateModel(Being being, Looks.Look look)
    {
        // The client finds the model of a character by its look, so the name and the file stay empty.
        const string NoName = "", NoFile = "";
        const int CircleAroundFeet = 1;
        CREATE_MODEL.Write(commands.Next(), Id, look.Symbol, NoName, NoFile, ModelKind.Character, CircleAroundFeet, look.Creature);
        // Show the figure also outside the lit area, because the rules decide which beings are visible.
        MODEL__SET_IGNORE_DEPENDENT_SPOT_SETTING.Write(commands.Next(), Id);
        bool walksThroughWalls = being.Species.Ways.HasFlag(Ways.Wall);
        if (walksThroughWalls) MODEL__SET_GHOST.Write(commands.Next(), Id, true);
        foreach (uint held in being.Gear.SelectMany(item => Looks.InHands(item.Type))) MODEL__ADD_EQUIP.Write(commands.Next(), Id, held);
    }

    /// <summary>The client's id for the model.</summary>
    public int Id { get; }
    /// <summary>The code of the being's species.</summary>
    public string Code { get; }
    /// <summary>The key of the species in the client's table of creatures.</summary>
    public int Creature { get; }
    public Side Side { get; }
    public int MaxHp { get; set; }
    public bool IsBoss { get; }
    /// <summary>The width of the figure's shadow.</summary>
    public float ShadowWidth { get; }
    /// <summary>The hit points at which a boss begins to rage. Unused entries are 0.</summary>
    public int[] Pins { get; } = new int[5];
    /// <summary>The damage that is still needed to end the rage of a boss, as the gauge has last shown it.</summary>
    public int ShownRageGauge { get; set; }
    public Vector3 Place { get; private set; }
    /// <summary>Seconds until the figure has arrived at its cell.</summary>
    public float MoveTimeLeft => MathF.Max(0, moveDuration - secondsMoved);

    /// <summary>Returns whether a tap on this cell selects the figure. The cell that the figure has just left also counts for a moment.</summary>
    public bool IsSelectedAt(Cell cell)
    {
        var currentCell = Grid.CellAt(Place.X, Place.Z);
        if (cell == currentCell) return true;
        // The player may have aimed at the figure just before it moved. So its old cell also counts for a moment.
        bool hasJustMoved = secondsSinceOldCell < reactionTime;
        if (!hasJustMoved) return false;
        var oldCell = Grid.CellAt(moveStart.X, moveStart.Z);
        // The player may have tapped the figure's head. On the screen, the head covers the cell to the north of the feet.
        var cellBehindHead = oldCell.Step(Direction.North);
        return cell == oldCell || cell == cellBehindHead;
    }

    /// <summary>The colour of the circle around the figure's feet.</summary>
    public Ring CircleAroundFeet
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MODEL__CHANGE_CIRCLE_SHADOW.Write(commands.Next(), Id, (int)value, ShadowWidth, ShadowWidth);
        }
    }

    /// <summary>What is special about the being's next turn. A sign on the screen shows this to the player.</summary>
    public NextTurn NextTurnSign
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            POPUPTURNGAUGE__ATTACH_SET.Write(commands.Next(), (int)value, Id, Side == Side.Party);
        }
    }

    public bool IsShown
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MODEL__SET_VISIBLE.Write(commands.Next(), Id, value);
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
            Loop(IdleMotion);
            SetPlace(Place);
        }
    }

    /// <summary>Whether the figure moves like an undead being.</summary>
    public bool IsUndead
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            CHARACTER__SET_ZOMBI.Write(commands.Next(), Id, value);
        }
    }

    /// <summary>The turns until a status of the being takes effect, which are shown over its head; null if there is no such status.</summary>
    public int? Countdown
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value is { } turns) POPUPCOUNTDOWN__SET.Write(commands.Next(), turns, Id, countdownColor, false);
            else POPUPCOUNTDOWN__CLOSE.Write(commands.Next(), Id);
        }
    }

    /// <summary>The codes of the being's statuses. For each status, a sign is shown over the being's head.</summary>
    public IEnumerable<string> Statuses
    {
        get => signs;
        set
        {
            string[] borne = [.. value];
            foreach (string gone in signs.Except(borne).ToArray()) ShowSign(gone, isShown: false);
            foreach (string status in borne) ShowSign(status, isShown: true);
        }
    }

    /// <summary>Shows or hides the sign for a status over the figure's head.</summary>
    public void ShowSign(string status, bool isShown)
    {
        bool hasChanged = isShown ? signs.Add(status) : signs.Remove(status);
        if (!hasChanged) return;
        // The client calls the signs over heads "manpu".
        var command = isShown ? MODEL__ADD_MANPU : MODEL__REMOVE_MANPU;
        command.Write(commands.Next(), Id, Crc32.Of(status));
    }

    string IdleMotion => sleeps ? Sleeping : Waiting;

    /// <summary>Puts the figure on a cell at once, without a movement.</summary>
    public void Put(Cell cell)
    {
        moveDuration = 0;
        secondsMoved = 0;
        StopWalking();
        SetPlace(Grid.PositionOf(cell));
    }

    public void Face(Direction direction) => MODEL__SET_ROTATE.Write(commands.Next(), Id, Grid.Facing(direction));

    public void Walk(Cell cell, float seconds) => Walk(Grid.PositionOf(cell), seconds);

    public void Walk(Vector3 place, float seconds)
    {
        StartMoving(place, seconds, ReactionTime);
        if (isWalking) return;
        isWalking = true;
        Loop(Walking);
    }

    /// <summary>Lets the figure stand and wait, or sleep, after a cut-scene has moved it.</summary>
    public void ResumeWaiting() => Loop(IdleMotion);

    /// <summary>Begins to move the figure to a position, without changing the motion that it plays.</summary>
    /// <param name="reactionTime">A tap on the cell that the figure leaves still selects the figure for this many seconds.</param>
    void StartMoving(Vector3 place, float seconds, float reactionTime)
    {
        moveStart = Place;
        moveEnd = place;
        moveDuration = seconds;
        secondsMoved = 0;
        // Until reactionTime has passed, a tap on the old cell still selects the figure.
        secondsSinceOldCell = 0;
        this.reactionTime = reactionTime;
    }

    /// <summary>Moves the figure to a cell without a walking motion, because something has pushed it.</summary>
    public void Fly(Cell cell, float seconds) => StartMoving(Grid.PositionOf(cell), seconds, PushedReactionTime);

    /// <summary>Lets the figure light up for a moment.</summary>
    public void Flash() => MODEL__DAMAGE_FLASHING.Write(commands.Next(), Id);

    /// <summary>Plays a motion once. After it, the figure stands and waits, or sleeps.</summary>
    /// <param name="motionSpeed">The speed of this motion, where 1 is normal.</param>
    /// <param name="playbackSpeed">How many times faster than usual the whole run is shown.</param>
    public void Play(string motion, float motionSpeed, float playbackSpeed)
    {
        isWalking = false;
        // Do not divide the duration by playbackSpeed, because the clock of the run already goes faster by this factor.
        float duration = MovementTime / motionSpeed;
        // The client does not know playbackSpeed, so include it in the speed of the motion.
        float speedInClient = motionSpeed * playbackSpeed;
        SetMotionSpeed(speedInClient, duration);
        const bool IsRepeated = false, IsNextRepeated = true;
        MODEL__SET_CURRENT_ANIMATION.Write(commands.Next(), Id, Body, motion, IsRepeated, Blend / 2);
        MODEL__SET_NEXT_ANIMATION.Write(commands.Next(), Id, Body, IdleMotion, IsNextRepeated, Blend);
        MODEL__PLAY_ANIMATION.Write(commands.Next(), Id, Body);
    }

    /// <summary>Lets the figure face the camera and celebrate. The signs over its head are hidden, so that no face is covered.</summary>
    public void Triumph(float playbackSpeed)
    {
        Face(Direction.South);
        ShowSigns(false);
        Play("victory", motionSpeed: 1, playbackSpeed);
    }

    public void ShowSigns(bool isShown) => MODEL__SET_VISIBLE_MANPU.Write(commands.Next(), Id, isShown);

    /// <summary>Changes the speed of the figure's motions for some seconds. After that, the speed is normal again.</summary>
    void SetMotionSpeed(float speed, float seconds)
    {
        changedSpeedTimeLeft = speed == 1 ? 0 : seconds;
        if (speed == currentMotionSpeed) return;
        currentMotionSpeed = speed;
        MODEL__SPEED_CHANGE_ANIMATION.Write(commands.Next(), Id, Body, speed);
    }

    void SetNormalMotionSpeed() => SetMotionSpeed(speed: 1, seconds: 0);

    /// <summary>Called in each frame. Continues the current movement.</summary>
    /// <param name="seconds">Seconds since the last call.</param>
    public void AdvanceTime(float seconds)
    {
        if (changedSpeedTimeLeft > 0)
        {
            changedSpeedTimeLeft -= seconds;
            if (changedSpeedTimeLeft <= 0) SetNormalMotionSpeed();
        }
        secondsSinceOldCell += seconds;
        bool isMoving = moveDuration != 0;
        if (isMoving) ContinueMoving(seconds);
    }

    void ContinueMoving(float seconds)
    {
        secondsMoved += seconds;
        if (secondsMoved < moveDuration) SetPlace(Vector3.Lerp(moveStart, moveEnd, secondsMoved / moveDuration));
        else if (Place != moveEnd) SetPlace(moveEnd);
        // Keep the walking motion for a moment, because the next step may follow at once.
        if (secondsMoved < moveDuration + WalkingPause) return;
        moveDuration = 0;
        StopWalking();
    }

    void StopWalking()
    {
        if (!isWalking) return;
        isWalking = false;
        Loop(IdleMotion);
    }

    /// <summary>Plays a motion again and again.</summary>
    void Loop(string motion)
    {
        SetNormalMotionSpeed();
        const bool IsRepeated = true;
        MODEL__SET_CURRENT_ANIMATION.Write(commands.Next(), Id, Body, motion, IsRepeated, Blend);
        MODEL__PLAY_ANIMATION.Write(commands.Next(), Id, Body);
    }

    void SetPlace(Vector3 place)
    {
        Place = place;
        var hovering = place with { Y = place.Y + height };
        MODEL__SET_POSITION.Write(commands.Next(), Id, sleeps ? place : hovering);
        // Light a hovering figure as if it stood on the ground.
        CHARACTER__SET_SPOT_JUDGE_POSITION.Write(commands.Next(), Id, place);
    }
}

/// <summary>The colours of the circles around the feet of figures. The client uses the same values.</summary>
enum Ring { Other, Leader, Party, Monster }

/// <summary>What is special about a being's next turn, for example that the being acts twice. The client uses the same values.</summary>
enum NextTurn
{
    Usual,
    /// <summary>A turn in which the being's blow causes double damage, because it has gathered strength before.</summary>
    Prepared,
    /// <summary>The being acts twice in a row.</summary>
    Double,
    /// <summary>It is the being's turn now, and the player has to choose what it does.</summary>
    Now = 0x11,
}
