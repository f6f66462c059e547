namespace Quorlane.Rules;

/// <summary>Finds the best blow, skill or item for a being from where it stands, by what each effect is worth on the targets that it would reach.</summary>
static class Tactics
{
    /// <summary>What an item has to be worth, since it is gone when it is used. Thrown ones cost less.</summary>
    const int PriceOfItem = 60, PriceOfThrow = 40;

    /// <summary>What a skill is worth more to a monster than a plain blow.</summary>
    public const int Fondness = 10;

    /// <summary>A fight counts as long when an average member needs more blows than this.</summary>
    const int ManyBlows = 8;

    /// <summary>Returns the best deed for now; null when moving is better.</summary>
    /// <param name="minWorth">What it has to be worth at least.</param>
    public static Command? BestDeed(Run run, Being being, int minWorth = 0)
    {
        var search = run.DeedSearch.Begin(being, minWorth);
        if ((being.Bans & Bans.Attack) == 0) search.Consider(being.Strike, 0, new(Act.Strike));
        if ((being.Bans & Bans.Skill) == 0) ConsiderSkills(run, being, search);
        if (being.Side == Side.Party && (being.Bans & Bans.Item) == 0) ConsiderItems(run, being, search);
        return search.Best;
    }

    static void ConsiderSkills(Run run, Being being, BestDeedSearch search)
    {
        int index = -1;
        foreach (var skill in being.Skills)
        {
            if (skill.When != Occasion.Chosen) continue;
            index++;
            // A boss gets one more skill with each mark that its life has passed.
            if (being.Species.Boss && index > (being.Seethe?.Passed ?? 0)) break;
            if (being.Side != Side.Party)
            {
                if (run.Dice.Chance(skill.Rate)) search.Consider(skill, -Fondness, new(Act.Skill, index));
            }
            else if (being.Sp >= skill.Cost && run.Orders.Allow(run, being, skill)) search.Consider(skill, skill.Cost, new(Act.Skill, index));
        }
    }

    static void ConsiderItems(Run run, Being being, BestDeedSearch search)
    {
        foreach (var item in run.Bag.Items)
        {
            if (!IsUsable(run, item) || !run.Orders.Allow(run, being, item.Type)) continue;
            if (being.Belly > 0 && Enrages(item)) continue;
            bool isHarmfulPotion = item.Type.Kind == ItemKind.Potion && item.Type.Effects[0].Purpose == Purpose.Harm;
            if (item.Type.Kind == ItemKind.Stone || isHarmfulPotion) search.Consider(item.Type, PriceOfThrow, new(Act.Throw, item.Id), item.Type.Flight);
            // Of two equal items the clean one is used.
            else if (item.Type.Effects[0] is not ItemEffect) search.Consider(item.Type, PriceOfItem + (item.IsTainted ? 1 : 0), new(Act.Use, item.Id));
        }
    }

    static bool IsUsable(Run run, Item item)
    {
        if (item.IsGoods || item.IsKept || item.Type.Effects.Length == 0 || !run.Guises.Knows(item.Type)) return false;
        return !item.IsTainted || HelpsInNeed(item);
    }

    /// <summary>Returns whether an item feeds, heals or revives. Such items are used even if they are tainted and help less.</summary>
    static bool HelpsInNeed(Item item) => item.Type.Effects is [{ Purpose: Purpose.Food or Purpose.Heal or Purpose.Revive }, ..];

    /// <summary>Returns whether who eats it rages and strikes friends too. Only a starving member eats such things by himself.</summary>
    static bool Enrages(Item item) =>
        Array.Exists(item.Type.Effects, static effect => effect is Inflict { Status: var status } && (status.Traits & Traits.Raging) != 0);

    /// <summary>Returns whether the fight with a foe will be long.</summary>
    public static bool NeedsManyBlows(Run run, Being foe) => run.Party.Living.Average(member => ExpectedDamage(member, foe)) * ManyBlows < foe.Hp;

    /// <summary>Returns the damage of a plain blow.</summary>
    static int ExpectedDamage(Being by, Being foe) => by.Strike.Effects.OfType<Damage>().Sum(blow => blow.Expected(by, foe));

    /// <summary>Compares deeds and keeps the best. A run has one search for all its beings, so that deciding needs no new memory.</summary>
    internal sealed class BestDeedSearch(Run run)
    {
        /// <summary>Steps up to which a being prepares for a fight, and the number of cells within that distance.</summary>
        const int StepsToPrepare = 3, CellsWithinSteps = (2 * StepsToPrepare + 1) * (2 * StepsToPrepare + 1);
        /// <summary>What a blow at a being that draws all attacks is worth more. A blow at the weakest of the others is worth about as much.</summary>
        const int WorthOfTempting = 200;

        Being by = null!;
        readonly List<Being> reached = [];
        readonly List<Being> foes = [];
        /// <summary>A bit for each direction in which there is a foe.</summary>
        int directionsOfFoes;
        bool isFightNear, hasFoeBeside;
        int bestWorth;

        public BestDeedSearch Begin(Being being, int minWorth)
        {
            by = being;
            Best = null;
            bestWorth = minWorth;
            directionsOfFoes = 0;
            isFightNear = false;
            hasFoeBeside = false;
            foes.Clear();
            foreach (var other in run.Floor.Beings)
                if (other.IsFoeOf(by) && run.Floor.Sees(by.At, other.At) && !Companion.LeavesAlone(run, by, other)) AddFoe(other);
            return this;
        }

        void AddFoe(Being foe)
        {
            foes.Add(foe);
            int distance = foe.At.StepsTo(by.At);
            if (!isFightNear && distance <= StepsToPrepare && !FallsToOneBlow(foe)) isFightNear = true;
            if (distance == 1) hasFoeBeside = true;
            directionsOfFoes |= 1 << (int)by.At.DirectionTo(foe.At);
        }

        /// <summary>The best deed so far; null when none is worth enough.</summary>
        public Command? Best { get; private set; }

        /// <summary>Weighs a skill or an item for each friend or direction that it can be meant for.</summary>
        /// <param name="cost">What it has to be worth to be used at all.</param>
        /// <param name="reach">That of a throw, which differs from the item's own.</param>
        public void Consider(Power power, int cost, Command command, Reach? reach = null)
        {
            reach ??= power.Reach;
            if (reach.Shape == Shape.Friend)
            {
                if (by.Side != Side.Party) Weigh(power, [by], cost, command with { To = by.Id });
                else foreach (var friend in Friends.For(run, power)) Weigh(power, [friend], cost, command with { To = friend.Id });
            }
            else if (!reach.NeedsDirection)
            {
                reach.Find(run.Floor, by, by.At, by.Facing, reached);
                Weigh(power, reached, cost, command);
            }
            else
                foreach (var direction in Directions.All)
                {
                    if ((directionsOfFoes & 1 << (int)direction) == 0) continue;
                    reach.Find(run.Floor, by, by.At, direction, reached);
                    Weigh(power, reached, cost, command with { Facing = direction });
                }
        }

        /// <summary>Makes the command the best one, if its effects on all targets are worth more than those of the last best.</summary>
        void Weigh(Power power, List<Being> targets, int cost, Command command)
        {
            if (WouldHitFriends(power, targets)) return;
            int worth = -cost;
            bool hasEffect = false;
            foreach (var target in targets)
            {
                if (!IsMeant(power, target) || IsKeptForLater(power, target)) continue;
                bool isFoe = target.IsFoeOf(by);
                if (isFoe && (target.Traits & Traits.Tempting) != 0 && power.Purpose == Purpose.Harm) worth += WorthOfTempting;
                foreach (var effect in power.Effects)
                {
                    if (IsWasted(power, effect, target)) continue;
                    hasEffect = true;
                    int gain = effect.Worth(by, target);
                    if (isFoe && power.Hit > 0 && (by.Traits & Traits.Blind) != 0) gain = gain * Deed.MinHit / 100;
                    bool isWelcome = isFoe == (effect.Purpose == Purpose.Harm);
                    worth += isWelcome ? gain : -gain;
                }
            }
            if (power.Reach.Shape == Shape.Any && targets.Count > 1) worth /= targets.Count;
            if (!hasEffect || worth <= bestWorth) return;
            bestWorth = worth;
            Best = command;
        }

        /// <summary>Returns whether a dazed or raging member would strike friends with it. Monsters do not mind that.</summary>
        bool WouldHitFriends(Power power, List<Being> targets)
        {
            if (!by.HitsFriends || by.Side != Side.Party || power.Aim != Aim.Foes || power.Reach.IsForFriends) return false;
            return targets.Exists(target => target != by && target.Side == Side.Party);
        }

        /// <summary>Returns whether the power does anything to this target, and the being knows of it.</summary>
        bool IsMeant(Power power, Being target)
        {
            if (target.Side == Side.Bystanders) return false;
            if (target.IsFoeOf(by)) return power.Aim != Aim.Friends && foes.Contains(target);
            return power.Aim != Aim.Foes || power.Reach.IsForFriends;
        }

        /// <summary>Returns whether medicine or food is kept, because the target is neither hungry nor close to falling. The player may want to decide about it.</summary>
        bool IsKeptForLater(Power power, Being target)
        {
            if (power is not ItemType { Purpose: Purpose.Heal or Purpose.Food }) return false;
            if (target.IsHungry && power.Purpose == Purpose.Food) return false;
            if (!target.IsCloseToFalling) return true;
            // Without a foe in sight the leader can still give it, and a friend gets well by walking, unless something gnaws at him.
            bool isCompanion = by.Side == Side.Party && by != run.Party.Leader;
            return isCompanion && !target.IsGnawed && Mind.NearestFoe(run, target) == null;
        }

        /// <summary>Returns whether an effect would be worth nothing at the moment.</summary>
        bool IsWasted(Power power, Effect effect, Being target)
        {
            if (effect.Purpose == Purpose.Support && !isFightNear) return true;
            if (effect.Purpose == Purpose.Sp && !LacksSkillPoints(target)) return true;
            // A charged blow takes two turns, in which a foe at hand is struck twice. Monsters also use it to threaten.
            bool isCharge = effect is Inflict { Status: var gained } && (gained.Traits & Traits.Charged) != 0;
            if (isCharge && by.Side == Side.Party && !IsChargeUseful()) return true;
            // A cure heals the undead of their state, so that healing at the same time does not wound them.
            return effect is Heal && (target.Traits & Traits.Undead) != 0 && Array.Exists(power.Effects, static other => other is Cure);
        }

        /// <summary>Returns whether the next foe is some steps away, so that the being has a turn to spare before it strikes.</summary>
        bool IsChargeUseful() => !hasFoeBeside && foes.Exists(CanStrikeSoon);

        /// <summary>Returns whether the target has skills, and points for none of them. Each blow brings points back, so this only matters in a long fight.</summary>
        bool LacksSkillPoints(Being target)
        {
            if ((target.Bans & Bans.Skill) != 0 || !foes.Exists(IsLongFight)) return false;
            var skills = target.ChosenSkills.Where(skill => run.Orders.Allow(run, target, skill));
            return skills.Any() && skills.All(skill => skill.Cost > target.Sp);
        }

        bool IsLongFight(Being foe) => foe.At.StepsTo(by.At) <= StepsToPrepare && NeedsManyBlows(run, foe);

        /// <summary>Returns whether a member can fell the foe with one blow, and so does not prepare for the fight. Monsters always prepare.</summary>
        bool FallsToOneBlow(Being foe) => by.Side == Side.Party && ExpectedDamage(by, foe) >= foe.Hp;

        /// <summary>Returns whether the being can strike the foe within a few steps, with no other in the way.</summary>
        bool CanStrikeSoon(Being foe)
        {
            if (by.Strike.Reach.Range > 1 && run.Floor.CanStrikeFrom(by, by.At, foe)) return true;
            return run.Paths.Find(run.Floor, by, cell => cell == foe.At, cell => run.Floor.BeingAt(cell) == null, CellsWithinSteps) is { Length: <= StepsToPrepare };
        }
    }
}
