namespace Quorlane.Rules;

/// <summary>What monsters do, by their temper.</summary>
static class Monster
{
    /// <summary>How close a lurker lets somebody come, and how much distance a sniper keeps.</summary>
    const int LurkerDistance = 4, SniperDistance = 3;

    public static Command Choose(Run run, Being monster)
    {
        var temper = monster.Species.Temper;
        var foe = Mind.NearestFoe(run, monster);
        if (foe != null)
        {
            bool isWeak = monster.Hp * 3 < monster.MaxHp;
            if (monster.Loot != null || temper == Temper.Coward && isWeak)
            {
                // Once he has got away, he does not go back to where he saw them first.
                monster.Goal = null;
                return Mind.Flee(run, monster, foe.At);
            }
            if (temper == Temper.Lurker && monster.Goal == null && foe.At.StepsTo(monster.At) > LurkerDistance
                || temper == Temper.Peaceful && monster.Hp == monster.MaxHp) return Idle(run, monster);
            if (Stays(run, monster, foe.At)) return Strike(run, monster, foe) ?? Idle(run, monster);
            monster.Goal = foe.At;
            if (temper == Temper.Sniper && foe.At.StepsTo(monster.At) < SniperDistance && run.Dice.Chance(60)) return Mind.Flee(run, monster, foe.At);
            return Strike(run, monster, foe) ?? Mind.StepToward(run, monster, foe.At);
        }
        if (monster.Goal is not { } goal) return Idle(run, monster);
        if (monster.At.StepsTo(goal) == 0) monster.Goal = null;
        var step = monster.Goal == null ? Idle(run, monster) : Mind.StepToward(run, monster, goal);
        // It gives up what it cannot reach.
        if (step.Act == Act.Wait) monster.Goal = null;
        return step;
    }

    static Command? Strike(Run run, Being monster, Being foe) => foe.At.StepsTo(monster.At) <= monster.Range ? Tactics.BestDeed(run, monster) : null;

    /// <summary>Bosses stay in their rooms, for those who come in. Whoever hurts one from outside has it at the heels.</summary>
    static bool Stays(Run run, Being monster, Cell foe)
    {
        var ground = run.Floor.Ground;
        return monster.Species.Boss && ground.RoomAt(monster.At) is { } room && ground.RoomAt(foe) != room
            && (monster.Goal is not { } goal || ground.RoomAt(goal) == room);
    }

    static Command Idle(Run run, Being monster) => monster.Species.Temper is Temper.Lurker or Temper.Rooted ? new(Act.Wait)
        : monster.Species.Boss ? GoHome(run, monster) : Mind.Wander(run, monster);

    /// <summary>A boss that has come out goes back into a room, and not only to its door, where few could fight it.</summary>
    static Command GoHome(Run run, Being boss)
    {
        var ground = run.Floor.Ground;
        if (ground[boss.At] == Tile.Room || run.Paths.Find(run.Floor, boss, cell => ground[cell] == Tile.Room) is not { } way) return new(Act.Wait);
        // In the middle there may be a pool.
        boss.Goal = run.Floor.FindNear(ground.RoomAt(way.Goal)!.Middle, cell => ground[cell] == Tile.Room) ?? way.Goal;
        return Mind.StepToward(run, boss, boss.Goal.Value);
    }
}
