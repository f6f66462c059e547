namespace Quorlane.Rules;

/// <summary>Answers the open question. Any answer but "no" carries out the command that the question is about.</summary>
sealed class AnswerConduct : Conduct
{
    public override bool IsPossibleWhileAsked => true;

    public override Refusal Check(Run run, Being actor, Command command)
    {
        if (run.Question is not { } question) return Refusal.NoQuestion;
        bool isPossible = command.Subject == Question.No || question.Choices.Contains(command.Subject);
        return isPossible ? Refusal.None : Refusal.NoSuchAnswer;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        var question = run.Question!;
        // The subject of this command is the player's answer: no, yes, or the id of the item or member that he has chosen.
        int answer = command.Subject;
        run.CloseQuestion();
        // Unless the player says no, carry out the command that the question is about. This command finds the answer in its Target.
        if (answer != Question.No) run.Perform(run.Party.Find(question.Who)!, question.Command with { Target = answer });
        // If the player does not want to call for rescue after a defeat, the run ends.
        else if (question.Ask == Ask.Rescue) run.End(Outcome.Dead);
        return UsesNoTurn;
    }
}

/// <summary>Changes how the run ends, or lets a run go on that has already ended.</summary>
/// <param name="newEnding">The new ending; null to let the run go on.</param>
/// <param name="allowedEndings">The current endings with which the command is possible. null stands for a run that has not ended.</param>
sealed class EndConduct(Outcome? newEnding, params Outcome?[] allowedEndings) : Conduct
{
    public override bool IsPossibleAfterEnd => true;

    public override Refusal Check(Run run, Being actor, Command command)
    {
        if (allowedEndings.Contains(run.Ending)) return Refusal.None;
        return run.Ending == null ? Refusal.NotHere : Refusal.Over;
    }

    public override bool Perform(Run run, Being actor, Command command)
    {
        run.Reopen();
        if (newEnding is { } outcome) run.End(outcome);
        return UsesNoTurn;
    }
}

sealed class CallRescueConduct : Conduct
{
    public override bool IsOnlyAnswer => true;

    public override bool Perform(Run run, Being actor, Command command)
    {
        run.Tally.Rescues++;
        run.End(Outcome.Request);
        return UsesNoTurn;
    }
}

/// <summary>Continues the run after a rescue. All members stand up again, and the monsters nearby fall asleep, except bosses.</summary>
sealed class ReviveConduct : Conduct
{
    /// <summary>After a rescue, monsters that are fewer steps than this away from the leader fall asleep.</summary>
    const int SafeDistance = 8;

    public override bool IsPossibleAfterEnd => true;

    public override Refusal Check(Run run, Being actor, Command command) => run.Ending == Outcome.Request ? Refusal.None : Refusal.NotHere;

    public override bool Perform(Run run, Being actor, Command command)
    {
        run.Reopen();
        foreach (var member in run.Party.Members)
        {
            member.Revive(percent: 100, near: run.Party.Leader.At);
            // Revive only feeds members who have fallen. Feed the others, too, because they have waited just as long.
            member.Feed(Math.Max(0, Being.BellyAfterRevival - member.Belly));
        }
        // Let the first member who can lead take the lead. The last leader may only have led because the others had fallen.
        var first = run.Party.Members.FirstOrDefault(run.Party.CanLead);
        if (first != null && first != run.Party.Leader) run.Party.Lead(first);
        PutMonstersToSleep(run);
        return UsesNoTurn;
    }

    static void PutMonstersToSleep(Run run)
    {
        foreach (var being in run.Floor.Beings)
        {
            bool isNear = being.At.StepsTo(run.Party.Leader.At) < SafeDistance;
            if (isNear && being.IsMonster && !being.Species.Boss) being.FallAsleep();
        }
    }
}
