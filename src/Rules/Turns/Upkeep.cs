namespace Quorlane.Rules;

/// <summary>What a round brings to everybody: statuses, hunger, rest, newcomers, and at last an end to lingering.</summary>
static class Upkeep
{
    /// <summary>A stomach empties in about this many rounds.</summary>
    const int RoundsPerMeal = 1600;
    /// <summary>Rounds in which somebody who is fed gets all life back.</summary>
    const int RoundsToHeal = 160;
    const int RoundsToStarve = 60, RoundsPerSp = 6;
    const int RoundsPerNewcomer = 70, NewcomersUpTo = 10;
    /// <summary>Nobody stays on a floor for ever: the ground shakes three times, then it throws the party out.</summary>
    const int Tremor = 1500, TremorEvery = 150;

    public static void Round(Run run)
    {
        int round = run.Clock.Rounds;
        run.Tell(new RoundBegan(round));
        foreach (var being in run.Floor.TakeAll())
        {
            if (!being.IsAlive) continue;
            being.BearOn();
            if (!being.IsAlive || run.Ending != null) continue;
            if (being.Side == Side.Party) Live(run, being, round);
            else if (being.Bears(run.Tables.Nap)) Wake(run, being);
            else if (being.Loot != null) GetAway(run, being);
            being.Seethe?.Boil(run, being);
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
        if (!member.IsGnawed)
            member.Rest(Passes(member.MaxHp, RoundsToHeal, round));
        if (round % RoundsPerSp == 0) member.ChangeSp(1);
    }

    /// <summary>What this round brings of something that is spread evenly over many.</summary>
    static int Passes(int whole, int rounds, int round) => whole * (round % rounds + 1) / rounds - whole * (round % rounds) / rounds;

    static void Wake(Run run, Being sleeper)
    {
        if (run.Floor.House != null && run.Floor.Ground.RoomAt(sleeper.At) == run.Floor.House) return;
        foreach (var member in run.Party.Members)
            if (member.IsAlive && member.At.StepsTo(sleeper.At) <= 5 && run.Floor.Sees(sleeper.At, member.At))
            {
                if (run.Dice.Chance(15)) sleeper.Lose(run.Tables.Nap);
                return;
            }
    }

    /// <summary>A thief whom nobody sees any more slips away with what it took, unless something holds it.</summary>
    static void GetAway(Run run, Being thief)
    {
        if (thief.Bans.HasFlag(Bans.Walk) || run.Party.Living.Any(member => run.Floor.Sees(member.At, thief.At)) || !run.Dice.Chance(8)) return;
        run.Floor.Remove(thief);
        run.Tell(new Vanished(thief.Id));
    }

    /// <summary>Somebody new comes up out of sight.</summary>
    static void Arrive(Run run)
    {
        var floor = run.Floor;
        if (floor.Beings.Count(being => being.Side == Side.Monsters) >= NewcomersUpTo || floor.HasBoss) return;
        var hidden = floor.Ground.Rooms.Where(room => room != run.Shop?.Room
            && !run.Party.Living.Any(member => floor.Ground.RoomAt(member.At) == room)).ToList();
        if (hidden.Count == 0) return;
        var cells = floor.Ground.CellsOf(run.Dice.Pick(hidden)).Where(cell => floor.HasRoomFor(cell) && floor.BeingAt(cell) == null).ToList();
        if (cells.Count > 0 && run.PickSpecies() is { } species) run.Spawn(species, run.Stage.Level.Roll(run.Dice), run.Dice.Pick(cells));
    }

    static void Shake(Run run)
    {
        int left = 3 - (run.Clock.RoundsHere - Tremor) / TremorEvery;
        run.Tell(new GroundShook(left));
        if (left <= 0) run.End(Outcome.Escape);
    }
}
