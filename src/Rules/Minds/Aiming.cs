namespace Quorlane.Rules;

/// <summary>Chooses the direction in which a skill or an item reaches a target, and finds out whether its use would be wasted.</summary>
public sealed class Aiming(Run run)
{
    /// <summary>Turns a command in the direction with the most targets. Returns it unchanged if it already reaches a target.</summary>
    public Command Aim(Command command)
    {
        if (SkillOrItemOf(command) is not { } power || !ReachOf(command, power).NeedsDirection) return command;
        // Keep the direction of an item that is thrown to a friend. The player has already chosen the friend by turning to him.
        if (IsThrownToFriend(command, power)) return command;
        bool alreadyReachesTarget = WeighTargetsIn(run.Actor.Facing) > 0;
        if (alreadyReachesTarget) return command;
        var best = Directions.All.MaxBy(WeighTargetsIn);
        bool hasTarget = WeighTargetsIn(best) > 0;
        return hasTarget ? command with { Facing = best } : command;

        int WeighTargetsIn(Direction direction) => WeighTargets(command, power, direction);
    }

    /// <summary>Returns whether a skill, an item or a throw is meant for foes, and would reach none that the party sees.</summary>
    public bool MissesAll(Command command)
    {
        if (SkillOrItemOf(command) is not { } power || IsThrownToFriend(command, power) || IsForFriends(command, power)) return false;
        if (command.Act == Act.Use && !IsMeantForFoes(power)) return false;
        return WeighTargets(command, power, command.Facing ?? run.Actor.Facing) == 0;
    }

    /// <summary>Returns whether an item is used on foes: a wand, or a scroll that the party knows and that reaches the whole room.</summary>
    bool IsMeantForFoes(Power power)
    {
        if (power is not ItemType item) return false;
        return item.Kind == ItemKind.Wand || IsKnownRoomScroll(item);
    }

    bool IsKnownRoomScroll(ItemType item) => item.Reach.Shape == Shape.Room && run.Guises.IsIdentified(item);

    /// <summary>Returns whether the command uses a known item that changes other items, but the bag has none that it can change.</summary>
    public bool FitsNothing(Command command)
    {
        if (SkillOrItemOf(command) is not ItemType type || !run.Guises.IsIdentified(type)) return false;
        var change = type.Effects.OfType<ItemEffect>().FirstOrDefault();
        if (change == null) return false;
        bool hasFittingItem = run.Bag.Items.Any(item => item.Id != command.Subject && change.Fits(run, item));
        return !hasFittingItem;
    }

    /// <summary>Returns whether a remedy or a meal would help no member. Always false for unknown items, to reveal nothing about them.</summary>
    public bool CuresNobody(Command command)
    {
        if (SkillOrItemOf(command) is not { Effects.Length: > 0 } remedy) return false;
        bool isUnidentifiedItem = remedy is ItemType item && !run.Guises.IsIdentified(item);
        // Do not reveal what an unidentified item does.
        if (isUnidentifiedItem) return false;
        return remedy.Effects.All(effect => IsCare(effect) && IsNeededByNobody(effect));

        static bool IsCare(Effect effect) => effect is Heal or Sp or Feed or Level or Cure;
        bool IsNeededByNobody(Effect effect) => run.Party.Living.All(friend => effect.NeedOf(friend) <= 0);
    }

    /// <summary>Returns whether a known item would have no effect, such as light in a room that is lit already.</summary>
    public bool ChangesNothing(Command command)
    {
        if (SkillOrItemOf(command) is not ItemType { Effects.Length: > 0 } type || !run.Guises.IsIdentified(type)) return false;
        return type.Effects.All(effect => effect.WouldChangeNothing(run));
    }

    /// <summary>Returns the skill or the item that the command uses; null for all other commands.</summary>
    public Power? SkillOrItemOf(Command command) => command.Act switch
    {
        Act.Skill => run.Actor.ChosenSkills.ElementAtOrDefault(command.Subject),
        Act.Use or Act.Throw => (run.Bag.Find(command.Subject) ?? run.Floor.ItemAt(run.Actor.At))?.Type,
        _ => null,
    };

    static Reach ReachOf(Command command, Power power) => command.Act == Act.Throw && power is ItemType item ? item.ReachWhenThrown : power.Reach;
    static bool IsForFriends(Command command, Power power) => command.Act != Act.Throw && power.Aim == Rules.Aim.Friends;

    /// <summary>Returns a number that is higher for more and for nearer targets in this direction, and 0 if there is none.</summary>
    int WeighTargets(Command command, Power power, Direction direction)
    {
        var actor = run.Actor;
        var reached = new List<Being>();
        ReachOf(command, power).FindBeings(run.Floor, actor, actor.At, direction, reached);
        bool isForFriends = IsForFriends(command, power);
        var targets = reached.Where(being => being != actor && run.Sees(being) && IsTarget(being));
        // Add up all targets. Nearer ones count more. MaxWidth exceeds any distance, so every target counts.
        return targets.Sum(target => Ground.MaxWidth - target.At.StepsTo(actor.At));

        bool IsTarget(Being being) => isForFriends ? being.IsMember : being.IsFoeOf(actor);
    }

    /// <summary>Returns whether the command throws a known potion or meal that does no harm. Such an item is meant for a friend.</summary>
    bool IsThrownToFriend(Command command, Power power) => command.Act == Act.Throw
        && power is ItemType { Kind: ItemKind.Potion or ItemKind.Food or ItemKind.Meat, Purpose: not Purpose.Harm } item
        && run.Guises.IsIdentified(item);
}
