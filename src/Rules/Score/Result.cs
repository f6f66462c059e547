namespace Quorlane.Rules;

/// <summary>Room for more friends is known to the online service alone.</summary>
public enum RewardSort : byte { Item, Character, Recipe, Jewels, Title, GuildPoints, Room }

/// <summary>Something that is given, written as "item POTION_HEAL_1 3" wherever that is told. Whoever keeps the player's things hands it over.</summary>
public sealed record Award(RewardSort Sort, string What, int Count = 1, int Level = 1);

/// <summary>What a reward is for.</summary>
public enum Merit : byte { FirstClear, EveryClear, ThreeStars, BossDrop }

/// <summary>A reward of the dungeon, and whether the party has won it by this run.</summary>
public sealed record Prize(Merit Merit, Award Reward, bool IsWon);

/// <summary>How somebody of the party came out of a run.</summary>
public sealed record MemberResult(int Id, int LevelBefore, int Level, int ExperienceBefore, int Experience, int Hp);

/// <summary>What a run that is over comes to. It can be asked for again and stays the same.</summary>
public sealed class Result
{
    /// <param name="ending">How it would be if the run ended now in this way.</param>
    public Result(Run run, Outcome? ending = null)
    {
        var dungeon = run.Dungeon;
        var tally = run.Tally;
        Outcome = ending ?? run.Ending ?? Outcome.None;
        bool isClear = Outcome == Outcome.Clear, isLost = Outcome is Outcome.Dead or Outcome.Fail or Outcome.GiveUp;

        Score = new(run, Outcome);

        // Dice of its own, so that asking changes nothing.
        var chance = Dice.For(run.Setup.Seed, -1);
        bool drops = isClear && tally.Bosses > 0 && chance.Chance(dungeon.BossDropRate * run.Setup.BossDropRate / 100);
        var every = dungeon.Every is { } usual && IsPerfect ? usual with { Count = usual.Count * 2 } : dungeon.Every;
        Prizes = [.. new (Merit Merit, Award? Reward, bool IsWon)[]
        {
            (Merit.FirstClear, dungeon.First, isClear && !run.Setup.WasCleared), (Merit.EveryClear, every, isClear),
            (Merit.ThreeStars, dungeon.ThreeStars, Score.Stars == 3 && run.Setup.StarsBefore < 3), (Merit.BossDrop, dungeon.BossDrop, drops),
        }.Where(prize => prize.Reward != null).Select(prize => new Prize(prize.Merit, prize.Reward!, prize.IsWon))];
        Lost = !isLost ? []
            : [.. run.Bag.Items.Where(_ => chance.Chance(dungeon.BagLoss)), .. run.Party.Members.Where(member => !run.Party.IsHelper(member)).SelectMany(member => member.Gear)
                .Where(_ => chance.Chance(dungeon.GearLoss))];
        Money = isLost ? run.Party.Money * (100 - dungeon.BagLoss) / 100 : run.Party.Money;
        Members = [.. run.Setup.Party.Zip(run.Party.Members, (before, member) =>
        {
            int experience = Math.Max(before.Experience, Being.ExperienceAt(before.Level));
            bool forgets = isLost && dungeon.Learning == Learning.Restore;
            return new MemberResult(member.Id, before.Level, forgets ? before.Level : member.Level, experience, forgets ? experience
                : member.Experience, member.Hp);
        })];
    }

    public Outcome Outcome { get; }
    public Score Score { get; }
    /// <summary>The party has met all conditions of the dungeon, and gets the reward of every clear twice.</summary>
    public bool IsPerfect => Score.BonusesMet is { Count: > 0 } bonuses && bonuses.All(isMet => isMet);
    public IReadOnlyList<Prize> Prizes { get; }
    /// <summary>Things of the bag and gear that a defeat takes away. What was sent home is there already.</summary>
    public IReadOnlyList<Item> Lost { get; }
    public int Money { get; }
    public IReadOnlyList<MemberResult> Members { get; }
}
