namespace Quorlane.Rules;

/// <summary>Answers the open question. Any answer but "no" carries out the command that the question is about.</summary>
sealed class AnswerConduct : Conduct
{
    public override bool IsWhileAsked => true;

    public override Refusal Check(Run run, Being by, Command command) => run.Question is not { } question ? Refusal.NoQuestion
        : command.What != Question.No && !question.Choices.Contains(command.What) ? Refusal.NoSuchAnswer : Refusal.None;

    public override bool Perform(Run run, Being by, Command command)
    {
        var question = run.Question!;
        run.CloseQuestion();
        if (command.What != Question.No) run.Perform(run.Party.Find(question.Who)!, question.About with { To = command.What });
        else if (question.Ask == Ask.Rescue) run.End(Outcome.Dead);
        return false;
    }
}

/// <summary>Ends the run, changes how it has ended, or continues it.</summary>
/// <param name="then">How the run ends; null to continue it.</param>
/// <param name="before">The states of the run in which the act is possible. null stands for a run that has not ended.</param>
sealed class EndConduct(Outcome? then, params Outcome?[] before) : Conduct
{
    public override bool IsAfterEnd => true;

    public override Refusal Check(Run run, Being by, Command command) =>
        before.Contains(run.Ending) ? Refusal.None : run.Ending == null ? Refusal.NotHere : Refusal.Over;

    public override bool Perform(Run run, Being by, Command command)
    {
        run.Reopen();
        if (then is { } outcome) run.End(outcome);
        return false;
    }
}

sealed class CallRescueConduct : Conduct
{
    public override bool IsInner => true;

    public override bool Perform(Run run, Being by, Command command)
    {
        run.Tally.Rescues++;
        run.End(Outcome.Request);
        return false;
    }
}

/// <summary>Continues the run after a rescue. All members stand up again, and the monsters nearby fall asleep.</summary>
sealed class ReviveConduct : Conduct
{
    public override bool IsAfterEnd => true;

    public override Refusal Check(Run run, Being by, Command command) => run.Ending == Outcome.Request ? Refusal.None : Refusal.NotHere;

    public override bool Perform(Run run, Being by, Command command)
    {
        run.Reopen();
        foreach (var member in run.Party.Members)
        {
            member.Revive(100, run.Party.Leader.At);
            // Feed helpers who did not fall, too. They have waited as long as the others.
            member.Feed(Math.Max(0, Being.MercyForFallen - member.Belly));
        }
        // Let the first member who can lead take the lead. The last leader may only have led because the others had fallen.
        if (run.Party.Members.FirstOrDefault(run.Party.CanLead) is { } first && first != run.Party.Leader) run.Party.Lead(first);
        foreach (var being in run.Floor.Beings)
            if (being.Side == Side.Monsters && !being.Species.Boss && being.At.StepsTo(run.Party.Leader.At) < 8) being.FallAsleep();
        return false;
    }
}
