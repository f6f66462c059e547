namespace Quorlane.Rules;

/// <summary>What automatic play is doing at the moment.</summary>
public enum Errand : byte
{
    None, Fight, Rest, Item, Explore, Stairs, Shop,
    /// <summary>There is no safe way to go on.</summary>
    Lost,
    /// <summary>The party goes to another room, where something is still unexplored.</summary>
    Visit,
    /// <summary>The party waits, because it owes a shop more than it can pay, and has used up the goods.</summary>
    Debt,
    /// <summary>Only the stairs are left, and the player does not allow automatic play to take them.</summary>
    Done,
}

/// <summary>Automatic play. Proposes the next command from what the party knows, but does not carry it out.</summary>
public sealed class Pilot(Run run)
{
    /// <summary>The party begins to rest when a member has less than this percentage of his life.</summary>
    const int TiredPercent = 45;
    /// <summary>The party rests until every member has at least this percentage of his life.</summary>
    const int RestedPercent = 80;
    /// <summary>The leader only tries unknown items while he has at least this percentage of his life.</summary>
    const int HealthyPercent = 80;
    /// <summary>The number of rounds on a floor after which the party stops exploring, and hurries to the stairs.</summary>
    const int RoundsToExplore = 600;
    /// <summary>The number of rounds for which the party hunts a foe.</summary>
    const int RoundsToHunt = 25;
    /// <summary>The number of rounds from the beginning of a hunt until the next one may begin.</summary>
    const int RoundsUntilNextHunt = 60;
    /// <summary>The leader steps out of a door to let his friends into the fight. He may do so again after this number of rounds.</summary>
    const int RoundsUntilNextLeaving = 25;
    /// <summary>A friend who is at least this many steps away from the leader counts as left behind.</summary>
    const int StepsToBeLeftBehind = 8;
    /// <summary>The number of rounds for which the leader waits for friends who are left behind.</summary>
    const int RoundsToWait = 40;
    /// <summary>A member is starving if his stomach is no fuller than this. A full stomach has 100 points.</summary>
    const int StarvingBelly = 10;
    /// <summary>The party only rests for a member whose fullness is higher than this. A hungrier one would starve meanwhile.</summary>
    const int BellyTooEmptyToRest = 20;

    readonly Scout scout = new(run);
    readonly Gathering gathering = new(run);
    /// <summary>Whether the party has begun to rest. It then goes on until all members are well.</summary>
    bool isResting;
    /// <summary>The round in which the leader last stepped out of a door to let friends into the fight.</summary>
    int roundOfLeavingDoor = -RoundsUntilNextLeaving;
    /// <summary>The foe that the party hunts, or has just hunted. While this foe is set and alive, no new hunt begins.</summary>
    Being? huntedFoe;
    /// <summary>The cell where the hunted foe was last seen; null if the leader has reached that cell and not found him.</summary>
    Cell? huntedFoeSeenAt;
    /// <summary>The round in which the last hunt began.</summary>
    int roundHuntBegan;
    /// <summary>The round in which a friend was first found to be left behind; null while all friends are near.</summary>
    int? roundOfParting;

    public Errand Errand { get; private set; }

    /// <summary>Returns the next command. If it is a step onto an unwanted item, it is changed so that the party does not take the item.</summary>
    public Command ChooseCommand()
    {
        var command = Decide();
        if (command is not { Act: Act.Step, Facing: { } direction }) return command;
        bool stepsOverItem = run.Hazards.IsBarred(run.Actor, run.Actor.At.Step(direction), gathering.ThingsToStepOver);
        // Act.Tread is a step that neither takes an item nor uses stairs.
        return stepsOverItem ? command with { Act = Act.Tread } : command;
    }

    /// <summary>The member whose command is due.</summary>
    Being Actor => run.Actor;

    Command Decide()
    {
        if (run.Question is { } question) return new(Act.Answer, AnswerTo(question));
        // Automatic play only decides for the leader. Two members with their own plans could change places forever.
        if (Actor != run.Party.Leader) return OrWait(Companion.Choose(run, Actor));
        var foe = Mind.NearestFoe(run, Actor);
        bool isThreatened = IsThreatened(foe);
        if (FightHealOrPay(foe, isThreatened) is { } deed) return deed;
        if (foe == null && TryUnknownItem() is { } trial) return SetErrandAndReturn(Errand.Item, trial);
        if (!isThreatened && NeedsRest()) return SetErrandAndReturn(Errand.Rest, new(Act.Wait));
        return Travel();
    }

    /// <summary>Returns an attack on a foe, a step towards him, a remedy that a member needs, or a way to settle a debt; null for none of these.</summary>
    Command? FightHealOrPay(Being? visibleFoe, bool isThreatened)
    {
        bool mayAttack = run.Orders.Allow(run, Order.Fight);
        // First leave a door, so that the friends behind the leader can join the fight.
        if (mayAttack && StepIntoRoomToward(visibleFoe) is { } stepIntoRoom) return SetErrandAndReturn(Errand.Fight, stepIntoRoom);
        bool isFoeVisible = visibleFoe != null;
        // A party that may not attack still defends itself. While no foe is in sight, it may also heal itself.
        bool mayAct = mayAttack || isThreatened || !isFoeVisible;
        if (mayAct && FindDeed() is { } deed) return SetErrandAndReturn(isFoeVisible ? Errand.Fight : Errand.Rest, deed);
        // Pay before following a foe, who could lead the party out of the shop with unpaid goods.
        bool owesMoney = run.Shop?.Debt(run) > 0;
        if (owesMoney) return SettleDebt();
        if (!mayAttack) return null;
        // The hunt also goes on while the foe is out of sight.
        return Hunt(visibleFoe) is { } step ? SetErrandAndReturn(Errand.Fight, step) : null;
    }

    /// <summary>Returns the best blow, skill or item; null if there is none, or if the rules do not allow it now.</summary>
    Command? FindDeed() => Tactics.BestDeed(run, Actor) is { } deed && run.Check(deed) == Refusal.None ? deed : null;

    /// <summary>Returns whether a foe who can act stands beside the actor or, if the actor has little life left, is in sight.</summary>
    bool IsThreatened(Being? foe)
    {
        if (scout.HasAwakeFoeBeside(Actor)) return true;
        bool isWeak = Actor.Hp * 100 < Actor.MaxHp * TiredPercent;
        return isWeak && foe is { IsPlant: false, CanAct: true };
    }

    /// <summary>Returns the command unchanged. Also sets what the screen shows as the present activity of automatic play.</summary>
    Command SetErrandAndReturn(Errand errand, Command command)
    {
        Errand = errand;
        return command;
    }

    /// <summary>Returns the answer of automatic play: yes, no, or the ID of an item or a member.</summary>
    int AnswerTo(Question question) => question.Ask switch
    {
        Ask.Stairs => !IsOnRescueFloor && run.Orders.Allow(run, Order.GoToStairs) ? Question.Yes : Question.No,
        Ask.Pay => Question.Yes,
        Ask.Item or Ask.Friend => question.Choices[0],
        _ => Question.No,
    };

    /// <summary>Returns a step towards the hunted foe, or a wait if he is about to come; null if the hunt is over or impossible.</summary>
    Command? Hunt(Being? visibleFoe)
    {
        // After a hunt, the party ignores a surviving foe for some rounds. huntedFoe remembers him until this pause is over.
        bool isPauseOver = huntedFoe is { IsAlive: true } && IsHuntOlderThan(RoundsUntilNextHunt);
        if (isPauseOver)
        {
            // Forget the foe, so that a new hunt can begin in the next turn.
            huntedFoe = null;
            return null;
        }
        UpdateHuntedFoe(visibleFoe);
        bool isHuntOver = IsHuntOlderThan(RoundsToHunt);
        bool canFollow = huntedFoe is { IsAlive: true, IsPlant: false } && huntedFoeSeenAt != null;
        if (isHuntOver || !canFollow) return null;
        if (visibleFoe != null && ShouldWaitFor(visibleFoe)) return new(Act.Wait);
        var usualHazards = Caution.Of(run, Actor).AvoidedIfPossible;
        // If no safe way leads to the foe, even step on traps. Only avoid beings outside the party.
        var way = FindWayToHuntedFoe(avoided: usualHazards) ?? FindWayToHuntedFoe(avoided: Hazard.Stranger);
        return way is { } found ? FollowWay(found) : null;
    }

    bool IsHuntOlderThan(int rounds) => run.Clock.Rounds > roundHuntBegan + rounds;

    /// <summary>Remembers the visible foe as the hunted one, and his cell. If no other hunt is in progress, this begins a new one.</summary>
    void UpdateHuntedFoe(Being? visibleFoe)
    {
        if (visibleFoe == null)
        {
            // Forget the cell where the foe was last seen if the leader has come there and not found him.
            if (huntedFoeSeenAt is { } lastSeenAt && HasReached(lastSeenAt)) huntedFoeSeenAt = null;
            return;
        }
        bool isNewHunt = huntedFoe is not { IsAlive: true };
        if (isNewHunt) roundHuntBegan = run.Clock.Rounds;
        huntedFoe = visibleFoe;
        huntedFoeSeenAt = visibleFoe.At;
    }

    /// <summary>Returns whether the leader lets a foe come nearer, to strike first. He only does this at the beginning of a hunt.</summary>
    bool ShouldWaitFor(Being foe)
    {
        bool hasJustBegun = run.Clock.Rounds <= roundHuntBegan + 1;
        return hasJustBegun && foe.At.StepsTo(Actor.At) == 2 && scout.IsFreeToCome(foe);
    }

    /// <summary>Returns whether the actor has reached a cell. If he cannot stand there, it is enough to be beside it.</summary>
    bool HasReached(Cell cell)
    {
        if (cell == Actor.At) return true;
        return cell.StepsTo(Actor.At) == 1 && !run.Floor.CanStand(Actor, cell);
    }

    Way? FindWayToHuntedFoe(Hazard avoided) => FindWay(cell => cell == huntedFoeSeenAt, avoided);

    Way? FindWay(Func<Cell, bool> isGoal, Hazard avoided) =>
        run.Paths.Find(run.Floor, Actor, isGoal, passes: cell => !run.Hazards.IsBarred(Actor, cell, avoided));

    /// <summary>Returns a step out of a door towards a near foe, so that friends can join the fight; null if there is none.</summary>
    Command? StepIntoRoomToward(Being? foe)
    {
        if (foe == null || foe.IsPlant || !Actor.CanWalk) return null;
        bool isInPassage = run.Floor.Ground[Actor.At] != Tile.Room;
        bool isFoeClose = foe.At.StepsTo(Actor.At) <= 2;
        if (!isInPassage || !isFoeClose) return null;
        bool hasJustLeftDoor = run.Clock.Rounds <= roundOfLeavingDoor + RoundsUntilNextLeaving;
        // The leader steps out of a door to let friends join the fight. Do not repeat this too soon, except against a boss.
        if (hasJustLeftDoor && !foe.Species.Boss) return null;
        foreach (var direction in Directions.All)
        {
            if (!LeadsIntoRoom(direction, foe)) continue;
            roundOfLeavingDoor = run.Clock.Rounds;
            return new(Act.Step, Facing: direction);
        }
        return null;
    }

    /// <summary>Returns whether a step leads into the room, to a cell without hazards that is still near the foe.</summary>
    bool LeadsIntoRoom(Direction direction, Being foe)
    {
        var next = Actor.At.Step(direction);
        if (run.Floor.Ground[next] != Tile.Room || next.StepsTo(foe.At) > 2) return false;
        return run.Floor.CanStep(Actor, direction) && !run.Hazards.IsBarred(Actor, next, Caution.Of(run, Actor).AvoidedIfPossible);
    }

    /// <summary>Pays for the goods of the shop. If the party has too little money, puts the goods back.</summary>
    Command SettleDebt()
    {
        bool canPay = run.Party.Money >= run.Shop!.Debt(run);
        // Go towards the shopkeeper, and pay as soon as he is near enough.
        if (canPay) return DoInShopOrApproach(new(Act.Pay), isGoal: cell => cell == run.Shop.Keeper.At);
        var unpaidItem = run.Bag.Items.FirstOrDefault(item => item.IsGoods);
        // Let Errand.Debt stop automatic play if the party has used up the goods, because it can neither pay nor put them back.
        if (unpaidItem == null) return SetErrandAndReturn(Errand.Debt, new(Act.Wait));
        return DoInShopOrApproach(new(Act.LayDown, unpaidItem.Id), isGoal: cell => run.Floor.CanHoldItem(cell) && IsInShop(cell));
    }

    /// <summary>Returns the command if it is possible now. Otherwise, returns a step through the shop towards the nearest goal.</summary>
    Command DoInShopOrApproach(Command deed, Func<Cell, bool> isGoal)
    {
        if (run.Check(deed) == Refusal.None) return SetErrandAndReturn(Errand.Shop, deed);
        var way = run.Paths.Find(run.Floor, Actor, isGoal, passes: IsInShop);
        return SetErrandAndReturn(Errand.Shop, way is { } found ? FollowWay(found) : new(Act.Wait));
    }

    bool IsInShop(Cell cell) => run.Floor.Ground.RoomAt(cell) == run.Shop!.Room && !run.Hazards.IsBarred(Actor, cell, Hazard.Stranger);

    /// <summary>Returns a command that uses an unknown item, to find out what it does; null if there is none, or if it is too risky.</summary>
    Command? TryUnknownItem()
    {
        bool hasEnoughLife = Actor.Hp * 100 >= Actor.MaxHp * HealthyPercent;
        bool hasBadStatus = Actor.Statuses.Any(borne => borne.Status.Sort == StatusSort.Bad);
        if (!hasEnoughLife || hasBadStatus) return null;
        bool mayUseItems = !Actor.Bans.HasFlag(Bans.Item) && run.Orders[Order.UseOtherItems] == Permission.Yes;
        if (!mayUseItems) return null;
        var unknown = run.Bag.Items.FirstOrDefault(CanBeTried);
        if (unknown == null) return null;
        bool needsTarget = unknown.Type.Reach.Shape == Shape.Friend;
        const int NoTarget = 0;
        return new(Act.Use, unknown.Id, needsTarget ? Actor.Id : NoTarget);

        bool CanBeTried(Item item)
        {
            bool isProtectedByPlayer = item.IsKept;
            bool belongsToShop = item.IsGoods;
            if (isProtectedByPlayer || belongsToShop) return false;
            return !run.Guises.IsIdentified(item.Type) && item.Type.Kind != ItemKind.Wand;
        }
    }

    /// <summary>Returns whether the party needs to rest. Hungry members do not count, because they would starve meanwhile.</summary>
    bool NeedsRest()
    {
        var membersWithFood = run.Party.Living.Where(member => member.Belly > BellyTooEmptyToRest);
        int leastLifePercent = membersWithFood.Select(member => member.Hp * 100 / member.MaxHp).DefaultIfEmpty(100).Min();
        // A party that has begun to rest goes on until all members are well.
        int neededPercent = isResting ? RestedPercent : TiredPercent;
        isResting = leastLifePercent < neededPercent;
        return isResting;
    }

    /// <summary>Returns whether the leader waits for friends who were separated from him. After some rounds, he goes on.</summary>
    bool AwaitsFriends()
    {
        if (!run.Party.Living.Any(IsLeftBehind))
        {
            roundOfParting = null;
            return false;
        }
        roundOfParting ??= run.Clock.Rounds;
        return run.Clock.Rounds - roundOfParting < RoundsToWait;
    }

    /// <summary>Returns whether a friend is far from the leader and can come to him. Behind a locked door he cannot.</summary>
    bool IsLeftBehind(Being friend) =>
        friend.At.StepsTo(Actor.At) >= StepsToBeLeftBehind && run.Paths.Find(run.Floor, friend, cell => cell == Actor.At) != null;

    /// <summary>Explores the floor and collects items, and then goes to the stairs. In a hurry, the party only explores until it finds the stairs.</summary>
    Command Travel()
    {
        if (AwaitsFriends() || !Actor.CanWalk) return SetErrandAndReturn(Errand.Rest, new(Act.Wait));
        if (gathering.Exchange(Actor) is { } exchange) return SetErrandAndReturn(Errand.Item, exchange);
        bool isInHurry = run.Clock.RoundsHere > RoundsToExplore || IsStarving();
        if (isInHurry) return GoToStairs() ?? Explore() ?? TakeRiskyWay();
        return Explore() ?? GoToStairs() ?? TakeRiskyWay();
    }

    /// <summary>Whether automatic play may go to the stairs or, on the floor of a rescue, to the fallen party.</summary>
    bool MayLeaveFloor => IsOnRescueFloor || run.Orders.Allow(run, Order.GoToStairs);

    /// <summary>Returns a step to the nearest wanted item, unexplored cell or fallen party; null if no safe way leads to any.</summary>
    Command? Explore()
    {
        if (FindWay(IsInteresting, Caution.InAutomaticPlay.AvoidedIfPossible) is not { } way) return null;
        bool isItemAtGoal = run.Floor.ItemAt(way.Goal) != null;
        if (isItemAtGoal) return SetErrandAndReturn(Errand.Item, FollowWay(way));
        return SetErrandAndReturn(IsInOtherRoom(way.Goal) ? Errand.Visit : Errand.Explore, FollowWay(way));
    }

    Command? GoToStairs()
    {
        if (!MayLeaveFloor) return null;
        if (HasFloorGoal(Actor.At)) return SetErrandAndReturn(Errand.Stairs, OrWait(new(Act.Leave)));
        return FindWay(HasFloorGoal, Caution.InAutomaticPlay.AvoidedIfPossible) is { } way ? SetErrandAndReturn(Errand.Stairs, FollowWay(way)) : null;
    }

    /// <summary>Takes any way, even over a trap or through a shop, because no safe one is left. Returns a wait if there is none.</summary>
    Command TakeRiskyWay()
    {
        if (FindWay(IsWorthRisk, avoided: Caution.InAutomaticPlay.AlwaysAvoided) is { } way)
            return SetErrandAndReturn(IsHeldUpByFriend(way) ? Errand.Rest : Errand.Lost, FollowWay(way));
        // The party can reach nothing more. If it may not take the stairs, its work is done. Otherwise, it finds no way to them.
        bool isWorkDone = !MayLeaveFloor;
        return SetErrandAndReturn(isWorkDone ? Errand.Done : Errand.Lost, new(Act.Wait));
    }

    /// <summary>Returns whether a friend blocks the way and cannot move now, for example because he sleeps.</summary>
    bool IsHeldUpByFriend(Way way)
    {
        var ahead = Actor.At.Step(way.FirstStep);
        bool isFriendAhead = run.Floor.BeingAt(ahead)?.IsMember == true;
        return isFriendAhead && scout.IsBlockedByBeing(ahead);
    }

    /// <summary>Returns whether the cell is worth a risk: it is beside unexplored ground, or may lead to the next floor.</summary>
    bool IsWorthRisk(Cell cell)
    {
        if (scout.IsFrontier(cell)) return true;
        if (!MayLeaveFloor) return false;
        bool hasLockedDoor = run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Door };
        return hasLockedDoor || HasFloorGoal(cell);
    }

    bool IsInOtherRoom(Cell goal) => run.Floor.Ground.RoomAt(goal) is { } room && room != run.Floor.Ground.RoomAt(Actor.At);

    /// <summary>Returns whether a member is starving and the bag has no meal. The next floor may have food, so the party hurries.</summary>
    bool IsStarving() => run.Party.Living.Any(member => member.Belly <= StarvingBelly) && !run.Bag.Items.Any(item => item.Type.IsMeal);

    /// <summary>Returns whether the cell has the goal of this floor: the stairs, the exit, a boss or, on a rescue, the fallen party.</summary>
    bool HasFloorGoal(Cell cell)
    {
        if (IsOnRescueFloor) return HasFallenParty(cell);
        if (run.Floor.ItemAt(cell) is { IsSeen: true, Type.Kind: ItemKind.Stairs or ItemKind.Exit }) return true;
        return run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell) is { Species.Boss: true };
    }

    /// <summary>Whether the party is on a rescue, and has reached the floor of the fallen party.</summary>
    bool IsOnRescueFloor => run.Setup.RescueFloor == run.FloorNumber;
    bool HasFallenParty(Cell cell) => run.Floor.IsKnown(cell) && run.Floor.BeingAt(cell)?.Species == run.Tables.FallenParty;

    bool IsInteresting(Cell cell)
    {
        if (scout.IsFrontier(cell) || HasFallenParty(cell)) return true;
        return run.Floor.ItemAt(cell) is { IsSeen: true } item && gathering.Wants(item);
    }

    /// <summary>Returns the first step of a way, or a blow against a chest, a door or a foe that blocks it.</summary>
    Command FollowWay(Way way)
    {
        var ahead = Actor.At.Step(way.FirstStep);
        bool isObstacleAhead = run.Floor.ItemAt(ahead) is { Type.IsSolid: true };
        if (isObstacleAhead) return new(Act.Strike, Facing: way.FirstStep);
        var step = new Command(Act.Step, Facing: way.FirstStep);
        if (run.Check(step) == Refusal.None) return step;
        // Fight a foe who stands in the way, even without the order to fight.
        bool isFoeAhead = run.Floor.BeingAt(ahead)?.IsFoeOf(Actor) == true;
        if (isFoeAhead && FindDeed() is { } deed) return deed;
        // Usually, a friend is in the way now, who will soon move on.
        return WaitOrMakeRoomForFriend(ahead);
    }

    /// <summary>
    /// Usually returns a wait, so that the friend ahead can move on. If the two could never change places here, returns a step to another cell.
    /// </summary>
    Command WaitOrMakeRoomForFriend(Cell ahead)
    {
        var friend = run.Floor.BeingAt(ahead);
        // The two can never change places if the friend cannot stand on the actor's cell, for example because it is water.
        bool canNeverSwapHere = friend is { IsMember: true } && !run.Floor.CanStand(friend, Actor.At);
        if (!canNeverSwapHere) return new(Act.Wait);
        var way = run.Paths.Find(run.Floor, Actor, CanSwapFrom, passes: CanGoTo);
        return way is { FirstStep: var direction } ? new(Act.Step, Facing: direction) : new(Act.Wait);

        bool CanSwapFrom(Cell cell)
        {
            bool isBesideFriend = cell != ahead && cell.StepsTo(ahead) == 1;
            return isBesideFriend && run.Floor.CanStand(friend!, cell) && CanGoTo(cell);
        }
    }

    /// <summary>Returns whether a cell is safe. A cell beside the actor must also be one to which he can step now.</summary>
    bool CanGoTo(Cell cell)
    {
        if (run.Hazards.IsBarred(Actor, cell, Caution.InAutomaticPlay.AvoidedIfPossible)) return false;
        bool isNextToActor = cell.StepsTo(Actor.At) == 1;
        return !isNextToActor || run.Check(new(Act.Step, Facing: Actor.At.DirectionTo(cell))) == Refusal.None;
    }

    Command OrWait(Command command) => run.Check(command) == Refusal.None ? command : new(Act.Wait);
}
