namespace Quorlane.Rules;

/// <summary>How one act is checked and carried out.</summary>
abstract class Conduct
{
    static readonly Dictionary<Act, Conduct> All = new()
    {
        [Act.Wait] = new WaitConduct(), [Act.Face] = new FaceConduct(), [Act.Step] = new StepConduct(false), [Act.Tread] = new StepConduct(true),
        [Act.Strike] = new StrikeConduct(), [Act.Skill] = new SkillConduct(),
        [Act.Use] = new UseConduct(), [Act.Throw] = new ThrowConduct(), [Act.LayDown] = new LayDownConduct(), [Act.PickUp] = new PickUpConduct(),
        [Act.Exchange] = new ExchangeConduct(), [Act.Leave] = new LeaveConduct(), [Act.Spring] = new SpringConduct(), [Act.Pay] = new PayConduct(),
        [Act.Lead] = new LeadConduct(), [Act.CommandAll] = new CommandAllConduct(), [Act.Whistle] = new WhistleConduct(),
        [Act.Allow] = new AllowConduct(), [Act.Prefer] = new PreferConduct(),
        [Act.Keep] = new KeepConduct(), [Act.Sort] = new SortConduct(), [Act.Merge] = new MergeConduct(),
        [Act.Answer] = new AnswerConduct(),
        [Act.GiveUp] = new EndConduct(Outcome.GiveUp, null, Outcome.Request), [Act.Suspend] = new EndConduct(Outcome.Suspend, [null]),
        [Act.Resume] = new EndConduct(null, Outcome.Suspend),
        [Act.CallRescue] = new CallRescueConduct(), [Act.Revive] = new ReviveConduct(),
        [Act.GoHome] = new EndConduct(Outcome.Escape, Outcome.Request),
    };

    public static Conduct? Of(Act act) => All.GetValueOrDefault(act);

    /// <summary>Only follows from an answer, never from a command of its own.</summary>
    public virtual bool IsInner => false;
    /// <summary>What forbids it.</summary>
    public virtual Bans Barred => Bans.None;
    /// <summary>Is done when the run is over.</summary>
    public virtual bool IsAfterEnd => false;
    /// <summary>Is done while a question is open.</summary>
    public virtual bool IsWhileAsked => false;

    /// <summary>Why it cannot be done now. Looks at everything and changes nothing.</summary>
    public virtual Refusal Check(Run run, Being by, Command command) => Refusal.None;

    /// <summary>Does it. Returns whether this took the turn.</summary>
    public abstract bool Perform(Run run, Being by, Command command);

    protected static void Turn(Run run, Being being, Direction? facing)
    {
        if (facing is not { } direction || direction == being.Facing) return;
        being.Facing = direction;
        run.Tell(new Turned(being.Id, direction));
    }
}
