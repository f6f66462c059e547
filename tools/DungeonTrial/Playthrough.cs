using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>A run that was played automatically, and its results.</summary>
sealed class Playthrough
{
    /// <summary>A run with more turns than this is stuck.</summary>
    public const int MaxTurns = 30_000;

    public required ulong Seed { get; init; }
    /// <summary>How the run ended; null if it was stuck or failed with an error.</summary>
    public Outcome? Outcome { get; private set; }
    public bool IsClear => Outcome == Rules.Outcome.Clear;
    /// <summary>A problem that should not occur in any run; null if there was none.</summary>
    public string? Complaint { get; private set; }

    public int Turns { get; private set; }
    public Tally Tally { get; private set; } = new();
    public int Floor { get; private set; }
    public int Level { get; private set; }
    public int Score { get; private set; }
    /// <summary>The score without the bonus for the dungeon's conditions.</summary>
    public int PlainScore { get; private set; }
    public int Stars { get; private set; }
    /// <summary>How much life the party had in its worst moment, in percent.</summary>
    public int MinLife { get; private set; } = 100;
    /// <summary>For each condition of the dungeon, whether the party met it.</summary>
    public IReadOnlyList<bool> Conditions { get; private set; } = [];
    /// <summary>What defeated members of the party, by name.</summary>
    public List<string> Slayers { get; } = [];
    /// <summary>How often each member of the party used each skill, including ordinary attacks. Both are codes.</summary>
    public Dictionary<(string Who, string Skill), int> Deeds { get; } = [];

    /// <param name="settle">Called after a run that has ended, so that the account of the player can take over the results.</param>
    public static Playthrough Of(ulong seed, Func<Run> begin, Action<Run>? settle = null)
    {
        var played = new Playthrough { Seed = seed };
        try
        {
            var run = begin();
            played.Play(run);
            if (run.Ending != null) settle?.Invoke(run);
        }
        catch (Exception failure) { played.Complaint = $"{failure}"; }
        return played;
    }

    void Play(Run run)
    {
        var pilot = new Pilot(run);
        var names = new Dictionary<int, string>();
        string? cause = null;
        while (run.Ending == null && Turns++ < MaxTurns)
        {
            var command = pilot.ChooseCommand();
            if (run.Do(command) is var refusal and not Refusal.None)
            {
                Complaint = $"turn {Turns}: {command} was refused: {refusal}";
                break;
            }
            MinLife = Math.Min(MinLife, run.Party.Members.Sum(member => member.Hp) * 100 / run.Party.Members.Sum(member => member.MaxHp));
            foreach (var happened in run.TakeEvents())
            {
                cause = CauseOf(run, happened) ?? cause;
                CountEvent(run, happened, names, cause);
            }
        }
        ReadResults(run);
    }

    void CountEvent(Run run, Event happened, Dictionary<int, string> names, string? cause)
    {
        switch (happened)
        {
            case Appeared newcomer:
                names[newcomer.Who] = run.Tables.Species[newcomer.Species].Name + (newcomer.Side == Side.Party ? "(friend)" : "");
                break;
            case Acted deed when run.Party.Find(deed.Who) is { } member:
                Deeds[(member.Species.Code, deed.Power)] = Deeds.GetValueOrDefault((member.Species.Code, deed.Power)) + 1;
                break;
            case Fell fall when run.Party.Find(fall.Who) != null:
                Slayers.Add(names.GetValueOrDefault(fall.By) ?? cause ?? "？");
                break;
        }
    }

    /// <summary>
    /// Returns the name of something that can wound a member without an attacker, such as a trap or hunger; null if the event is nothing of that kind.
    /// </summary>
    static string? CauseOf(Run run, Event happened) => happened switch
    {
        TrapSprung trap => run.Tables.Items[trap.Type].Name,
        ItemUsed use => run.Tables.Items[use.Type].Name,
        Acted { Power: var power } => power,
        Wounded { By: 0 } wound when run.Party.Find(wound.Who) is { Belly: 0 } => "hunger",
        RoundBegan => "status",
        _ => null,
    };

    void ReadResults(Run run)
    {
        Outcome = run.Ending;
        Floor = run.FloorNumber;
        Tally = run.Tally;
        Level = run.Party.Leader.Level;
        // An escape is no problem. The party may have read an unknown scroll that brought it home.
        if (Outcome is not (Rules.Outcome.Clear or Rules.Outcome.Dead or Rules.Outcome.Escape)) Complaint ??= $"{Outcome?.ToString() ?? "stuck"} on floor {Floor}";
        if (run.Result?.Score is not { } score) return;
        Score = score.Sum;
        PlainScore = score.Parts.Sum();
        Stars = score.Stars;
        Conditions = score.BonusesMet;
    }
}
