namespace Quorlane.Rules;

/// <summary>The kinds of rewards. Room is a place for one more friend in the player's list, which only the online service can give.</summary>
public enum RewardSort : byte { Item, Character, Recipe, Jewels, Title, GuildPoints, Room }

/// <summary>A reward for the player, which tables write as "item POTION_HEAL_1 3". The run does not hand it over itself.</summary>
public sealed record Award(RewardSort Sort, string What, int Count = 1, int Level = 1);

/// <summary>The reason for a reward.</summary>
public enum RewardReason : byte { FirstClear, EveryClear, ThreeStars, BossDrop }

/// <summary>A reward of the dungeon, and whether the party has won it in this run.</summary>
public sealed record Prize(RewardReason Reason, Award Reward, bool IsWon);

/// <summary>The level and experience of a member before and after a run, and his life after it.</summary>
public sealed record MemberResult(int Id, int LevelBefore, int Level, int ExperienceBefore, int Experience, int Hp);

/// <summary>The result of a run: its score, its rewards and its losses. Creating it does not change the run.</summary>
public sealed class Result
{
    /// <summary>Calculates the result.</summary>
    /// <param name="ending">The ending to assume for a preview, while the run still goes on; null for the real ending.</param>
    public Result(Run run, Outcome? ending = null)
    {
        var dungeon = run.Dungeon;
        Outcome = ending ?? run.Ending ?? Outcome.None;
        bool isLost = Outcome is Outcome.Dead or Outcome.Fail or Outcome.GiveUp;
        Score = new(run, Outcome);
        // Use separate dice, so that calculating the result does not change the random numbers of the run.
        var dice = Dice.For(run.Setup.Seed, purpose: -1);
        Prizes = FindPrizes(run, dice);
        Lost = isLost ? PickLostItems(run, dice) : [];
        Money = isLost ? run.Party.Money * (100 - dungeon.BagLoss) / 100 : run.Party.Money;
        bool losesExperience = isLost && dungeon.Learning == Learning.Restore;
        Members = [.. run.Setup.Party.Zip(run.Party.Members, (before, member) => ResultOf(before, member, losesExperience))];
    }

    /// <summary>Returns all rewards of the dungeon, and whether the party has won each of them.</summary>
    List<Prize> FindPrizes(Run run, Dice dice)
    {
        var dungeon = run.Dungeon;
        bool isClear = Outcome == Outcome.Clear;
        bool isFirstClear = isClear && !run.Setup.WasCleared;
        bool isFirstWithThreeStars = Score.Stars == 3 && run.Setup.StarsBefore < 3;
        bool hasBossDrop = isClear && run.Tally.BossesDefeated > 0 && dice.Chance(dungeon.BossDropRate * run.Setup.BossDropRate / 100);
        List<Prize> prizes = [];
        Add(RewardReason.FirstClear, dungeon.First, isFirstClear);
        Add(RewardReason.EveryClear, DoubledIfPerfect(dungeon.Every), isClear);
        Add(RewardReason.ThreeStars, dungeon.ThreeStars, isFirstWithThreeStars);
        Add(RewardReason.BossDrop, dungeon.BossDrop, hasBossDrop);
        return prizes;

        void Add(RewardReason reason, Award? reward, bool isWon)
        {
            if (reward != null) prizes.Add(new(reason, reward, isWon));
        }
    }

    Award? DoubledIfPerfect(Award? reward) => reward != null && IsPerfect ? reward with { Count = reward.Count * 2 } : reward;

    /// <summary>Picks the items that the party loses by a defeat, from the bag and from the equipment of all members except helpers.</summary>
    static Item[] PickLostItems(Run run, Dice dice)
    {
        var members = run.Party.Members.Where(member => !run.Party.IsHelper(member));
        var lostFromBag = run.Bag.Items.Where(_ => dice.Chance(run.Dungeon.BagLoss));
        var lostGear = members.SelectMany(member => member.Gear).Where(_ => dice.Chance(run.Dungeon.GearLoss));
        return [.. lostFromBag, .. lostGear];
    }

    static MemberResult ResultOf(Member before, Being member, bool losesExperience)
    {
        int experienceBefore = Math.Max(before.Experience, Being.ExperienceAt(before.Level));
        int level = losesExperience ? before.Level : member.Level;
        int experience = losesExperience ? experienceBefore : member.Experience;
        return new(member.Id, before.Level, level, experienceBefore, experience, member.Hp);
    }

    public Outcome Outcome { get; }
    public Score Score { get; }
    /// <summary>Whether the party has met all conditions of the dungeon. It then gets twice the usual reward for clearing it.</summary>
    public bool IsPerfect => Score.BonusesMet is { Count: > 0 } bonuses && bonuses.All(isMet => isMet);
    public IReadOnlyList<Prize> Prizes { get; }
    /// <summary>The items in the bag and the equipment that are lost by a defeat. Items that were sent home are safe.</summary>
    public IReadOnlyList<Item> Lost { get; }
    public int Money { get; }
    public IReadOnlyList<MemberResult> Members { get; }
}
