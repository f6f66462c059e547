using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>A run that played itself, and what there is to say of it.</summary>
sealed class Playthrough
{
    /// <summary>A run that takes longer hangs.</summary>
    public const int MaxTurns = 30_000;

    public required ulong Seed { get; init; }
    /// <summary>None when it hangs or something went wrong.</summary>
    public Outcome? Outcome { get; private set; }
    public bool IsClear => Outcome == Rules.Outcome.Clear;
    /// <summary>What no run should do.</summary>
    public string? Complaint { get; private set; }

    public int Turns { get; private set; }
    public Tally Tally { get; private set; } = new();
    public int Floor { get; private set; }
    public int Level { get; private set; }
    public int Score { get; private set; }
    /// <summary>The score without what the dungeon's conditions add to it.</summary>
    public int PlainScore { get; private set; }
    public int Stars { get; private set; }
    /// <summary>The party's life in its worst moment, in percent.</summary>
    public int MinLife { get; private set; } = 100;
    /// <summary>For each condition of the dungeon, whether it was met.</summary>
    public IReadOnlyList<bool> Conditions { get; private set; } = [];
    /// <summary>By whom somebody of the party fell.</summary>
    public List<string> Slayers { get; } = [];
    /// <summary>What each of the party did, by the codes of both.</summary>
    public Dictionary<(string Who, string Skill), int> Deeds { get; } = [];

    /// <param name="settle">What comes of it for whoever sent the party.</param>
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
        string? fate = null;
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
                fate = FateOf(run, happened) ?? fate;
                Note(run, happened, names, fate);
            }
        }
        Sum(run);
    }

    void Note(Run run, Event happened, Dictionary<int, string> names, string? fate)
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
                Slayers.Add(names.GetValueOrDefault(fall.By) ?? fate ?? "？");
                break;
        }
    }

    /// <summary>What may wound somebody without anybody being to blame.</summary>
    static string? FateOf(Run run, Event happened) => happened switch
    {
        TrapSprung trap => run.Tables.Items[trap.Type].Name,
        ItemUsed use => run.Tables.Items[use.Type].Name,
        Acted { Power: var power } => power,
        Wounded { By: 0 } wound when run.Party.Find(wound.Who) is { Belly: 0 } => "hunger",
        RoundBegan => "status",
        _ => null,
    };

    void Sum(Run run)
    {
        Outcome = run.Ending;
        Floor = run.FloorNumber;
        Tally = run.Tally;
        Level = run.Party.Leader.Level;
        // Some scrolls are only known by reading them, and then the party is at home.
        if (Outcome is not (Rules.Outcome.Clear or Rules.Outcome.Dead or Rules.Outcome.Escape)) Complaint ??= $"{Outcome?.ToString() ?? "stuck"} on floor {Floor}";
        if (run.Result?.Score is not { } score) return;
        Score = score.Sum;
        PlainScore = score.Parts.Sum();
        Stars = score.Stars;
        Conditions = score.BonusesMet;
    }
}
