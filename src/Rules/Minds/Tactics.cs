namespace Quorlane.Rules;

/// <summary>Finds the best deed for a being at its present place. A deed is worth the sum of its effects on all targets.</summary>
static class Tactics
{
    /// <summary>Subtracted from the worth of a deed that uses an item, so that items are only used when they help much.</summary>
    const int CostOfItem = 60;
    /// <summary>Subtracted from the worth of throwing an item.</summary>
    const int CostOfThrow = 40;

    /// <summary>Added to the worth of a monster's skill, so that it prefers skills to plain blows.</summary>
    public const int BonusForMonsterSkill = 10;

    /// <summary>If an average member needs more plain blows than this to defeat a foe, the fight is a long one.</summary>
    const int ManyBlows = 8;

    /// <summary>Returns the best deed that is possible; null if no deed is worth enough.</summary>
    /// <param name="minWorth">The worth that the deed must exceed.</param>
    public static Command? BestDeed(Run run, Being being, int minWorth = 0)
    {
        var search = run.DeedSearch.Begin(being, minWorth);
        if ((being.Bans & Bans.Attack) == 0) search.Consider(being.Strike, cost: 0, new(Act.Strike));
        if ((being.Bans & Bans.Skill) == 0) ConsiderSkills(run, being, search);
        if (being.Side == Side.Party && (being.Bans & Bans.Item) == 0) ConsiderItems(run, being, search);
        return search.Best;
    }

    static void ConsiderSkills(Run run, Being being, BestDeedSearch search)
    {
        bool isMember = being.Side == Side.Party;
        // The index by which a command names the skill. It only counts skills that the being can choose.
        int index = -1;
        foreach (var skill in being.Skills)
        {
            if (skill.When != Occasion.Chosen) continue;
            index++;
            // A boss unlocks its skills in this order. So if this skill is locked, all later ones are locked, too.
            if (!HasUnlocked(being, index)) break;
            if (isMember && MayUse(run, being, skill)) search.Consider(skill, skill.Cost, new(Act.Skill, index));
            // The negative cost is a bonus, so that monsters prefer skills to plain blows.
            if (!isMember && run.Dice.Chance(skill.Rate)) search.Consider(skill, cost: -BonusForMonsterSkill, new(Act.Skill, index));
        }
    }

    /// <summary>A boss begins with one skill, and unlocks another one each time its life falls to a mark on its life bar.</summary>
    static bool HasUnlocked(Being being, int skillIndex)
    {
        int marksPassed = being.BossRage?.PinsPassed ?? 0;
        return !being.Species.Boss || skillIndex <= marksPassed;
    }

    static bool MayUse(Run run, Being member, Skill skill) => member.Sp >= skill.Cost && run.Orders.Allow(run, member, skill);

    static void ConsiderItems(Run run, Being being, BestDeedSearch search)
    {
        foreach (var item in run.Bag.Items)
        {
            var type = item.Type;
            if (!IsUsable(run, item) || !run.Orders.Allow(run, being, type)) continue;
            bool isStarving = being.Belly == 0;
            // Only a member with an empty stomach eats food that enrages him.
            if (Enrages(item) && !isStarving) continue;
            // Of equal items, prefer one that is not tainted.
            int costOfUse = item.IsTainted ? CostOfItem + 1 : CostOfItem;
            if (IsForThrowing(type)) search.Consider(type, CostOfThrow, new(Act.Throw, item.Id), reach: type.ReachWhenThrown);
            else if (AffectsBeings(type)) search.Consider(type, costOfUse, new(Act.Use, item.Id));
        }
    }

    static bool IsForThrowing(ItemType type)
    {
        bool isHarmful = type.Effects[0].Purpose == Purpose.Harm;
        return type.Kind == ItemKind.Stone || (type.Kind == ItemKind.Potion && isHarmful);
    }

    /// <summary>Returns whether the item has an effect on beings. Some items only change other items.</summary>
    static bool AffectsBeings(ItemType type) => type.Effects[0] is not ItemEffect;

    static bool IsUsable(Run run, Item item)
    {
        if (item.IsGoods || item.IsKept || item.Type.Effects.Length == 0 || !run.Guises.IsIdentified(item.Type)) return false;
        return !item.IsTainted || HelpsInNeed(item);
    }

    /// <summary>Returns whether an item feeds, heals or revives. Such items are used even if they are tainted and work badly.</summary>
    static bool HelpsInNeed(Item item) => item.Type.Effects is [{ Purpose: Purpose.Food or Purpose.Heal or Purpose.Revive }, ..];

    /// <summary>Returns whether eating the item makes a member rage and attack friends.</summary>
    static bool Enrages(Item item) =>
        Array.Exists(item.Type.Effects, static effect => effect is Inflict { Status: var status } && (status.Traits & Traits.Raging) != 0);

    /// <summary>Returns whether the party will need many blows to defeat a foe.</summary>
    public static bool NeedsManyBlows(Run run, Being foe)
    {
        double damageOfBlow = run.Party.Living.Average(member => ExpectedDamage(member, foe));
        return damageOfBlow * ManyBlows < foe.Hp;
    }

    /// <summary>Returns the damage that a plain blow causes on average.</summary>
    static int ExpectedDamage(Being by, Being foe) => by.Strike.Effects.OfType<Damage>().Sum(blow => blow.Expected(by, foe));

    /// <summary>Compares deeds and keeps the best one. Each run reuses a single search, to avoid allocating memory.</summary>
    internal sealed class BestDeedSearch(Run run)
    {
        /// <summary>A being prepares for a fight when a foe is at most this many steps away.</summary>
        const int StepsToPrepare = 3;
        /// <summary>The number of cells in the square that a being can reach with <see cref="StepsToPrepare"/> steps.</summary>
        const int CellsWithinSteps = (2 * StepsToPrepare + 1) * (2 * StepsToPrepare + 1);
        /// <summary>The extra worth of attacking a decoy: a foe that draws all attacks on itself.</summary>
        const int BonusForDecoy = 200;

        /// <summary>The being whose next action is being chosen.</summary>
        Being actor = null!;
        /// <summary>The beings that would be hit by the deed that is being rated now.</summary>
        readonly List<Being> targets = [];
        /// <summary>The foes that the being sees and is willing to attack.</summary>
        readonly List<Being> foes = [];
        /// <summary>Has one bit for each <see cref="Direction"/>, which is set if the being sees a foe in that direction.</summary>
        int directionsOfFoes;
        /// <summary>Whether a foe is near enough to prepare for him. Foes that fall to one blow do not count.</summary>
        bool isFightNear;
        bool hasFoeBeside;
        /// <summary>The worth of the best deed. While there is none, the worth that a deed must exceed.</summary>
        int bestWorth;

        /// <summary>Starts to search for the best deed of a being, and collects the foes that it sees.</summary>
        public BestDeedSearch Begin(Being being, int minWorth)
        {
            actor = being;
            Best = null;
            bestWorth = minWorth;
            directionsOfFoes = 0;
            isFightNear = false;
            hasFoeBeside = false;
            foes.Clear();
            foreach (var other in run.Floor.Beings)
            {
                bool isVisibleFoe = other.IsFoeOf(actor) && run.Floor.Sees(actor.At, other.At);
                if (isVisibleFoe && !Companion.LeavesAlone(run, actor, other)) AddFoe(other);
            }
            return this;
        }

        void AddFoe(Being foe)
        {
            foes.Add(foe);
            int distance = foe.At.StepsTo(actor.At);
            if (distance <= StepsToPrepare && !FallsToOneBlow(foe)) isFightNear = true;
            if (distance == 1) hasFoeBeside = true;
            directionsOfFoes |= 1 << (int)actor.At.DirectionTo(foe.At);
        }

        /// <summary>The best deed of the search so far; null if none was worth enough.</summary>
        public Command? Best { get; private set; }

        /// <summary>Rates a blow, a skill or an item for each possible target. Keeps the best of these deeds if it beats the best one so far.</summary>
        /// <param name="cost">Subtracted from the worth of the deed.</param>
        /// <param name="reach">The reach of a throw; null for the power's own reach.</param>
        public void Consider(Power power, int cost, Command command, Reach? reach = null)
        {
            reach ??= power.Reach;
            if (reach.Shape == Shape.Friend) ConsiderEachFriend(power, cost, command);
            else if (reach.NeedsDirection) ConsiderEachDirection(power, cost, command, reach);
            else
            {
                reach.FindBeings(run.Floor, actor, actor.At, actor.Facing, targets);
                Weigh(power, targets, cost, command);
            }
        }

        void ConsiderEachFriend(Power power, int cost, Command command)
        {
            // Monsters only help themselves.
            IEnumerable<Being> friends = actor.IsMember ? FriendTargets.PossibleTargets(run, power) : [actor];
            foreach (var friend in friends) Weigh(power, [friend], cost, command with { Target = friend.Id });
        }

        void ConsiderEachDirection(Power power, int cost, Command command, Reach reach)
        {
            foreach (var direction in Directions.All)
            {
                if (!HasFoeIn(direction)) continue;
                reach.FindBeings(run.Floor, actor, actor.At, direction, targets);
                Weigh(power, targets, cost, command with { Facing = direction });
            }
        }

        bool HasFoeIn(Direction direction) => (directionsOfFoes & 1 << (int)direction) != 0;

        /// <summary>Rates a command by its effects on all targets. If it is worth more than the best deed, it becomes the best deed.</summary>
        void Weigh(Power power, List<Being> targets, int cost, Command command)
        {
            if (WouldHitFriends(power, targets)) return;
            int worth = -cost;
            bool hasEffect = false;
            foreach (var target in targets)
            {
                if (!IsIntendedTarget(power, target) || ShouldSaveItem(power, target)) continue;
                // A decoy draws all attacks on itself.
                if (IsAttackOnDecoy(power, target)) worth += BonusForDecoy;
                if (WorthOn(target, power) is not { } worthOnTarget) continue;
                hasEffect = true;
                worth += worthOnTarget;
            }
            // Shape.Any hits only one of the targets, which is chosen by chance. So take the average.
            if (power.Reach.Shape == Shape.Any && targets.Count > 1) worth /= targets.Count;
            if (!hasEffect || worth <= bestWorth) return;
            bestWorth = worth;
            Best = command;
        }

        /// <summary>Returns what all effects of a power are worth on a target; null if it has none there.</summary>
        int? WorthOn(Being target, Power power)
        {
            int? worth = null;
            foreach (var effect in power.Effects)
                if (!IsIgnored(power, effect, target)) worth = (worth ?? 0) + WorthOf(effect, power, target);
            return worth;
        }

        bool IsAttackOnDecoy(Power power, Being target)
        {
            bool isAttack = power.Purpose == Purpose.Harm && target.IsFoeOf(actor);
            return isAttack && (target.Traits & Traits.Tempting) != 0;
        }

        /// <summary>Returns what an effect is worth on a target. Harm to friends and help for foes have a negative worth.</summary>
        int WorthOf(Effect effect, Power power, Being target)
        {
            bool isFoe = target.IsFoeOf(actor);
            bool isBlind = (actor.Traits & Traits.Blind) != 0;
            int worth = effect.Worth(actor, target);
            // A blind being rarely hits its foes, so multiply the worth by its chance to hit.
            if (isBlind && isFoe && power.Hit > 0) worth = worth * Deed.MinHit / 100;
            bool isHarm = effect.Purpose == Purpose.Harm;
            // Harm should hit foes, and help should reach friends. The opposite counts against the deed.
            return isHarm == isFoe ? worth : -worth;
        }

        /// <summary>Returns whether a dazed or raging member would also hit a friend. Always false for monsters, which attack anyway.</summary>
        bool WouldHitFriends(Power power, List<Being> targets)
        {
            bool isAttack = power.Aim == Aim.Foes && !power.Reach.IsForFriends;
            if (!actor.HitsFriends || actor.Side != Side.Party || !isAttack) return false;
            return targets.Exists(target => target != actor && target.Side == Side.Party);
        }

        /// <summary>Returns whether the power is meant for this target. Foes that the being does not see or leaves alone do not count.</summary>
        bool IsIntendedTarget(Power power, Being target)
        {
            if (target.Side == Side.Bystanders) return false;
            if (target.IsFoeOf(actor)) return power.Aim != Aim.Friends && foes.Contains(target);
            return power.Aim != Aim.Foes || power.Reach.IsForFriends;
        }

        /// <summary>Returns whether medicine or food should be saved for the player, because the target does not need it urgently.</summary>
        bool ShouldSaveItem(Power power, Being target)
        {
            if (power is not ItemType { Purpose: Purpose.Heal or Purpose.Food }) return false;
            if (target.IsHungry && power.Purpose == Purpose.Food) return false;
            if (!target.IsCloseToFalling) return true;
            bool isCompanion = actor.Side == Side.Party && actor != run.Party.Leader;
            if (!isCompanion) return false;
            // While no foe is in sight, a companion lets the leader decide about the medicine, unless the target keeps losing life.
            return !target.IsHurtEachRound && Mind.NearestFoe(run, target) == null;
        }

        /// <summary>Returns whether an effect has no use at the moment, or would not take place.</summary>
        bool IsIgnored(Power power, Effect effect, Being target)
        {
            if (effect.Purpose == Purpose.Support && !isFightNear) return true;
            if (effect.Purpose == Purpose.Sp && !LacksSkillPoints(target)) return true;
            bool gathersPower = effect is Inflict { Status: var status } && (status.Traits & Traits.Charged) != 0;
            // Gathering power for a stronger blow takes a turn. Members only do so before a foe stands beside them.
            if (gathersPower && actor.Side == Side.Party && !HasTimeToGatherPower()) return true;
            bool isHarmfulHealing = effect is Heal && (target.Traits & Traits.Undead) != 0;
            // Healing harms the undead. But a power with a cure also ends the undead status, so ignore the harm.
            return isHarmfulHealing && Array.Exists(power.Effects, static other => other is Cure);
        }

        /// <summary>Returns whether to gather power for the next blow: no foe is beside the being yet, but it can soon strike one.</summary>
        bool HasTimeToGatherPower() => !hasFoeBeside && foes.Exists(CanStrikeSoon);

        /// <summary>Returns whether the target needs skill points. In a short fight it does not, because plain blows restore enough.</summary>
        bool LacksSkillPoints(Being target)
        {
            if ((target.Bans & Bans.Skill) != 0 || !foes.Exists(IsLongFight)) return false;
            var skills = target.ChosenSkills.Where(skill => run.Orders.Allow(run, target, skill));
            return skills.Any() && skills.All(skill => skill.Cost > target.Sp);
        }

        bool IsLongFight(Being foe) => foe.At.StepsTo(actor.At) <= StepsToPrepare && NeedsManyBlows(run, foe);

        /// <summary>Returns whether an average blow of the actor defeats the foe. Always false if the actor is a monster.</summary>
        bool FallsToOneBlow(Being foe) => actor.Side == Side.Party && ExpectedDamage(actor, foe) >= foe.Hp;

        /// <summary>Returns whether the being can shoot at the foe from here, or reach him after a few steps on a free way.</summary>
        bool CanStrikeSoon(Being foe)
        {
            if (actor.Strike.Reach.Range > 1 && run.Floor.CanStrikeFrom(actor, actor.At, foe)) return true;
            var way = run.Paths.Find(run.Floor, actor, isGoal: cell => cell == foe.At, passes: IsEmpty, maxCells: CellsWithinSteps);
            return way?.Length <= StepsToPrepare;

            bool IsEmpty(Cell cell) => run.Floor.BeingAt(cell) == null;
        }
    }
}
