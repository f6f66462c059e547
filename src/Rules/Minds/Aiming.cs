namespace Quorlane.Rules;

/// <summary>Finds whom a skill or a thing of the player would reach, and where to turn for it.</summary>
public sealed class Aiming(Run run)
{
    /// <summary>Turns what the player does with a skill or a thing to somebody whom it reaches, unless there is one ahead.</summary>
    public Command Aim(Command command)
    {
        if (PowerOf(command) is not { } power || !ReachOf(command, power).NeedsDirection || IsGift(command, power) || Weigh(run.Actor.Facing) > 0) return command;
        var best = Directions.All.MaxBy(Weigh);
        return Weigh(best) > 0 ? command with { Facing = best } : command;

        int Weigh(Direction direction) => this.CountReached(command, power, direction);
    }

    /// <summary>Whether a skill, a wand or a throw is meant for foes, and would reach none that the party sees.</summary>
    public bool MissesAll(Command command) => PowerOf(command) is { } power && !IsGift(command, power) && !IsForFriends(command, power)
        && (command.Act != Act.Use || power is ItemType { Kind: ItemKind.Wand } || power is ItemType { Reach.Shape: Shape.Room } scroll && run.Guises.Knows(scroll)) && CountReached(command, power, command.Facing ?? run.Actor.Facing) == 0;

    /// <summary>A thing changes another one, and the party has none that it fits. What nobody knows yet does not tell that.</summary>
    public bool FitsNothing(Command command) => PowerOf(command) is ItemType type && run.Guises.Knows(type)
        && type.Effects.OfType<ItemEffect>().FirstOrDefault() is { } change && !run.Bag.Items.Any(item => item.Id != command.What && change.Fits(run, item));

    /// <summary>A remedy, a healing skill or a meal that nobody needs. Fury is no illness.</summary>
    public bool CuresNobody(Command command) => PowerOf(command) is { Effects.Length: > 0 } remedy && (remedy is not ItemType thing || run.Guises.Knows(thing))
        && remedy.Effects.All(effect => effect is Heal or Sp or Feed or Level or Cure && run.Party.Living.All(friend => effect.Lack(friend) <= 0));

    /// <summary>Nobody has to be called, or nothing is left to show.</summary>
    public bool ChangesNothing(Command command) => PowerOf(command) is ItemType { Effects.Length: > 0 } type && run.Guises.Knows(type)
        && type.Effects.All(effect => effect.IsDone(run));

    /// <summary>The skill or the thing that is used.</summary>
    public Power? PowerOf(Command command) => command.Act switch
    {
        Act.Skill => run.Actor.ChosenSkills.ElementAtOrDefault(command.What),
        Act.Use or Act.Throw => (run.Bag.Find(command.What) ?? run.Floor.ItemAt(run.Actor.At))?.Type,
        _ => null,
    };

    static Reach ReachOf(Command command, Power power) => command.Act == Act.Throw && power is ItemType thing ? thing.Flight : power.Reach;
    static bool IsForFriends(Command command, Power power) => command.Act != Act.Throw && power.Aim == Rules.Aim.Friends;

    /// <summary>Many whom it reaches come before near ones.</summary>
    int CountReached(Command command, Power power, Direction direction)
    {
        var (actor, reached) = (run.Actor, new List<Being>());
        ReachOf(command, power).Find(run.Floor, actor, actor.At, direction, reached);
        return reached.Sum(being => being != actor && run.Sees(being) && (IsForFriends(command, power) ? being.Side == actor.Side : being.IsFoeOf(actor))
            ? Ground.MaxWidth - being.At.StepsTo(actor.At) : 0);
    }

    /// <summary>The player throws what surely does good, and foes are not meant.</summary>
    bool IsGift(Command command, Power power) => command.Act == Act.Throw && power is ItemType { Kind: ItemKind.Potion or ItemKind.Food or ItemKind.Meat } type
        && type.Purpose != Purpose.Harm && run.Guises.Knows(type);
}
