namespace Quorlane.Rules;

/// <summary>What automatic play is doing at the moment.</summary>
public enum Errand : byte
{
    None, Fight, Rest, Item, Explore, Stairs, Shop,
    /// <summary>Automatic play knows no good way to go on.</summary>
    Lost,
    /// <summary>The party is on its way to another room that it has already seen.</summary>
    Visit,
    /// <summary>The party owes a shop more than it can pay or give back.</summary>
    Debt,
    /// <summary>Only the stairs are left, and the player does not allow automatic play to take them.</summary>
    Done,
}

/// <summary>Automatic play. Proposes the next command from what the party knows, and changes nothing itself.</summary>
public sealed class Pilot(Run run)
{
    /// <summary>The percentages of life at which the party begins to rest, and at which it stops resting.</summary>
    const int TiredPercent = 45, RestedPercent = 80;
    /// <summary>The percentage of life that a member needs to try an unknown item.</summary>
    const int HealthyPercent = 80;
    /// <summary>The number of rounds on a floor after which the party only looks for the stairs.</summary>
    const int RoundsToExplore = 600;
    /// <summary>The number of rounds for which the party follows a foe, and the number after which it may follow him again.</summary>
    const int RoundsToHunt = 25, RoundsUntilNextHunt = 60;
    /// <summary>The distance in steps from which a friend counts as left behind, and the number of rounds for which the leader waits for him.</summary>
    const int StepsApart = 8, RoundsToWait = 40;
    /// <summary>The fullness up to which a member counts as starving, and the fullness up to which he does not rest.</summary>
    const int Starving = 10, TooHungryToRest = 20;

    readonly Scout scout = new(run);
    readonly Gathering gathering = new(run);
    bool isResting;
    /// <summary>The last round in which the leader stepped out of a door to let friends into the fight.</summary>
    int roundOfLeavingDoor = -RoundsToHunt;
    /// <summary>The foe that the party follows.</summary>
    Being? quarry;
    /// <summary>The cell where the quarry was last seen; null if the party has looked there and not found him.</summary>
    Cell? quarrySeenAt;
    /// <summary>The round in which the hunt began.</summary>
    int roundOfHunt;
    /// <summary>The round in which a friend was first found to be left behind; null while all are near.</summary>
    int? roundOfParting;

    public Errand Errand { get; private set; }

    /// <summary>Returns the next command. The party steps over items that it does not want.</summary>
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
        // While all members take orders, the others still decide like companions. Else two members could take each other's place again and again.
        if (actor != run.Party.Leader) return OrWait(Companion.Choose(run, actor));
        var foe = Mind.NearestFoe(run, actor);
        bool mayAttack = run.Orders.Allow(run, Order.Fight);
        bool isPressed = IsPressed(actor, foe);
        if (mayAttack && LeaveDoorFor(actor, foe) is { } aside) return On(Errand.Fight, aside);
        // The party defends itself even if it may not attack. Without a foe, the best deed is a remedy.
        bool mayAct = mayAttack || isPressed || foe == null;
        if (mayAct && Tactics.BestDeed(run, actor) is { } deed && run.Check(deed) == Refusal.None) return On(foe == null ? Errand.Rest : Errand.Fight, deed);
        // Settle the debt first. If the party followed a foe out of the shop with unpaid goods, it would become a thief.
        if (run.Shop?.Debt(run) > 0) return SettleDebt(actor);
        if (mayAttack && Hunt(actor, foe) is { } step) return On(Errand.Fight, step);
        if (foe == null && TryUnknownItem(actor) is { } trial) return On(Errand.Item, trial);
        if (!isPressed && NeedsRest()) return On(Errand.Rest, new(Act.Wait));
        return Travel(actor);
    }

    /// <summary>Returns whether a foe threatens the actor: an awake one beside him, or one in sight while he is weak.</summary>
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

    /// <summary>Returns a step towards a foe, even if he has just gone out of sight. Returns null for plants, and when the hunt has lasted too long.</summary>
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
        if (round > roundOfHunt + RoundsUntilNextHunt) quarry = null;
        bool isHuntOver = round > roundOfHunt + RoundsToHunt;
        bool isPlant = quarry?.Species.Temper == Temper.Rooted;
        if (quarry is not { IsAlive: true } || quarrySeenAt == null || isHuntOver || isPlant) return null;
        // Wait for a foe who is one step away from reaching the party. The party then strikes first.
        if (foe != null && scout.IsFreeToCome(foe) && foe.At.StepsTo(actor.At) == 2 && round <= roundOfHunt + 1) return new(Act.Wait);
        // If the only way to the foe leads over a trap, take that way.
        var way = FindWay(Caution.Of(run, actor).Usual) ?? FindWay(Hazard.Stranger);
        return way is { } found ? Go(actor, found) : null;

        // Returns whether the party has looked at a cell. It cannot enter walls and water, so it is enough to stand beside them.
        bool HasLookedAt(Cell cell)
        {
            if (cell == actor.At) return true;
            return cell.StepsTo(actor.At) == 1 && !run.Floor.CanStand(actor, cell);
        }

        Way? FindWay(Hazard avoided) => run.Paths.Find(run.Floor, actor, cell => cell == quarrySeenAt, cell => !run.Hazards.IsBarred(actor, cell, avoided));
    }

    /// <summary>Returns a step out of a door into the room, so that the friends behind the leader can join the fight.</summary>
    Command? LeaveDoorFor(Being actor, Being? foe)
    {
        if (foe == null || foe.Species.Temper == Temper.Rooted) return null;
        // Leave the door only once in a while, because the friends may not follow. Against a boss, always leave it.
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

    /// <summary>Pays for the goods in the bag. If the party has too little money, puts them back in the shop.</summary>
    Command SettleDebt(Being actor)
    {
        var shop = run.Shop!;
        bool canPay = run.Party.Money >= shop.Debt(run);
        var unpaid = run.Bag.Items.FirstOrDefault(item => item.IsGoods);
        // Goods that were used up cannot be put back, so the debt remains.
        if (!canPay && unpaid == null) return On(Errand.Debt, new(Act.Wait));
        var deed = canPay ? new Command(Act.Pay) : new(Act.LayDown, unpaid!.Id);
        if (run.Check(deed) == Refusal.None) return On(Errand.Shop, deed);
        var way = run.Paths.Find(run.Floor, actor, IsGoal, passes: IsInShop);
        return On(Errand.Shop, way is { } found ? Go(actor, found) : new(Act.Wait));

        // Returns whether the party can settle the debt there: at the shopkeeper's place, or on a free cell of the shop.
        bool IsGoal(Cell cell) => canPay ? cell == shop.Keeper.At : run.Floor.HasRoomFor(cell) && IsInShop(cell);
        bool IsInShop(Cell cell) => run.Floor.Ground.RoomAt(cell) == shop.Room && !run.Hazards.IsBarred(actor, cell, Hazard.Stranger);
    }

    /// <summary>Tries an unknown item while there is nothing else to do and the actor is well. Wands are not tried.</summary>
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

    /// <summary>Returns whether the party needs to rest. Hungry members do not count, because they would starve while the party waits.</summary>
    bool NeedsRest()
    {
        int leastPercent = 100;
        foreach (var member in run.Party.Living)
            if (member.Belly > TooHungryToRest) leastPercent = Math.Min(leastPercent, member.Hp * 100 / member.MaxHp);
        isResting = leastPercent < (isResting ? RestedPercent : TiredPercent);
        return isResting;
    }

    /// <summary>Returns whether the leader waits for friends who were separated from him, such as by a trap. After a while he goes on without them.</summary>
    bool AwaitsFriends(Being leader)
    {
        // A friend behind a locked door does not count, because he cannot come.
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

        // Called when no safe way is left. The only way may lead over a trap, through a shop, or out by a door.
        Command BreakOut()
        {
            if (Find(LeadsOut, Caution.Auto.IfNoOtherWay) is not { } way) return On(mayGoOn ? Errand.Lost : Errand.Done, new(Act.Wait));
            // If a friend blocks the way because he sleeps or is held, he will soon move again. Show the party as resting until then.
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

    /// <summary>Returns whether a member is starving and the bag has no meal. The party then hurries to the next floor, which may have food.</summary>
    bool IsStarving() => run.Party.Living.Any(member => member.Belly <= Starving) && !run.Bag.Items.Any(item => item.Type.IsMeal);

    /// <summary>Returns whether the cell has the stairs, the exit, or the boss who guards them. On a rescue, returns whether it has the fallen party.</summary>
    bool IsWayOn(Cell cell)
    {
        if (IsSearching) return HasFallenParty(cell);
        if (run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs or ItemKind.Exit }) return true;
        return run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell) is { Species.Boss: true };
    }

    /// <summary>Whether the party is on a rescue, and has reached the floor of the fallen party.</summary>
    bool IsSearching => run.Setup.RescueFloor == run.FloorNumber;
    bool HasFallenParty(Cell cell) => run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell)?.Species == run.Tables.FallenParty;

    bool IsInteresting(Cell cell)
    {
        if (scout.IsFrontier(cell) || HasFallenParty(cell)) return true;
        return run.Floor.ItemAt(cell) is { IsSeen: true } item && gathering.Wants(item);
    }

    /// <summary>Returns the first step of a way, or a blow against what blocks it.</summary>
    Command Go(Being actor, Way way)
    {
        var ahead = actor.At.Step(way.FirstStep);
        if (run.Floor.ItemAt(ahead) is { Type.IsSolid: true }) return new(Act.Strike, Facing: way.FirstStep);
        var step = new Command(Act.Step, Facing: way.FirstStep);
        if (run.Check(step) == Refusal.None) return step;
        // A foe in the way has to be fought, even if the party may not attack.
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
        if (floor.BeingAt(ahead) is not { Side: Side.Party } friend) return new(Act.Wait);
        // The friend can already change places with the actor, so just wait for him.
        if (floor.CanStand(friend, actor.At)) return new(Act.Wait);
        var way = run.Paths.Find(floor, actor, CanSwapFrom, passes: IsFree);
        return way is { FirstStep: var direction } ? new(Act.Step, Facing: direction) : new(Act.Wait);

        bool CanSwapFrom(Cell cell) => cell != ahead && cell.StepsTo(ahead) == 1 && floor.CanStand(friend, cell) && IsFree(cell);

        bool IsFree(Cell cell)
        {
            if (run.Hazards.IsBarred(actor, cell, Caution.Auto.Usual)) return false;
            return cell.StepsTo(actor.At) != 1 || run.Check(new(Act.Step, Facing: actor.At.DirectionTo(cell))) == Refusal.None;
        }
    }

    Command OrWait(Command command) => run.Check(command) == Refusal.None ? command : new(Act.Wait);
}
