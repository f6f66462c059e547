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
        if (WantsToEscape(monster))
        {
            // Forget the goal, so that the monster does not come back after it has escaped.
            monster.Goal = null;
            return Mind.Flee(run, monster, foe.At);
        }
        if (Ignores(monster, foe)) return Idle(run, monster);
        if (StaysInRoom(run, monster, foe.At)) return Strike(run, monster, foe) ?? Idle(run, monster);
        monster.Goal = foe.At;
        bool isTooNear = monster.Species.Temper == Temper.Sniper && foe.At.StepsTo(monster.At) < SniperDistance;
        if (isTooNear && run.Dice.Chance(SniperRetreats)) return Mind.Flee(run, monster, foe.At);
        return Strike(run, monster, foe) ?? Mind.StepToward(run, monster, foe.At);
    }

    /// <summary>Returns whether a monster flees: a thief with its loot, or a coward with little life left.</summary>
    static bool WantsToEscape(Being monster)
    {
        bool isThief = monster.Loot != null;
        bool isWeak = monster.Hp * 3 < monster.MaxHp;
        return isThief || (isWeak && monster.Species.Temper == Temper.Coward);
    }

    /// <summary>Returns whether a monster does not attack: a peaceful one that is unhurt, or a lurker as long as the foe is far away.</summary>
    static bool Ignores(Being monster, Being foe) => monster.Species.Temper switch
    {
        Temper.Peaceful => monster.Hp == monster.MaxHp,
        Temper.Lurker => monster.Goal == null && foe.At.StepsTo(monster.At) > LurkerDistance,
        _ => false,
    };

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
