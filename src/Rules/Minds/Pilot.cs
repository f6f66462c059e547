namespace Quorlane.Rules;

/// <summary>What automatic play is doing at the moment.</summary>
public enum Errand : byte
{
    None, Fight, Rest, Item, Explore, Stairs, Shop,
    /// <summary>It knows no good way to go on.</summary>
    Lost,
    /// <summary>It is on its way to another room that it has seen.</summary>
    Visit,
    /// <summary>The party owes a shop more than it can pay or give back.</summary>
    Debt,
    /// <summary>Only the stairs are left, and the player has told it not to go there.</summary>
    Done,
}

/// <summary>Automatic play: proposes the next command from what the party knows. It changes nothing in the run itself.</summary>
public sealed class Pilot(Run run)
{
    /// <summary>Percent of life at which the party begins to rest, and up to which it rests.</summary>
    const int TiredPercent = 45, RestedPercent = 80;
    /// <summary>Percent of life that a member needs to try out an unknown item.</summary>
    const int HealthyPercent = 80;
    /// <summary>Rounds on a floor after which it only looks for the stairs.</summary>
    const int RoundsToExplore = 600;
    /// <summary>Rounds that it follows a foe, and rounds after which it may follow the same one again.</summary>
    const int RoundsToHunt = 25, RoundsUntilNextHunt = 60;
    /// <summary>Steps from which on a friend counts as left behind, and rounds that the leader waits for him.</summary>
    const int StepsApart = 8, RoundsToWait = 40;
    /// <summary>Fullness up to which a member counts as starving, and up to which he does not rest.</summary>
    const int Starving = 10, TooHungryToRest = 20;

    readonly Scout scout = new(run);
    readonly Gathering gathering = new(run);
    bool isResting;
    /// <summary>The round in which the leader last left a door to let friends into the fight.</summary>
    int roundOfLeavingDoor = -RoundsToHunt;
    /// <summary>The foe that the party follows.</summary>
    Being? quarry;
    /// <summary>Where the quarry was seen last; null when the party has looked there in vain.</summary>
    Cell? quarrySeenAt;
    /// <summary>The round in which the hunt began.</summary>
    int roundOfHunt;
    /// <summary>The round in which a friend was first seen to be left behind; null while all are near.</summary>
    int? roundOfParting;

    public Errand Errand { get; private set; }

    /// <summary>Returns the next command. On cells with items that are not wanted it steps over them.</summary>
    public Command ChooseCommand()
    {
        var command = Decide();
        if (command is not { Act: Act.Step, Facing: { } direction }) return command;
        bool stepsOverItem = run.Hazards.IsBarred(run.Actor, run.Actor.At.Step(direction), gathering.LeftLying);
        return stepsOverItem ? command with { Act = Act.Tread } : command;
    }

    Command Decide()
    {
        if (run.Question is { } question) return new(Act.Answer, Reply(question));
        var actor = run.Actor;
        // While all members take orders, those behind the leader decide like companions. Else two of them could take each other's place again and again.
        if (actor != run.Party.Leader) return OrWait(Companion.Choose(run, actor));
        var foe = Mind.NearestFoe(run, actor);
        bool mayAttack = run.Orders.Allow(run, Order.Fight);
        bool isPressed = IsPressed(actor, foe);
        if (mayAttack && LeaveDoorFor(actor, foe) is { } aside) return On(Errand.Fight, aside);
        // The party defends itself even if it is told not to attack. Without a foe, the best deed is a remedy.
        bool mayAct = mayAttack || isPressed || foe == null;
        if (mayAct && Tactics.BestDeed(run, actor) is { } deed && run.Check(deed) == Refusal.None) return On(foe == null ? Errand.Rest : Errand.Fight, deed);
        // With unpaid goods, the hunt for a foe could lead out of the shop and make the party thieves.
        if (run.Shop?.Debt(run) > 0) return SettleDebt(actor);
        if (mayAttack && Hunt(actor, foe) is { } step) return On(Errand.Fight, step);
        if (foe == null && TryUnknownItem(actor) is { } trial) return On(Errand.Item, trial);
        if (!isPressed && NeedsRest()) return On(Errand.Rest, new(Act.Wait));
        return Travel(actor);
    }

    /// <summary>Returns whether an awake foe stands beside the actor, or may come for him while he is weak.</summary>
    bool IsPressed(Being actor, Being? foe)
    {
        if (scout.HasAwakeFoeBeside(actor)) return true;
        bool isWeak = actor.Hp * 100 < actor.MaxHp * TiredPercent;
        return isWeak && foe is { Species.Temper: not Temper.Rooted } && !foe.Bans.HasFlag(Bans.Act);
    }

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

    /// <summary>Returns a step towards a foe, also when he is out of sight for a moment; null when the hunt has lasted too long. Plants are left alone.</summary>
    Command? Hunt(Being actor, Being? foe)
    {
        int round = run.Clock.Rounds;
        if (quarry is not { IsAlive: true }) roundOfHunt = round;
        if (foe != null)
        {
            quarry = foe;
            quarrySeenAt = foe.At;
        }
        else if (quarrySeenAt is { } last && HasLookedAt(last)) quarrySeenAt = null;
        if (quarry is not { IsAlive: true, Species.Temper: not Temper.Rooted } || quarrySeenAt == null || round > roundOfHunt + RoundsToHunt)
        {
            if (round > roundOfHunt + RoundsUntilNextHunt) quarry = null;
            return null;
        }
        // Wait for a foe who is one step from being beside the party. The one who lets the other come strikes first.
        if (foe != null && scout.IsFreeToCome(foe) && foe.At.StepsTo(actor.At) == 2 && round <= roundOfHunt + 1) return new(Act.Wait);
        // A shooter may stand where the only way leads over a trap.
        var way = FindWay(Caution.Of(run, actor).Usual) ?? FindWay(Hazard.Stranger);
        return way is { } found ? Go(actor, found) : null;

        // A foe can be in a wall or in water, where the party cannot go. Then it is enough to have been beside that cell.
        bool HasLookedAt(Cell cell)
        {
            if (cell == actor.At) return true;
            return cell.StepsTo(actor.At) == 1 && !run.Floor.CanStand(actor, cell);
        }

        Way? FindWay(Hazard avoided) => run.Paths.Find(run.Floor, actor, cell => cell == quarrySeenAt, cell => !run.Hazards.IsBarred(actor, cell, avoided));
    }

    /// <summary>Returns a step out of a door into the room, so that friends behind the leader can fight as well.</summary>
    Command? LeaveDoorFor(Being actor, Being? foe)
    {
        if (foe == null || foe.Species.Temper == Temper.Rooted) return null;
        // Do this only once in a while, because friends may not follow. For a boss, do it each time.
        if (!foe.Species.Boss && run.Clock.Rounds <= roundOfLeavingDoor + RoundsToHunt) return null;
        if (actor.Bans.HasFlag(Bans.Walk) || run.Floor.Ground[actor.At] == Tile.Room || foe.At.StepsTo(actor.At) > 2) return null;
        var avoided = Caution.Of(run, actor).Usual;
        foreach (var direction in Directions.All)
        {
            var next = actor.At.Step(direction);
            if (run.Floor.Ground[next] != Tile.Room || next.StepsTo(foe.At) > 2) continue;
            if (!run.Floor.CanStep(actor, direction) || run.Hazards.IsBarred(actor, next, avoided)) continue;
            roundOfLeavingDoor = run.Clock.Rounds;
            return new(Act.Step, Facing: direction);
        }
        return null;
    }

    /// <summary>Pays the shopkeeper for what is in the bag, or lays it down in the shop where the party cannot pay.</summary>
    Command SettleDebt(Being actor)
    {
        var shop = run.Shop!;
        bool canPay = run.Party.Money >= shop.Debt(run);
        var unpaid = run.Bag.Items.FirstOrDefault(item => item.IsGoods);
        // Goods that were used up cannot be laid down.
        if (!canPay && unpaid == null) return On(Errand.Debt, new(Act.Wait));
        var deed = canPay ? new Command(Act.Pay) : new(Act.LayDown, unpaid!.Id);
        if (run.Check(deed) == Refusal.None) return On(Errand.Shop, deed);
        var way = run.Paths.Find(run.Floor, actor, IsGoal, passes: IsInShop);
        return On(Errand.Shop, way is { } found ? Go(actor, found) : new(Act.Wait));

        // The shopkeeper, or a free cell of his shop.
        bool IsGoal(Cell cell) => canPay ? cell == shop.Keeper.At : run.Floor.HasRoomFor(cell) && IsInShop(cell);
        bool IsInShop(Cell cell) => run.Floor.Ground.RoomAt(cell) == shop.Room && !run.Hazards.IsBarred(actor, cell, Hazard.Stranger);
    }

    /// <summary>Uses an unknown item, while nothing else is going on and the actor is well. Wands are kept for foes.</summary>
    Command? TryUnknownItem(Being actor)
    {
        if (actor.Hp * 100 < actor.MaxHp * HealthyPercent || actor.Statuses.Any(borne => borne.Status.Sort == StatusSort.Bad)) return null;
        if (actor.Bans.HasFlag(Bans.Item) || run.Orders[Order.UseOtherItems] != Permission.Yes) return null;
        foreach (var item in run.Bag.Items)
        {
            if (run.Guises.Knows(item.Type) || item.Type.Kind == ItemKind.Wand || item.IsKept || item.IsGoods) continue;
            return new(Act.Use, item.Id, item.Type.Reach.Shape == Shape.Friend ? actor.Id : 0);
        }
        return null;
    }

    /// <summary>
    /// Returns whether the party rests. It begins when a member is tired, and ends when all are well. Hungry members do not count, because waiting would let them starve.
    /// </summary>
    bool NeedsRest()
    {
        int leastPercent = 100;
        foreach (var member in run.Party.Living)
            if (member.Belly > TooHungryToRest) leastPercent = Math.Min(leastPercent, member.Hp * 100 / member.MaxHp);
        isResting = leastPercent < (isResting ? RestedPercent : TiredPercent);
        return isResting;
    }

    /// <summary>Returns whether the leader waits for friends who were parted from him, such as by a trap. He does so for a limited time.</summary>
    bool AwaitsFriends(Being leader)
    {
        // A friend behind a locked door cannot come.
        bool isApart = run.Party.Living.Any(friend => friend.At.StepsTo(leader.At) >= StepsApart && run.Paths.Find(run.Floor, friend, cell => cell == leader.At) != null);
        roundOfParting = isApart ? roundOfParting ?? run.Clock.Rounds : null;
        return run.Clock.Rounds - roundOfParting < RoundsToWait;
    }

    /// <summary>Explores the floor and collects items, and then goes to the stairs. In a hurry it goes to the stairs first, and only explores to find them.</summary>
    Command Travel(Being actor)
    {
        if (AwaitsFriends(actor) || actor.Bans.HasFlag(Bans.Walk)) return On(Errand.Rest, new(Act.Wait));
        var floor = run.Floor;
        if (gathering.Exchange(actor) is { } exchange) return On(Errand.Item, exchange);
        bool mayGoOn = IsSearching || run.Orders.Allow(run, Order.GoToStairs);
        bool isInHurry = run.Clock.RoundsHere > RoundsToExplore || IsStarving();
        var command = isInHurry ? GoOn() ?? Explore() : Explore() ?? GoOn();
        return command ?? BreakOut();

        Command? Explore()
        {
            if (Find(IsInteresting, Caution.Auto.Usual) is not { } way) return null;
            if (floor.ItemAt(way.Goal) != null) return On(Errand.Item, Go(actor, way));
            return On(IsInOtherRoom(actor, way.Goal) ? Errand.Visit : Errand.Explore, Go(actor, way));
        }

        Command? GoOn()
        {
            if (!mayGoOn) return null;
            if (IsWayOn(actor.At)) return On(Errand.Stairs, OrWait(new(Act.Leave)));
            return Find(IsWayOn, Caution.Auto.Usual) is { } way ? On(Errand.Stairs, Go(actor, way)) : null;
        }

        // The only way may lead over a trap, through a shop, or out by the door behind which a trap has thrown the party.
        Command BreakOut()
        {
            if (Find(LeadsOut, Caution.Auto.IfNoOtherWay) is not { } way) return On(mayGoOn ? Errand.Lost : Errand.Done, new(Act.Wait));
            // If a friend in the way sleeps or is held, show that the party rests, because the friend will move again soon.
            var ahead = actor.At.Step(way.FirstStep);
            bool isHeldUpByFriend = floor.BeingAt(ahead)?.Side == Side.Party && scout.IsTaken(ahead);
            return On(isHeldUpByFriend ? Errand.Rest : Errand.Lost, Go(actor, way));
        }

        bool LeadsOut(Cell cell)
        {
            if (scout.IsFrontier(cell)) return true;
            return mayGoOn && (IsWayOn(cell) || floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Door });
        }

        Way? Find(Func<Cell, bool> isGoal, Hazard avoided) => run.Paths.Find(floor, actor, isGoal, cell => !run.Hazards.IsBarred(actor, cell, avoided));
    }

    bool IsInOtherRoom(Being actor, Cell goal) => run.Floor.Ground.RoomAt(goal) is { } room && room != run.Floor.Ground.RoomAt(actor.At);

    /// <summary>Returns whether a member is about to starve and the bag has no meal. The next floor may have one.</summary>
    bool IsStarving() => run.Party.Living.Any(member => member.Belly <= Starving) && !run.Bag.Items.Any(item => item.Type.IsMeal);

    /// <summary>Returns whether the cell has the way to the next floor, or the boss who guards it. Rescuers look for the fallen party instead.</summary>
    bool IsWayOn(Cell cell)
    {
        if (IsSearching) return HasFallenParty(cell);
        if (run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs or ItemKind.Exit }) return true;
        return run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell) is { Species.Boss: true };
    }

    /// <summary>The party is on a rescue, and on the floor where the fallen party waits.</summary>
    bool IsSearching => run.Setup.RescueFloor == run.FloorNumber;
    bool HasFallenParty(Cell cell) => run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell)?.Species == run.Tables.FallenParty;

    bool IsInteresting(Cell cell)
    {
        if (scout.IsFrontier(cell) || HasFallenParty(cell)) return true;
        return run.Floor.ItemAt(cell) is { IsSeen: true } item && gathering.Wants(item);
    }

    /// <summary>Returns the first step of a way, or a deed against what stands in it.</summary>
    Command Go(Being actor, Way way)
    {
        var ahead = actor.At.Step(way.FirstStep);
        if (run.Floor.ItemAt(ahead) is { Type.IsSolid: true }) return new(Act.Strike, Facing: way.FirstStep);
        var step = new Command(Act.Step, Facing: way.FirstStep);
        if (run.Check(step) == Refusal.None) return step;
        // A party that is told not to fight still has to get past a foe who bars the way.
        bool isBarredByFoe = run.Floor.BeingAt(ahead)?.IsFoeOf(actor) == true;
        if (isBarredByFoe && Tactics.BestDeed(run, actor) is { } deed && run.Check(deed) == Refusal.None) return deed;
        return GoWhereFriendCanSwap(actor, ahead);
    }

    /// <summary>
    /// Returns a step to dry ground for an actor who walks over water and has a friend in his way. The friend cannot enter the water, so he could not change places
    /// with the actor here.
    /// </summary>
    Command GoWhereFriendCanSwap(Being actor, Cell ahead)
    {
        var floor = run.Floor;
        if (floor.BeingAt(ahead) is not { Side: Side.Party } friend || floor.CanStand(friend, actor.At)) return new(Act.Wait);
        var way = run.Paths.Find(floor, actor, cell => cell != ahead && cell.StepsTo(ahead) == 1 && floor.CanStand(friend, cell) && IsFree(cell), IsFree);
        return way is { FirstStep: var direction } ? new(Act.Step, Facing: direction) : new(Act.Wait);

        bool IsFree(Cell cell)
        {
            if (run.Hazards.IsBarred(actor, cell, Caution.Auto.Usual)) return false;
            return cell.StepsTo(actor.At) != 1 || run.Check(new(Act.Step, Facing: actor.At.DirectionTo(cell))) == Refusal.None;
        }
    }

    Command OrWait(Command command) => run.Check(command) == Refusal.None ? command : new(Act.Wait);
}
