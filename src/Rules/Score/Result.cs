namespace Quorlane.Rules;

/// <summary>The kinds of rewards. Room stands for a longer list of friends, which only the online service can give.</summary>
public enum RewardSort : byte { Item, Character, Recipe, Jewels, Title, GuildPoints, Room }

/// <summary>A reward for the player. Tables write it as "item POTION_HEAL_1 3". The run does not hand it over; the game core or the online service does.</summary>
public sealed record Award(RewardSort Sort, string What, int Count = 1, int Level = 1);

/// <summary>The reason for a reward.</summary>
public enum Merit : byte { FirstClear, EveryClear, ThreeStars, BossDrop }

/// <summary>A reward of the dungeon, and whether the party has won it in this run.</summary>
public sealed record Prize(Merit Merit, Award Reward, bool IsWon);

/// <summary>The level, experience and life of a member before and after a run.</summary>
public sealed record MemberResult(int Id, int LevelBefore, int Level, int ExperienceBefore, int Experience, int Hp);

/// <summary>The result of a run: its score, its rewards and its losses. Creating it does not change the run.</summary>
public sealed class Result
{
    /// <summary>Calculates the result.</summary>
    /// <param name="ending">How the run should end; null for the way in which it has ended. Allows a preview before the end.</param>
    public Result(Run run, Outcome? ending = null)
    {
        var dungeon = run.Dungeon;
        var tally = run.Tally;
        Outcome = ending ?? run.Ending ?? Outcome.None;
        bool isClear = Outcome == Outcome.Clear, isLost = Outcome is Outcome.Dead or Outcome.Fail or Outcome.GiveUp;

        Score = new(run, Outcome);

        // Use dice of their own, so that calculating the result does not change the run.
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
    /// <summary>Whether the party has met all conditions of the dungeon. The reward for each clear is then doubled.</summary>
    public bool IsPerfect => Score.BonusesMet is { Count: > 0 } bonuses && bonuses.All(isMet => isMet);
    public IReadOnlyList<Prize> Prizes { get; }
    /// <summary>The items in the bag and the equipment that are lost by a defeat. Items that were sent home are safe.</summary>
    public IReadOnlyList<Item> Lost { get; }
    public int Money { get; }
    public IReadOnlyList<MemberResult> Members { get; }
}
