namespace Quorlane.Rules;

/// <summary>The rules of one act: when it is possible, and what it does.</summary>
abstract class Conduct
{
    /// <summary>The two results of <see cref="Perform"/>: whether the act has used up the being's turn.</summary>
    protected const bool UsesTurn = true, UsesNoTurn = false;

    static readonly Dictionary<Act, Conduct> All = new()
    {
        [Act.Wait] = new WaitConduct(), [Act.Face] = new FaceConduct(),
        [Act.Step] = new StepConduct(ignoresItems: false), [Act.Tread] = new StepConduct(ignoresItems: true),
        [Act.Strike] = new StrikeConduct(), [Act.Skill] = new SkillConduct(),
        [Act.Use] = new UseConduct(), [Act.Throw] = new ThrowConduct(), [Act.LayDown] = new LayDownConduct(), [Act.PickUp] = new PickUpConduct(),
        [Act.Exchange] = new ExchangeConduct(), [Act.Leave] = new LeaveConduct(), [Act.Spring] = new SpringConduct(), [Act.Pay] = new PayConduct(),
        [Act.Lead] = new LeadConduct(), [Act.CommandAll] = new CommandAllConduct(), [Act.Whistle] = new WhistleConduct(),
        [Act.Allow] = new AllowConduct(), [Act.Prefer] = new PreferConduct(),
        [Act.Keep] = new KeepConduct(), [Act.Sort] = new SortConduct(), [Act.Merge] = new MergeConduct(),
        [Act.Answer] = new AnswerConduct(),
        [Act.GiveUp] = new EndConduct(Outcome.GiveUp, null, Outcome.Request), [Act.Suspend] = new EndConduct(Outcome.Suspend, [null]),
        [Act.Resume] = new EndConduct(newEnding: null, Outcome.Suspend),
        [Act.CallRescue] = new CallRescueConduct(), [Act.Revive] = new ReviveConduct(),
        [Act.GoHome] = new EndConduct(Outcome.Escape, Outcome.Request),
    };

    public static Conduct? Of(Act act) => All.GetValueOrDefault(act);

    /// <summary>Whether the player can only choose this act as an answer when the game asks him something, and not as a normal command.</summary>
    public virtual bool IsOnlyAnswer => false;
    /// <summary>The act is impossible for a being to which one of these bans applies.</summary>
    public virtual Bans ForbiddenBy => Bans.None;
    /// <summary>Whether the act is also possible after the run has ended.</summary>
    public virtual bool IsPossibleAfterEnd => false;
    /// <summary>Whether the act is also possible while a question waits for its answer.</summary>
    public virtual bool IsPossibleWhileAsked => false;

    /// <summary>Returns the reason why the act is not possible now; None if it is possible. Changes nothing.</summary>
    public virtual Refusal Check(Run run, Being actor, Command command) => Refusal.None;

    /// <summary>Carries out the act. Returns whether it has used up the being's turn.</summary>
    public abstract bool Perform(Run run, Being actor, Command command);

    /// <summary>Returns the item with an ID if it is in the bag or below the being; null if it is elsewhere.</summary>
    protected static Item? FindItem(Run run, Being actor, int id)
    {
        if (run.Bag.Find(id) is { } packed) return packed;
        var itemBelow = run.Floor.ItemAt(actor.At);
        return itemBelow is { Type.IsCarried: true } && itemBelow.Id == id ? itemBelow : null;
    }

    protected static void Turn(Run run, Being being, Direction? facing)
    {
        if (facing is not { } direction || direction == being.Facing) return;
        being.Facing = direction;
        run.AddEvent(new Turned(being.Id, direction));
    }
}
