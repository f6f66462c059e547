using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

public enum AutoPlay { Off, On, Fast }

/// <summary>Turns keys, touches and buttons into commands. When nobody plays, the pilot does.</summary>
sealed class WalkControls
{
    static readonly string[] autoNames = ["おまかせ", "早送り", "止める"];

    readonly Run run;
    readonly WalkMenus menus;
    readonly ArrowKeys keys;
    readonly TouchField field;
    readonly Label autoLabel;
    readonly Pilot pilot;
    Func<Routine<Command?>>? menu;
    Command? pressed;
    Cell? goal;
    HashSet<int> foes = [];
    AutoPlay auto;

    public WalkControls(Run run, SceneObject panel, WalkMenus menus, Camera camera)
    {
        (this.run, this.menus) = (run, menus);
        pilot = new(run);
        keys = panel.GetOrAdd<ArrowKeys>();
        field = panel.Find("World")!.GetOrAdd<TouchField>();
        field.Eye = camera;
        autoLabel = panel.Find("Auto")!.Find("Text")!.Get<Label>()!;
        void On(string button, Action action)
        {
            var click = panel.Find(button)!.Get<Button>()!.Click;
            click.ClearListeners();
            click.Add(action);
        }
        On("Wait", () => pressed = new(Act.Wait));
        On("Bag", () => menu = menus.Bag);
        On("Skills", () => menu = menus.Skills);
        On("Leader", () => menu = menus.Leaders);
        On("Auto", () => Auto = (AutoPlay)(((int)auto + 1) % 3));
        Auto = AutoPlay.Off;
    }

    public AutoPlay Auto
    {
        get => auto;
        set => (auto, autoLabel.Text) = (value, autoNames[(int)value]);
    }

    /// <summary>All that happened has been shown, and the player may do something.</summary>
    public bool IsWaiting { get; private set; }

    /// <summary>Waits until the player, or whoever plays instead, wants something.</summary>
    public async Routine<Command> Next()
    {
        for (; ; await Wait.NextFrame)
        {
            IsWaiting = false;
            if (menu is { } open)
            {
                (menu, Auto) = (null, AutoPlay.Off);
                if (await open() is { } chosen) return chosen;
            }
            else if (Auto != AutoPlay.Off) return pilot.Choose();
            else if (run.Question is { } question)
            {
                goal = null;
                if (await menus.Answer(question) is { } answer) return answer;
            }
            else if (Take() is { } command) return command;
            IsWaiting = true;
        }
    }

    Command? Take()
    {
        if (pressed is { } button)
        {
            pressed = null;
            return button;
        }
        if (IsSurprised())
        {
            keys.Ignore();
            goal = null;
        }
        if (keys.Take() is { } direction)
        {
            goal = null;
            return Go(direction);
        }
        goal = field.Take() ?? goal;
        return goal is { } cell ? Head(cell) : null;
    }

    /// <summary>A foe has come into sight, so nobody should run on.</summary>
    bool IsSurprised()
    {
        var before = foes;
        foes = [.. run.FoesInSight().Select(foe => foe.Id)];
        return !foes.IsSubsetOf(before);
    }

    /// <summary>Goes a step to a cell that was pointed at, and only one while there are foes.</summary>
    Command? Head(Cell cell)
    {
        var here = run.Actor.At;
        bool isNear = here.To(cell) <= 1;
        if (isNear || foes.Count > 0) goal = null;
        if (here == cell) return Underfoot();
        if (isNear) return Go(here.Toward(cell));
        if (pilot.Toward(cell) is { Act: not Act.Wait } step) return step;
        // The pilot keeps out of shops and off traps; whoever wants to go there does so step by step.
        goal = null;
        var ahead = here.Toward(cell);
        Direction[] ways = [ahead, ahead.Turn(1), ahead.Turn(-1)];
        return Go(ways.FirstOrDefault(way => run.Check(new(Act.Step, Facing: way)) == Refusal.None, ahead));
    }

    Command Underfoot() => run.Floor.ItemAt(run.Actor.At) switch
    {
        { Type.IsWayOut: true } => new(Act.Leave),
        { Type.IsCarried: true } when run.Check(new(Act.PickUp)) == Refusal.None => new(Act.PickUp),
        _ => new(Act.Wait),
    };

    /// <summary>Steps, strikes or pays who stands there, or at least looks that way.</summary>
    Command? Go(Direction direction)
    {
        var to = run.Actor.At.Step(direction);
        if (run.Floor.BeingAt(to) is { Side: Side.Bystanders } && run.Check(new(Act.Pay)) == Refusal.None) return new(Act.Pay);
        bool strikes = run.Floor.BeingAt(to) is { Side: Side.Monsters } || run.Floor.ItemAt(to) is { Type.IsSolid: true };
        var command = new Command(strikes && run.Floor.Ground.IsCornerFree(run.Actor.At, direction) ? Act.Strike : Act.Step, Facing: direction);
        if (run.Check(command) == Refusal.None) return command;
        return run.Actor.Facing == direction ? null : new(Act.Face, Facing: direction);
    }
}
