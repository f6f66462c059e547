namespace Quorlane.Rules;

/// <summary>Decides what monsters do. That depends on their temper.</summary>
static class Monster
{
    /// <summary>A lurker attacks foes who come within this distance in steps.</summary>
    const int LurkerDistance = 4;
    /// <summary>For a sniper, a foe is too near if he is fewer steps away than this.</summary>
    const int SniperDistance = 3;
    /// <summary>The chance in percent that a sniper steps back from a foe who is too near. Otherwise it attacks.</summary>
    const int SniperRetreatRate = 60;

    public static Command Choose(Run run, Being monster)
    {
        if (Mind.NearestFoe(run, monster) is { } foe) return Meet(run, monster, foe);
        if (monster.Goal is not { } goal) return Idle(run, monster);
        bool hasArrived = monster.At == goal;
        if (hasArrived) monster.Goal = null;
        var command = hasArrived ? Idle(run, monster) : Mind.StepToward(run, monster, goal);
        // Forget the goal if the monster cannot get nearer to it. In its next turn, the monster can then choose another goal.
        if (command.Act == Act.Wait) monster.Goal = null;
        return command;
    }

    /// <summary>Decides what a monster does about a foe in sight.</summary>
    static Command Meet(Run run, Being monster, Being foe)
    {
        if (WantsToEscape(monster))
        {
            // A monster that has fled must not return to the foe, so forget where the foe was.
            monster.Goal = null;
            return Mind.Flee(run, monster, foe.At);
        }
        if (Ignores(monster, foe)) return Idle(run, monster);
        if (StaysInRoom(run, monster, foe.At)) return FindDeedAgainst(run, monster, foe) ?? Idle(run, monster);
        monster.Goal = foe.At;
        bool isTooNearForSniper = monster.Species.Temper == Temper.Sniper && foe.At.StepsTo(monster.At) < SniperDistance;
        if (isTooNearForSniper && run.Dice.Chance(SniperRetreatRate)) return Mind.Flee(run, monster, foe.At);
        return FindDeedAgainst(run, monster, foe) ?? Mind.StepToward(run, monster, foe.At);
    }

    /// <summary>Returns whether a monster flees: a thief that has stolen an item, or a coward with less than a third of its life.</summary>
    static bool WantsToEscape(Being monster)
    {
        bool isThief = monster.Loot != null;
        bool isWeak = monster.Hp * 3 < monster.MaxHp;
        return isThief || (isWeak && monster.Species.Temper == Temper.Coward);
    }

    /// <summary>Returns whether a monster leaves a foe alone. Peaceful monsters do so until they are wounded, lurkers until the foe is near.</summary>
    static bool Ignores(Being monster, Being foe) => monster.Species.Temper switch
    {
        Temper.Peaceful => monster.Hp == monster.MaxHp,
        Temper.Lurker => monster.Goal == null && foe.At.StepsTo(monster.At) > LurkerDistance,
        _ => false,
    };

    /// <summary>Returns the best blow or skill if the foe is within the monster's range; null otherwise.</summary>
    static Command? FindDeedAgainst(Run run, Being monster, Being foe) =>
        foe.At.StepsTo(monster.At) <= monster.Range ? Tactics.BestDeed(run, monster) : null;

    /// <summary>Returns whether a boss stays in its room although it sees a foe outside. It only leaves after such a foe has wounded it.</summary>
    static bool StaysInRoom(Run run, Being monster, Cell foe)
    {
        var ground = run.Floor.Ground;
        if (!monster.Species.Boss || ground.RoomAt(monster.At) is not { } room) return false;
        bool isFoeOutside = ground.RoomAt(foe) != room;
        bool hasGoalOutside = monster.Goal is { } goal && ground.RoomAt(goal) != room;
        return isFoeOutside && !hasGoalOutside;
    }

    static Command Idle(Run run, Being monster)
    {
        if (monster.Species.Temper is Temper.Lurker or Temper.Rooted) return new(Act.Wait);
        return monster.Species.Boss ? ReturnToRoom(run, monster) : Mind.Wander(run, monster);
    }

    /// <summary>Leads a boss back into a room. In a door, only few members could reach him, which would be unfair for the player.</summary>
    static Command ReturnToRoom(Run run, Being boss)
    {
        var ground = run.Floor.Ground;
        if (IsInRoom(boss.At) || run.Paths.Find(run.Floor, boss, IsInRoom) is not { } way) return new(Act.Wait);
        var nearestRoom = ground.RoomAt(way.Goal)!;
        // The middle of the room may be water. If so, go to the nearest cell that is not.
        var goal = run.Floor.FindNear(nearestRoom.Middle, IsInRoom) ?? way.Goal;
        boss.Goal = goal;
        return Mind.StepToward(run, boss, goal);

        bool IsInRoom(Cell cell) => ground[cell] == Tile.Room;
    }
}
