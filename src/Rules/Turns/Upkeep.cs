namespace Quorlane.Rules;

/// <summary>What happens at the beginning of each round, such as hunger, healing and new monsters.</summary>
static class Upkeep
{
    /// <summary>The number of rounds in which a full stomach becomes empty.</summary>
    const int RoundsPerMeal = 1600;
    /// <summary>The number of rounds in which a member who is not starving gets back all life.</summary>
    const int RoundsToHeal = 160;
    /// <summary>The number of rounds in which a member with an empty stomach loses all life.</summary>
    const int RoundsToStarve = 60;
    /// <summary>The number of rounds in which a member gets back one skill point.</summary>
    const int RoundsPerSp = 6;
    /// <summary>The number of rounds after which a new monster appears.</summary>
    const int RoundsPerNewMonster = 70;
    /// <summary>No new monsters appear while a floor has at least this many.</summary>
    const int MaxMonsters = 10;
    /// <summary>The chance in percent that a sleeping monster wakes in a round in which a member is near.</summary>
    const int WakeRate = 15;
    /// <summary>The chance in percent that a thief escapes in a round in which no member sees it.</summary>
    const int EscapeRate = 8;
    /// <summary>The largest distance in steps from which members can wake a monster.</summary>
    const int StepsToWake = 5;
    /// <summary>The number of rounds on a floor after which an earthquake warns the party for the first time.</summary>
    const int FirstShake = 1500;
    const int RoundsBetweenShakes = 150;
    /// <summary>The number of earthquakes that only warn a party that stays too long. The next one ends the run.</summary>
    const int Warnings = 3;

    public static void BeginRound(Run run)
    {
        int round = run.Clock.Rounds;
        run.AddEvent(new RoundBegan(round));
        foreach (var being in run.Floor.CopyBeings())
            if (being.IsAlive) UpdateBeing(run, being, round);
        if (run.Ending != null) return;
        int roundsOnFloor = run.Clock.RoundsHere;
        if (roundsOnFloor % RoundsPerNewMonster == 0) AddMonster(run);
        int roundsTooLong = roundsOnFloor - FirstShake;
        if (roundsTooLong >= 0 && roundsTooLong % RoundsBetweenShakes == 0) ShakeGround(run, roundsTooLong / RoundsBetweenShakes);
    }

    static void UpdateBeing(Run run, Being being, int round)
    {
        being.RunStatuses();
        if (!being.IsAlive || run.Ending != null) return;
        if (being.IsMember) UpdateMember(being, round);
        else if (being.HasStatus(run.Tables.Nap)) WakeIfDisturbed(run, being);
        else if (being.Loot != null) LetThiefEscape(run, being);
        being.BossRage?.CountDown(run, being);
    }

    /// <summary>Makes a member a little hungrier. Gives back some life and skill points, or takes life if the stomach is empty.</summary>
    static void UpdateMember(Being member, int round)
    {
        // ShareOfRound spreads an amount evenly over many rounds, and returns the part for this round.
        bool getsHungrier = ShareOfRound(Being.MaxBelly, RoundsPerMeal, round) > 0;
        if (getsHungrier) member.Feed(-1);
        bool isStarving = member.Belly == 0;
        if (isStarving)
        {
            member.Hurt(ShareOfRound(member.MaxHp, RoundsToStarve, round), null);
            return;
        }
        if (!member.IsHurtEachRound) member.RegainLife(ShareOfRound(member.MaxHp, RoundsToHeal, round));
        if (round % RoundsPerSp == 0) member.ChangeSp(1);
    }

    /// <summary>Returns how much of a total amount belongs to this round, if the amount is spread evenly over a number of rounds.</summary>
    static int ShareOfRound(int total, int rounds, int round)
    {
        int roundsBefore = round % rounds;
        int amountBefore = total * roundsBefore / rounds;
        int amountAfter = total * (roundsBefore + 1) / rounds;
        return amountAfter - amountBefore;
    }

    /// <summary>Wakes a monster by chance, if a member is near and in sight.</summary>
    static void WakeIfDisturbed(Run run, Being sleeper)
    {
        // Find out whether the monster is in the monster house. All monsters there sleep until a member that the player controls enters.
        bool isInHouse = run.Floor.MonsterHouse != null && run.Floor.Ground.RoomAt(sleeper.At) == run.Floor.MonsterHouse;
        if (isInHouse || !IsMemberNear(run, sleeper)) return;
        if (run.Dice.Chance(WakeRate)) sleeper.EndStatus(run.Tables.Nap);
    }

    static bool IsMemberNear(Run run, Being sleeper)
    {
        foreach (var member in run.Party.Members)
        {
            bool isNear = member.IsAlive && member.At.StepsTo(sleeper.At) <= StepsToWake;
            if (isNear && run.Floor.Sees(sleeper.At, member.At)) return true;
        }
        return false;
    }

    /// <summary>Lets a thief escape with the stolen item, by chance, if it can walk and no member sees it.</summary>
    static void LetThiefEscape(Run run, Being thief)
    {
        if (!thief.CanWalk || run.Party.Living.Any(member => run.Floor.Sees(member.At, thief.At))) return;
        if (!run.Dice.Chance(EscapeRate)) return;
        run.Floor.Remove(thief);
        run.AddEvent(new Vanished(thief.Id));
    }

    /// <summary>Creates a monster in a random room without members. Does nothing if the floor has a boss or enough monsters.</summary>
    static void AddMonster(Run run)
    {
        var floor = run.Floor;
        if (floor.HasBoss || floor.Beings.Count(being => being.IsMonster) >= MaxMonsters) return;
        var rooms = floor.Ground.Rooms.Where(room => room != run.Shop?.Room && !IsMemberIn(run, room)).ToList();
        if (rooms.Count == 0) return;
        var cellsOfRoom = floor.Ground.CellsOf(run.Dice.Pick(rooms));
        var freeCells = cellsOfRoom.Where(cell => floor.CanHoldItem(cell) && floor.BeingAt(cell) == null).ToList();
        if (freeCells.Count == 0 || run.PickSpecies() is not { } species) return;
        run.Spawn(species, run.Stage.Level.Roll(run.Dice), run.Dice.Pick(freeCells));
    }

    static bool IsMemberIn(Run run, Room room) => run.Party.Living.Any(member => run.Floor.Ground.RoomAt(member.At) == room);

    /// <summary>Warns the party that it stays too long. After the last warning, the party is thrown out of the dungeon.</summary>
    static void ShakeGround(Run run, int shakesBefore)
    {
        int warningsLeft = Warnings - shakesBefore;
        run.AddEvent(new GroundShook(warningsLeft));
        if (warningsLeft <= 0) run.End(Outcome.Escape);
    }
}
