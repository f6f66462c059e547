namespace Quorlane.Rules;

/// <summary>Decides what monsters do. That depends on their temper.</summary>
static class Monster
{
    /// <summary>The distance in steps at which a lurker begins to attack, and the distance that a sniper tries to keep.</summary>
    const int LurkerDistance = 4, SniperDistance = 3;
    /// <summary>The chance in percent that a sniper steps back from a foe who is too near.</summary>
    const int SniperRetreats = 60;

    public static Command Choose(Run run, Being monster)
    {
        if (Mind.NearestFoe(run, monster) is { } foe) return Meet(run, monster, foe);
        if (monster.Goal is not { } goal) return Idle(run, monster);
        bool hasArrived = monster.At == goal;
        if (hasArrived) monster.Goal = null;
        var command = hasArrived ? Idle(run, monster) : Mind.StepToward(run, monster, goal);
        // Forget a goal that the monster cannot reach.
        if (command.Act == Act.Wait) monster.Goal = null;
        return command;
    }

    /// <summary>Decides what a monster does about a foe in sight.</summary>
    static Command Meet(Run run, Being monster, Being foe)
    {
        var temper = monster.Species.Temper;
        int distance = foe.At.StepsTo(monster.At);
        bool isWeak = monster.Hp * 3 < monster.MaxHp;
        bool isThief = monster.Loot != null;
        if (isThief || temper == Temper.Coward && isWeak)
        {
            // Forget the goal, so that the monster does not come back after it has escaped.
            monster.Goal = null;
            return Mind.Flee(run, monster, foe.At);
        }
        if (temper == Temper.Lurker && monster.Goal == null && distance > LurkerDistance) return Idle(run, monster);
        if (temper == Temper.Peaceful && monster.Hp == monster.MaxHp) return Idle(run, monster);
        if (StaysInRoom(run, monster, foe.At)) return Strike(run, monster, foe) ?? Idle(run, monster);
        monster.Goal = foe.At;
        if (temper == Temper.Sniper && distance < SniperDistance && run.Dice.Chance(SniperRetreats)) return Mind.Flee(run, monster, foe.At);
        return Strike(run, monster, foe) ?? Mind.StepToward(run, monster, foe.At);
    }

    static Command? Strike(Run run, Being monster, Being foe) => foe.At.StepsTo(monster.At) <= monster.Range ? Tactics.BestDeed(run, monster) : null;

    /// <summary>Returns whether a boss stays in its room although it sees a foe outside. It only leaves the room after it was hurt from outside.</summary>
    static bool StaysInRoom(Run run, Being monster, Cell foe)
    {
        var ground = run.Floor.Ground;
        if (!monster.Species.Boss || ground.RoomAt(monster.At) is not { } room || ground.RoomAt(foe) == room) return false;
        return monster.Goal is not { } goal || ground.RoomAt(goal) == room;
    }

    static Command Idle(Run run, Being monster)
    {
        if (monster.Species.Temper is Temper.Lurker or Temper.Rooted) return new(Act.Wait);
        return monster.Species.Boss ? ReturnToRoom(run, monster) : Mind.Wander(run, monster);
    }

    /// <summary>Leads a boss back to the middle of a room. If it stayed in a door, only few members could fight it.</summary>
    static Command ReturnToRoom(Run run, Being boss)
    {
        var ground = run.Floor.Ground;
        if (ground[boss.At] == Tile.Room || run.Paths.Find(run.Floor, boss, cell => ground[cell] == Tile.Room) is not { } way) return new(Act.Wait);
        // If there is a pool in the middle, go beside it.
        boss.Goal = run.Floor.FindNear(ground.RoomAt(way.Goal)!.Middle, cell => ground[cell] == Tile.Room) ?? way.Goal;
        return Mind.StepToward(run, boss, boss.Goal.Value);
    }
}
