namespace Quorlane.Rules;

/// <summary>What monsters do, by their temper.</summary>
static class Monster
{
    /// <summary>How close a lurker lets somebody come, and how much distance a sniper keeps.</summary>
    const int Patience = 4, Distance = 3;

    public static Command Choose(Run run, Being monster)
    {
        var temper = monster.Species.Temper;
        var foe = Mind.NearestFoe(run, monster);
        if (foe != null)
        {
            bool isWeak = monster.Hp * 3 < monster.MostHp;
            if (monster.Loot != null || temper == Temper.Coward && isWeak) return Mind.Flee(run, monster, foe.At);
            if (temper == Temper.Lurker && monster.Goal == null && foe.At.To(monster.At) > Patience
                || temper == Temper.Peaceful && monster.Hp == monster.MostHp) return Idle(run, monster);
            monster.Goal = foe.At;
            if (temper == Temper.Sniper && foe.At.To(monster.At) < Distance && run.Dice.Chance(60)) return Mind.Flee(run, monster, foe.At);
            return (foe.At.To(monster.At) <= monster.Range ? Tactics.Best(run, monster) : null) ?? (Stays(run, monster, foe.At) ? new(Act.Wait)
                : Mind.Approach(run, monster, foe.At));
        }
        if (monster.Species.Boss || monster.Goal is not { } goal) return Idle(run, monster);
        if (monster.At.To(goal) == 0) monster.Goal = null;
        var step = temper == Temper.Rooted || monster.Goal == null ? Idle(run, monster) : Mind.Approach(run, monster, goal);
        // It gives up what it cannot reach.
        if (step.Act == Act.Wait) monster.Goal = null;
        return step;
    }

    /// <summary>Plants stay where they are, and bosses in their rooms, for those who come in.</summary>
    static bool Stays(Run run, Being monster, Cell goal) => monster.Species.Temper == Temper.Rooted
        || monster.Species.Boss && run.Floor.Ground.RoomAt(monster.At) is { } room && run.Floor.Ground.RoomAt(goal) != room;

    static Command Idle(Run run, Being monster) => monster.Species.Temper is Temper.Lurker or Temper.Rooted || monster.Species.Boss ? new(Act.Wait)
        : Mind.Wander(run, monster);
}
