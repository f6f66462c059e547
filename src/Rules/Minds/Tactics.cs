namespace Quorlane.Rules;

/// <summary>Weighs everything that somebody could do from where it stands, by what each effect is worth on whom it would reach.</summary>
static class Tactics
{
    /// <summary>Things are gone when they are used, so they have to be worth it.</summary>
    const int PriceOfItem = 60;

    /// <summary>What makes monsters use a skill rather than a plain blow.</summary>
    public const int Fondness = 10;

    /// <summary>Whoever stands more of them makes a long fight.</summary>
    const int ManyBlows = 8;

    /// <summary>The best deed for now, or null when moving is better.</summary>
    /// <param name="least">What it has to be worth at least.</param>
    public static Command? BestDeed(Run run, Being being, int least = 0)
    {
        var choice = run.DeedSearch.Begin(being, least);
        if ((being.Bans & Bans.Attack) == 0) choice.Consider(being.Strike, 0, new(Act.Strike));
        if ((being.Bans & Bans.Skill) == 0) ConsiderSkills(run, being, choice);
        if (being.Side == Side.Party && (being.Bans & Bans.Item) == 0) ConsiderItems(run, being, choice);
        return choice.Best;
    }

    static void ConsiderSkills(Run run, Being being, BestDeedSearch choice)
    {
        int at = -1;
        foreach (var skill in being.Skills)
        {
            if (skill.When != Occasion.Chosen) continue;
            at++;
            // Bosses save their best for when they are pressed.
            if (being.Species.Boss && at > (being.Seethe?.Passed ?? 0)) break;
            if (being.Side != Side.Party)
            {
                if (run.Dice.Chance(skill.Rate)) choice.Consider(skill, -Fondness, new(Act.Skill, at));
            }
            else if (being.Sp >= skill.Cost && run.Orders.Allow(run, being, skill)) choice.Consider(skill, skill.Cost, new(Act.Skill, at));
        }
    }

    static void ConsiderItems(Run run, Being being, BestDeedSearch choice)
    {
        foreach (var item in run.Bag.Items)
        {
            if (item.IsGoods || item.IsKept || item.IsTainted && !HelpsInNeed(item) || !run.Guises.Knows(item.Type) || item.Type.Effects.Length == 0 || being.Belly > 0 && Enrages(item)
                || !run.Orders.Allow(run, being, item.Type)) continue;
            if (item.Type.Kind == ItemKind.Stone || item.Type.Kind == ItemKind.Potion && item.Type.Effects[0].Purpose == Purpose.Harm)
                choice.Consider(item.Type, PriceOfItem * 2 / 3, new(Act.Throw, item.Id), item.Type.Flight);
            else if (item.Type.Effects[0] is not ItemEffect) choice.Consider(item.Type, PriceOfItem + (item.IsTainted ? 1 : 0), new(Act.Use, item.Id));
        }
    }

    /// <summary>What is tainted helps less, but nobody starves, falls or is left lying beside it.</summary>
    static bool HelpsInNeed(Item item) => item.Type.Effects is [{ Purpose: Purpose.Food or Purpose.Heal or Purpose.Revive }, ..];

    /// <summary>Rage knows no friends, so only who starves brings it about unasked.</summary>
    static bool Enrages(Item item) =>
        Array.Exists(item.Type.Effects, static effect => effect is Inflict { Status: var status } && (status.Traits & Traits.Raging) != 0);

    public static bool NeedsManyBlows(Run run, Being foe) => run.Party.Living.Average(member => ExpectedDamage(member, foe)) * ManyBlows < foe.Hp;

    static int ExpectedDamage(Being by, Being foe) => by.Strike.Effects.OfType<Damage>().Sum(blow => blow.Expected(by, foe));

    /// <summary>The best of what was considered so far. Somebody decides at every moment, so a run has one for all of them.</summary>
    internal sealed class BestDeedSearch(Run run)
    {
        /// <summary>Steps to a foe for whom one prepares, and the cells within so many.</summary>
        const int Soon = 3, CellsAround = (2 * Soon + 1) * (2 * Soon + 1);
        /// <summary>What a blow at somebody who draws all eyes is worth more; the weakest of the others are worth about as much.</summary>
        const int Allure = 200;

        Being by = null!;
        readonly List<Being> reached = [];
        readonly List<Being> foes = [];
        /// <summary>A bit for each direction in which there is somebody to fight.</summary>
        int directions;
        /// <summary>The fight is near enough to prepare for it, or has somebody to strike at once.</summary>
        bool fights, strikes;
        int most;

        public BestDeedSearch Begin(Being being, int least)
        {
            (by, most, directions, fights, strikes, Best) = (being, least, 0, false, false, null);
            foes.Clear();
            foreach (var other in run.Floor.Beings)
                if (other.IsFoeOf(by) && run.Floor.Sees(by.At, other.At) && !Companion.LeavesAlone(run, by, other))
                {
                    foes.Add(other);
                    fights = fights || other.At.StepsTo(by.At) <= Soon && !FallsAtOnce(other);
                    strikes |= other.At.StepsTo(by.At) == 1;
                    directions |= 1 << (int)by.At.DirectionTo(other.At);
                }
            return this;
        }

        public Command? Best { get; private set; }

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
                    if ((directions & 1 << (int)direction) != 0)
                    {
                        reach.Find(run.Floor, by, by.At, direction, reached);
                        Weigh(power, reached, cost, command with { Facing = direction });
                    }
        }

        void Weigh(Power power, List<Being> targets, int cost, Command command)
        {
            if (by.HitsFriends && by.Side == Side.Party && power.Aim == Aim.Foes && !power.Reach.IsForFriends && HasFriend(targets)) return;
            int worth = -cost;
            bool isFelt = false;
            foreach (var target in targets)
            {
                // The player may want to keep medicine and food. Whoever is only hurt gets well by walking, and when the fight is over, there is time to ask.
                if (power is ItemType { Purpose: Purpose.Heal or Purpose.Food } && !(target.IsHungry && power.Purpose == Purpose.Food)
                    && (!target.IsCloseToFalling || by.Side == Side.Party && by != run.Party.Leader && !target.IsGnawed && Mind.NearestFoe(run, target) == null)) continue;
                bool isFoe = target.IsFoeOf(by);
                if (isFoe && !foes.Contains(target) || target.Side == Side.Bystanders || power.Aim == Aim.Foes && !isFoe && !power.Reach.IsForFriends
                    || power.Aim == Aim.Friends && isFoe) continue;
                if (isFoe && (target.Traits & Traits.Tempting) != 0 && power.Purpose == Purpose.Harm) worth += Allure;
                foreach (var effect in power.Effects)
                {
                    // Strength that nobody is there to feel is wasted.
                    if (effect.Purpose == Purpose.Support && !fights || effect.Purpose == Purpose.Sp && !LacksPoints(target)) continue;
                    // Two blows are as good as a doubled one, and nobody can shake them off. Behind others no blow follows. Only bosses threaten with theirs.
                    if (by.Side == Side.Party && effect is Inflict { Status: var gained } && (gained.Traits & Traits.Charged) != 0
                        && (strikes || !foes.Exists(GetsAt))) continue;
                    // Zombies who are cured by it at the same time are not wounded.
                    if (effect is Heal && (target.Traits & Traits.Undead) != 0 && Array.Exists(power.Effects, static other => other is Cure)) continue;
                    isFelt = true;
                    int gain = effect.Worth(by, target);
                    if (isFoe && power.Hit > 0 && (by.Traits & Traits.Blind) != 0) gain = gain * Deed.MinHit / 100;
                    worth += isFoe == (effect.Purpose == Purpose.Harm) ? gain : -gain;
                }
            }
            if (power.Reach.Shape == Shape.Any && targets.Count > 1) worth /= targets.Count;
            if (!isFelt || worth <= most) return;
            most = worth;
            Best = command;
        }

        /// <summary>A dazed or raging member would strike them too. Monsters do not mind that.</summary>
        bool HasFriend(List<Being> targets) => targets.Exists(target => target != by && target.Side == Side.Party);

        /// <summary>Has skills to use and can pay for none. Points come back with each blow, so this matters only where a fight is long.</summary>
        bool LacksPoints(Being target)
        {
            if ((target.Bans & Bans.Skill) != 0 || !foes.Exists(Outlasts)) return false;
            var skills = target.ChosenSkills.Where(skill => run.Orders.Allow(run, target, skill));
            return skills.Any() && skills.All(skill => skill.Cost > target.Sp);
        }

        bool Outlasts(Being foe) => foe.At.StepsTo(by.At) <= Soon && NeedsManyBlows(run, foe);

        /// <summary>One blow is enough, so nobody prepares for it. Monsters do not think so far.</summary>
        bool FallsAtOnce(Being foe) => by.Side == Side.Party && ExpectedDamage(by, foe) >= foe.Hp;

        /// <summary>The first blow is some steps away at most, and nobody bars the way to it.</summary>
        bool GetsAt(Being foe) => by.Strike.Reach.Range > 1 && run.Floor.CanStrikeFrom(by, by.At, foe)
            || run.Paths.Find(run.Floor, by, cell => cell == foe.At, cell => run.Floor.BeingAt(cell) == null, CellsAround) is { Length: <= Soon };
    }
}
