namespace Quorlane.Rules;

/// <summary>
/// What happens at the beginning of each round: effects of statuses, hunger, healing and new monsters. It also ends the run if the party stays too long.
/// </summary>
static class Upkeep
{
    /// <summary>The number of rounds in which a full stomach becomes empty.</summary>
    const int RoundsPerMeal = 1600;
    /// <summary>The number of rounds in which a member who is not starving gets back all life.</summary>
    const int RoundsToHeal = 160;
    const int RoundsToStarve = 60, RoundsPerSp = 6;
    const int RoundsPerNewcomer = 70, NewcomersUpTo = 10;
    /// <summary>The round on a floor in which the ground first shakes, and the number of rounds between shakes. At the fourth shake the run ends.</summary>
    const int Tremor = 1500, TremorEvery = 150;

    public static void Round(Run run)
    {
        int round = run.Clock.Rounds;
        run.AddEvent(new RoundBegan(round));
        foreach (var being in run.Floor.CopyBeings())
        {
            if (!being.IsAlive) continue;
            being.RunStatuses();
            if (!being.IsAlive || run.Ending != null) continue;
            if (being.Side == Side.Party) Live(run, being, round);
            else if (being.HasStatus(run.Tables.Nap)) Wake(run, being);
            else if (being.Loot != null) GetAway(run, being);
            being.Seethe?.CountDown(run, being);
        }
        if (run.Ending != null) return;
        if (run.Clock.RoundsHere % RoundsPerNewcomer == 0) Arrive(run);
        if (run.Clock.RoundsHere >= Tremor && (run.Clock.RoundsHere - Tremor) % TremorEvery == 0) Shake(run);
    }

    static void Live(Run run, Being member, int round)
    {
        if (Passes(Being.MaxBelly, RoundsPerMeal, round) > 0) member.Feed(-1);
        if (member.Belly == 0)
        {
            if (Passes(member.MaxHp, RoundsToStarve, round) is > 0 and var hunger) member.Hurt(hunger, null);
            return;
        }
        if (!member.IsHurtEachRound)
            member.RegainLife(Passes(member.MaxHp, RoundsToHeal, round));
        if (round % RoundsPerSp == 0) member.ChangeSp(1);
    }

    /// <summary>Returns how much of a total amount belongs to this round, if the amount is spread evenly over a number of rounds.</summary>
    static int Passes(int whole, int rounds, int round) => whole * (round % rounds + 1) / rounds - whole * (round % rounds) / rounds;

    static void Wake(Run run, Being sleeper)
    {
        if (run.Floor.House != null && run.Floor.Ground.RoomAt(sleeper.At) == run.Floor.House) return;
        foreach (var member in run.Party.Members)
            if (member.IsAlive && member.At.StepsTo(sleeper.At) <= 5 && run.Floor.Sees(sleeper.At, member.At))
            {
                if (run.Dice.Chance(15)) sleeper.EndStatus(run.Tables.Nap);
                return;
            }
    }

    /// <summary>Lets a thief escape with the stolen item, by chance, if no member sees it. It must be able to walk.</summary>
    static void GetAway(Run run, Being thief)
    {
        if (thief.Bans.HasFlag(Bans.Walk) || run.Party.Living.Any(member => run.Floor.Sees(member.At, thief.At)) || !run.Dice.Chance(8)) return;
        run.Floor.Remove(thief);
        run.AddEvent(new Vanished(thief.Id));
    }

    /// <summary>Makes a new monster appear in a room where no member is.</summary>
    static void Arrive(Run run)
    {
        var floor = run.Floor;
        if (floor.Beings.Count(being => being.Side == Side.Monsters) >= NewcomersUpTo || floor.HasBoss) return;
        var hidden = floor.Ground.Rooms.Where(room => room != run.Shop?.Room
            && !run.Party.Living.Any(member => floor.Ground.RoomAt(member.At) == room)).ToList();
        if (hidden.Count == 0) return;
        var cells = floor.Ground.CellsOf(run.Dice.Pick(hidden)).Where(cell => floor.CanHoldItem(cell) && floor.BeingAt(cell) == null).ToList();
        if (cells.Count > 0 && run.PickSpecies() is { } species) run.Spawn(species, run.Stage.Level.Roll(run.Dice), run.Dice.Pick(cells));
    }

    static void Shake(Run run)
    {
        int left = 3 - (run.Clock.RoundsHere - Tremor) / TremorEvery;
        run.AddEvent(new GroundShook(left));
        if (left <= 0) run.End(Outcome.Escape);
    }
}
