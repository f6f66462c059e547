namespace Quorlane.Rules;

/// <summary>What automatic play is about at the moment.</summary>
public enum Errand : byte
{
    None, Fight, Rest, Item, Explore, Stairs, Shop, Lost,
    /// <summary>On its way to another room that it has seen.</summary>
    Visit,
    /// <summary>The party owes more than it has.</summary>
    Debt,
    /// <summary>Nothing is left but the stairs, to which it is not to go.</summary>
    Done,
}

/// <summary>Plays for the player: proposes the next command from what the party knows, and changes nothing itself.</summary>
public sealed class Pilot(Run run)
{
    /// <summary>Health, in percent, at which the party rests, and up to which.</summary>
    const int Tired = 45, Rested = 80;
    /// <summary>After so many rounds on a floor it looks for nothing but the stairs.</summary>
    const int RoundsToLook = 600;
    /// <summary>Rounds that it goes after one foe, and rounds that it then leaves it alone.</summary>
    const int Chase = 25, Truce = 60;
    /// <summary>Steps from which on a friend has been left behind, and rounds that it waits for them.</summary>
    const int Apart = 8, Reunion = 40;

    readonly Scout scout = new(run);
    readonly Gathering gathering = new(run);
    bool rests;
    /// <summary>The round in which it left a door last.</summary>
    int madeWay = -Chase;
    /// <summary>The foe that it is after, where it saw it last if it has not looked there yet, and since when.</summary>
    Being? quarry;
    Cell? seenAt;
    int since;
    /// <summary>The round in which some were first seen to be elsewhere.</summary>
    int? parted;

    public Errand Errand { get; private set; }

    public Command ChooseCommand() => Decide() is var command && command is { Act: Act.Step, Facing: { } way } && run.Hazards.IsBarred(run.Actor, run.Actor.At.Step(way), gathering.LeftLying)
        ? command with { Act = Act.Tread } : command;

    Command Decide()
    {
        if (run.Question is { } question) return new(Act.Answer, Reply(question));
        var actor = run.Actor;
        // While all take orders, the others do as they would by themselves, and nobody takes back the place that another has just taken.
        if (actor != run.Party.Leader) return OrWait(Companion.Choose(run, actor));
        var foe = Mind.NearestFoe(run, actor);
        // Whoever goes after a foe with unpaid goods may find himself outside, as a thief.
        bool owes = run.Shop?.Debt(run) > 0;
        bool attacks = run.Orders.Allow(run, Order.Fight), isPressed = IsPressed(actor, foe);
        // Who does not follow is not waited for again and again.
        if (attacks && foe is { Species.Temper: not Temper.Rooted } && (foe.Species.Boss || run.Clock.Rounds > madeWay + Chase) && MakeWay(actor, foe) is { } aside)
        {
            madeWay = run.Clock.Rounds;
            return On(Errand.Fight, aside);
        }
        // Whoever is not to go towards monsters defends himself all the same.
        if ((attacks || isPressed || foe == null) && Tactics.BestDeed(run, actor) is { } deed && run.Check(deed) == Refusal.None) return On(foe == null ? Errand.Rest : Errand.Fight, deed);
        if (attacks && !owes && Hunt(actor, foe) is { } step) return On(Errand.Fight, step);
        if (owes) return Settle(actor);
        if (foe == null && TryOut(actor) is { } test) return On(Errand.Item, test);
        if (!isPressed && TakeRest()) return On(Errand.Rest, new(Act.Wait));
        return Travel(actor);
    }

    /// <summary>A foe who is awake stands beside him, or may come for him while he is weak.</summary>
    bool IsPressed(Being actor, Being? foe) => scout.HasAwakeFoeBeside(actor)
        || foe is { Species.Temper: not Temper.Rooted } && !foe.Bans.HasFlag(Bans.Act) && actor.Hp * 100 < actor.MaxHp * Tired;

    Command On(Errand errand, Command command)
    {
        Errand = errand;
        return command;
    }

    int Reply(Question question) => question.Ask switch
    {
        Ask.Stairs => !IsSearching && run.Orders.Allow(run, Order.GoToStairs) ? Question.Yes : Question.No,
        Ask.Pay => Question.Yes,
        Ask.Item or Ask.Friend => question.Choices[0],
        _ => Question.No,
    };

    /// <summary>Goes after a foe also when it is out of sight for a moment, but not for ever. Plants are left alone.</summary>
    Command? Hunt(Being actor, Being? foe)
    {
        int round = run.Clock.Rounds;
        if (quarry is not { IsAlive: true }) since = round;
        if (foe != null) (quarry, seenAt) = (foe, foe.At);
        // Into walls and water one can only look.
        else if (seenAt is { } last && (last == actor.At || last.StepsTo(actor.At) == 1 && !run.Floor.CanStand(actor, last))) seenAt = null;
        if (quarry is not { IsAlive: true, Species.Temper: not Temper.Rooted } || seenAt == null || round > since + Chase)
        {
            if (round > since + Truce) quarry = null;
            return null;
        }
        // The first blow is for who lets the other come.
        if (foe != null && scout.IsFreeToCome(foe) && foe.At.StepsTo(actor.At) == 2 && round <= since + 1)
            return new(Act.Wait);
        // A shooter may stand where the only way leads over a trap.
        return (Find(Caution.Of(run, actor).Usual) ?? Find(Hazard.Stranger)) is { } way ? Go(actor, way) : null;

        Way? Find(Hazard minded) => run.Paths.Find(run.Floor, actor, cell => cell == seenAt, cell => !run.Hazards.IsBarred(actor, cell, minded));
    }

    /// <summary>Everybody shall have a part in the fight, so the leader does not stay in the door.</summary>
    Command? MakeWay(Being actor, Being foe)
    {
        if (actor.Bans.HasFlag(Bans.Walk) || run.Floor.Ground[actor.At] == Tile.Room || foe.At.StepsTo(actor.At) > 2) return null;
        var minded = Caution.Of(run, actor).Usual;
        foreach (var direction in Directions.All)
            if (actor.At.Step(direction) is var next && run.Floor.Ground[next] == Tile.Room && next.StepsTo(foe.At) <= 2
                && run.Floor.CanStep(actor, direction) && !run.Hazards.IsBarred(actor, next, minded)) return new(Act.Step, Facing: direction);
        return null;
    }

    /// <summary>Pays what is in the bag at the keeper's, or lays it back where nothing lies.</summary>
    Command Settle(Being actor)
    {
        var shop = run.Shop!;
        bool pays = run.Party.Money >= shop.Debt(run);
        // What was used up cannot be laid back.
        if (!pays && !run.Bag.Items.Any(item => item.IsGoods)) return On(Errand.Debt, new(Act.Wait));
        var deed = pays ? new Command(Act.Pay) : new(Act.LayDown, run.Bag.Items.First(item => item.IsGoods).Id);
        if (run.Check(deed) == Refusal.None) return On(Errand.Shop, deed);
        return On(Errand.Shop, run.Paths.Find(run.Floor, actor, cell => pays ? cell == shop.Keeper.At : run.Floor.HasRoomFor(cell) && IsOpenTo(cell), IsOpenTo) is { } way
            ? Go(actor, way) : new(Act.Wait));

        bool IsOpenTo(Cell cell) => run.Floor.Ground.RoomAt(cell) == shop.Room && !run.Hazards.IsBarred(actor, cell, Hazard.Stranger);
    }

    /// <summary>What nobody knows is tried out when nothing else is going on.</summary>
    Command? TryOut(Being actor)
    {
        if (actor.Hp * 10 < actor.MaxHp * 8 || actor.Statuses.Any(borne => borne.Status.Sort == StatusSort.Bad) || actor.Bans.HasFlag(Bans.Item) || run.Orders[Order.UseOtherItems] != Permission.Yes) return null;
        foreach (var item in run.Bag.Items)
            if (!run.Guises.Knows(item.Type) && item.Type.Kind != ItemKind.Wand && !item.IsKept && !item.IsGoods)
                return new(Act.Use, item.Id, item.Type.Reach.Shape == Shape.Friend ? actor.Id : 0);
        return null;
    }

    /// <summary>Begins to rest when somebody is tired, and ends when all are well.</summary>
    bool TakeRest()
    {
        int least = 100;
        foreach (var member in run.Party.Living)
            if (member.Belly > 20) least = Math.Min(least, member.Hp * 100 / member.MaxHp);
        return rests = least < (rests ? Rested : Tired);
    }

    /// <summary>Waits for those from whom a trap or a scroll has parted the leader, but not for ever.</summary>
    bool AwaitFriends(Being leader)
    {
        // Behind a locked door nobody comes.
        bool isAlone = run.Party.Living.Any(friend => friend.At.StepsTo(leader.At) >= Apart && run.Paths.Find(run.Floor, friend, cell => cell == leader.At) != null);
        parted = isAlone ? parted ?? run.Clock.Rounds : null;
        return run.Clock.Rounds - parted < Reunion;
    }

    Command Travel(Being actor)
    {
        if (AwaitFriends(actor) || actor.Bans.HasFlag(Bans.Walk)) return On(Errand.Rest, new(Act.Wait));
        var floor = run.Floor;
        if (gathering.Exchange(actor) is { } exchange) return On(Errand.Item, exchange);
        bool goesOn = IsSearching || run.Orders.Allow(run, Order.GoToStairs), hurries = run.Clock.RoundsHere > RoundsToLook || Starves();
        return (hurries ? GoOn() ?? LookRound() : LookRound() ?? GoOn()) ?? BreakOut();

        Command? LookRound() => Find(IsInteresting, Caution.Auto.Usual) is { } way
            ? On(floor.ItemAt(way.Goal) != null ? Errand.Item : IsElsewhere(actor, way.Goal) ? Errand.Visit : Errand.Explore, Go(actor, way)) : null;

        Command? GoOn() => !goesOn ? null : IsWayOn(actor.At) ? On(Errand.Stairs, OrWait(new(Act.Leave)))
            : Find(IsWayOn, Caution.Auto.Usual) is { } down ? On(Errand.Stairs, Go(actor, down)) : null;

        // Perhaps the only way leads over a trap, through a shop, or out by the door behind which a trap has thrown the party.
        Command BreakOut()
        {
            if (Find(cell => scout.IsFrontier(cell) || goesOn && (IsWayOn(cell) || floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Door }), Caution.Auto.AtWorst) is not { } last)
                return On(goesOn ? Errand.Lost : Errand.Done, new(Act.Wait));
            // A friend who sleeps on it, or is held there, goes on soon.
            bool isBarred = actor.At.Step(last.FirstStep) is var ahead && floor.BeingAt(ahead)?.Side == Side.Party && scout.IsTaken(ahead);
            return On(isBarred ? Errand.Rest : Errand.Lost, Go(actor, last));
        }

        Way? Find(Func<Cell, bool> isGoal, Hazard minded) => run.Paths.Find(floor, actor, isGoal, cell => !run.Hazards.IsBarred(actor, cell, minded));
    }

    bool IsElsewhere(Being actor, Cell goal) => run.Floor.Ground.RoomAt(goal) is { } room && room != run.Floor.Ground.RoomAt(actor.At);

    /// <summary>Who has nothing left to eat goes on to where something may lie.</summary>
    bool Starves() => run.Party.Living.Any(member => member.Belly <= 10) && !run.Bag.Items.Any(item => item.Type.IsMeal);

    /// <summary>The way on, or who guards it. Rescuers go no further than to those for whom they have come.</summary>
    bool IsWayOn(Cell cell) => IsSearching ? IsFallenParty(cell) : run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs or ItemKind.Exit }
        || run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell) is { Species.Boss: true };

    bool IsSearching => run.Setup.RescueFloor == run.FloorNumber;
    bool IsFallenParty(Cell cell) => run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell)?.Species == run.Tables.FallenParty;

    bool IsInteresting(Cell cell) => scout.IsFrontier(cell) || IsFallenParty(cell)
        || run.Floor.ItemAt(cell) is { IsSeen: true } item && gathering.Wants(item);

    /// <summary>Takes the step, or strikes what stands in the way.</summary>
    Command Go(Being actor, Way way)
    {
        var ahead = actor.At.Step(way.FirstStep);
        var thing = run.Floor.ItemAt(ahead);
        if (thing is { Type.IsSolid: true }) return new(Act.Strike, Facing: way.FirstStep);
        var step = new Command(Act.Step, Facing: way.FirstStep);
        if (run.Check(step) == Refusal.None) return step;
        // Also who is told to keep out of fights has to get past whoever bars the way.
        return run.Floor.BeingAt(ahead)?.IsFoeOf(actor) == true && Tactics.BestDeed(run, actor) is { } deed && run.Check(deed) == Refusal.None ? deed : ComeOut(actor, ahead);
    }

    /// <summary>Whoever walks over water goes to where a friend can change places with him, who may stand between pools and have none to make way to.</summary>
    Command ComeOut(Being actor, Cell ahead)
    {
        var floor = run.Floor;
        if (floor.BeingAt(ahead) is not { Side: Side.Party } friend || floor.CanStand(friend, actor.At)) return new(Act.Wait);
        return run.Paths.Find(floor, actor, cell => cell != ahead && cell.StepsTo(ahead) == 1 && floor.CanStand(friend, cell) && IsFree(cell), IsFree) is { } way
            ? new(Act.Step, Facing: way.FirstStep) : new(Act.Wait);

        bool IsFree(Cell cell) => !run.Hazards.IsBarred(actor, cell, Caution.Auto.Usual)
            && (cell.StepsTo(actor.At) != 1 || run.Check(new(Act.Step, Facing: actor.At.DirectionTo(cell))) == Refusal.None);
    }

    Command OrWait(Command command) => run.Check(command) == Refusal.None ? command : new(Act.Wait);
}
